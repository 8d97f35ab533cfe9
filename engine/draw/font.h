// The fonts of the system. A text is drawn in three steps:
//
//   auto* font = fonts::find(character, script, bold);                          a font that has this character
//   auto shape = fonts::shape({.text = text, .font = font, .script = script});  the glyphs and their places
//   auto letters = fonts::letters(*font, shape, {.size = 36});                  the picture of each glyph
//
// `script` is the writing system of the text, as a UScriptCode: USCRIPT_ARABIC.
//
// Label does all of this (text_layout.h). Each font file is opened once, and all texts
// share the pictures of the letters.
#pragma once
#include "engine/draw/sprite.h"

struct Font;  // a font file, for all sizes

namespace fonts {
// Returns a font that has this character. If there is none, returns a font that shows a sign for a missing character,
// or null if the system has no fonts at all.
const Font* find(char32_t character, int script, bool bold);
const Font* emoji();    // null if the system has none
const Font* display();  // for titles, buttons and large numbers; it has only Latin letters
bool has(const Font& font, char32_t character);

// A piece of text in one font and one direction.
struct Run {
  Text text;
  const Font* font = nullptr;
  bool rightToLeft = false;
  int script = 0;  // USCRIPT_COMMON, which is enough for digits and spaces
};

// The glyphs (the letters' shapes) of a Run from left to right. All lengths are for a letter size of 1, so multiply
// them by the size in pixels.
struct Shape {
  struct Glyph {
    uint32_t number;  // in its font
    Vec2 place;       // from the left end of the baseline
  };
  std::vector<Glyph> glyphs;
  float width = 0;
};
Shape shape(const Run& run);

// How letters are painted. All lengths are in pixels.
struct Pen {
  float size = 0;
  int outline = 0;  // the width of the outline; above 0, only the outline is painted
  int drop = 0;     // paints the outline a second time, this many pixels lower, like a shadow
  bool operator==(const Pen&) const = default;
};

struct Letter {
  PicturePtr picture;
  Vec2 corner;  // the picture's upper left corner: whole pixels right of the baseline's start and above it
  bool hasColors = false;  // it is an emoji; all other letters are white, so that they can be tinted
};
// Returns the pictures of all glyphs, except those that have none, such as spaces.
std::vector<Letter> letters(const Font& font, const Shape& shape, const Pen& pen);
}  // namespace fonts
