// Text cut into lines and pieces that can be drawn: each has one font, one direction and one colour.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/font.h"

struct TextFormat {
  float size = 36;               // in design pixels
  bool bold = true;
  bool isDisplay = false;        // in the display font, if that has every letter of the text
  bool richText = true;
  float width = 0;               // lines break there; 0: only where the text says so
  bool breakWords = false;       // also within a word that alone is too wide
  float lineHeight = 0;          // 0: the usual one for the size
};

struct TextPiece {
  fonts::Run run;
  fonts::Shape shape;
  bool colored = false;          // by a tag
  Color color;
  Vec2 place;                    // left end of its baseline; x from the line's left end, y down from the text's top
  float width = 0;
  int line = 0;
  size_t start = 0, end = 0;     // in the text, counted as in TextLayout::lineStarts

  // Its pictures, kept as long as the pen is the same.
  const std::vector<fonts::Letter>& letters(const fonts::Pen& pen) const;
  struct Drawn {
    fonts::Pen pen;
    std::vector<fonts::Letter> letters;
  };
  mutable Drawn fill, edge;
};

struct TextLayout {
  List<TextPiece> pieces;
  List<float> lineWidths;
  List<size_t> lineStarts;       // in the text without its tags, counted in units of UTF-16
  float size = 0;                // the letters', after shrinking
  float lineHeight = 0;
  Vec2 box() const;              // the room it takes
  void keepLines(size_t most);   // the first ones, but at least one
  // How far from the line's left end a caret stands that has so many units of the text before it.
  float caret(int line, size_t units) const;
};

TextLayout layOutText(const Text& text, const TextFormat& format);
