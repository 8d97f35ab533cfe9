#include "engine/draw/rich_text.h"

#include <unicode/unistr.h>

#include "engine/core/text.h"

namespace {
// Converts UTF-8 to UTF-16. Of all control characters, only line breaks stay; the others become spaces.
std::u16string toUtf16(std::string_view text) {
  auto unicode = icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
  std::u16string result;
  for (int i = 0; i < unicode.length(); ++i) {
    char16_t character = unicode[i];
    bool startsLineBreak = character == u'\r' && i + 1 < unicode.length() && unicode[i + 1] == u'\n';
    if (startsLineBreak) continue;

    bool isControl = character < u' ' && character != u'\n';
    result += isControl ? u' ' : character;
  }
  return result;
}

class Reader {
 public:
  explicit Reader(std::string_view source) : source_(source) {}

  RichText read() {
    while (place_ < source_.size()) {
      bool hasReadMark = readLineBreak() || readTag();
      if (!hasReadMark) ++place_;  // an ordinary character, which addTextBefore() adds later
    }
    addTextBefore(source_.size());
    return std::move(result_);
  }

 private:
  // Adds the ordinary text between the last tag or line break and this place.
  void addTextBefore(size_t end) {
    result_.text += toUtf16(source_.substr(textStart_, end - textStart_));
    textStart_ = end;
  }

  void continueAt(size_t place) {
    place_ = place;
    textStart_ = place;
  }

  // Reads a line break that is written as two characters: a backslash and an n. Returns false if there
  // is none here.
  bool readLineBreak() {
    auto mark = source_.substr(place_, 2);
    bool isLineBreak = mark == "\\n" || mark == "\\N";
    if (!isLineBreak) return false;

    addTextBefore(place_);
    result_.text += u'\n';
    continueAt(place_ + mark.size());
    return true;
  }

  // Reads a tag. Returns false if there is none here.
  bool readTag() {
    if (source_[place_] != '<') return false;
    size_t end = source_.find('>', place_);
    if (end == source_.npos) return false;

    // Compare the tag in small letters. When a text is converted to capitals, its tags become capitals, too.
    addTextBefore(place_);
    bool isKnown = applyTag(lowered(source_.substr(place_ + 1, end - place_ - 1)));
    if (!isKnown) return false;

    startSpan();
    continueAt(end + 1);
    return true;
  }

  // Changes the colour or weight of the text that follows. Returns false if the tag is unknown.
  bool applyTag(std::string_view tag) {
    constexpr std::string_view colorTag = "color=";
    if (tag.starts_with(colorTag)) {
      auto color = colorOf(withoutQuotes(tag.substr(colorTag.size())));
      if (!color) return false;
      openColors_.push_back(*color);
      return true;
    }
    if (tag == "/color") {
      if (!openColors_.empty()) openColors_.pop_back();
      return true;
    }
    if (tag == "b") {
      ++openBolds_;
      return true;
    }
    if (tag == "/b") {
      openBolds_ = std::max(0, openBolds_ - 1);
      return true;
    }
    return false;
  }

  static std::string_view withoutQuotes(std::string_view value) {
    bool isQuoted = value.size() > 1 && value.front() == '"' && value.back() == '"';
    return isQuoted ? value.substr(1, value.size() - 2) : value;
  }

  void startSpan() {
    RichText::Span span{.start = result_.text.size(), .bold = openBolds_ > 0};
    if (!openColors_.empty()) {
      span.colored = true;
      span.color = openColors_.back();
    }

    // Several tags in a row start only one span.
    bool isLastEmpty = result_.spans.back().start == span.start;
    if (isLastEmpty) result_.spans.back() = span;
    else result_.spans.push_back(span);
  }

  std::string_view source_;
  size_t place_ = 0;
  size_t textStart_ = 0;           // where the text begins that hasn't been added yet
  RichText result_{.text = {}, .spans = {{.start = 0}}};
  std::vector<Color> openColors_;  // of the <color> tags that aren't closed yet; the last one colours the text
  int openBolds_ = 0;
};
}  // namespace

const RichText::Span& RichText::spanAt(size_t place) const {
  auto isBefore = [](size_t place, const Span& span) { return place < span.start; };
  auto next = std::upper_bound(spans.begin(), spans.end(), place, isBefore);
  return *(next - 1);
}

RichText plainText(std::string_view source) { return {.text = toUtf16(source), .spans = {{.start = 0}}}; }

RichText readRichText(std::string_view source) { return Reader(source).read(); }
