#include "game/core/string_extensions.h"

#include "engine/core/text.h"

namespace {
// Returns the number that a text contains, such as 5 for " +5 ", or nothing if the text is no number. numberOf()
// would refuse the white space and the plus sign.
template <class Number>
std::optional<Number> ReadNumber(std::string_view text) {
  text = trimmed(text);
  bool hasTwoSigns = text.starts_with("+-");  // without the plus sign, "+-5" would be read as -5
  if (hasTwoSigns) return {};

  if (text.starts_with('+')) text.remove_prefix(1);
  return numberOf<Number>(text);
}
}  // namespace

int StringExtensions::ToInt(std::string_view text, int def) { return ReadNumber<int>(text).value_or(def); }
uint64_t StringExtensions::ToUlong(std::string_view text, uint64_t def) {
  return ReadNumber<uint64_t>(text).value_or(def);
}
double StringExtensions::ToDouble(std::string_view text, double def) { return ReadNumber<double>(text).value_or(def); }

List<Text> StringExtensions::ToStrings(std::string_view text, char separator) {
  if (text.empty()) return {};

  List<Text> parts;
  size_t start = 0;
  size_t end = text.find(separator);
  while (end != std::string_view::npos) {
    parts.emplace_back(text.substr(start, end - start));
    start = end + 1;
    end = text.find(separator, start);
  }
  parts.emplace_back(text.substr(start));
  return parts;
}

List<int> StringExtensions::ToInts(std::string_view text, char separator) {
  List<int> numbers;
  for (const auto& part : ToStrings(text, separator)) {
    std::optional<int> number = ReadNumber<int>(part);
    if (number) numbers.push_back(*number);
  }
  return numbers;
}

Text StringExtensions::AddColor(const Text& text, const Color& color) {
  return "<color=" + printValue(color) + ">" + text + "</color>";
}

Color ListExtensions::GetColorByInidex(const List<Text>& list, int index) {
  constexpr Color white;
  return colorOf(GetByIndex(list, index)).value_or(white);
}
