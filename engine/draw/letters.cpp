// The pictures of single letters, which all texts share.
#include <freetype/ftoutln.h>
#include <freetype/ftstroke.h>

#include <mutex>
#include <unordered_map>

#include "engine/draw/font_file.h"
#include "engine/draw/picture.h"

namespace {
constexpr int unitsPerPixel = 64;  // in which FreeType counts
constexpr int hintingMargin = 1;   // pixels that hinting may add on each side of a letter
constexpr size_t mostUnusedLetters = 2500;

// If small letters could only begin at whole pixels, the gaps between them would look uneven. So letters below 40
// pixels can also begin at half a pixel, and those below 20 pixels at each quarter. Each of these positions needs
// a picture of its own.
constexpr int quartersPerPixel = 4;
constexpr int smallSize = 40, tinySize = 20;

// Everything on which the picture of a letter depends.
struct Key {
  const Font* font;
  uint32_t glyph;
  fonts::Pen pen;
  int quarters;  // how far the letter is to the right of a whole pixel, in quarters of a pixel
  bool operator==(const Key&) const = default;
};

struct Hash {
  size_t operator()(const Key& key) const {
    constexpr size_t factor = 1000003;
    size_t hash = std::hash<const Font*>()(key.font);
    for (int part : {static_cast<int>(key.glyph), static_cast<int>(key.pen.size * unitsPerPixel), key.pen.outline,
                     key.pen.drop, key.quarters})
      hash = hash * factor + static_cast<size_t>(part);
    return hash;
  }
};

// The rectangle of pixels that a letter covers. `left` and `top` are the position of its upper left corner, measured
// from the point where the letter begins on the baseline. `top` is positive above the baseline.
struct Frame {
  int left, top, width, height;
};

std::mutex facesInUse;  // pictures are painted on several threads, but a font can be used by only one at a time

// ---- Letters of one colour

// Loads the letter's outline in the pen's size. Returns null if that fails. (FreeType's functions return 0 if they
// succeed.)
FT_Glyph loadGlyph(const Key& key) {
  std::lock_guard lock(facesInUse);
  auto* face = key.font->face;
  if (FT_Set_Char_Size(face, 0, std::lround(key.pen.size * unitsPerPixel), 0, 0)) return nullptr;
  if (FT_Load_Glyph(face, key.glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return nullptr;

  FT_Glyph glyph = nullptr;
  if (FT_Get_Glyph(face->glyph, &glyph)) return nullptr;
  return glyph;
}

// Replaces the letter by its outline: a line along its edge that is `pixels` wide on both sides of the edge.
void replaceByOutline(FT_Glyph& glyph, int pixels) {
  FT_Stroker stroker;
  if (FT_Stroker_New(glyph->library, &stroker)) return;

  FT_Stroker_Set(stroker, pixels * unitsPerPixel, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  FT_Glyph_Stroke(&glyph, stroker, /*destroy=*/true);
  FT_Stroker_Done(stroker);
}

// Paints the glyph's shape into `coverage`, which says how much of each pixel it covers, from 0 to 255.
void addCoverage(FT_OutlineGlyph glyph, const Key& key, const Frame& frame, std::vector<uint8_t>& coverage) {
  // The glyph's outline has its origin on the baseline, where the letter begins. The picture has its origin in
  // the lower left corner. So move the outline by the distance between these two points.
  int rowsBelowBaseline = frame.height - frame.top;
  int originX = key.quarters * unitsPerPixel / quartersPerPixel - frame.left * unitsPerPixel;
  int originY = rowsBelowBaseline * unitsPerPixel;
  FT_Outline_Translate(&glyph->outline, originX, originY);

  FT_Bitmap target{.rows = static_cast<unsigned>(frame.height),
                   .width = static_cast<unsigned>(frame.width),
                   .pitch = frame.width,
                   .buffer = coverage.data(),
                   .num_grays = 256,
                   .pixel_mode = FT_PIXEL_MODE_GRAY};
  FT_Outline_Get_Bitmap(glyph->root.library, &glyph->outline, &target);
}

// Returns how much of each pixel the letter covers, from 0 to 255.
std::vector<uint8_t> coverageOf(const Key& key, const Frame& frame) {
  std::vector<uint8_t> coverage(static_cast<size_t>(frame.width * frame.height));
  FT_Glyph glyph = loadGlyph(key);
  if (!glyph) return coverage;

  if (key.pen.outline) replaceByOutline(glyph, key.pen.outline);
  bool hasShape = glyph->format == FT_GLYPH_FORMAT_OUTLINE;  // not in a font that only consists of pictures
  if (hasShape) addCoverage(reinterpret_cast<FT_OutlineGlyph>(glyph), key, frame, coverage);
  FT_Done_Glyph(glyph);
  return coverage;
}

// Paints a white letter. Colours are added when it is drawn.
void paintWhite(const Key& key, const Frame& frame, Pixels& pixels) {
  auto coverage = coverageOf(key, frame);

  // Pen::drop adds a shadow: the same shape once more, some rows lower.
  bool hasDrop = key.pen.drop > 0;
  auto pixelsOfDrop = static_cast<size_t>(key.pen.drop * frame.width);
  for (size_t i = 0; i < coverage.size(); ++i) {
    uint32_t own = coverage[i];
    uint32_t dropped = hasDrop && i >= pixelsOfDrop ? coverage[i - pixelsOfDrop] : 0;
    uint32_t both = own + dropped - own * dropped / 255;  // as if one were painted over the other
    pixels.colors[i] = both * 0x01010101u;  // white, multiplied by its opacity: all four bytes are equal
  }
}

// ---- Emoji, which a font holds as pictures of one size

// Returns how much of a pixel lies between `from` and `to`. Pixel 2 reaches from 2 to 3, so half of it lies between
// 2.5 and 7.
float shareBetween(int pixel, float from, float to) {
  float start = std::max(from, static_cast<float>(pixel));
  float end = std::min(to, static_cast<float>(pixel + 1));
  return std::max(0.f, end - start);
}

// Returns the mean colour of a part of the font's picture.
uint32_t meanColor(const FT_Bitmap& bitmap, const Box& part) {
  int left = std::max(0, static_cast<int>(part.min.x));
  int top = std::max(0, static_cast<int>(part.min.y));
  int right = std::min(static_cast<int>(std::ceil(part.max.x)), static_cast<int>(bitmap.width));
  int bottom = std::min(static_cast<int>(std::ceil(part.max.y)), static_cast<int>(bitmap.rows));

  float sums[4] = {};
  for (int y = top; y < bottom; ++y)
    for (int x = left; x < right; ++x) {
      float weight = shareBetween(x, part.min.x, part.max.x) * shareBetween(y, part.min.y, part.max.y);
      const auto* pixel = &bitmap.buffer[y * bitmap.pitch + x * 4];
      for (int byte = 0; byte < 4; ++byte) sums[byte] += weight * pixel[byte];
    }

  float area = part.size().x * part.size().y;
  auto mean = [&](int byte) { return static_cast<uint32_t>(std::min(255.f, sums[byte] / area + 0.5f)); };
  enum { blue, green, red, alpha };  // the font's order of bytes
  return mean(red) | mean(green) << 8 | mean(blue) << 16 | mean(alpha) << 24;
}

// Paints an emoji. The font contains a picture of it in a fixed size, which is scaled to the size of the letter.
void paintEmoji(const Key& key, const Frame& frame, Pixels& pixels) {
  std::lock_guard lock(facesInUse);
  auto* face = key.font->face;
  if (FT_Select_Size(face, 0) || FT_Load_Glyph(face, key.glyph, FT_LOAD_COLOR)) return;
  const auto& glyph = *face->glyph;
  if (glyph.bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return;

  // How many pixels of the font's picture become one pixel of the letter's picture.
  float reduction = static_cast<float>(face->size->metrics.y_ppem) / key.pen.size;

  // The letter begins at a point on the baseline. In both pictures, the upper left corner is `left` pixels to the
  // right of this point, and `top` pixels above it. Pixels are counted from the corner to the right and down. So
  // the point is at {-left, top}.
  Vec2 startInSource{static_cast<float>(-glyph.bitmap_left), static_cast<float>(glyph.bitmap_top)};
  Vec2 startInPicture{static_cast<float>(-frame.left), static_cast<float>(frame.top)};

  for (int y = 0; y < frame.height; ++y)
    for (int x = 0; x < frame.width; ++x) {
      Vec2 pixel{static_cast<float>(x), static_cast<float>(y)};
      Vec2 fromStart = pixel - startInPicture;
      Vec2 inSource = startInSource + fromStart * reduction;
      pixels.row(y)[x] = meanColor(glyph.bitmap, {inSource, inSource + Vec2{reduction, reduction}});
    }
}

// ---- All letters

// Returns the pixels that a letter covers, with room for its outline, for the outline's shadow (Pen::drop) and
// for hinting. `extents` is the size of the letter in the font's units.
Frame frameOf(const Key& key, const hb_glyph_extents_t& extents) {
  float pixelsPerUnit = key.font->unit * key.pen.size;
  auto roundedDown = [&](int units) { return static_cast<int>(std::floor(static_cast<float>(units) * pixelsPerUnit)); };
  auto roundedUp = [&](int units) { return static_cast<int>(std::ceil(static_cast<float>(units) * pixelsPerUnit)); };

  // y counts upwards here. extents.height leads from the upper edge of the letter down to the lower one, so it is
  // negative.
  int left = roundedDown(extents.x_bearing);
  int right = roundedUp(extents.x_bearing + extents.width);
  int top = roundedUp(extents.y_bearing);
  int bottom = roundedDown(extents.y_bearing + extents.height);

  int margin = hintingMargin + key.pen.outline;
  int roomForQuarters = key.quarters ? 1 : 0;  // the letter begins up to 3/4 of a pixel further right
  return {.left = left - margin,
          .top = top + margin,
          .width = right - left + 2 * margin + roomForQuarters,
          .height = top - bottom + 2 * margin + key.pen.drop};
}

// Returns the function that paints the letter into its picture.
Picture::Painter painterOf(const Key& key, const Frame& frame, bool isEmoji) {
  return [=](Pixels& pixels, int /*top*/) {
    if (isEmoji) paintEmoji(key, frame, pixels);
    else paintWhite(key, frame, pixels);
  };
}

// Returns the letter with a picture that isn't painted yet. A space has no picture.
fonts::Letter newLetter(const Key& key) {
  hb_glyph_extents_t extents;
  bool isKnown = hb_font_get_glyph_extents(key.font->shaper, key.glyph, &extents);
  if (!isKnown || extents.width == 0) return {};

  // An outline is a letter of its own, which is drawn below the plain one. Emoji get none.
  bool isEmoji = FT_HAS_COLOR(key.font->face);
  bool isOutline = key.pen.outline > 0;
  if (isEmoji && isOutline) return {};

  Frame frame = frameOf(key, extents);
  auto createPainter = [=] { return painterOf(key, frame, isEmoji); };
  auto picture = std::make_shared<Picture>(frame.width, frame.height, createPainter);
  picture->isLetter = true;
  Vec2 corner{static_cast<float>(frame.left), static_cast<float>(frame.top)};
  return {.picture = picture, .corner = corner, .hasColors = isEmoji};
}

// Returns a letter with its picture. The result is only valid until the next call.
const fonts::Letter& letterOf(const Key& key) {
  static auto& letters = *new std::unordered_map<Key, fonts::Letter, Hash>;
  static size_t mostLetters = mostUnusedLetters;
  auto known = letters.find(key);
  if (known != letters.end()) return known->second;

  // From time to time, forget the letters that no text uses any more.
  if (letters.size() > mostLetters) {
    std::erase_if(letters, [](const auto& entry) { return entry.second.picture.use_count() <= 1; });
    mostLetters = letters.size() + mostUnusedLetters;
  }
  return letters[key] = newLetter(key);
}

// Returns at how many positions within a pixel a letter of this size can begin: only at whole pixels (1), also at
// halves (2), or at each quarter (4).
int positionsPerPixel(const Font& font, float size) {
  bool isEmoji = FT_HAS_COLOR(font.face);
  if (isEmoji || size >= smallSize) return 1;
  return size >= tinySize ? 2 : quartersPerPixel;
}
}  // namespace

// Returns a picture for each letter of a text, and where to draw it.
std::vector<fonts::Letter> fonts::letters(const Font& font, const Shape& shape, const Pen& pen) {
  std::vector<Letter> letters;
  letters.reserve(shape.glyphs.size());

  // Small letters can also begin at halves or quarters of a pixel, so that the gaps between them look even.
  auto positions = static_cast<float>(positionsPerPixel(font, pen.size));

  for (const auto& glyph : shape.glyphs) {
    // Round x to the nearest position at which the letter can begin.
    Vec2 place = glyph.place * pen.size;
    float x = std::round(place.x * positions) / positions;

    // A picture can only lie at a whole pixel. If x is 12.5, the picture lies at 12, and the letter is painted
    // half a pixel further to the right within it. This distance is counted in quarters.
    float wholeX = std::floor(x);
    int quarters = static_cast<int>((x - wholeX) * quartersPerPixel);
    const auto& letter = letterOf({.font = &font, .glyph = glyph.number, .pen = pen, .quarters = quarters});
    if (!letter.picture) continue;  // such as a space

    Vec2 corner = letter.corner + Vec2{wholeX, std::round(place.y)};
    letters.push_back({.picture = letter.picture, .corner = corner, .hasColors = letter.hasColors});
  }
  return letters;
}
