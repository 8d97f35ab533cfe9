#include <fmt/format.h>

#include "engine/core/color.h"
#include "engine/core/text.h"
#include "engine/core/vector.h"

namespace {
int digit(char letter) {
  if (letter >= '0' && letter <= '9') return letter - '0';
  letter |= 0x20;
  return letter >= 'a' && letter <= 'f' ? letter - 'a' + 10 : -1;
}
}  // namespace

std::optional<Color> colorOf(std::string_view text) {
  if (text.starts_with('#')) text.remove_prefix(1);
  bool isShort = text.size() == 3 || text.size() == 4;
  if (!isShort && text.size() != 6 && text.size() != 8) return {};
  float parts[4] = {1, 1, 1, 1};
  size_t width = isShort ? 1 : 2;
  for (size_t i = 0; i * width < text.size(); ++i) {
    int high = digit(text[i * width]), low = digit(text[i * width + width - 1]);
    if (high < 0 || low < 0) return {};
    parts[i] = static_cast<float>(high * 16 + low) / 255;
  }
  return Color{parts[0], parts[1], parts[2], parts[3]};
}

bool parseValue(std::string_view text, Color& value) {
  auto color = colorOf(text);
  if (color) value = *color;
  return color.has_value();
}

Text printValue(const Color& value) {
  auto byte = [](float part) { return static_cast<int>(std::lround(std::clamp(part, 0.f, 1.f) * 255)); };
  return fmt::format("#{:02X}{:02X}{:02X}{:02X}", byte(value.r), byte(value.g), byte(value.b), byte(value.a));
}

bool parseValue(std::string_view text, Vec2& value) {
  text = trimmed(text);
  auto x = numberOf<float>(takePart(text, ' ')), y = text.empty() ? x : numberOf<float>(trimmed(text));
  if (x && y) value = {*x, *y};
  return x && y;
}

Text printValue(const Vec2& value) { return fmt::format("{} {}", value.x, value.y); }
