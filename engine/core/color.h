// Colours with transparency. Red, green, blue and alpha are numbers from 0 to 1.
#pragma once
#include "engine/core/base.h"

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
  Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  bool operator==(const Color&) const = default;
};

// Mixes two colours: a share of 0 gives `from`, 1 gives `to`, and 0.5 the colour in the middle.
inline Color mix(const Color& from, const Color& to, float share) {
  return {from.r + (to.r - from.r) * share, from.g + (to.g - from.g) * share, from.b + (to.b - from.b) * share,
          from.a + (to.a - from.a) * share};
}

// Reads "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA". The "#" may be left out.
std::optional<Color> colorOf(std::string_view text);

// Read and write a colour as text, such as "#FF8800CC". With these functions, a record can have fields of this type,
// see engine/core/type.h.
bool parseValue(std::string_view text, Color& value);
Text printValue(const Color& value);
