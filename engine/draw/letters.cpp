// The pictures of single letters.
#include <freetype/ftoutln.h>
#include <freetype/ftstroke.h>

#include <mutex>
#include <unordered_map>

#include "engine/draw/font_file.h"
#include "engine/draw/picture.h"

namespace {
constexpr int steps = 64;                      // of a pixel, as FreeType counts
// Small letters are painted for several places within a pixel, or their spacing would be uneven.
constexpr int smallSize = 40, tinySize = 20, phases = 4;
constexpr int margin = 1;                      // pixels that hinting may add to a letter
constexpr size_t mostIdle = 4000;              // known letters beyond those in use

struct Key {
  const Font* font;
  uint32_t glyph;
  fonts::Pen pen;
  int phase;
  bool operator==(const Key&) const = default;
};

struct Hash {
  size_t operator()(const Key& key) const {
    size_t hash = std::hash<const Font*>()(key.font);
    for (int part : {static_cast<int>(key.glyph), static_cast<int>(key.pen.size * steps), key.pen.outline, key.pen.drop,
                     key.phase})
      hash = hash * 1000003 + static_cast<size_t>(part);
    return hash;
  }
};

// The pixels that a letter takes; y counts upwards from the baseline.
struct Frame {
  int left, top, width, height;
};

std::mutex facesInUse;                         // letters are painted on several threads

FT_Glyph load(const Key& key) {
  std::lock_guard lock(facesInUse);
  auto* face = key.font->face;
  FT_Glyph glyph = nullptr;
  bool fails = FT_Set_Char_Size(face, 0, std::lround(key.pen.size * steps), 0, 0) ||
               FT_Load_Glyph(face, key.glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) ||
               FT_Get_Glyph(face->glyph, &glyph);
  return fails ? nullptr : glyph;
}

// Replaces the letter by a band along its edge.
void stroke(FT_Glyph& glyph, int pixels) {
  FT_Stroker stroker;
  if (FT_Stroker_New(glyph->library, &stroker)) return;
  FT_Stroker_Set(stroker, pixels * steps, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  FT_Glyph_Stroke(&glyph, stroker, true);
  FT_Stroker_Done(stroker);
}

// How much of each pixel the letter covers, row after row.
std::vector<uint8_t> coverage(const Key& key, const Frame& frame) {
  std::vector<uint8_t> covered(static_cast<size_t>(frame.width * frame.height));
  FT_Glyph glyph = load(key);
  if (!glyph) return covered;
  if (key.pen.outline) stroke(glyph, key.pen.outline);
  if (glyph->format == FT_GLYPH_FORMAT_OUTLINE) {
    auto* outline = &reinterpret_cast<FT_OutlineGlyph>(glyph)->outline;
    FT_Outline_Translate(outline, key.phase * steps / phases - frame.left * steps, (frame.height - frame.top) * steps);
    FT_Bitmap target{.rows = static_cast<unsigned>(frame.height),
                     .width = static_cast<unsigned>(frame.width),
                     .pitch = frame.width,
                     .buffer = covered.data(),
                     .num_grays = 256,
                     .pixel_mode = FT_PIXEL_MODE_GRAY};
    FT_Outline_Get_Bitmap(glyph->library, outline, &target);
  }
  FT_Done_Glyph(glyph);
  return covered;
}

void paintWhite(const Key& key, const Frame& frame, Pixels& pixels) {
  auto covered = coverage(key, frame);
  auto drop = static_cast<size_t>(key.pen.drop * frame.width);
  for (size_t i = 0; i < covered.size(); ++i) {
    uint32_t own = covered[i], dropped = drop && i >= drop ? covered[i - drop] : 0;
    pixels.colors[i] = (own + dropped - own * dropped / 255) * 0x01010101u;
  }
}

// The mean colour of a part of an emoji's picture, whose bytes are blue, green, red, alpha.
uint32_t meanOf(const FT_Bitmap& bitmap, const Box& part) {
  float sum[4] = {};
  auto share = [](int pixel, float from, float to) {
    return std::min(to, static_cast<float>(pixel + 1)) - std::max(from, static_cast<float>(pixel));
  };
  int right = std::min(static_cast<int>(std::ceil(part.max.x)), static_cast<int>(bitmap.width));
  int bottom = std::min(static_cast<int>(std::ceil(part.max.y)), static_cast<int>(bitmap.rows));
  for (int y = std::max(0, static_cast<int>(part.min.y)); y < bottom; ++y)
    for (int x = std::max(0, static_cast<int>(part.min.x)); x < right; ++x) {
      float weight = std::max(0.f, share(x, part.min.x, part.max.x)) * std::max(0.f, share(y, part.min.y, part.max.y));
      for (int byte = 0; byte < 4; ++byte) sum[byte] += weight * bitmap.buffer[y * bitmap.pitch + x * 4 + byte];
    }
  auto mean = [&](int byte) {
    return static_cast<uint32_t>(std::min(255.f, sum[byte] / (part.size().x * part.size().y) + 0.5f));
  };
  return mean(2) | mean(1) << 8 | mean(0) << 16 | mean(3) << 24;
}

// The font has emoji as pictures of one size.
void paintEmoji(const Key& key, const Frame& frame, Pixels& pixels) {
  std::lock_guard lock(facesInUse);
  auto* face = key.font->face;
  if (FT_Select_Size(face, 0) || FT_Load_Glyph(face, key.glyph, FT_LOAD_COLOR)) return;
  const auto& glyph = *face->glyph;
  if (glyph.bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return;
  float step = static_cast<float>(face->size->metrics.y_ppem) / key.pen.size;
  for (int y = 0; y < frame.height; ++y)
    for (int x = 0; x < frame.width; ++x) {
      Vec2 corner{static_cast<float>(frame.left + x) * step - static_cast<float>(glyph.bitmap_left),
                  static_cast<float>(y - frame.top) * step + static_cast<float>(glyph.bitmap_top)};
      pixels.row(y)[x] = meanOf(glyph.bitmap, {corner, corner + Vec2{step, step}});
    }
}

fonts::Letter measure(const Key& key) {
  bool isEmoji = FT_HAS_COLOR(key.font->face);
  hb_glyph_extents_t ink;
  if (!hb_font_get_glyph_extents(key.font->shaper, key.glyph, &ink) || !ink.width || (isEmoji && key.pen.outline))
    return {};
  float scale = key.font->unit * key.pen.size;
  int around = margin + key.pen.outline;
  auto below = [&](int units) { return static_cast<int>(std::floor(static_cast<float>(units) * scale)) - around; };
  auto above = [&](int units) { return -below(-units); };
  Frame frame{.left = below(ink.x_bearing), .top = above(ink.y_bearing)};
  frame.width = above(ink.x_bearing + ink.width) - frame.left + (key.phase ? 1 : 0);
  frame.height = frame.top - below(ink.y_bearing + ink.height) + key.pen.drop;
  auto picture = std::make_shared<Picture>(frame.width, frame.height, [=] {
    return [=](Pixels& pixels, int) { (isEmoji ? paintEmoji : paintWhite)(key, frame, pixels); };
  });
  picture->isLetter = true;
  return {picture, {static_cast<float>(frame.left), static_cast<float>(frame.top)}, isEmoji};
}

const fonts::Letter& letterOf(const Key& key) {
  static auto& known = *new std::unordered_map<Key, fonts::Letter, Hash>;
  static size_t tidyAt = mostIdle;
  if (auto found = known.find(key); found != known.end()) return found->second;
  if (known.size() > tidyAt) {
    std::erase_if(known, [](const auto& entry) { return entry.second.picture.use_count() <= 1; });
    tidyAt = known.size() + mostIdle;
  }
  return known[key] = measure(key);
}
}  // namespace

std::vector<fonts::Letter> fonts::letters(const Font& font, const Shape& shape, const Pen& pen) {
  std::vector<Letter> letters;
  letters.reserve(shape.glyphs.size());
  float fineness = pen.size >= smallSize || FT_HAS_COLOR(font.face) ? 1 : pen.size >= tinySize ? phases / 2 : phases;
  for (const auto& glyph : shape.glyphs) {
    Vec2 place = glyph.place * pen.size;
    float x = std::round(place.x * fineness) / fineness, pixel = std::floor(x);
    const auto& letter = letterOf({&font, glyph.number, pen, static_cast<int>((x - pixel) * phases)});
    if (letter.picture)
      letters.push_back({letter.picture, letter.corner + Vec2{pixel, std::round(place.y)}, letter.hasColors});
  }
  return letters;
}
