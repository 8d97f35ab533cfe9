// Text with marks for colour and weight: <color=#RRGGBB>…</color> (the "#" may be missing), <b>…</b>, and "\n" for a
// new line. Anything else in angle brackets is text.
#pragma once
#include "engine/core/color.h"

struct RichText {
  struct Span {
    size_t start;  // up to the next span
    bool bold = false, colored = false;
    Color color;
  };
  std::u16string text;
  std::vector<Span> spans;  // at least one

  const Span& spanAt(size_t place) const;
};

RichText readRichText(std::string_view source);
RichText plainText(std::string_view source);
