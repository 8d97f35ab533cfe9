#include "game/core/big_digit_format.h"

#include <cmath>

#include <fmt/format.h>

namespace {
constexpr const char* suffixes[] = {"", "K", "M", "B", "T", "qd", "Qn", "sx", "Sp", "o", "n", "d"};
constexpr int shortenedFrom = 10000;     // Get() writes smaller amounts in full

struct ShortNumber {
  Decimal value;
  const char* suffix;
};

// Splits a number into a short number and its suffix: 12,345 becomes 12.345 and "K". The short number is below
// 1,000, unless there is no suffix for such a large number.
ShortNumber Shorten(Decimal value) {
  size_t divisions = 0;
  while (value >= 1000 && divisions + 1 < std::size(suffixes)) {
    value = value.dividedByThousand();
    ++divisions;
  }
  return {value, suffixes[divisions]};
}

// Larger numbers get fewer decimals, so that all of them take about the same room: "1.234", "12.34", "123.4".
int DecimalsFor(const Decimal& value) {
  if (value > 100) return 1;
  if (value > 10) return 2;
  return 3;
}

// Writes 12.50 as "12.5".
Text WithoutZeros(const Decimal& value, int decimals) {
  float rounded = BigDigitFormat::Round(static_cast<float>(value), decimals);
  return fmt::format("{}", rounded);
}
}  // namespace

float BigDigitFormat::Round(float value, int decimals) {
  auto factor = static_cast<float>(std::pow(10, decimals));
  return std::nearbyint(value * factor) / factor;
}

// Writes an amount in its short form: "12.35K" for 12,346.
Text BigDigitFormat::Get(const Decimal& amount, Zeros zeros) {
  if (amount < 0) return "-" + Get(-amount, zeros);

  // `zeros` is only for shortened amounts: 12,000 can be "12.00K", but 500 is never "500.0".
  bool isShortened = amount >= shortenedFrom;
  if (!isShortened) return WithoutZeros(amount, DecimalsFor(amount));

  auto [value, suffix] = Shorten(amount);  // 12.345 and "K" for 12,345
  int decimals = DecimalsFor(value);
  Text number = zeros == Zeros::kept ? value.text(decimals) : WithoutZeros(value, decimals);
  return number + suffix;
}

Text BigDigitFormat::GetRound(const Decimal& amount) {
  auto [value, suffix] = Shorten(amount);
  return WithoutZeros(value, /*decimals=*/0) + suffix;
}

Text BigDigitFormat::GetFloat(const Decimal& value) {
  bool hasFraction = value != value.truncated();
  bool isSmall = value > -1000 && value < 1000;
  if (hasFraction && isSmall) return value.text(1);
  return Get(value);
}

Text BigDigitFormat::GetPercent(const Decimal& value) {
  if (value < 0) return "-" + Get((-value).truncated());
  return Get(value.truncated());
}
