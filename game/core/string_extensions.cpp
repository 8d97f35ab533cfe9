#include "game/core/string_extensions.h"

#include <charconv>

namespace {
template <class Number>
Number numberOf(std::string_view text, Number otherwise) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  if (text.starts_with('+')) text.remove_prefix(1);
  Number value{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return !text.empty() && error == std::errc() && end == text.data() + text.size() ? value : otherwise;
}
}  // namespace

int StringExtensions::ToInt(std::string_view text, int def) { return numberOf(text, def); }
uint64_t StringExtensions::ToUlong(std::string_view text, uint64_t def) { return numberOf(text, def); }
double StringExtensions::ToDouble(std::string_view text, double def) { return numberOf(text, def); }

List<Text> StringExtensions::ToStrings(std::string_view text, char separator) {
  List<Text> parts;
  if (text.empty()) return parts;
  for (size_t from = 0;;) {
    size_t to = text.find(separator, from);
    parts.emplace_back(text.substr(from, to - from));
    if (to == std::string_view::npos) return parts;
    from = to + 1;
  }
}

List<int> StringExtensions::ToInts(std::string_view text, char separator) {
  List<int> numbers;
  for (const auto& part : ToStrings(text, separator))
    if (int number = ToInt(part, 0); number != 0 || ToInt(part, 1) == 0) numbers.push_back(number);
  return numbers;
}

Text StringExtensions::AddColor(const Text& text, const Color& color) { return "<color=" + printValue(color) + ">" + text + "</color>"; }

Color ListExtensions::GetColorByInidex(const List<Text>& list, int index) {
  return colorOf(GetByIndex(list, index)).value_or(Color{});
}
