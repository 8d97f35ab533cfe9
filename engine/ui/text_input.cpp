#include "engine/ui/text_input.h"

#include <unicode/unistr.h>

#include "engine/core/clock.h"
#include "engine/core/language.h"
#include "engine/draw/text_layout.h"

DESCRIBE_COMPONENT(TextInput);

namespace {
constexpr double blinkSeconds = 0.5;

bool isInner(char byte) { return (byte & 0xC0) == 0x80; }      // not the first byte of a letter

// Layouts count in units of UTF-16.
size_t unitsOf(const Text& text) { return static_cast<size_t>(icu::UnicodeString::fromUTF8(text).length()); }
size_t bytesOf(const Text& text, size_t units) {
  Text part;
  icu::UnicodeString::fromUTF8(text).tempSubString(0, static_cast<int32_t>(units)).toUTF8String(part);
  return part.size();
}

// Bytes that are no letter count as 0.
std::u32string lettersOf(std::string_view text) {
  std::u32string letters;
  for (int32_t i = 0, size = static_cast<int32_t>(text.size()); i < size;) {
    UChar32 letter;
    U8_NEXT(text.data(), i, size, letter);
    letters += static_cast<char32_t>(std::max(letter, 0));
  }
  return letters;
}
}  // namespace

void TextInput::created() {
  cursor_ = text_.size();
  if (label_) label_->setRichText(false);
  if (label_ && lines_ != InputLines::one) label_->setFit(TextFit::wrap);
  show();
}

void TextInput::deactivated() {
  if (hasFocus()) input.focus(nullptr);
}

void TextInput::setText(const Text& text) {
  if (text_ == text) return;
  setSilently(text);
  tellChange();
}

void TextInput::setSilently(const Text& text) {
  bool wasAtEnd = cursor_ == text_.size();
  text_ = text;
  cursor_ = wasAtEnd ? text_.size() : std::min(cursor_, text_.size());
  while (cursor_ < text_.size() && isInner(text_[cursor_])) ++cursor_;
  show();
}

void TextInput::tellChange() {
  if (std::exchange(isTelling_, true)) return;
  onChange(Text(text_));
  isTelling_ = false;
}

void TextInput::replace(size_t from, size_t to, const Text& with) {
  shownSince_ = gameClock.real;
  auto text = text_.substr(0, from) + with + text_.substr(to);
  bool isSame = text == text_;
  text_ = std::move(text);
  cursor_ = from + with.size();
  show();
  if (!isSame) tellChange();
}

void TextInput::typed(const Text& text) {
  composed("");
  Text taken;
  int room = longest_ > 0 ? longest_ - static_cast<int>(letterCount(text_)) : std::numeric_limits<int>::max();
  auto letters = lettersOf(text);
  if (lines_ != InputLines::many) {        // a pasted text goes on in the same line
    std::erase(letters, U'\r');
    while (letters.ends_with(U'\n')) letters.pop_back();
    std::ranges::replace(letters, U'\n', U' ');
  }
  for (char32_t letter : letters) {
    if (room <= 0) break;
    if ((letter < ' ' && letter != '\n') || letter == 0x7F) continue;
    bool isSign = letter == '-' && cursor_ == 0 && taken.empty() && !text_.starts_with('-');
    if (whole_ && !isSign && (letter < '0' || letter > '9')) continue;
    if (filter) letter = filter(letter);
    if (!letter) continue;
    icu::UnicodeString(static_cast<UChar32>(letter)).toUTF8String(taken);
    --room;
  }
  if (!taken.empty()) replace(cursor_, cursor_, taken);
}

void TextInput::composed(const Text& text) {
  if (std::exchange(composed_, text) != text) show();
}

void TextInput::keyPressed(Key key) {
  if (!composed_.empty()) return;          // it belongs to what is being composed
  switch (key) {
    case Key::backspace: return replace(backspaceFrom(text_, cursor_), cursor_, "");
    case Key::delete_: return replace(cursor_, gapAfter(text_, cursor_), "");
    case Key::left: cursor_ = gapBefore(text_, cursor_); break;
    case Key::right: cursor_ = gapAfter(text_, cursor_); break;
    case Key::home: cursor_ = 0; break;
    case Key::end: cursor_ = text_.size(); break;
    case Key::enter:
      if (lines_ == InputLines::many) return typed("\n");
      onSubmit(Text(text_));
      if (hasFocus()) input.focus(nullptr);
      return;
    case Key::escape:
    case Key::back: return input.focus(nullptr);
  }
  shownSince_ = gameClock.real;
  show();
}

void TextInput::clicked(const Pointer& pointer) {
  focus();
  composed("");
  if (!label_) return;
  // In the line of the finger, the gap between two letters that is nearest to it.
  Vec2 finger = pointer.in(label_->object());
  int last = label_->lineCount() - 1;
  int line = std::clamp(static_cast<int>((label_->lineCorner(0).y - finger.y) / label_->layout().lineHeight), 0, last);
  size_t end = line == last ? text_.size() : gapBefore(text_, lineStart(line + 1));
  float nearest = std::numeric_limits<float>::max();
  for (size_t i = lineStart(line);; i = gapAfter(text_, i)) {
    float distance = std::abs(caretPlace(line, i).x - finger.x);
    if (distance < nearest) nearest = distance, cursor_ = i;
    if (i >= end) break;
  }
  show();
}

size_t TextInput::lineStart(int line) const {
  return bytesOf(label_->text(), label_->layout().lineStarts[static_cast<size_t>(line)]);
}

int TextInput::lineOf(size_t place) const {
  int line = label_->lineCount() - 1;
  while (line > 0 && lineStart(line) > place) --line;
  return line;
}

// The middle of a caret there, in the label's space.
Vec2 TextInput::caretPlace(int line, size_t place) const {
  const auto& layout = label_->layout();
  return label_->lineCorner(line) +
         Vec2{layout.caret(line, unitsOf(label_->text().substr(0, place))), -layout.lineHeight / 2};
}

void TextInput::focusChanged(bool hasFocus) {
  shownSince_ = gameClock.real;
  composed_.clear();
  show();
  if (!hasFocus) onEnd(Text(text_));
}

void TextInput::update() {
  if (label_ && label_->object().size() != shownIn_) show();
  if (caret_) caret_->setActive(hasFocus() && std::fmod(gameClock.real - shownSince_, 2 * blinkSeconds) < blinkSeconds);
}

// Text that has no room moves along with the cursor.
void TextInput::show() {
  if (placeholder_) placeholder_->setActive(text_.empty() && composed_.empty());
  if (!label_) return;
  label_->setText(text_.substr(0, cursor_) + composed_ + text_.substr(cursor_));
  auto& shown = label_->object();
  shownIn_ = shown.size();
  Box room = shown.box();
  size_t end = cursor_ + composed_.size();
  Vec2 caret = caretPlace(lineOf(end), end);
  float lowest = lines_ == InputLines::one ? caret.y : room.min.y + label_->layout().lineHeight / 2;
  Vec2 within{std::clamp(caret.x, room.min.x, std::max(room.min.x, room.max.x)), std::max(caret.y, lowest)};
  shown.setShift(hasFocus() ? within - caret : Vec2{});
  if (caret_) caret_->setLocalPosition(shown.localPosition() + shown.shift() + caret);
}
