#include "engine/draw/label.h"

#include "engine/draw/atlas.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/screen.h"
#include "engine/draw/text_layout.h"

DESCRIBE_COMPONENT(Label);

namespace {
constexpr float smallest = 0.7f;               // of fontSize, before text goes on in a second line
constexpr float smallestInOneLine = 0.5f;      // where the rectangle is too low for a second line
constexpr float smallestAtAll = 0.4f;
constexpr float outlineShare = 11, thinnestOutline = 3, dropShare = 14;
constexpr int searchRounds = 5;
constexpr float tolerance = 1.001f;  // a line that just fitted must do so again, however the numbers are rounded
constexpr float sizeSteps = 4;  // sizes in which letters are painted, for each pixel
constexpr float largestPainted = 300;  // pixels; larger letters are enlarged

// Letters are drawn for the screen, or in steps of two for what is much larger or smaller.
float letterScale(float shown) {
  float screen = Atlas::current().screenScale(), scale = screen;
  while (scale * 1.4f < shown) scale *= 2;
  while (scale * 0.45f > shown && scale > screen / 4) scale /= 2;
  return scale;
}

// The place nearby that lies on a whole pixel: letters that are shown as they were painted stay sharp from there.
Vec2 onPixel(Vec2 place, const Matrix& toPixels) {
  if (toPixels.b != 0 || toPixels.c != 0) return place;
  Vec2 pixel = toPixels * place;
  return place + (Vec2{std::round(pixel.x), std::round(pixel.y)} - pixel) / Vec2{toPixels.a, toPixels.d};
}

// Left or top: 0, the middle: 0.5, right or bottom: 1.
template <class Align>
float shareOf(Align align) {
  return static_cast<float>(align) / 2;
}
}  // namespace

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

TextFormat Label::format() const {
  float highest = heightShare_ > 0 ? object().size().y * heightShare_ : fontSize_;
  return {.size = std::min(fontSize_, highest), .bold = bold_, .richText = richText_, .lineHeight = lineHeight_};
}

Vec2 Label::preferredSize(float width) {
  if (measuredFor_ == width && heightShare_ == 0) return measured_;
  auto format = this->format();
  format.width = width;
  format.breakWords = true;
  measuredFor_ = width;
  return measured_ = layOutText(text_, format).box();
}

// A letter behind it, so that spaces at the end count.
float Label::widthOf(const Text& part) const {
  auto width = [&](const Text& text) { return layOutText(text, format()).box().x; };
  return part.empty() ? 0 : width(part + "|") - width("|");
}

int Label::lineCount() { return static_cast<int>(layout().lineWidths.size()); }

const TextLayout& Label::layout() {
  Vec2 room = object().size();
  float scale = Screen::current().scale();
  if (laidOutAt_ != scale || laidOutIn_ != room) layout_ = make<TextLayout>(fitted(room));
  laidOutAt_ = scale;
  laidOutIn_ = room;
  return *layout_;
}

TextLayout Label::fitted(Vec2 room) const {
  auto format = this->format();
  if (fit_ == TextFit::wrap) {
    format.width = room.x;
    format.breakWords = true;
  }
  auto full = layOutText(text_, format);
  if (room.x <= 0 || fit_ == TextFit::wrap || fit_ == TextFit::overflow) return full;
  float share = room.x / std::max(full.box().x, 1.f);
  bool tooHigh = fit_ == TextFit::grow && room.y > 0 && full.box().y > room.y;
  if (share >= 1 && !tooHigh) return full;
  bool hasSecondLine = room.y <= 0 || 2 * full.lineHeight * smallest <= room.y;
  if (fit_ == TextFit::shrink && share >= (hasSecondLine ? smallest : smallestInOneLine))
    return layOutText(text_, shrunk(format, share));
  float inLines = shareInLines(format, room, full.lineWidths.size() + 1);
  format.breakWords = fit_ == TextFit::grow;
  auto text = layOutText(text_, shrunk(format, inLines, room.x * tolerance));
  // What has no room even at the smallest size isn't shown.
  if (fit_ == TextFit::grow && room.y > 0) text.keepLines(static_cast<size_t>(room.y * tolerance / text.lineHeight));
  return text;
}

Vec2 Label::lineCorner(int line) {
  const auto& text = layout();
  Box box = object().box();
  Vec2 spare = box.size() - Vec2{text.lineWidths[static_cast<size_t>(line)],
                                 text.lineHeight * static_cast<float>(text.lineWidths.size())};
  return {box.min.x + spare.x * shareOf(align_),
          box.max.y - spare.y * shareOf(verticalAlign_) - text.lineHeight * static_cast<float>(line)};
}

TextFormat Label::shrunk(TextFormat format, float share, float width) {
  format.size *= share;
  format.lineHeight *= share;
  format.width = width;
  return format;
}

// The largest share of the full size at which the text, broken into lines, has room.
float Label::shareInLines(TextFormat format, Vec2 room, size_t fewest) const {
  bool grows = fit_ == TextFit::grow;
  auto fits = [&](float share) {
    format.width = room.x / share;
    auto tried = layOutText(text_, format);
    if (tried.box().x > format.width) return false;
    return tried.box().y * share <= room.y * tolerance || (!grows && tried.lineWidths.size() <= fewest);
  };
  float low = smallestAtAll, high = grows ? 1 : smallest;
  if (fits(high)) return high;
  for (int round = 0; round < searchRounds; ++round) {
    float middle = (low + high) / 2;
    (fits(middle) ? low : high) = middle;
  }
  return low;
}

void Label::draw(DrawList& list) {
  if (text_.empty() || color_.a <= 0) return;
  const auto& text = layout();
  if (text.size <= 0) return;
  float outline = outline_.a <= 0     ? 0
                  : outlineWidth_ > 0 ? outlineWidth_
                                      : std::max(thinnestOutline, text.size / outlineShare);
  float drop = drop_ >= 0 ? drop_ : text.size / dropShare;
  float drawnFor = std::min(letterScale(list.paintScale()), largestPainted / text.size);
  bool isSharp = std::abs(list.scale() / drawnFor - 1) < 0.002f;
  Matrix toPixels = isSharp ? Screen::current().worldToPixels() * object().toWorld() : Matrix();
  auto pixels = [&](float length) { return static_cast<int>(std::lround(length * drawnFor)); };

  auto show = [&](const TextPiece& piece, const fonts::Pen& pen, const Color& color) {
    Vec2 start =
        lineCorner(piece.line) + Vec2{piece.place.x, text.lineHeight * static_cast<float>(piece.line) - piece.place.y};
    if (!list.isVisible({start - Vec2{text.size, text.size}, start + Vec2{piece.width + text.size, text.size * 1.5f}}))
      return;
    if (isSharp) start = onPixel(start, toPixels);
    for (const auto& [picture, corner, hasColors] : piece.letters(pen)) {
      Vec2 place = start + corner / drawnFor;
      Vec2 size = Vec2{static_cast<float>(picture->width), static_cast<float>(picture->height)} / drawnFor;
      list.picture(picture, {{place.x, place.y - size.y}, {place.x + size.x, place.y}},
                   hasColors ? Color{1, 1, 1, color.a} : color);
    }
  };
  Color opacity{1, 1, 1, color_.a};
  fonts::Pen fill{std::max(1.f, std::round(text.size * drawnFor * sizeSteps) / sizeSteps)},
      edge{fill.size, std::max(1, pixels(outline)), pixels(drop)};
  if (outline > 0)
    for (const auto& piece : text.pieces) show(piece, edge, outline_ * opacity);
  for (const auto& piece : text.pieces) show(piece, fill, piece.colored ? piece.color * opacity : color_);
}
