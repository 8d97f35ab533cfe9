#include "engine/draw/text_layout.h"

#include <unicode/brkiter.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/uscript.h>

#include "engine/draw/rich_text.h"

namespace {
constexpr float usualLineHeight = 1.355f, capitalHeight = 0.714f, spaceWidth = 0.26f;      // of the letters' size

// What a character is drawn with; neighbours with the same look form one piece.
struct Look {
  const Font* font = nullptr;
  int script = USCRIPT_COMMON;
  const RichText::Span* span = nullptr;
  bool operator==(const Look&) const = default;
};

// They are slow to make and serve every text.
icu::BreakIterator* newBreaks(icu::BreakIterator* (*create)(const icu::Locale&, UErrorCode&)) {
  UErrorCode error = U_ZERO_ERROR;
  auto* breaks = create(icu::Locale::getRoot(), error);
  if (U_FAILURE(error)) throw std::runtime_error("The rules for line breaks are missing");
  return breaks;
}

class Layouter {
 public:
  Layouter(const RichText& text, const TextFormat& format) : text_(text), format_(format) {
    result_.size = format.size;
    result_.lineHeight = format.lineHeight > 0 ? format.lineHeight : format.size * usualLineHeight;
  }

  TextLayout run() {
    const auto& all = text_.text;
    for (size_t start = 0;;) {
      size_t end = all.find(u'\n', start);
      paragraph(start, std::min(end, all.size()));
      if (end == all.npos) return std::move(result_);
      start = end + 1;
    }
  }

 private:
  void paragraph(size_t start, size_t end) {
    start_ = start;
    paragraph_.setTo(false, text_.text.data() + start, static_cast<int32_t>(end - start));
    chooseLooks();
    UErrorCode error = U_ZERO_ERROR;
    if (!bidi_) bidi_.reset(ubidi_open());
    ubidi_setPara(bidi_.get(), paragraph_.getBuffer(), paragraph_.length(), UBIDI_DEFAULT_LTR, nullptr, &error);
    int length = paragraph_.length();
    if (format_.width <= 0 || measure(0, length) <= format_.width) addLine(0, length);
    else breakLines();
  }

  // Marks and what has no script of its own go with the letter before them, as far as its font knows them.
  void chooseLooks() {
    int country = scriptOfHan();
    looks_.assign(static_cast<size_t>(paragraph_.length()), {});
    Look last;
    bool first = true;
    for (int i = 0; i < paragraph_.length();) {
      char32_t character = static_cast<char32_t>(paragraph_.char32At(i));
      UErrorCode error = U_ZERO_ERROR;
      int script = uscript_getScript(static_cast<UChar32>(character), &error);
      bool common = script == USCRIPT_COMMON || script == USCRIPT_INHERITED;
      Look look{nullptr, common ? last.script : script, &text_.spanAt(start_ + static_cast<size_t>(i))};
      bool bold = format_.bold || look.span->bold;
      bool sameWeight = !first && last.span->bold == look.span->bold;
      int next = i + (character > 0xFFFF ? 2 : 1);
      bool isAttached = script == USCRIPT_INHERITED ||
                        u_hasBinaryProperty(static_cast<UChar32>(character), UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
      bool goesOn = sameWeight && (common || last.script == script) && last.font;
      if (isEmoji(i, next) && fonts::emoji()) look.font = fonts::emoji();
      else if (goesOn && (isAttached || (last.font != fonts::emoji() && fonts::has(*last.font, character))))
        look.font = last.font;
      else look.font = fonts::find(character, script == USCRIPT_HAN ? country : script, bold);
      for (; i < next; ++i) looks_[static_cast<size_t>(i)] = look;
      last = look;
      first = false;
    }
  }

  // Some characters are pictures by themselves, others only when the next one asks for that.
  bool isEmoji(int place, int next) const {
    constexpr char16_t asPicture = 0xFE0F;
    return u_hasBinaryProperty(paragraph_.char32At(place), UCHAR_EMOJI_PRESENTATION) ||
           paragraph_.charAt(next) == asPicture;
  }

  // Chinese characters look different within Japanese and Korean text.
  int scriptOfHan() const {
    for (int i = 0; i < paragraph_.length(); ++i) {
      UErrorCode error = U_ZERO_ERROR;
      int script = uscript_getScript(paragraph_.charAt(i), &error);
      if (script == USCRIPT_HIRAGANA || script == USCRIPT_KATAKANA || script == USCRIPT_HANGUL) return script;
    }
    return USCRIPT_HAN;
  }

  fonts::Run runOf(int start, int end, bool rightToLeft) const {
    const auto& look = looks_[static_cast<size_t>(start)];
    fonts::Run run{.font = look.font, .rightToLeft = rightToLeft};
    if (look.script != USCRIPT_COMMON && look.script != USCRIPT_INHERITED)
      run.script = uscript_getShortName(static_cast<UScriptCode>(look.script));
    paragraph_.tempSubStringBetween(start, end).toUTF8String(run.text);
    return run;
  }

  // Calls use(start, end) for every part of one look.
  template <class Use>
  void eachLook(int start, int end, const Use& use) const {
    for (int from = start; from < end;) {
      int to = from + 1;
      while (to < end && looks_[static_cast<size_t>(to)] == looks_[static_cast<size_t>(from)]) ++to;
      use(from, to);
      from = to;
    }
  }

  float measure(int start, int end) const {
    float width = 0;
    eachLook(start, end, [&](int from, int to) { width += fonts::shape(runOf(from, to, false)).width; });
    return width * format_.size;
  }

  int withoutSpaces(int start, int end) const {
    while (end > start && u_isUWhiteSpace(paragraph_.charAt(end - 1))) --end;
    return end;
  }

  void breakLines() {
    static auto* breaks = newBreaks(icu::BreakIterator::createLineInstance);
    breaks->setText(paragraph_);
    int lineStart = 0, from = 0;
    float width = 0;
    for (int to = breaks->next(); to != icu::BreakIterator::DONE; to = breaks->next()) {
      float word = measure(from, withoutSpaces(from, to));
      if (from > lineStart && width + word > format_.width) {
        addLine(lineStart, from);
        lineStart = from;
        width = 0;
      }
      if (format_.breakWords && word > format_.width) {
        lineStart = breakWord(from, to);
        width = measure(lineStart, to);
      } else {
        width += measure(from, to);
      }
      from = to;
    }
    if (lineStart < paragraph_.length()) addLine(lineStart, paragraph_.length());
  }

  // A word wider than the line: as many characters as fit on each. Returns where its last line starts.
  int breakWord(int start, int end) {
    static auto* letters = newBreaks(icu::BreakIterator::createCharacterInstance);
    letters->setText(paragraph_);
    int lineStart = start, last = start;
    for (int to = letters->following(start); to != icu::BreakIterator::DONE && to <= end; to = letters->next()) {
      if (last > lineStart && measure(lineStart, withoutSpaces(lineStart, to)) > format_.width) {
        addLine(lineStart, last);
        lineStart = last;
      }
      last = to;
    }
    return lineStart;
  }

  // Pieces from left to right, whatever the direction of the text.
  void addLine(int start, int end) {
    end = withoutSpaces(start, end);
    int line = static_cast<int>(result_.lineWidths.size());
    float x = 0, baseline = result_.lineHeight * (static_cast<float>(line) + 0.5f) + format_.size * capitalHeight / 2;
    auto add = [&](int from, int to, bool rightToLeft) {
      const auto& span = *looks_[static_cast<size_t>(from)].span;
      TextPiece piece{.run = runOf(from, to, rightToLeft),
                      .colored = span.colored,
                      .color = span.color,
                      .place = {x, baseline},
                      .line = line,
                      .start = start_ + static_cast<size_t>(from),
                      .end = start_ + static_cast<size_t>(to)};
      piece.shape = fonts::shape(piece.run);
      piece.width = piece.shape.width * format_.size;
      x += piece.width;
      result_.pieces.push_back(std::move(piece));
    };
    if (end > start) {
      UErrorCode error = U_ZERO_ERROR;
      std::unique_ptr<UBiDi, void (*)(UBiDi*)> lineBidi(ubidi_open(), ubidi_close);
      ubidi_setLine(bidi_.get(), start, end, lineBidi.get(), &error);
      for (int i = 0, count = ubidi_countRuns(lineBidi.get(), &error); i < count; ++i) {
        int from, length;
        bool rightToLeft = ubidi_getVisualRun(lineBidi.get(), i, &from, &length) == UBIDI_RTL;
        parts_.clear();
        eachLook(start + from, start + from + length, [&](int a, int b) { parts_.emplace_back(a, b); });
        if (rightToLeft) std::reverse(parts_.begin(), parts_.end());
        for (auto [a, b] : parts_) add(a, b, rightToLeft);
      }
    }
    result_.lineWidths.push_back(x);
    result_.lineStarts.push_back(start_ + static_cast<size_t>(start));
  }

  struct Close {
    void operator()(UBiDi* bidi) const { ubidi_close(bidi); }
  };

  const RichText& text_;
  const TextFormat& format_;
  size_t start_ = 0;
  icu::UnicodeString paragraph_;
  std::vector<Look> looks_;
  std::vector<std::pair<int, int>> parts_;
  std::unique_ptr<UBiDi, Close> bidi_;
  TextLayout result_;
};
}  // namespace

Vec2 TextLayout::box() const {
  float width = 0;
  for (float line : lineWidths) width = std::max(width, line);
  return {width, lineHeight * static_cast<float>(lineWidths.size())};
}

void TextLayout::keepLines(size_t most) {
  most = std::max(most, size_t{1});
  if (lineWidths.size() <= most) return;
  lineWidths.resize(most);
  lineStarts.resize(std::min(lineStarts.size(), most));
  std::erase_if(pieces, [most](const TextPiece& piece) { return static_cast<size_t>(piece.line) >= most; });
}

// It stands where the letter before it ends: on its left when that is written from right to left. Spaces at the end of
// a line belong to no piece.
float TextLayout::caret(int line, size_t units) const {
  size_t start = lineStarts[static_cast<size_t>(line)];
  const TextPiece* piece = nullptr;
  for (const auto& each : pieces)
    if (each.line == line && each.start < std::max(units, start + 1) && (!piece || piece->start < each.start))
      piece = &each;
  size_t end = piece ? piece->end : start;
  float width = units > end ? static_cast<float>(units - end) * spaceWidth * size : 0;
  if (!piece) return width;
  auto before = piece->run;
  before.text.clear();
  auto letters = icu::UnicodeString::fromUTF8(piece->run.text);
  letters.tempSubString(0, static_cast<int32_t>(units - piece->start)).toUTF8String(before.text);
  width += fonts::shape(before).width * size;
  return piece->place.x + (piece->run.rightToLeft ? piece->width - width : width);
}

TextLayout layOutText(const Text& text, const TextFormat& format) {
  auto rich = format.richText ? readRichText(text) : plainText(text);
  return Layouter(rich, format).run();
}

const std::vector<fonts::Letter>& TextPiece::letters(const fonts::Pen& pen) const {
  auto& drawn = pen.outline ? edge : fill;
  if (drawn.pen != pen && run.font) drawn = {pen, fonts::letters(*run.font, shape, pen)};
  return drawn.letters;
}
