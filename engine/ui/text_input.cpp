#include "engine/ui/text_input.h"

#include <unicode/unistr.h>

#include "engine/core/clock.h"
#include "engine/core/language.h"
#include "engine/draw/text_layout.h"

DESCRIBE_COMPONENT(TextInput);

namespace {
constexpr double blinkSeconds = 0.5;

bool isInner(char byte) { return (byte & 0xC0) == 0x80; }      // not the first byte of a letter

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

size_t TextInput::letterBefore(size_t place) const {
  if (place == 0) return 0;
  do --place;
  while (place > 0 && isInner(text_[place]));
  return place;
}

size_t TextInput::letterAfter(size_t place) const {
  if (place >= text_.size()) return text_.size();
  do ++place;
  while (place < text_.size() && isInner(text_[place]));
  return place;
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
  Text taken;
  int room = longest_ > 0 ? longest_ - static_cast<int>(letterCount(text_)) : std::numeric_limits<int>::max();
  for (char32_t letter : lettersOf(text)) {
    if (room <= 0) break;
    bool isBreak = letter == '\n' && lines_ == InputLines::many;
    if ((letter < ' ' && !isBreak) || letter == 0x7F) continue;
    bool isSign = letter == '-' && cursor_ == 0 && taken.empty() && !text_.starts_with('-');
    if (whole_ && !isSign && (letter < '0' || letter > '9')) continue;
    if (filter) letter = filter(letter);
    if (!letter) continue;
    icu::UnicodeString(static_cast<UChar32>(letter)).toUTF8String(taken);
    --room;
  }
  if (!taken.empty()) replace(cursor_, cursor_, taken);
}

void TextInput::keyPressed(Key key) {
  switch (key) {
    case Key::backspace: return replace(letterBefore(cursor_), cursor_, "");
    case Key::delete_: return replace(cursor_, letterAfter(cursor_), "");
    case Key::left: cursor_ = letterBefore(cursor_); break;
    case Key::right: cursor_ = letterAfter(cursor_); break;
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
  if (!label_) return;
  // In the line of the finger, the gap between two letters that is nearest to it.
  Vec2 finger = pointer.in(label_->object());
  int last = label_->lineCount() - 1;
  int line = std::clamp(static_cast<int>((label_->lineCorner(0).y - finger.y) / label_->layout().lineHeight), 0, last);
  size_t end = line == last ? text_.size() : letterBefore(lineStart(line + 1));
  float nearest = std::numeric_limits<float>::max();
  for (size_t i = lineStart(line);; i = letterAfter(i)) {
    float distance = std::abs(caretPlace(line, i).x - finger.x);
    if (distance < nearest) nearest = distance, cursor_ = i;
    if (i >= end) break;
  }
  show();
}

// In bytes; the layout counts in units of UTF-16, of which a letter of four bytes takes two.
size_t TextInput::lineStart(int line) const {
  size_t place = 0;
  for (size_t units = 0; units < label_->layout().lineStarts[static_cast<size_t>(line)] && place < text_.size();) {
    size_t next = letterAfter(place);
    units += next - std::exchange(place, next) == 4 ? 2 : 1;
  }
  return place;
}

int TextInput::lineOf(size_t place) const {
  int line = label_->lineCount() - 1;
  while (line > 0 && lineStart(line) > place) --line;
  return line;
}

// The middle of a caret there, in the label's space.
Vec2 TextInput::caretPlace(int line, size_t place) const {
  size_t start = lineStart(line);
  return label_->lineCorner(line) + Vec2{label_->widthOf(text_.substr(start, place - start)), -label_->layout().lineHeight / 2};
}

void TextInput::focusChanged(bool hasFocus) {
  shownSince_ = gameClock.real;
  show();
  if (!hasFocus) onEnd(Text(text_));
}

void TextInput::update() {
  if (label_ && label_->object().size() != shownIn_) show();
  if (caret_) caret_->setActive(hasFocus() && std::fmod(gameClock.real - shownSince_, 2 * blinkSeconds) < blinkSeconds);
}

// Text that has no room moves along with the cursor.
void TextInput::show() {
  if (placeholder_) placeholder_->setActive(text_.empty());
  if (!label_) return;
  label_->setText(text_);
  auto& shown = label_->object();
  shownIn_ = shown.size();
  Box room = shown.box();
  Vec2 caret = caretPlace(lineOf(cursor_), cursor_);
  float lowest = lines_ == InputLines::one ? caret.y : room.min.y + label_->layout().lineHeight / 2;
  Vec2 within{std::clamp(caret.x, room.min.x, std::max(room.min.x, room.max.x)), std::max(caret.y, lowest)};
  shown.setShift(hasFocus() ? within - caret : Vec2{});
  if (caret_) caret_->setLocalPosition(shown.localPosition() + shown.shift() + caret);
}
