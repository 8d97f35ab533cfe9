#include "game/core/string_extensions.h"

#include "engine/core/text.h"

namespace {
// White space around it and a plus before it don't count.
template <class Number>
std::optional<Number> Read(std::string_view text) {
  text = trimmed(text);
  if (text.starts_with("+-")) return {};
  return numberOf<Number>(text.substr(text.starts_with('+')));
}
}  // namespace

int StringExtensions::ToInt(std::string_view text, int def) { return Read<int>(text).value_or(def); }
uint64_t StringExtensions::ToUlong(std::string_view text, uint64_t def) { return Read<uint64_t>(text).value_or(def); }
double StringExtensions::ToDouble(std::string_view text, double def) { return Read<double>(text).value_or(def); }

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
    if (auto number = Read<int>(part)) numbers.push_back(*number);
  return numbers;
}

Text StringExtensions::AddColor(const Text& text, const Color& color) {
  return "<color=" + printValue(color) + ">" + text + "</color>";
}

Color ListExtensions::GetColorByInidex(const List<Text>& list, int index) {
  return colorOf(GetByIndex(list, index)).value_or(Color{});
}
