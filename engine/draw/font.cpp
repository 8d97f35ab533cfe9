#include "engine/draw/font.h"

#include <unicode/uscript.h>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/draw/font_file.h"
#include "engine/files/files.h"

namespace {
// Collections of one font in the shapes of several countries.
constexpr const char* asian = "NotoSansCJK";
constexpr const char* emojiFamily = "NotoColorEmoji";
enum { japanese, korean, simplified };
constexpr const char* others[] = {"NotoSansSymbols", "NotoSansSymbols2", "NotoSansMath", asian, emojiFamily};
constexpr const char* displayFile = "Fonts/LilitaOne";

constexpr const char* folders[] = {"/usr/share/fonts", "/usr/local/share/fonts", "/system/fonts"};

// The system's font files by their names without an ending.
const Map<Text, Text>& fontFiles() {
  static const auto* all = [] {
    auto* all = new Map<Text, Text>;
    for (const Text folder : folders)
      for (const auto& file : filesIn(folder, true))
        all->emplace(lastPart(std::string_view(file).substr(0, file.rfind('.'))), folder + "/" + file);
    return all;
  }();
  return *all;
}

// The file is mapped into memory for good; only what is used of it is ever read.
std::unique_ptr<Font> open(const Text& file, int index) {
  static FT_Library library = nullptr;
  if (!library && FT_Init_FreeType(&library)) return nullptr;
  auto font = std::make_unique<Font>();
  auto* mapped = hb_blob_create_from_file(file.c_str());
  unsigned size = 0;
  const auto* bytes = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(mapped, &size));
  if (FT_New_Memory_Face(library, bytes, size, index, &font->face)) {
    logError("The font " + file + " can't be read");
    hb_blob_destroy(mapped);
    return nullptr;
  }
  auto* face = hb_face_create(mapped, static_cast<unsigned>(index));
  font->shaper = hb_font_create(face);
  font->unit = 1 / static_cast<float>(hb_face_get_upem(face));
  hb_face_destroy(face);
  hb_blob_destroy(mapped);
  return font;
}

// A family in the wanted weight, or in the other one when there is no such file. `index` counts within a collection.
const Font* family(const Text& name, bool bold, int index = 0) {
  static auto* fonts = new Map<std::pair<Text, int>, std::unique_ptr<Font>>;
  for (const char* weight : {bold ? "-Bold" : "-Regular", bold ? "-Regular" : "-Bold", ""}) {
    auto file = fontFiles().find(name + weight);
    if (file == fontFiles().end()) continue;
    auto [font, isNew] = fonts->try_emplace({file->second, index});
    if (isNew) font->second = open(file->second, index);
    return font->second.get();
  }
  return nullptr;
}

// Its own spaces are so narrow that the outlines of two words would touch.
std::unique_ptr<Font> openDisplay() {
  auto font = open(resourceFile(displayFile, ".ttf"), 0);
  if (font) font->widerSpaces = 0.08f;
  return font;
}

const Font* mainFont(bool bold) {
  static const Font* const both[] = {family("NotoSans", false), family("NotoSans", true)};
  return both[bold];
}

Text familyOf(int script) {
  Text name = "NotoSans";
  for (char letter : std::string_view(uscript_getName(static_cast<UScriptCode>(script))))
    if (letter != '_') name += letter;
  return name;
}
}  // namespace

namespace fonts {
bool has(const Font& font, char32_t character) {
  hb_codepoint_t glyph;
  return hb_font_get_nominal_glyph(font.shaper, character, &glyph);
}

const Font* emoji() {
  static const auto* font = family(emojiFamily, false);
  return font;
}

const Font* display() {
  static const auto font = openDisplay();
  return font.get();
}

const Font* find(char32_t character, int script, bool bold) {
  auto* main = mainFont(bold);
  if (main && has(*main, character)) return main;
  switch (script) {
    case USCRIPT_HIRAGANA:
    case USCRIPT_KATAKANA: return family(asian, bold, japanese);
    case USCRIPT_HANGUL: return family(asian, bold, korean);
    case USCRIPT_HAN:
    case USCRIPT_BOPOMOFO: return family(asian, bold, simplified);
    case USCRIPT_COMMON:
    case USCRIPT_INHERITED: break;
    default:
      if (auto* font = family(familyOf(script), bold); font && has(*font, character)) return font;
  }
  for (const char* name : others)
    if (auto* font = family(name, bold); font && has(*font, character)) return font;
  return main;
}

Shape shape(const Run& run) {
  if (!run.font) return {};
  static auto* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_utf8(buffer, run.text.data(), static_cast<int>(run.text.size()), 0, -1);
  hb_buffer_set_direction(buffer, run.rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_script(buffer, *run.script ? hb_script_from_string(run.script, -1) : HB_SCRIPT_COMMON);
  hb_shape(run.font->shaper, buffer, nullptr, 0);

  unsigned count = 0;
  const auto* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const auto* places = hb_buffer_get_glyph_positions(buffer, nullptr);
  Shape shape;
  shape.glyphs.reserve(count);
  for (unsigned i = 0; i < count; ++i) {
    Vec2 offset = Vec2{static_cast<float>(places[i].x_offset), static_cast<float>(places[i].y_offset)} * run.font->unit;
    shape.glyphs.push_back({glyphs[i].codepoint, offset + Vec2{shape.width, 0}});
    shape.width += static_cast<float>(places[i].x_advance) * run.font->unit;
    if (run.text[glyphs[i].cluster] == ' ') shape.width += run.font->widerSpaces;
  }
  return shape;
}
}  // namespace fonts
