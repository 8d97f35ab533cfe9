// The fonts of the system, and pictures of short texts in one of them.
#pragma once
#include "engine/draw/atlas.h"

// One font file, at any size.
struct Font;

namespace fonts {
// The first font that has the character; `script` is its writing system by ICU's number. Null when there is no font at all.
const Font* find(char32_t character, int script, bool bold);
bool has(const Font& font, char32_t character);

// How a run of text in one font is set.
struct Run {
  Text text;
  const Font* font = nullptr;
  bool rightToLeft = false;
  const char* script = "";       // "Arab", "Latn"
};
float width(const Run& run, int pixels);

struct Drawn {
  PicturePtr picture;
  int left = 0, ascent = 0;      // where the baseline starts in it
};
// White letters, or their outline; equal runs share one picture.
Drawn draw(const Run& run, int pixels, int outline);
}  // namespace fonts
