// Text cut into lines and pieces that can be drawn: each has one font, one direction and one colour.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/font.h"

struct TextFormat {
  float size = 36;               // in design pixels
  bool bold = true;
  bool richText = true;
  float width = 0;               // lines break there; 0: only where the text says so
  bool breakWords = false;       // also within a word that alone is too wide
  float lineHeight = 0;          // 0: the usual one for the size
};

struct TextPiece {
  fonts::Run run;
  bool colored = false;          // by a tag
  Color color;
  Vec2 place;                    // left end of its baseline; x from the line's left end, y down from the text's top
  float width = 0;
  int line = 0;

  // Its pictures at one size, kept as long as that doesn't change.
  struct Drawn {
    int pixels = 0, outline = 0;
    fonts::Drawn fill, edge;
  };
  mutable Drawn drawn;
};

struct TextLayout {
  List<TextPiece> pieces;
  List<float> lineWidths;
  float size = 0;                // the letters', after shrinking
  float lineHeight = 0;
  Vec2 box() const;              // the room it takes
};

TextLayout layOutText(const Text& text, const TextFormat& format);

// The pictures of a piece for so many pixels of letter size; outline in pixels, 0 for none.
const TextPiece::Drawn& drawPiece(const TextPiece& piece, int pixels, int outline);
