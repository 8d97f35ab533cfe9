#include "engine/draw/font.h"

#include <unicode/uscript.h>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/draw/font_file.h"
#include "engine/files/files.h"

namespace {
constexpr const char* folders[] = {"/usr/share/fonts", "/usr/local/share/fonts", "/system/fonts"};

constexpr const char* mainFamily = "NotoSans";
constexpr const char* displayFile = "Fonts/LilitaOne";  // ships with the game
constexpr const char* emojiFamily = "NotoColorEmoji";
constexpr const char* asianFamily = "NotoSansCJK";
// Each file of the Asian family contains one font for each country, because the same characters look different
// there. These are the numbers of the fonts in the file.
enum AsianFont { japanese, korean, simplifiedChinese };
// find() searches these families if the main font and the font of the character's writing system don't have a
// character.
constexpr const char* fallbackFamilies[] = {"NotoSansSymbols", "NotoSansSymbols2", "NotoSansMath", asianFamily,
                                            emojiFamily};

// Returns the paths of the system's font files. The keys are file names without an ending, such as
// "NotoSans-Bold".
const Map<Text, Text>& fontFiles() {
  static const auto* files = [] {
    auto* found = new Map<Text, Text>;
    for (const Text folder : folders)
      for (const auto& file : filesIn(folder, /*alsoBelow=*/true)) {
        auto pathWithoutEnding = std::string_view(file).substr(0, file.rfind('.'));
        found->emplace(lastPart(pathWithoutEnding), folder + "/" + file);
      }
    return found;
  }();
  return *files;
}

FT_Library fontLibrary() {
  static FT_Library library = nullptr;
  if (!library && FT_Init_FreeType(&library)) return nullptr;
  return library;
}

// Creates the object that chooses and places the glyphs of a font. It keeps the file open.
hb_font_t* newShaper(hb_blob_t* file, int index) {
  auto* face = hb_face_create(file, static_cast<unsigned>(index));
  auto* shaper = hb_font_create(face);
  hb_face_destroy(face);  // only releases this function's reference, because the shaper has its own
  return shaper;
}

// Opens one of the fonts in a file; `index` is its number. The file stays mapped into memory, so that only the used
// parts are loaded.
std::unique_ptr<Font> open(const Text& file, int index) {
  auto library = fontLibrary();
  if (!library) return nullptr;

  auto* mapped = hb_blob_create_from_file(file.c_str());
  unsigned size = 0;
  const auto* bytes = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(mapped, &size));
  auto font = std::make_unique<Font>();
  if (FT_New_Memory_Face(library, bytes, size, index, &font->face)) {
    logError("The font " + file + " can't be read");
    hb_blob_destroy(mapped);
    return nullptr;
  }

  font->shaper = newShaper(mapped, index);
  font->unit = 1 / static_cast<float>(hb_face_get_upem(hb_font_get_face(font->shaper)));

  // This only releases our own reference. The shaper has another one, so font->face can still read from the file.
  hb_blob_destroy(mapped);
  return font;
}

// Returns the bold or the regular font of a family such as "NotoSans", or the other one if it is missing. A file
// can contain several fonts; `index` chooses one of them.
const Font* fontOfFamily(const Text& name, bool bold, int index = 0) {
  static auto* openFonts = new Map<std::pair<Text, int>, std::unique_ptr<Font>>;
  const char* wantedWeight = bold ? "-Bold" : "-Regular";
  const char* otherWeight = bold ? "-Regular" : "-Bold";
  const char* onlyWeight = "";  // the file name of a family with a single weight doesn't say it: "NotoColorEmoji"
  for (const char* weight : {wantedWeight, otherWeight, onlyWeight}) {
    auto file = fontFiles().find(name + weight);
    if (file == fontFiles().end()) continue;

    auto [entry, isNew] = openFonts->try_emplace({file->second, index});
    if (isNew) entry->second = open(file->second, index);
    return entry->second.get();
  }
  return nullptr;
}

std::unique_ptr<Font> openDisplay() {
  auto font = open(resourceFile(displayFile, ".ttf"), /*index=*/0);
  // The spaces of this font are so narrow that the outlines of two words would touch.
  if (font) font->extraSpaceWidth = 0.08f;
  return font;
}

const Font* mainFont(bool bold) {
  static const Font* const regularFont = fontOfFamily(mainFamily, /*bold=*/false);
  static const Font* const boldFont = fontOfFamily(mainFamily, /*bold=*/true);
  return bold ? boldFont : regularFont;
}

// Returns the name of the font family for a writing system, such as "NotoSansOldItalic".
Text familyOf(int script) {
  Text name = mainFamily;
  for (char letter : std::string_view(uscript_getName(static_cast<UScriptCode>(script))))
    if (letter != '_') name += letter;
  return name;
}

// Returns which font of the Asian family has the characters of this writing system, or nothing for other systems.
std::optional<AsianFont> asianFontFor(int script) {
  switch (script) {
    case USCRIPT_HIRAGANA:
    case USCRIPT_KATAKANA: return japanese;
    case USCRIPT_HANGUL: return korean;
    case USCRIPT_HAN:
    case USCRIPT_BOPOMOFO: return simplifiedChinese;
    default: return {};
  }
}

// Returns the font for the letters of a writing system, or null if there is none. Also returns null for characters
// that all writing systems use, such as digits and accents.
const Font* fontForScript(int script, bool bold) {
  auto asianFont = asianFontFor(script);
  if (asianFont) return fontOfFamily(asianFamily, bold, *asianFont);

  bool isShared = script == USCRIPT_COMMON || script == USCRIPT_INHERITED;
  return isShared ? nullptr : fontOfFamily(familyOf(script), bold);
}

// Lets HarfBuzz choose the glyphs (the letters' shapes) of a text and their places. The result is only valid until
// the next call.
hb_buffer_t* chooseGlyphs(const fonts::Run& run) {
  static auto* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_utf8(buffer, run.text.data(), static_cast<int>(run.text.size()), /*item_offset=*/0, /*item_length=*/-1);
  hb_buffer_set_direction(buffer, run.rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  const char* scriptName = uscript_getShortName(static_cast<UScriptCode>(run.script));  // such as "Arab"
  hb_buffer_set_script(buffer, hb_script_from_string(scriptName, -1));
  hb_shape(run.font->shaper, buffer, /*features=*/nullptr, /*num_features=*/0);
  return buffer;
}
}  // namespace

namespace fonts {
bool has(const Font& font, char32_t character) {
  hb_codepoint_t glyph;
  return hb_font_get_nominal_glyph(font.shaper, character, &glyph);
}

const Font* emoji() {
  static const auto* font = fontOfFamily(emojiFamily, /*bold=*/false);
  return font;
}

const Font* display() {
  static const Font* const font = openDisplay().release();  // stays open until the end, like all fonts
  return font;
}

// Returns a font that has this character. Tries the main font first, then the font of the character's writing system,
// then fonts with symbols and emoji.
const Font* find(char32_t character, int script, bool bold) {
  auto* main = mainFont(bold);
  if (main && has(*main, character)) return main;

  auto* scriptFont = fontForScript(script, bold);
  if (scriptFont && has(*scriptFont, character)) return scriptFont;

  for (const char* name : fallbackFamilies) {
    auto* font = fontOfFamily(name, bold);
    if (font && has(*font, character)) return font;
  }
  return main;  // shows an empty box, because no font has the character
}

// Returns the glyphs (the letters' shapes) of a text from left to right, and their places.
Shape shape(const Run& run) {
  if (!run.font) return {};

  hb_buffer_t* buffer = chooseGlyphs(run);  // not freed, because all calls use the same buffer
  unsigned count = 0;
  const auto* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const auto* places = hb_buffer_get_glyph_positions(buffer, nullptr);

  // HarfBuzz measures in the font's own units. A Shape is for a letter size of 1, so that it serves every size.
  float fontUnit = run.font->unit;
  Shape result;
  result.glyphs.reserve(count);
  for (unsigned i = 0; i < count; ++i) {
    Vec2 offset = Vec2{static_cast<float>(places[i].x_offset), static_cast<float>(places[i].y_offset)} * fontUnit;
    result.glyphs.push_back({.number = glyphs[i].codepoint, .place = offset + Vec2{result.width, 0}});
    result.width += static_cast<float>(places[i].x_advance) * fontUnit;

    unsigned placeInText = glyphs[i].cluster;  // of the first byte that this glyph shows
    bool isSpace = run.text[placeInText] == ' ';
    if (isSpace) result.width += run.font->extraSpaceWidth;  // keeps the outlines of two words apart
  }
  return result;
}
}  // namespace fonts
