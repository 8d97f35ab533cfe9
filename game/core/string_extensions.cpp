#include "game/core/string_extensions.h"

#include "engine/core/text.h"

namespace {
// Accepts white space around the number, and a plus sign before it.
template <class Number>
std::optional<Number> Read(std::string_view text) {
  text = trimmed(text);
  if (text.starts_with("+-")) return {};
  if (text.starts_with('+')) text.remove_prefix(1);
  return numberOf<Number>(text);
}
}  // namespace

int StringExtensions::ToInt(std::string_view text, int def) { return Read<int>(text).value_or(def); }
uint64_t StringExtensions::ToUlong(std::string_view text, uint64_t def) { return Read<uint64_t>(text).value_or(def); }
double StringExtensions::ToDouble(std::string_view text, double def) { return Read<double>(text).value_or(def); }

// Splits the text at each separator: "a;;b" has the parts "a", "" and "b".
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
    auto number = Read<int>(part);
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
