#include "engine/draw/rich_text.h"

#include <unicode/unistr.h>

#include "engine/core/text.h"

namespace {
std::u16string unicodeOf(std::string_view text) {
  auto unicode = icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
  std::u16string result;
  for (int i = 0; i < unicode.length(); ++i) {
    char16_t letter = unicode[i];
    if (letter == u'\r' && unicode[i + 1] == u'\n') continue;
    result += letter < u' ' && letter != u'\n' ? u' ' : letter;
  }
  return result;
}

class Reader {
 public:
  RichText read(std::string_view source) {
    size_t start = 0;
    for (size_t i = 0; i < source.size();) {
      if (auto both = source.substr(i, 2); both == "\\n" || both == "\\N") {
        add(source.substr(start, i - start));
        result_.text += u'\n';
        start = i += 2;
        continue;
      }
      size_t end = source[i] == '<' ? source.find('>', i) : source.npos;
      if (end == source.npos) {
        ++i;
        continue;
      }
      add(source.substr(start, i - start));
      start = i;
      if (readTag(lowered(source.substr(i + 1, end - i - 1)))) start = i = end + 1;
      else ++i;
    }
    add(source.substr(start));
    return std::move(result_);
  }

 private:
  void add(std::string_view text) { result_.text += unicodeOf(text); }

  // In small letters: texts are often put in capitals together with their tags.
  bool readTag(std::string_view tag) {
    constexpr std::string_view colorTag = "color=";
    if (tag.starts_with(colorTag)) {
      auto value = tag.substr(colorTag.size());
      if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
      auto color = colorOf(value);
      if (!color) return false;
      colors_.push_back(*color);
    } else if (tag == "/color") {
      if (!colors_.empty()) colors_.pop_back();
    } else if (tag == "b") {
      ++bold_;
    } else if (tag == "/b") {
      bold_ = std::max(0, bold_ - 1);
    } else {
      return false;
    }
    startSpan();
    return true;
  }

  void startSpan() {
    RichText::Span span{result_.text.size(), bold_ > 0, !colors_.empty(), colors_.empty() ? Color{} : colors_.back()};
    if (result_.spans.back().start == span.start) result_.spans.back() = span;
    else result_.spans.push_back(span);
  }

  RichText result_{{}, {{0}}};
  std::vector<Color> colors_;        // those that are open
  int bold_ = 0;
};
}  // namespace

const RichText::Span& RichText::spanAt(size_t place) const {
  auto after = std::upper_bound(spans.begin(), spans.end(), place,
                                [](size_t wanted, const Span& span) { return wanted < span.start; });
  return *(after - 1);
}

RichText plainText(std::string_view source) { return {unicodeOf(source), {{0}}}; }

RichText readRichText(std::string_view source) { return Reader().read(source); }
