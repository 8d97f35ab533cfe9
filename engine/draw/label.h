// Text in the object's rectangle, in any language.
#pragma once
#include "engine/draw/colored.h"

struct TextFormat;
struct TextLayout;

ENUM(TextAlign, left, centre, right);
ENUM(VerticalAlign, top, middle, bottom);
// What happens to text that is too long: `shrink` makes it smaller down to 70 %, then breaks it into lines;
// `wrap` breaks it wherever the rectangle ends; `grow` takes the largest size up to fontSize that fills the rectangle;
// `overflow` lets it run over.
ENUM(TextFit, shrink, wrap, grow, overflow);

class Label : public Colored {
 public:
  COMPONENT(Label, Colored);

  const Text& text() const { return text_; }
  void setText(const Text& text);
  float fontSize() const { return fontSize_; }
  void setFontSize(float size);
  const Color& outline() const { return outline_; }
  void setOutline(const Color& color);           // transparent: none
  void setRichText(bool on);                     // off for what players write
  void setFit(TextFit fit);
  void setAlign(TextAlign align);

  TextAlign align() const { return align_; }
  float widthOf(const Text& part) const;         // another text in this label's letters
  int lineCount();                               // as laid out in the object's rectangle
  // The room that the text takes at its full size, wrapped at `width` unless that is 0.
  Vec2 preferredSize(float width = 0);

  const TextLayout& layout();
  Vec2 lineCorner(int line);                     // the upper left one, in the object's space

  void draw(DrawList& list) override;

 private:
  TextFormat format() const;
  static TextFormat shrunk(TextFormat format, float share, float width = 0);
  float shareInLines(TextFormat format, Vec2 room, size_t fewest) const;
  TextLayout fitted(Vec2 room) const;
  void changed();

  FIELD(text_, Text);
  FIELD(fontSize_, float) = 36;
  FIELD(heightShare_, float) = 0;                // letters take at most this share of the rectangle's height; 0: any
  FIELD(bold_, bool) = true;
  FIELD(align_, TextAlign) = TextAlign::centre;
  FIELD(verticalAlign_, VerticalAlign) = VerticalAlign::middle;
  FIELD(fit_, TextFit) = TextFit::shrink;
  FIELD(lineHeight_, float) = 0;                 // in pixels at fontSize; 0: the font's own
  FIELD(outline_, Color) = Color { 0, 0, 0, 0 };
  FIELD(outlineWidth_, float) = 0;               // 0: an eleventh of the size, at least 3
  FIELD(drop_, float) = -1;                      // the outline again, so much lower; -1: a fourteenth of the size
  FIELD(richText_, bool) = true;                 // <color=#RRGGBB>, <b>

  Ptr<TextLayout> layout_;
  Vec2 laidOutIn_{-1, -1};                       // size of the rectangle, and the screen's scale
  float laidOutAt_ = 0;
  Vec2 measured_;
  float measuredFor_ = -1;                       // the width that preferredSize() was last asked for
};
