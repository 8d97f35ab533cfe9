#include "game/core/short_number_format.h"

#include <fmt/format.h>

#include <cmath>

namespace {
// Returns the endings of shortened numbers: "" below 1000, "K" for thousands, "M" for millions and so on.
List<Text> CreateSuffixes() {
  List<Text> all{"",    "K",   "M",   "B",   "Tri", "Qua", "Qui", "Sxt", "Sep", "Oct", "Non",
                 "Dec", "Und", "Duo", "Tre", "QT",  "QD",  "SD",  "ST",  "OD",  "ND",  "Vig"};
  for (char letter = 'A'; letter <= 'Z'; ++letter) all.emplace_back(2, letter);  // "AA", "BB" … "ZZ"
  for (char letter = 'a'; letter <= 'z'; ++letter) all.emplace_back(2, letter);  // "aa", "bb" … "zz"
  for (char letter = 'A'; letter <= 'Z'; ++letter) all.push_back(Text("aa") + letter);  // "aaA" … "aaZ"
  for (char letter = 'A'; letter <= 'Z'; ++letter) all.push_back(Text("aA") + letter);  // "aAA" … "aAZ"
  return all;
}

// Returns 1.005 for 1005 and the suffix "K". The result is a tiny bit too high, because pow(0.1, 3) is a little
// more than 0.001. This makes sure that halves are rounded up: 1005 is shown as "1.01K", and not as "1K".
double ScaledFor(size_t suffixIndex, float value) { return value * std::pow(0.1, 3.0 * suffixIndex); }
}  // namespace

const List<Text>& GameHelper::ShortsArray() {
  static const List<Text> suffixes = CreateSuffixes();
  return suffixes;
}

// Shows three digits and the letters for the size: 1234567 becomes "1.23M". Numbers below 1000 are shown in full.
Text GameHelper::ShortNumberFormat(float value) {
  size_t digits = fmt::format("{:.0f}", std::trunc(std::abs(value))).size();  // before the decimal point
  size_t suffixIndex = (digits - 1) / 3;  // 0 for none, 1 for "K", 2 for "M" and so on
  if (suffixIndex == 0) return fmt::format("{}", value);

  double shown = ScaledFor(suffixIndex, value);
  bool roundsToThousand = std::abs(shown) >= 999.5;  // 999.7K would be shown as "1e+03K", so use "1M"
  if (roundsToThousand) {
    shown /= 1000;
    ++suffixIndex;
  }
  return fmt::format("{:.3g}{}", shown, ShortsArray()[suffixIndex]);
}
