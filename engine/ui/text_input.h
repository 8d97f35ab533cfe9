// A field that the player types into. A tap on it gives it the focus, and the window shows the keyboard.
//
//   _nameInput->onSubmit.set(this, [this](const Text& name) { rename(name); });      until `this` is destroyed
//   _nameInput->focus();
//
// A <TextInput> in a template looks like Prefabs/Widgets/TextInput. Another template for it needs a label for the
// text, and can have a placeholder and a caret:
//
//   <TextInput size="640 96">
//     <Label name="placeholder" text="Your name"/>
//     <Label name="label"/>
//     <ColorBox name="caret" size="4 48"/>
//   </TextInput>
#pragma once
#include "engine/draw/label.h"
#include "engine/ui/input.h"

// How many lines a field has. one: a longer text scrolls sideways. wrapped: a longer text goes on in the next
// line, but the enter key still submits it. many: the enter key begins a new line.
ENUM(InputLines, one, wrapped, many);

class TextInput : public Component, public PointerTarget, public TypingTarget {
 public:
  COMPONENT(TextInput, Component);

  // Called after every change. A handler may correct the text; onChange isn't called again for the correction.
  Action<const Text&> onChange;
  // Called when the player presses the enter key.
  Action<const Text&> onSubmit;
  // Called when the field has lost the focus, also after onSubmit.
  Action<const Text&> onEnd;

  const Text& text() const { return text_; }
  void setText(const Text& text);
  void setSilently(const Text& text);  // without onChange
  void setLongest(int letters) { longest_ = letters; }

  // If this function is set, it is called with every typed letter. It returns the letter to insert, or 0 to leave
  // it out.
  std::function<char32_t(char32_t)> filter;

  bool hasFocus() const { return input.focused() == this; }
  void focus() { input.focus(this); }

  void created() override;
  void deactivated() override;
  void update() override;
  void clicked(const Pointer& pointer) override;
  void typed(const Text& text) override;
  void composed(const Text& text) override;
  void keyPressed(Key key) override;
  void focusChanged(bool hasFocus) override;

 private:
  // ---- Changing the text
  //
  // A place in the text is a number of bytes.

  Text acceptedPart(const Text& text) const;
  char32_t letterToInsert(char32_t typed, bool isAtStart) const;
  bool fitsWholeNumber(char32_t letter, bool isAtStart) const;
  void replace(size_t from, size_t to, const Text& with);
  void reportChange();
  void submit();
  void moveCursor(size_t place);

  // ---- Showing the text and the caret

  void updateLabel();
  void placeCaret();
  Vec2 shiftIntoField(Vec2 caret) const;
  size_t lineStart(int line) const;
  size_t lastPlaceIn(int line) const;
  int lineOf(size_t place) const;
  int lineAt(Vec2 position) const;
  size_t placeAt(Vec2 position) const;
  Vec2 caretPosition(int line, size_t place) const;

  FIELD(text_, Text);
  FIELD(longest_, int) = 0;               // the maximum number of letters; 0: no limit
  FIELD(whole_, bool) = false;            // accepts only digits, and a minus sign at the beginning
  FIELD(lines_, InputLines) = InputLines::one;
  FIELD(label_, Ref<Label>);
  FIELD(placeholder_, Ref<SceneObject>);  // visible while the field is empty
  FIELD(caret_, Ref<SceneObject>);

  size_t cursor_ = 0;      // the place in the text where typed letters are inserted
  Text composed_;          // unfinished text, which is visible at the cursor but isn't a part of text_ yet
  bool isReporting_ = false;
  Vec2 shownSize_;         // the label's size when the caret was placed
  double blinkStart_ = 0;  // the caret is visible from this time on, and then blinks
};
