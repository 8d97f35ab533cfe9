#include "engine/draw/label.h"

#include "engine/core/language.h"
#include "engine/draw/atlas.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/rich_text.h"
#include "engine/draw/screen.h"
#include "engine/draw/text_layout.h"

DESCRIBE_COMPONENT(Label);

namespace {
// Below these sizes, the letters of the display font are too heavy.
constexpr float smallestDisplaySize = 25, smallestDisplaySizeOfCapitals = 24;

// In the display font, texts that aren't in capitals are enlarged, see enlargedForLowercase().
constexpr float enlargementForLowercase = 1.15f, largestEnlargedLine = 32;

// If a text is too long, its letters become smaller, but not below these limits. 0.7 means 70 % of fontSize.
constexpr float smallestShareInOneLine = 0.7f;  // a text that would need smaller letters is broken into lines
constexpr float smallestShareInLowBox = 0.5f;  // of a single line, if the rectangle is too low for a second one
constexpr float smallestShareInLines = 0.4f;  // of a text that is broken into lines
constexpr float smallestShareOfWholeWord = 0.6f;  // a long name is broken rather than shown in smaller letters
constexpr int searchRounds = 5;  // of the binary search for the largest letters that fit

// Returns a length that is 0.1 % larger. The room for a text is enlarged by this, so that rounding errors don't
// break a line that fits exactly.
float withTolerance(float length) { return length * 1.001f; }

// By default, the width of an outline is 1/11 of the letters' size. Its shadow is the same outline, moved down by
// 1/14 of the letters' size.
constexpr float sizePerOutlineWidth = 11, sizePerShadowDistance = 14;
// If the letters' size is below 36, their outline is always 2 design pixels wide, because a wider one would fill
// the gaps in the letters. The shadow is then 3 design pixels lower.
constexpr float smallestUsualSize = 36, smallOutlineWidth = 2, smallShadowDistance = 3;

// The outline of the text on a button that is off. It has the dark grey of the button's lower edge.
constexpr Color dulledOutline{0.25f, 0.33f, 0.37f, 1};

constexpr float largestPaintedSize = 300;  // in pixels; larger letters are painted at this size and enlarged
constexpr float paintedSizesPerPixel = 4;  // letter sizes are rounded, so that labels can share pictures
constexpr float sharpTolerance = 0.002f;  // text that is scaled by less than 0.2 % counts as unscaled

// Returns the scale for which letters are painted if the text is shown at `shownScale`. Usually that is the
// screen's scale. For much larger or smaller text it is doubled or halved, so that a label that changes its size
// needs few new pictures.
float letterScale(float shownScale) {
  // Letters are shown at 45 % to 140 % of the size at which they were painted. The lower limit isn't 50 %, because
  // some texts are shown at exactly half the scale. With each rounding error, they would then change between two
  // sets of pictures.
  constexpr float largestEnlargement = 1.4f, largestReduction = 0.45f;

  float screenScale = Atlas::current().screenScale();
  float smallestScale = screenScale / 4;  // smaller letters are unreadable, so they need no pictures of their own

  float scale = screenScale;
  while (scale * largestEnlargement < shownScale) scale *= 2;
  while (scale * largestReduction > shownScale && scale > smallestScale) scale /= 2;
  return scale;
}

// Returns the size in pixels at which letters are painted. It is rounded, so that texts of nearly the same size
// share the pictures of their letters.
float penSize(float pixels) {
  float rounded = std::round(pixels * paintedSizesPerPixel) / paintedSizesPerPixel;
  return std::max(1.f, rounded);
}

// Returns the nearest place that lies on a whole pixel, or the same place if the text is turned.
Vec2 onWholePixel(Vec2 place, const Matrix& toPixels) {
  bool isTurned = toPixels.b != 0 || toPixels.c != 0;
  if (isTurned) return place;

  Vec2 pixel = toPixels * place;
  Vec2 wholePixel{std::round(pixel.x), std::round(pixel.y)};
  return place + (wholePixel - pixel) / Vec2{toPixels.a, toPixels.d};
}

// Returns true if all of the text is in capitals, as only titles are. Only the letters A to Z count.
bool isInCapitals(std::u16string_view text) {
  bool hasCapital = std::ranges::any_of(text, [](char16_t letter) { return letter >= 'A' && letter <= 'Z'; });
  bool hasSmall = std::ranges::any_of(text, [](char16_t letter) { return letter >= 'a' && letter <= 'z'; });
  return hasCapital && !hasSmall;
}

// Returns which share of the free space lies to the left of the text, or above it: 0 for TextAlign::left, 0.5 for
// TextAlign::centre, 1 for TextAlign::right.
template <class Align>
float spaceBefore(Align align) {
  return static_cast<float>(align) / 2;
}

TextFormat scaled(TextFormat format, float share) {
  format.size *= share;
  format.lineHeight *= share;
  return format;
}

// Returns a box that contains all letters of a piece, even if they reach a little beyond their line. `baseline`
// is the left end of the piece's baseline.
Box boxAround(const TextPiece& piece, Vec2 baseline, float textSize) {
  Vec2 lowerLeft = baseline - Vec2{textSize, textSize};
  Vec2 upperRight = baseline + Vec2{piece.width + textSize, textSize * 1.5f};
  return {lowerLeft, upperRight};
}

// Returns whether two lines fit into this height if the letters become as small as smallestShareInOneLine allows.
// A `height` of 0 sets no limit.
bool hasRoomForTwoLines(float height, float lineHeight) {
  return height <= 0 || 2 * lineHeight * smallestShareInOneLine <= height;
}

// Returns whether a text is higher than the room. A `roomHeight` of 0 sets no limit.
bool isTooHigh(float height, float roomHeight) { return roomHeight > 0 && height > roomHeight; }

// Returns how small the letters of a single line can become before the text is broken into lines: 0.7 means 70 %
// of their full size. In a rectangle that is too low for a second line, they can become smaller.
float smallestShareOfSingleLine(float height, float lineHeight) {
  return hasRoomForTwoLines(height, lineHeight) ? smallestShareInOneLine : smallestShareInLowBox;
}
}  // namespace

// ---- Settings

// Called when the text or the size of its letters may have changed. Makes the label measure and draw
// the text again.
void Label::changed() {
  laidOutAt_ = 0;
  measuredFor_ = -1;
  object().redraw();
  object().relayout();
}

void Label::setText(const Text& text) {
  if (text_ == text) return;

  text_ = text;
  changed();
}

void Label::setFontSize(float size) {
  if (fontSize_ == size) return;

  fontSize_ = size;
  changed();
}

void Label::setOutline(const Color& color) {
  outline_ = color;
  object().redraw();
}

void Label::setDulled(bool on) {
  if (isDulled_ == on) return;

  isDulled_ = on;
  object().redraw();
}

void Label::setRichText(bool on) {
  richText_ = on;
  changed();
}

void Label::setFit(TextFit fit) {
  fit_ = fit;
  changed();
}

void Label::setAlign(TextAlign align) {
  align_ = align;
  object().redraw();
}

// ---- Measuring

Text Label::shownText() const { return capitals_ ? upperCase(text_) : text_; }

// Returns the shown text without its tags.
std::u16string Label::letters() const {
  auto text = richText_ ? readRichText(shownText()) : plainText(shownText());
  return text.text;
}

// Returns the font, the size of the letters and the height of a line, for text that isn't made smaller to fit.
TextFormat Label::format() const {
  float largestSize = heightShare_ > 0 ? object().size().y * heightShare_ : fontSize_;
  float size = std::min(fontSize_, largestSize);
  float lineHeight = lineHeight_ > 0 ? lineHeight_ : usualLineHeight * size;

  // Lowercase letters look small in the display font, so they are enlarged. The height of the line stays.
  std::u16string text = letters();
  bool isDisplay = usesDisplayFont(text, size);
  if (isDisplay && !isInCapitals(text)) size = enlargedForLowercase(size);

  return {.size = size, .bold = bold_, .isDisplay = isDisplay, .richText = richText_, .lineHeight = lineHeight};
}

// Returns whether the text is shown in the display font. The letters must be large enough for it, except in a
// title. If a player has written the text, it must also be a title or a single line, such as a name.
bool Label::usesDisplayFont(std::u16string_view letters, float size) const {
  if (!bold_ || !isInDisplayFont(letters)) return false;
  if (isTitle_) return true;

  bool isWrittenByPlayer = !richText_;
  if (isWrittenByPlayer) return !mayHaveLines() && size >= smallestDisplaySize;
  return size >= (isInCapitals(letters) ? smallestDisplaySizeOfCapitals : smallestDisplaySize);
}

bool Label::mayHaveLines() const { return fit_ == TextFit::wrap || fit_ == TextFit::grow; }

// In the display font, lowercase letters such as "a" are smaller than in other fonts. So a text that isn't all in
// capitals gets a larger size, which this function returns. A single line isn't enlarged beyond 32, because large
// single lines are titles, which are easy to read.
float Label::enlargedForLowercase(float size) const {
  float enlarged = size * enlargementForLowercase;
  if (mayHaveLines()) return enlarged;

  float largest = std::max(size, largestEnlargedLine);
  return std::min(enlarged, largest);
}

Vec2 Label::preferredSize(float width) {
  // With heightShare_, the result also depends on the object's height. So it isn't cached.
  bool isKnown = measuredFor_ == width && heightShare_ == 0;
  if (isKnown) return measured_;

  auto format = this->format();
  format.width = width;
  format.breakWords = true;
  measured_ = layOutText(shownText(), format).box();
  measuredFor_ = width;
  return measured_;
}

float Label::widthOf(const Text& part) const {
  if (part.empty()) return 0;

  // A layout ignores spaces at the end of a line. So measure the text with a letter behind it, and subtract this
  // letter.
  auto measure = [&](const Text& text) { return layOutText(text, format()).box().x; };
  return measure(part + "|") - measure("|");
}

int Label::lineCount() { return static_cast<int>(layout().lineWidths.size()); }

// ---- Layout

const TextLayout& Label::layout() {
  Vec2 room = object().size();
  float scale = Screen::current().scale();
  bool isUpToDate = laidOutAt_ == scale && laidOutIn_ == room;
  if (!isUpToDate) layout_ = make<TextLayout>(fitted(room));

  laidOutAt_ = scale;
  laidOutIn_ = room;
  return *layout_;
}

// Lays out the text in a rectangle of this size. If the text is too long, fit_ decides what happens (see TextFit).
// The rectangle counts as 0.1 % larger, so that rounding errors don't break a line that fits exactly.
TextLayout Label::fitted(Vec2 room) const {
  auto format = this->format();
  if (fit_ == TextFit::wrap) {
    format.width = withTolerance(room.x);  // if it is 0, the text isn't broken into lines
    format.breakWords = true;
    return layOutText(shownText(), format);
  }

  bool isUnlimited = fit_ == TextFit::overflow || room.x <= 0;
  if (isUnlimited) return layOutText(shownText(), format);

  return fit_ == TextFit::shrink ? fittedToWidth(format, room) : fittedToWholeRoom(format, room);
}

// Makes the letters smaller until the text is no wider than the room. If they would become too small, breaks the
// text into lines instead.
TextLayout Label::fittedToWidth(const TextFormat& format, Vec2 room) const {
  auto fullSize = layOutText(shownText(), format);
  float shareThatFits = room.x / std::max(fullSize.box().x, 1.f);
  bool fitsInFullSize = shareThatFits >= 1;
  if (fitsInFullSize) return fullSize;

  bool isReadableInOneLine = shareThatFits >= smallestShareOfSingleLine(room.y, fullSize.lineHeight);
  if (isReadableInOneLine) return layOutText(shownText(), scaled(format, shareThatFits));

  // In a low rectangle, the letters would be tiny if all lines had to fit. So the text may get one more line than
  // it has in full size, even if the text is then higher than the rectangle.
  size_t linesOfAnyHeight = fullSize.lineWidths.size() + 1;
  return layOutText(shownText(), formatForLines(format, room, linesOfAnyHeight));
}

// Returns the text in its full size if that is neither too wide nor too high for the room. Otherwise breaks the
// text into lines, in letters as large as possible.
TextLayout Label::fittedToWholeRoom(const TextFormat& format, Vec2 room) const {
  auto fullSize = layOutText(shownText(), format);
  Vec2 size = fullSize.box();
  bool isTooWide = size.x > room.x;
  if (!isTooWide && !isTooHigh(size.y, room.y)) return fullSize;

  // Even in the smallest letters, the text can be too large. Then break the words that are wider than the room, and
  // leave out the lines that are below it.
  auto linesFormat = formatForLines(format, room, /*linesOfAnyHeight=*/0);
  linesFormat.breakWords = true;
  auto text = layOutText(shownText(), linesFormat);
  if (room.y > 0) {
    auto linesThatFit = static_cast<size_t>(withTolerance(room.y) / text.lineHeight);
    text.keepLines(linesThatFit);
  }
  return text;
}

// Returns the format in which the text is broken into lines, with letters as large as the room allows. In a low
// room, the letters would become tiny. So a text with at most `linesOfAnyHeight` lines may be higher than the room.
TextFormat Label::formatForLines(TextFormat format, Vec2 room, size_t linesOfAnyHeight) const {
  float share = largestShare(format, room, linesOfAnyHeight);

  // A single long word, such as a player's name, would become tiny. So it is broken, too.
  bool isTinyWord = share < smallestShareOfWholeWord && shownText().find(' ') == Text::npos;
  if (isTinyWord && hasRoomForTwoLines(room.y, layOutText(shownText(), format).lineHeight)) {
    format.breakWords = true;
    share = largestShare(format, room, linesOfAnyHeight);
  }

  format = scaled(format, share);
  format.width = withTolerance(room.x);
  return format;
}

// Returns how large the letters can be if the text is broken into lines: 0.6 means 60 % of their full size. If the
// text never fits, returns smallestShareInLines. `linesOfAnyHeight` is explained at formatForLines().
float Label::largestShare(const TextFormat& format, Vec2 room, size_t linesOfAnyHeight) const {
  // With TextFit::shrink, a text first stays in one line, and its letters shrink to 70 %. Only a longer text is
  // broken into lines. Its letters then have at most these 70 %, so that a longer text never has larger letters
  // than a shorter one.
  float largest = fit_ == TextFit::shrink ? smallestShareInOneLine : 1;
  if (fitsInLines(format, largest, room, linesOfAnyHeight)) return largest;

  // A binary search between a size that is small enough and one that is too large.
  float smallEnough = smallestShareInLines;
  float tooLarge = largest;
  for (int round = 0; round < searchRounds; ++round) {
    float middle = (smallEnough + tooLarge) / 2;
    if (fitsInLines(format, middle, room, linesOfAnyHeight)) smallEnough = middle;
    else tooLarge = middle;
  }
  return smallEnough;
}

// Returns true if the text fits into the room when its letters have this share of their full size. If the text has
// at most `linesOfAnyHeight` lines, only its width must fit.
bool Label::fitsInLines(TextFormat format, float share, Vec2 room, size_t linesOfAnyHeight) const {
  // Instead of making the letters smaller, make the room wider: letters of half the size are broken into the same
  // lines as full letters in a room of twice the width. The height is compared below.
  format.width = room.x / share;
  auto text = layOutText(shownText(), format);
  bool isTooWide = text.box().x > format.width;  // a single word can be wider than the room
  if (isTooWide) return false;

  bool mayBeHigher = text.lineWidths.size() <= linesOfAnyHeight;
  return mayBeHigher || !isTooHigh(text.box().y * share, withTolerance(room.y));
}

// Returns the upper left corner of a line, in the object's space.
Vec2 Label::lineCorner(int line) {
  const auto& text = layout();
  Box box = object().box();
  float textHeight = text.lineHeight * static_cast<float>(text.lineWidths.size());
  Vec2 free = box.size() - Vec2{text.lineWidths[static_cast<size_t>(line)], textHeight};

  float left = box.min.x + free.x * spaceBefore(align_);
  float top = box.max.y - free.y * spaceBefore(verticalAlign_);
  return {left, top - text.lineHeight * static_cast<float>(line)};
}

// ---- Drawing

// Returns the width of the letters' outline in design pixels, or 0 if they have none.
float Label::outlineWidth(float textSize) const {
  if (outline_.a <= 0) return 0;
  if (outlineWidth_ > 0) return outlineWidth_;
  return textSize < smallestUsualSize ? smallOutlineWidth : textSize / sizePerOutlineWidth;
}

// Returns the pen that paints the outline and its shadow. The shadow is the same outline once more, a
// little lower.
fonts::Pen Label::outlinePen(float textSize, float paintedScale) const {
  auto toPixels = [&](float length) { return static_cast<int>(std::lround(length * paintedScale)); };
  float usualShadow = textSize < smallestUsualSize ? smallShadowDistance : textSize / sizePerShadowDistance;
  bool hasOwnShadow = drop_ >= 0;  // -1 if the template doesn't set it
  float shadowDistance = hasOwnShadow ? drop_ : usualShadow;
  return {.size = penSize(textSize * paintedScale),
          .outline = std::max(1, toPixels(outlineWidth(textSize))),
          .drop = toPixels(shadowDistance)};
}

void Label::draw(DrawList& list) {
  if (text_.empty() || color_.a <= 0) return;
  const auto& text = layout();
  if (text.size <= 0) return;

  // How many pixels the pictures of the letters have per design pixel. Very large letters are painted smaller and
  // then enlarged.
  float paintedScale = std::min(letterScale(list.paintingScale()), largestPaintedSize / text.size);
  Color opacity{1, 1, 1, color_.a};

  // Draw the outlines of all pieces first, so that no outline covers the letters of the next piece.
  bool hasOutline = outlineWidth(text.size) > 0;
  if (hasOutline) {
    auto pen = outlinePen(text.size, paintedScale);
    const Color& outline = isDulled_ ? dulledOutline : outline_;
    for (const auto& piece : text.pieces) drawPiece(list, piece, pen, outline * opacity, paintedScale);
  }

  fonts::Pen fillPen{.size = penSize(text.size * paintedScale)};
  for (const auto& piece : text.pieces) {
    Color color = piece.colored ? piece.color * opacity : color_;
    drawPiece(list, piece, fillPen, color, paintedScale);
  }
}

// Returns the left end of the piece's baseline, in the object's space.
Vec2 Label::baselineStart(const TextPiece& piece) {
  // TextPiece::place counts y down from the top of the text, but the object's space counts it upwards.
  float lineTop = layout().lineHeight * static_cast<float>(piece.line);
  float distanceBelowLineTop = piece.place.y - lineTop;
  Vec2 corner = lineCorner(piece.line);
  return {corner.x + piece.place.x, corner.y - distanceBelowLineTop};
}

// Draws the letters of a piece. Their pictures have `paintedScale` pixels for each unit of the object's space.
void Label::drawPiece(DrawList& list, const TextPiece& piece, const fonts::Pen& pen, const Color& color,
                      float paintedScale) {
  Vec2 baseline = baselineStart(piece);
  if (!list.isVisible(boxAround(piece, baseline, layout().size))) return;

  // If the pictures are shown in their own size, place them on whole pixels. Otherwise the letters would be
  // blurred.
  bool isUnscaled = std::abs(list.scale() / paintedScale - 1) < sharpTolerance;
  if (isUnscaled) baseline = onWholePixel(baseline, Screen::current().worldToPixels() * object().toWorld());

  for (const auto& [picture, corner, hasColors] : piece.letters(pen)) {
    Vec2 upperLeft = baseline + corner / paintedScale;
    Vec2 size = Vec2{static_cast<float>(picture->width), static_cast<float>(picture->height)} / paintedScale;
    Box box{{upperLeft.x, upperLeft.y - size.y}, {upperLeft.x + size.x, upperLeft.y}};
    Color letterColor = hasColors ? Color{1, 1, 1, color.a} : color;  // an emoji keeps its own colours
    list.picture(picture, box, letterColor);
  }
}
