// Shows text in its object's rectangle, in any language:
//
//   <Label text="Damage" fontSize="36" fit="shrink" size="300 50"/>
//
// Large bold letters are shown in the display font, which is made for titles and buttons. It has only Latin
// letters, so texts in other languages use another font.
//
// The text is laid out once, and again only when the text, the rectangle or the screen changes. It is drawn
// letter by letter, and all labels share the pictures of the letters (font.h).
#pragma once
#include "engine/draw/colored.h"

struct TextFormat;
struct TextLayout;
struct TextPiece;
namespace fonts {
struct Pen;
}

ENUM(TextAlign, left, centre, right);
ENUM(VerticalAlign, top, middle, bottom);
// What happens to text that is too long for the rectangle:
// - `shrink` makes the letters smaller, down to 70 % of fontSize, until the text fits in one line. If it still
//   doesn't fit, it is broken into lines.
// - `wrap` breaks it into lines at fontSize. They may reach beyond the lower edge.
// - `grow` breaks it into lines and chooses the largest letters, up to fontSize, with which all of them fit.
// - `overflow` lets it reach beyond the rectangle.
ENUM(TextFit, shrink, wrap, grow, overflow);

class Label : public Colored {
 public:
  COMPONENT(Label, Colored);

  const Text& text() const { return text_; }
  void setText(const Text& text);
  float fontSize() const { return fontSize_; }
  void setFontSize(float size);
  const Color& outline() const { return outline_; }
  void setOutline(const Color& color);  // transparent: no outline
  void setDulled(bool on);              // a grey outline replaces the usual one, as on a button that is off
  TextAlign align() const { return align_; }
  void setAlign(TextAlign align);
  void setFit(TextFit fit);
  void setRichText(bool on);            // switch it off for texts that players write

  // ---- Measuring

  // Returns the size of the text at fontSize. If `width` isn't 0, the text is broken into lines of this width.
  Vec2 preferredSize(float width = 0);
  float widthOf(const Text& part) const;  // of any text, in this label's letters

  // ---- The text as it is shown in the object's rectangle

  int lineCount();
  const TextLayout& layout();
  Vec2 lineCorner(int line);  // the upper left corner of a line, in the object's space

  // ---- Drawing

  void draw(DrawList& list) override;

 private:
  void changed();
  Text shownText() const;
  TextFormat format() const;
  std::u16string letters() const;
  bool usesDisplayFont(std::u16string_view letters, float size) const;
  bool mayHaveLines() const;
  float enlargedForLowercase(float size) const;
  TextLayout fitted(Vec2 room) const;
  TextLayout fittedToWidth(const TextFormat& format, Vec2 room) const;
  TextLayout fittedToWholeRoom(const TextFormat& format, Vec2 room) const;
  TextFormat formatForLines(TextFormat format, Vec2 room, size_t linesOfAnyHeight) const;
  float largestShare(const TextFormat& format, Vec2 room, size_t linesOfAnyHeight) const;
  bool fitsInLines(TextFormat format, float share, Vec2 room, size_t linesOfAnyHeight) const;
  float outlineWidth(float textSize) const;
  fonts::Pen outlinePen(float textSize, float paintedScale) const;
  Vec2 baselineStart(const TextPiece& piece);
  void drawPiece(DrawList& list, const TextPiece& piece, const fonts::Pen& pen, const Color& color, float paintedScale);

  FIELD(text_, Text);
  FIELD(capitals_, bool) = false;   // shows the text in capitals
  FIELD(fontSize_, float) = 36;     // in the display font, texts that aren't in capitals are up to 15 % larger
  FIELD(heightShare_, float) = 0;   // 0.5 limits the letters' size to half of the object's height; 0: no limit
  FIELD(bold_, bool) = true;
  FIELD(align_, TextAlign) = TextAlign::centre;
  FIELD(verticalAlign_, VerticalAlign) = VerticalAlign::middle;
  FIELD(fit_, TextFit) = TextFit::shrink;
  FIELD(lineHeight_, float) = 0;    // in design pixels, at fontSize; 0: the font's usual one
  FIELD(outline_, Color) = Color { 0, 0, 0, 0 };
  FIELD(outlineWidth_, float) = 0;  // 0: depends on the letters' size
  FIELD(drop_, float) = -1;         // paints the outline again, so many pixels lower; -1: depends on the size
  FIELD(richText_, bool) = true;    // <b> and <color=#RRGGBB> are tags
  FIELD(isTitle_, bool) = false;    // uses the display font at any fontSize, not only for large letters

  bool isDulled_ = false;
  Ptr<TextLayout> layout_;
  Vec2 laidOutIn_{-1, -1};  // the size of the rectangle for which layout_ is valid
  float laidOutAt_ = 0;  // the screen's scale for which layout_ is valid; 0: the text must be laid out again

  Vec2 measured_;  // the last result of preferredSize()
  float measuredFor_ = -1;  // the width for which measured_ is valid
};
