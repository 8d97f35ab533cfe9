// The fonts of the system: which letters a text takes in one of them, and their pictures. Each file is opened once,
// whatever the sizes, and all texts share the picture of a letter.
#pragma once
#include "engine/draw/sprite.h"

// One font file, at any size.
struct Font;

namespace fonts {
// The first font that has the character; `script` is its writing system by ICU's number. Null when there is no font at
// all.
const Font* find(char32_t character, int script, bool bold);
const Font* emoji();                   // null when the system has none
bool has(const Font& font, char32_t character);

// How a run of text in one font is set.
struct Run {
  Text text;
  const Font* font = nullptr;
  bool rightToLeft = false;
  const char* script = "";             // "Arab", "Latn"
};

// The letters of a run from left to right, measured in shares of the letter size.
struct Shape {
  struct Glyph {
    uint32_t number;                   // in its font
    Vec2 place;                        // from the left end of the baseline
  };
  std::vector<Glyph> glyphs;
  float width = 0;
};
Shape shape(const Run& run);

// How letters are painted, all in pixels.
struct Pen {
  float size = 0;
  int outline = 0;                     // above 0: their outline instead of themselves
  int drop = 0;                        // the outline again, so much lower
  bool operator==(const Pen&) const = default;
};

struct Letter {
  PicturePtr picture;
  Vec2 corner;                         // its upper left one, in whole pixels from the left end of the baseline
  bool hasColors = false;              // an emoji; all others are white
};
// Those that leave a trace.
std::vector<Letter> letters(const Font& font, const Shape& shape, const Pen& pen);
}  // namespace fonts
