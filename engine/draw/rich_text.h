// Reads text with tags for colour and weight:
//
//   readRichText("Wins: <color=#FF8800>12</color>\\nand <b>counting</b>")
//
// The "#" may be missing. "\n" may also be written as a backslash and an n. Anything else in
// angle brackets is ordinary text.
#pragma once
#include "engine/core/color.h"

struct RichText {
  // Neighbouring characters with the same look.
  struct Span {
    size_t start;          // in `text`; it ends where the next one starts
    bool bold = false;
    bool colored = false;  // it has a colour of its own
    Color color;
  };

  std::u16string text;      // without the tags
  std::vector<Span> spans;  // in the order of the text; at least one

  const Span& spanAt(size_t place) const;
};

RichText readRichText(std::string_view source);
// Returns the text without reading its tags, which are then shown like any other text.
RichText plainText(std::string_view source);
