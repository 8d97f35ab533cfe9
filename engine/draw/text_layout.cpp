#include "engine/draw/text_layout.h"

#include <unicode/brkiter.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/uscript.h>

#include "engine/draw/rich_text.h"

namespace {
// All of these are for a letter size of 1.
constexpr float capitalHeight = 0.714f, spaceWidth = 0.26f;

// How a character is drawn. Neighbouring characters with the same look are drawn together.
struct Look {
  const Font* font = nullptr;
  int script = USCRIPT_COMMON;
  const RichText::Span* span = nullptr;
  bool operator==(const Look&) const = default;
};

// A part of a line with one look and one direction.
struct Part {
  int start, end;
  bool rightToLeft;
};

struct CloseBidi {
  void operator()(UBiDi* bidi) const { ubidi_close(bidi); }
};
using Bidi = std::unique_ptr<UBiDi, CloseBidi>;  // finds the direction of each part of a text

int scriptOf(char32_t character) {
  UErrorCode error = U_ZERO_ERROR;
  return uscript_getScript(static_cast<UChar32>(character), &error);
}

// Returns true for characters that all writing systems use, such as digits and accents.
bool hasNoScript(int script) { return script == USCRIPT_COMMON || script == USCRIPT_INHERITED; }

// Creates the rules by which lines or words are broken. That is slow, so the callers keep them for all texts.
icu::BreakIterator* newBreaks(icu::BreakIterator* (*create)(const icu::Locale&, UErrorCode&)) {
  UErrorCode error = U_ZERO_ERROR;
  auto* breaks = create(icu::Locale::getRoot(), error);
  if (U_FAILURE(error)) throw std::runtime_error("The rules for line breaks are missing");
  return breaks;
}

// Returns the display font if it has every letter of the text, or else null. So a text never mixes the display font
// with another one.
const Font* displayFontFor(std::u16string_view text) {
  const Font* font = fonts::display();
  if (!font) return nullptr;

  constexpr char16_t noBreakSpace = u'\u00A0';  // the font lacks it, but it is shown as a usual space
  auto hasLetter = [font](char16_t letter) {
    return letter == u'\n' || letter == noBreakSpace || fonts::has(*font, letter);
  };
  return std::ranges::all_of(text, hasLetter) ? font : nullptr;
}

// Lays out a text paragraph by paragraph. Unless a comment says otherwise, a place in the text is a number of
// UTF-16 units from the start of the paragraph.
class Layouter {
 public:
  Layouter(const RichText& text, const TextFormat& format) : text_(text), format_(format) {
    if (format.isDisplay) displayFont_ = displayFontFor(text.text);
    result_.size = format.size;
    result_.lineHeight = format.lineHeight > 0 ? format.lineHeight : format.size * usualLineHeight;
  }

  TextLayout run() {
    const auto& text = text_.text;
    size_t start = 0;
    while (true) {
      size_t lineBreak = text.find(u'\n', start);
      bool isLast = lineBreak == text.npos;
      addParagraph(start, isLast ? text.size() : lineBreak);
      if (isLast) return std::move(result_);
      start = lineBreak + 1;
    }
  }

 private:
  void addParagraph(size_t start, size_t end) {
    paragraphStart_ = start;
    paragraph_.setTo(/*isTerminated=*/false, text_.text.data() + start, static_cast<int32_t>(end - start));
    chooseLooks();

    UErrorCode error = U_ZERO_ERROR;
    if (!bidi_) bidi_.reset(ubidi_open());
    ubidi_setPara(bidi_.get(), paragraph_.getBuffer(), paragraph_.length(), UBIDI_DEFAULT_LTR, nullptr, &error);

    int length = paragraph_.length();
    bool fitsInOneLine = format_.width <= 0 || measure(0, length) <= format_.width;
    if (fitsInOneLine) addLine(0, length);
    else breakLines();
  }

  // ---- Fonts

  // Chooses the font and the style of every character in the paragraph.
  void chooseLooks() {
    hanScript_ = scriptOfHan();
    looks_.clear();
    Look last;
    int place = 0;
    while (place < paragraph_.length()) {
      int next = paragraph_.moveIndex32(place, 1);  // a character has one or two UTF-16 units
      last = lookOf(place, next, last);
      looks_.resize(static_cast<size_t>(next), last);
      place = next;
    }
  }

  // Returns the look of the character between `place` and `next`. `last` is the look of the character before it.
  Look lookOf(int place, int next, const Look& last) const {
    const auto& span = text_.spanAt(paragraphStart_ + static_cast<size_t>(place));
    int script = scriptOf(static_cast<char32_t>(paragraph_.char32At(place)));
    return {.font = fontOf(place, next, script, span.bold, last),
            .script = hasNoScript(script) ? last.script : script,
            .span = &span};
  }

  const Font* fontOf(int place, int next, int script, bool bold, const Look& last) const {
    if (displayFont_) return displayFont_;
    if (isEmoji(place, next) && fonts::emoji()) return fonts::emoji();

    auto character = static_cast<char32_t>(paragraph_.char32At(place));
    if (canUseFontOf(last, character, script, bold)) return last.font;
    return fonts::find(character, script == USCRIPT_HAN ? hanScript_ : script, format_.bold || bold);
  }

  // Returns true if a character can have the font of the character before it.
  static bool canUseFontOf(const Look& last, char32_t character, int script, bool bold) {
    if (!last.font) return false;
    bool hasSameWeight = last.span->bold == bold;
    bool hasSameScript = script == last.script || hasNoScript(script);
    if (!hasSameWeight || !hasSameScript) return false;

    // Accents and invisible characters are a part of the character before them.
    bool belongsToLast = script == USCRIPT_INHERITED ||
                         u_hasBinaryProperty(static_cast<UChar32>(character), UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
    if (belongsToLast) return true;

    // The emoji font also has digits, but only for emoji that contain them.
    bool isEmojiFont = last.font == fonts::emoji();
    return !isEmojiFont && fonts::has(*last.font, character);
  }

  // Returns whether the character between `place` and `next` is an emoji. Some characters always are. Others are
  // only if a special character follows.
  bool isEmoji(int place, int next) const {
    constexpr char16_t emojiSelector = 0xFE0F;
    return u_hasBinaryProperty(paragraph_.char32At(place), UCHAR_EMOJI_PRESENTATION) ||
           paragraph_.charAt(next) == emojiSelector;
  }

  // Returns the writing system that decides how the paragraph's Chinese characters look. In a Japanese or Korean
  // text, they look different.
  int scriptOfHan() const {
    for (int i = 0; i < paragraph_.length(); ++i) {
      int script = scriptOf(paragraph_.charAt(i));
      bool isJapanese = script == USCRIPT_HIRAGANA || script == USCRIPT_KATAKANA;
      if (isJapanese || script == USCRIPT_HANGUL) return script;
    }
    return USCRIPT_HAN;
  }

  // ---- Measuring

  // Divides the text between `start` and `end` into parts with the same look, and calls use(partStart, partEnd)
  // for each of them.
  template <class Use>
  void forEachLook(int start, int end, const Use& use) const {
    int partStart = start;
    while (partStart < end) {
      const auto& look = looks_[static_cast<size_t>(partStart)];
      int partEnd = partStart + 1;
      while (partEnd < end && looks_[static_cast<size_t>(partEnd)] == look) ++partEnd;
      use(partStart, partEnd);
      partStart = partEnd;
    }
  }

  fonts::Run runOf(const Part& part) const {
    const auto& look = looks_[static_cast<size_t>(part.start)];
    fonts::Run run{.font = look.font, .rightToLeft = part.rightToLeft};
    if (!hasNoScript(look.script)) run.script = look.script;
    paragraph_.tempSubStringBetween(part.start, part.end).toUTF8String(run.text);
    return run;
  }

  // Returns the width of the text between `start` and `end` if it stands in one line.
  float measure(int start, int end) const {
    float width = 0;
    forEachLook(start, end, [&](int partStart, int partEnd) {
      width += fonts::shape(runOf({partStart, partEnd, /*rightToLeft=*/false})).width;
    });
    return width * format_.size;
  }

  // Returns the end of the text between `start` and `end` without the spaces behind its last word.
  int withoutSpaces(int start, int end) const {
    while (end > start && u_isUWhiteSpace(paragraph_.charAt(end - 1))) --end;
    return end;
  }

  // ---- Lines

  void breakLines() {
    static auto* breaks = newBreaks(icu::BreakIterator::createLineInstance);
    breaks->setText(paragraph_);

    int lineStart = 0;
    float lineWidth = 0;  // with the spaces at its end
    int wordStart = 0;
    for (int wordEnd = breaks->next(); wordEnd != icu::BreakIterator::DONE; wordEnd = breaks->next()) {
      float wordWidth = measure(wordStart, withoutSpaces(wordStart, wordEnd));
      bool isFirstWord = wordStart == lineStart;
      bool needsNewLine = !isFirstWord && lineWidth + wordWidth > format_.width;
      if (needsNewLine) {
        addLine(lineStart, wordStart);
        lineStart = wordStart;
        lineWidth = 0;
      }

      bool isTooWide = wordWidth > format_.width;
      if (isTooWide && format_.breakWords) {
        lineStart = breakWord(wordStart, wordEnd);
        lineWidth = measure(lineStart, wordEnd);
      } else {
        lineWidth += measure(wordStart, wordEnd);
      }
      wordStart = wordEnd;
    }
    if (lineStart < paragraph_.length()) addLine(lineStart, paragraph_.length());
  }

  // Breaks a word that is wider than a line. Adds all of its lines but the last one, and returns the start of the
  // last one, because more words may follow in that line.
  int breakWord(int start, int end) {
    static auto* breaks = newBreaks(icu::BreakIterator::createCharacterInstance);
    breaks->setText(paragraph_);

    int lineStart = start;
    int lastFit = start;
    for (int next = breaks->following(start); next != icu::BreakIterator::DONE && next <= end; next = breaks->next()) {
      bool hasCharacters = lastFit > lineStart;
      if (hasCharacters && measure(lineStart, withoutSpaces(lineStart, next)) > format_.width) {
        addLine(lineStart, lastFit);
        lineStart = lastFit;
      }
      lastFit = next;
    }
    return lineStart;
  }

  void addLine(int start, int end) {
    end = withoutSpaces(start, end);

    // Place the baseline so that capital letters are in the middle of the line's height.
    int line = static_cast<int>(result_.lineWidths.size());
    float middle = result_.lineHeight * (static_cast<float>(line) + 0.5f);
    Vec2 place{0, middle + format_.size * capitalHeight / 2};

    for (const auto& part : partsFromLeftToRight(start, end)) {
      addPiece(part, line, place);
      place.x += result_.pieces.back().width;
    }
    result_.lineWidths.push_back(place.x);
    result_.lineStarts.push_back(paragraphStart_ + static_cast<size_t>(start));
  }

  // Divides a line into parts with one look and one direction. Returns them as they stand from left to right, which
  // can differ from their order in the text.
  std::vector<Part> partsFromLeftToRight(int start, int end) const {
    std::vector<Part> parts;
    if (start >= end) return parts;

    UErrorCode error = U_ZERO_ERROR;
    Bidi line(ubidi_open());
    ubidi_setLine(bidi_.get(), start, end, line.get(), &error);
    int runCount = ubidi_countRuns(line.get(), &error);
    for (int i = 0; i < runCount; ++i) {
      int runStart, length;  // from the start of the line
      bool rightToLeft = ubidi_getVisualRun(line.get(), i, &runStart, &length) == UBIDI_RTL;

      auto firstOfRun = static_cast<ptrdiff_t>(parts.size());
      forEachLook(start + runStart, start + runStart + length,
                  [&](int partStart, int partEnd) { parts.push_back({partStart, partEnd, rightToLeft}); });
      if (rightToLeft) std::reverse(parts.begin() + firstOfRun, parts.end());
    }
    return parts;
  }

  void addPiece(const Part& part, int line, Vec2 place) {
    const auto& span = *looks_[static_cast<size_t>(part.start)].span;
    TextPiece piece{.run = runOf(part),
                    .colored = span.colored,
                    .color = span.color,
                    .line = line,
                    .place = place,
                    .start = paragraphStart_ + static_cast<size_t>(part.start),
                    .end = paragraphStart_ + static_cast<size_t>(part.end)};
    piece.shape = fonts::shape(piece.run);
    piece.width = piece.shape.width * format_.size;
    result_.pieces.push_back(std::move(piece));
  }

  const RichText& text_;
  const TextFormat& format_;
  // The font of the whole text, or null if the text isn't shown in the display font.
  const Font* displayFont_ = nullptr;
  TextLayout result_;

  // ---- The present paragraph

  size_t paragraphStart_ = 0;  // in the whole text
  icu::UnicodeString paragraph_;
  std::vector<Look> looks_;    // for each UTF-16 unit
  int hanScript_ = USCRIPT_HAN;
  Bidi bidi_;
};
}  // namespace

Vec2 TextLayout::box() const {
  float width = 0;
  for (float lineWidth : lineWidths) width = std::max(width, lineWidth);
  return {width, lineHeight * static_cast<float>(lineWidths.size())};
}

void TextLayout::keepLines(size_t most) {
  most = std::max(most, size_t{1});
  if (lineWidths.size() <= most) return;

  lineWidths.resize(most);
  lineStarts.resize(most);
  std::erase_if(pieces, [most](const TextPiece& piece) { return static_cast<size_t>(piece.line) >= most; });
}

namespace {
// Returns the piece that contains the character before the cursor. At the start of a line, returns the piece that
// contains the first character of the line. Returns null if the line is empty. `cursor` is the number of UTF-16
// units of the text before the cursor.
const TextPiece* pieceWithCursor(const TextLayout& layout, int line, size_t cursor) {
  size_t lineStart = layout.lineStarts[static_cast<size_t>(line)];
  bool isAtLineStart = cursor <= lineStart;
  size_t character = isAtLineStart ? lineStart : cursor - 1;

  // Find the last piece that starts before this character or with it. Look at all pieces, because they stand from
  // left to right, which isn't always their order in the text.
  const TextPiece* found = nullptr;
  for (const auto& piece : layout.pieces) {
    if (piece.line != line || piece.start > character) continue;
    bool isLater = !found || piece.start > found->start;
    if (isLater) found = &piece;
  }
  return found;
}

// Returns the width of the first `units` UTF-16 units of a piece, for a letter size of 1.
float widthOfStart(const TextPiece& piece, size_t units) {
  auto start = piece.run;
  start.text.clear();
  auto pieceText = icu::UnicodeString::fromUTF8(piece.run.text);
  pieceText.tempSubString(0, static_cast<int32_t>(units)).toUTF8String(start.text);
  return fonts::shape(start).width;
}
}  // namespace

// Returns the cursor's distance from the left end of its line. `cursor` is the number of UTF-16 units between the
// start of the whole text and the cursor. The start and end of a piece are counted in the same way.
float TextLayout::caret(int line, size_t cursor) const {
  const auto* piece = pieceWithCursor(*this, line, cursor);

  // Pieces don't contain the spaces at the end of a line. But the cursor can be behind these spaces.
  size_t piecesEnd = piece ? piece->end : lineStarts[static_cast<size_t>(line)];
  size_t spaces = cursor > piecesEnd ? cursor - piecesEnd : 0;
  float spacesWidth = static_cast<float>(spaces) * spaceWidth * size;
  if (!piece) return spacesWidth;  // the line has no letters

  // Measure the letters of this piece that stand before the cursor.
  size_t unitsInPiece = std::min(cursor, piece->end) - piece->start;
  float lettersWidth = widthOfStart(*piece, unitsInPiece) * size;
  float widthBeforeCursor = lettersWidth + spacesWidth;

  // Text that runs from right to left starts at the right end of its piece.
  float leftEnd = piece->place.x;
  float rightEnd = leftEnd + piece->width;
  return piece->run.rightToLeft ? rightEnd - widthBeforeCursor : leftEnd + widthBeforeCursor;
}

TextLayout layOutText(const Text& text, const TextFormat& format) {
  auto richText = format.richText ? readRichText(text) : plainText(text);
  return Layouter(richText, format).run();
}

const std::vector<fonts::Letter>& TextPiece::letters(const fonts::Pen& pen) const {
  auto& known = pen.outline ? outlined : filled;
  if (known.pen != pen && run.font) known = {pen, fonts::letters(*run.font, shape, pen)};
  return known.letters;
}

bool isInDisplayFont(std::u16string_view text) { return displayFontFor(text) != nullptr; }
