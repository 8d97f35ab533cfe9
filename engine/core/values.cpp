// How colours and vectors are read and written as text.
#include <fmt/format.h>

#include "engine/core/color.h"
#include "engine/core/text.h"
#include "engine/core/vector.h"

namespace {
// Returns the value of a hexadecimal digit: 'B' gives 11. Returns -1 for any other character.
int hexValue(char letter) {
  if (letter >= '0' && letter <= '9') return letter - '0';
  if (letter >= 'a' && letter <= 'f') return letter - 'a' + 10;
  if (letter >= 'A' && letter <= 'F') return letter - 'A' + 10;
  return -1;
}
}  // namespace

// Reads a colour such as "#F80" or "#FF8800CC", with or without the "#". Returns nothing for any other text.
std::optional<Color> colorOf(std::string_view text) {
  if (text.starts_with('#')) text.remove_prefix(1);

  bool isShort = text.size() == 3 || text.size() == 4;
  bool isLong = text.size() == 6 || text.size() == 8;
  if (!isShort && !isLong) return {};

  // In the short form, each digit stands for two equal ones: "#F80" is "#FF8800".
  size_t digitsPerPart = isShort ? 1 : 2;
  size_t partCount = text.size() / digitsPerPart;
  float parts[4] = {1, 1, 1, 1};
  for (size_t i = 0; i < partCount; ++i) {
    auto part = text.substr(i * digitsPerPart, digitsPerPart);
    int high = hexValue(part.front());
    int low = hexValue(part.back());
    if (high < 0 || low < 0) return {};
    parts[i] = static_cast<float>(high * 16 + low) / 255;
  }
  return Color{parts[0], parts[1], parts[2], parts[3]};
}

bool parseValue(std::string_view text, Color& value) {
  auto color = colorOf(text);
  if (!color) return false;

  value = *color;
  return true;
}

Text printValue(const Color& value) {
  auto byte = [](float part) { return static_cast<int>(std::lround(std::clamp(part, 0.f, 1.f) * 255)); };
  return fmt::format("#{:02X}{:02X}{:02X}{:02X}", byte(value.r), byte(value.g), byte(value.b), byte(value.a));
}

// Reads "2 3". A single number counts for both directions: "2" is the same as "2 2".
bool parseValue(std::string_view text, Vec2& value) {
  text = trimmed(text);
  auto x = numberOf<float>(takePart(text, ' '));
  auto y = text.empty() ? x : numberOf<float>(trimmed(text));
  if (!x || !y) return false;

  value = {*x, *y};
  return true;
}

Text printValue(const Vec2& value) { return fmt::format("{} {}", value.x, value.y); }
