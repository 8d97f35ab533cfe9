#include "engine/draw/font.h"

#include <SDL2/SDL_ttf.h>
#include <unicode/uscript.h>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/files/files.h"

struct Font {
  Text file;
  int index = 0;                 // within a collection
  Map<std::pair<int, int>, TTF_Font*> opened;       // by size and outline: changing either is slow
};

namespace {
constexpr int coveragePixels = 32;
// Collections of one font in the shapes of several countries.
constexpr const char* asian = "NotoSansCJK";
enum { japanese, korean, simplified };
constexpr const char* others[] = {"NotoSansSymbols", "NotoSansSymbols2", "NotoSansMath", "NotoEmoji", asian};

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

// A family in the wanted weight, or in the other one when there is no such file.
Font* family(const Text& name, bool bold, int index = 0) {
  static auto* fonts = new Map<std::pair<Text, int>, std::unique_ptr<Font>>;
  for (const char* weight : {bold ? "-Bold" : "-Regular", bold ? "-Regular" : "-Bold", ""}) {
    auto file = fontFiles().find(name + weight);
    if (file == fontFiles().end()) continue;
    auto& font = (*fonts)[{file->second, index}];
    if (!font) font = std::make_unique<Font>(Font{file->second, index, {}});
    return font.get();
  }
  return nullptr;
}

TTF_Font* opened(const Font& font, int pixels, int outline) {
  static const bool ready = !TTF_Init();
  auto& place = const_cast<Font&>(font).opened[{pixels, outline}];
  if (place || !ready) return place;
  place = TTF_OpenFontIndex(font.file.c_str(), pixels, font.index);
  if (!place) {
    logError("The font " + font.file + " can't be read: " + TTF_GetError());
    return nullptr;
  }
  TTF_SetFontHinting(place, TTF_HINTING_LIGHT);
  if (outline) TTF_SetFontOutline(place, outline);
  return place;
}

TTF_Font* opened(const fonts::Run& run, int pixels, int outline) {
  if (!run.font) return nullptr;
  auto* font = opened(*run.font, pixels, outline);
  if (!font) return nullptr;
  TTF_SetFontDirection(font, run.rightToLeft ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
  if (*run.script) TTF_SetFontScriptName(font, run.script);
  return font;
}

Pixels paint(const fonts::Run& run, int pixels, int outline, int width, int height) {
  Pixels result(width, height);
  auto* font = opened(run, pixels, outline);
  auto* surface = font ? TTF_RenderUTF8_Blended(font, run.text.c_str(), {255, 255, 255, 255}) : nullptr;
  if (!surface) return result;
  for (int y = 0; y < std::min(height, surface->h); ++y) {
    const auto* from = reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
    for (int x = 0; x < std::min(width, surface->w); ++x) result.row(y)[x] = (from[x] >> 24) * 0x01010101u;
  }
  SDL_FreeSurface(surface);
  return result;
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
  auto* any = font.opened.empty() ? opened(font, coveragePixels, 0) : font.opened.begin()->second;
  return any && TTF_GlyphIsProvided32(any, character);
}

const Font* find(char32_t character, int script, bool bold) {
  auto* main = family("NotoSans", bold);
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

float width(const Run& run, int pixels) {
  int width = 0;
  auto* font = opened(run, pixels, 0);
  if (!font || TTF_SizeUTF8(font, run.text.c_str(), &width, nullptr)) return 0;
  return static_cast<float>(width);
}

Drawn draw(const Run& run, int pixels, int outline) {
  struct Known {
    std::weak_ptr<Picture> picture;
    int left, ascent;
  };
  static Map<Text, Known> known;
  static size_t tidyAt = 1000;
  Text key = fmt::format("{} {} {} {} {} {}", static_cast<const void*>(run.font), pixels, outline, run.rightToLeft, run.script, run.text);
  auto& place = known[key];
  if (auto picture = place.picture.lock()) return {picture, place.left, place.ascent};

  auto* font = opened(run, pixels, outline);
  int width = 1, height = 1, left = outline;
  if (font) TTF_SizeUTF8(font, run.text.c_str(), &width, &height);
  auto paintIt = [run, pixels, outline, width, height] { return paint(run, pixels, outline, width, height); };
  auto picture = std::make_shared<Picture>(std::max(width, 1), std::max(height, 1), paintIt);
  picture->isLetter = true;
  int ascent = font ? TTF_FontAscent(font) - outline : 0;      // an outlined font counts its outline twice
  place = {picture, left, ascent};
  Drawn result{picture, left, ascent};
  if (known.size() > tidyAt) {
    std::erase_if(known, [](const auto& entry) { return entry.second.picture.expired(); });
    tidyAt = std::max<size_t>(1000, known.size() * 2);
  }
  return result;
}
}  // namespace fonts
