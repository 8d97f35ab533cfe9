#include "engine/ui/text_input.h"

#include <unicode/unistr.h>

#include "engine/core/clock.h"
#include "engine/core/language.h"
#include "engine/draw/text_layout.h"

DESCRIBE_COMPONENT(TextInput);

namespace {
constexpr double blinkSeconds = 0.5;
constexpr char32_t deleteCharacter = 0x7F;

// In UTF-8, all bytes of a letter except for its first one look like 10xxxxxx.
bool isInsideLetter(char byte) { return (byte & 0xC0) == 0x80; }

bool isControlCharacter(char32_t letter) { return letter < ' ' || letter == deleteCharacter; }

// A TextLayout counts in units of UTF-16, a TextInput in bytes of UTF-8.
size_t unitsOf(const Text& text) { return static_cast<size_t>(icu::UnicodeString::fromUTF8(text).length()); }
size_t bytesOf(const Text& text, size_t units) {
  Text part;
  icu::UnicodeString::fromUTF8(text).tempSubString(0, static_cast<int32_t>(units)).toUTF8String(part);
  return part.size();
}

// Bytes that aren't valid UTF-8 become 0.
std::u32string lettersOf(std::string_view text) {
  std::u32string letters;
  auto size = static_cast<int32_t>(text.size());
  int32_t i = 0;
  while (i < size) {
    UChar32 letter;
    U8_NEXT(text.data(), i, size, letter);  // reads one letter and moves i behind it
    letters += static_cast<char32_t>(std::max(letter, 0));
  }
  return letters;
}

// A pasted text may have several lines. They are joined by spaces.
std::u32string inOneLine(std::u32string letters) {
  std::erase(letters, U'\r');
  while (letters.ends_with(U'\n')) letters.pop_back();
  std::ranges::replace(letters, U'\n', U' ');
  return letters;
}
}  // namespace

void TextInput::created() {
  cursor_ = text_.size();
  if (label_) {
    label_->setRichText(false);
    if (lines_ != InputLines::one) label_->setFit(TextFit::wrap);
  }
  show();
}

void TextInput::deactivated() {
  if (hasFocus()) input.focus(nullptr);
}

// ---- Changing the text

void TextInput::setText(const Text& text) {
  if (text_ == text) return;
  setSilently(text);
  reportChange();
}

void TextInput::setSilently(const Text& text) {
  bool wasAtEnd = cursor_ == text_.size();
  text_ = text;

  cursor_ = wasAtEnd ? text_.size() : std::min(cursor_, text_.size());
  while (cursor_ < text_.size() && isInsideLetter(text_[cursor_])) ++cursor_;
  show();
}

void TextInput::reportChange() {
  // A handler that corrects the text isn't called again.
  if (isReporting_) return;

  isReporting_ = true;
  onChange(Text(text_));  // a copy, because a handler may change text_
  isReporting_ = false;
}

void TextInput::replace(size_t from, size_t to, const Text& with) {
  blinkStart_ = gameClock.real;
  Text newText = text_.substr(0, from) + with + text_.substr(to);
  bool isChanged = newText != text_;
  text_ = std::move(newText);
  cursor_ = from + with.size();
  show();
  if (isChanged) reportChange();
}

void TextInput::typed(const Text& text) {
  composed("");
  Text accepted = acceptedPart(text);
  if (!accepted.empty()) replace(cursor_, cursor_, accepted);
}

// Returns the letters that the field accepts at the cursor, as many as it has room for.
Text TextInput::acceptedPart(const Text& text) const {
  auto letters = lettersOf(text);
  if (lines_ != InputLines::many) letters = inOneLine(letters);

  int room = std::numeric_limits<int>::max();
  if (longest_ > 0) room = longest_ - static_cast<int>(letterCount(text_));

  Text accepted;
  for (char32_t letter : letters) {
    if (room <= 0) break;
    if (isControlCharacter(letter) && letter != '\n') continue;

    if (whole_) {
      bool isDigit = letter >= '0' && letter <= '9';
      bool isAtStart = cursor_ == 0 && accepted.empty();
      bool isSign = letter == '-' && isAtStart && !text_.starts_with('-');
      if (!isDigit && !isSign) continue;
    }

    if (filter) letter = filter(letter);
    if (letter == 0) continue;

    icu::UnicodeString(static_cast<UChar32>(letter)).toUTF8String(accepted);
    --room;
  }
  return accepted;
}

void TextInput::composed(const Text& text) {
  if (composed_ == text) return;
  composed_ = text;
  show();
}

void TextInput::keyPressed(Key key) {
  // While a word is being composed, the keys belong to the program that composes it.
  if (!composed_.empty()) return;

  switch (key) {
    case Key::backspace: return replace(backspaceStart(text_, cursor_), cursor_, "");
    case Key::delete_: return replace(cursor_, characterEndAfter(text_, cursor_), "");
    case Key::enter:
      if (lines_ == InputLines::many) typed("\n");
      else submit();
      return;
    case Key::escape:
    case Key::back: return input.focus(nullptr);

    case Key::left: cursor_ = characterStartBefore(text_, cursor_); break;
    case Key::right: cursor_ = characterEndAfter(text_, cursor_); break;
    case Key::home: cursor_ = 0; break;
    case Key::end: cursor_ = text_.size(); break;
  }

  // The cursor has moved.
  blinkStart_ = gameClock.real;
  show();
}

void TextInput::submit() {
  onSubmit(Text(text_));
  if (hasFocus()) input.focus(nullptr);
}

// ---- The caret

void TextInput::clicked(const Pointer& pointer) {
  focus();
  composed("");
  if (!label_) return;

  cursor_ = placeAt(pointer.in(label_->object()));
  show();
}

// Returns the gap between two letters that is nearest to a position, in the line of that position.
size_t TextInput::placeAt(Vec2 position) const {
  int lastLine = label_->lineCount() - 1;
  float fromTop = label_->lineCorner(0).y - position.y;
  int line = std::clamp(static_cast<int>(fromTop / label_->layout().lineHeight), 0, lastLine);

  size_t start = lineStart(line);
  size_t end = line == lastLine ? text_.size() : characterStartBefore(text_, lineStart(line + 1));

  size_t nearest = start;
  float nearestDistance = std::abs(caretPosition(line, start).x - position.x);
  for (size_t place = start; place < end;) {
    place = characterEndAfter(text_, place);
    float distance = std::abs(caretPosition(line, place).x - position.x);
    if (distance < nearestDistance) {
      nearest = place;
      nearestDistance = distance;
    }
  }
  return nearest;
}

size_t TextInput::lineStart(int line) const {
  size_t units = label_->layout().lineStarts[static_cast<size_t>(line)];
  return bytesOf(label_->text(), units);
}

int TextInput::lineOf(size_t place) const {
  int line = label_->lineCount() - 1;
  while (line > 0 && lineStart(line) > place) --line;
  return line;
}

// Returns the middle of a caret at this place in the text, in the label's space.
Vec2 TextInput::caretPosition(int line, size_t place) const {
  const auto& layout = label_->layout();
  size_t unitsBefore = unitsOf(label_->text().substr(0, place));
  return label_->lineCorner(line) + Vec2{layout.caret(line, unitsBefore), -layout.lineHeight / 2};
}

void TextInput::focusChanged(bool hasFocus) {
  blinkStart_ = gameClock.real;
  composed_.clear();
  show();
  if (!hasFocus) onEnd(Text(text_));
}

void TextInput::update() {
  bool isResized = label_ && label_->object().size() != shownSize_;
  if (isResized) show();

  double sinceBlinkStart = gameClock.real - blinkStart_;
  bool isBlinkedOn = std::fmod(sinceBlinkStart, 2 * blinkSeconds) < blinkSeconds;
  if (caret_) caret_->setActive(hasFocus() && isBlinkedOn);
}

void TextInput::show() {
  bool isEmpty = text_.empty() && composed_.empty();
  if (placeholder_) placeholder_->setActive(isEmpty);
  if (!label_) return;

  label_->setText(text_.substr(0, cursor_) + composed_ + text_.substr(cursor_));
  shownSize_ = label_->object().size();
  placeCaret();
}

// Places the caret behind the composed text. If that is outside of the field, the label is shifted until the caret
// is visible.
void TextInput::placeCaret() {
  auto& label = label_->object();
  Box field = label.box();
  size_t place = cursor_ + composed_.size();
  Vec2 caret = caretPosition(lineOf(place), place);

  Vec2 visible = caret;
  visible.x = std::clamp(caret.x, field.min.x, std::max(field.min.x, field.max.x));
  if (lines_ != InputLines::one) {
    float lowest = field.min.y + label_->layout().lineHeight / 2;
    visible.y = std::max(caret.y, lowest);
  }

  label.setShift(hasFocus() ? visible - caret : Vec2{});
  if (caret_) caret_->setLocalPosition(label.localPosition() + label.shift() + caret);
}
