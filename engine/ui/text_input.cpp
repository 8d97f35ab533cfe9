#include "engine/ui/text_input.h"

#include <unicode/unistr.h>

#include "engine/core/clock.h"
#include "engine/core/language.h"
#include "engine/draw/text_layout.h"

DESCRIBE_COMPONENT(TextInput);

namespace {
constexpr double blinkSeconds = 0.5;
constexpr char32_t deleteCharacter = 0x7F;

// Returns true for all bytes of a letter except for its first one. In UTF-8, they look like 10xxxxxx.
bool isInsideLetter(char byte) { return (byte & 0xC0) == 0x80; }

bool isControlCharacter(char32_t letter) { return letter < ' ' || letter == deleteCharacter; }

// A TextInput counts positions in bytes of UTF-8, but a TextLayout counts them in UTF-16 units. This function
// returns how many units the text has.
size_t unitsOf(const Text& text) { return static_cast<size_t>(icu::UnicodeString::fromUTF8(text).length()); }
// Returns how many bytes the first `units` UTF-16 units of the text have.
size_t bytesOf(const Text& text, size_t units) {
  Text part;
  icu::UnicodeString::fromUTF8(text).tempSubString(0, static_cast<int32_t>(units)).toUTF8String(part);
  return part.size();
}

// Returns the number between `low` and `high` that is nearest to `value`. Unlike with std::clamp(), `high` can be
// less than `low`, because a field can be too narrow. The result is then `low`.
float nearestInRange(float value, float low, float high) { return std::max(low, std::min(value, high)); }

// Splits a UTF-8 text into letters. Bytes that aren't valid UTF-8 become 0.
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

// Replaces line breaks by spaces, because the player may paste a text with several lines into a field with one.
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
  updateLabel();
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

// Sets the text without a call of onChange. The cursor stays at the end if it was there.
void TextInput::setSilently(const Text& text) {
  bool wasAtEnd = cursor_ == text_.size();
  text_ = text;

  // In the new text, the same place may be in the middle of a letter, which has several bytes.
  cursor_ = wasAtEnd ? text_.size() : std::min(cursor_, text_.size());
  while (cursor_ < text_.size() && isInsideLetter(text_[cursor_])) ++cursor_;
  updateLabel();
}

// Calls onChange, unless a handler of onChange has made this change itself to correct the text.
void TextInput::reportChange() {
  if (isReporting_) return;

  isReporting_ = true;
  onChange(Text(text_));  // a copy, because a handler may change text_
  isReporting_ = false;
}

// Replaces the part of the text between two places, and puts the cursor behind the new part.
void TextInput::replace(size_t from, size_t to, const Text& with) {
  blinkStart_ = gameClock.real;
  Text newText = text_.substr(0, from) + with + text_.substr(to);
  bool isChanged = newText != text_;
  text_ = std::move(newText);
  cursor_ = from + with.size();
  updateLabel();
  if (isChanged) reportChange();
}

void TextInput::typed(const Text& text) {
  composed("");  // the typed text replaces the unfinished word
  Text accepted = acceptedPart(text);
  if (!accepted.empty()) replace(cursor_, cursor_, accepted);
}

// Returns the part of a typed text that the field accepts, up to its maximum length.
Text TextInput::acceptedPart(const Text& text) const {
  auto letters = lettersOf(text);
  bool takesLineBreaks = lines_ == InputLines::many;
  if (!takesLineBreaks) letters = inOneLine(letters);

  int room = std::numeric_limits<int>::max();  // how many more letters fit
  if (longest_ > 0) room = longest_ - static_cast<int>(letterCount(text_));

  Text accepted;
  for (char32_t typed : letters) {
    if (room <= 0) break;

    bool isAtStart = cursor_ == 0 && accepted.empty();
    char32_t letter = letterToInsert(typed, isAtStart);
    if (letter == 0) continue;  // the field doesn't accept it

    icu::UnicodeString(static_cast<UChar32>(letter)).toUTF8String(accepted);
    --room;
  }
  return accepted;
}

// Returns the letter that the field inserts for a typed one, or 0 if the field doesn't accept it.
char32_t TextInput::letterToInsert(char32_t typed, bool isAtStart) const {
  bool isLineBreak = typed == '\n';
  if (isControlCharacter(typed) && !isLineBreak) return 0;
  if (whole_ && !fitsWholeNumber(typed, isAtStart)) return 0;
  return filter ? filter(typed) : typed;
}

// Returns true for a digit, and for a minus sign at the start of the text if it doesn't have one yet.
bool TextInput::fitsWholeNumber(char32_t letter, bool isAtStart) const {
  bool isDigit = letter >= '0' && letter <= '9';
  bool isNewSign = letter == '-' && isAtStart && !text_.starts_with('-');
  return isDigit || isNewSign;
}

void TextInput::composed(const Text& text) {
  if (composed_ == text) return;
  composed_ = text;
  updateLabel();
}

void TextInput::keyPressed(Key key) {
  // While the player composes a word, for example in Japanese, the system's keyboard handles the keys.
  bool isComposing = !composed_.empty();
  if (isComposing) return;

  switch (key) {
    // Backspace may delete less than a character, for example only its accent.
    case Key::backspace: return replace(backspaceStart(text_, cursor_), cursor_, "");
    case Key::delete_: return replace(cursor_, characterEndAfter(text_, cursor_), "");
    case Key::enter:
      if (lines_ == InputLines::many) typed("\n");
      else submit();
      return;
    case Key::escape:
    case Key::back: return input.focus(nullptr);  // ends typing

    case Key::left: return moveCursor(characterStartBefore(text_, cursor_));
    case Key::right: return moveCursor(characterEndAfter(text_, cursor_));
    case Key::home: return moveCursor(0);
    case Key::end: return moveCursor(text_.size());
  }
}

void TextInput::moveCursor(size_t place) {
  cursor_ = place;
  blinkStart_ = gameClock.real;  // the caret is visible while it moves
  updateLabel();
}

void TextInput::submit() {
  onSubmit(Text(text_));
  if (hasFocus()) input.focus(nullptr);
}

// ---- The caret

// Puts the cursor where the player has tapped.
void TextInput::clicked(const Pointer& pointer) {
  focus();
  composed("");  // removes the unfinished word
  if (!label_) return;

  cursor_ = placeAt(pointer.in(label_->object()));
  updateLabel();
}

// Returns where the cursor belongs when the player taps on this position: the nearest gap between two letters of
// the line.
size_t TextInput::placeAt(Vec2 position) const {
  int line = lineAt(position);
  size_t start = lineStart(line);
  size_t end = lastPlaceIn(line);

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

// Returns the line at this height, or the nearest one if the position is above or below the text.
int TextInput::lineAt(Vec2 position) const {
  int lastLine = label_->lineCount() - 1;
  float fromTop = label_->lineCorner(0).y - position.y;
  return std::clamp(static_cast<int>(fromTop / label_->layout().lineHeight), 0, lastLine);
}

// Returns the last place in a line where the cursor can stand. That is in front of the space or the line break at
// the end of the line. Behind it, the cursor would be shown at the start of the next line.
size_t TextInput::lastPlaceIn(int line) const {
  bool isLastLine = line == label_->lineCount() - 1;
  return isLastLine ? text_.size() : characterStartBefore(text_, lineStart(line + 1));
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

// Returns where the middle of the caret must be, in the label's space, if the cursor is at this place in the text.
Vec2 TextInput::caretPosition(int line, size_t place) const {
  const auto& layout = label_->layout();
  size_t unitsBefore = unitsOf(label_->text().substr(0, place));
  return label_->lineCorner(line) + Vec2{layout.caret(line, unitsBefore), -layout.lineHeight / 2};
}

void TextInput::focusChanged(bool hasFocus) {
  blinkStart_ = gameClock.real;
  composed_.clear();
  updateLabel();
  if (!hasFocus) onEnd(Text(text_));
}

void TextInput::update() {
  bool isResized = label_ && label_->object().size() != shownSize_;
  if (isResized) updateLabel();

  double sinceBlinkStart = gameClock.real - blinkStart_;
  bool isBlinkedOn = std::fmod(sinceBlinkStart, 2 * blinkSeconds) < blinkSeconds;
  if (caret_) caret_->setActive(hasFocus() && isBlinkedOn);
}

// Shows the text with the unfinished word that the player is composing, or the placeholder if there is no text.
void TextInput::updateLabel() {
  bool isEmpty = text_.empty() && composed_.empty();
  if (placeholder_) placeholder_->setActive(isEmpty);
  if (!label_) return;

  label_->setText(text_.substr(0, cursor_) + composed_ + text_.substr(cursor_));
  shownSize_ = label_->object().size();
  placeCaret();
}

// Shows the caret where the next typed letter will appear. If the text is too long for the field, also moves the
// text until this place is visible. Call this only if label_ isn't null.
void TextInput::placeCaret() {
  size_t place = cursor_ + composed_.size();  // behind the unfinished word, if there is one
  Vec2 positionInLabel = caretPosition(lineOf(place), place);

  auto& label = label_->object();
  label.setShift(hasFocus() ? shiftIntoField(positionInLabel) : Vec2{});
  if (caret_) caret_->setLocalPosition(label.localPosition() + label.shift() + positionInLabel);
}

// Returns how far the label must move so that a caret at this position is inside the field.
Vec2 TextInput::shiftIntoField(Vec2 caret) const {
  Box field = label_->object().box();
  Vec2 nearestInField = caret;
  nearestInField.x = nearestInRange(caret.x, field.min.x, field.max.x);

  bool hasSeveralLines = lines_ != InputLines::one;
  if (hasSeveralLines) {
    float halfLine = label_->layout().lineHeight / 2;  // `caret` is at the middle of its line
    nearestInField.y = nearestInRange(caret.y, field.min.y + halfLine, field.max.y - halfLine);
  }
  return nearestInField - caret;
}
