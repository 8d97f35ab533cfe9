#include "engine/ui/text_input.h"

#include <unicode/unistr.h>

#include "engine/core/clock.h"
#include "engine/core/language.h"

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
    if (letter < ' ' || letter == 0x7F) continue;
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
  // The gap between two letters that is nearest to the finger.
  float place = pointer.in(label_->object()).x - label_->object().box().min.x, nearest = std::numeric_limits<float>::max();
  if (label_->align() == TextAlign::centre) place -= (label_->object().size().x - label_->widthOf(text_)) / 2;
  for (size_t i = 0;; i = letterAfter(i)) {
    float distance = std::abs(label_->widthOf(text_.substr(0, i)) - place);
    if (distance < nearest) nearest = distance, cursor_ = i;
    if (i == text_.size()) break;
  }
  show();
}

void TextInput::focusChanged(bool hasFocus) {
  shownSince_ = gameClock.real;
  show();
  if (!hasFocus) onEnd(Text(text_));
}

void TextInput::update() {
  if (label_ && label_->object().size().x != shownIn_) show();
  if (caret_) caret_->setActive(hasFocus() && std::fmod(gameClock.real - shownSince_, 2 * blinkSeconds) < blinkSeconds);
}

// A line that is longer than its place moves along with the cursor.
void TextInput::show() {
  if (placeholder_) placeholder_->setActive(text_.empty());
  if (!label_) return;
  label_->setText(text_);
  auto& line = label_->object();
  float before = label_->widthOf(text_.substr(0, cursor_)), whole = label_->widthOf(text_), room = shownIn_ = line.size().x;
  float left = label_->align() == TextAlign::centre ? std::max(0.f, (room - whole) / 2) : 0;
  float over = hasFocus() ? std::max(0.f, before - room) : 0;
  if (std::isnan(labelPlace_)) labelPlace_ = line.position().x;
  line.setPosition({labelPlace_ - over, line.position().y});
  if (caret_) caret_->setLocalPosition({line.localPosition().x + line.box().min.x + left + before, caret_->localPosition().y});
}
