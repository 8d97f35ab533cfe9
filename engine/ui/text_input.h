// A field that the player types into.
#pragma once
#include "engine/draw/label.h"
#include "engine/ui/input.h"

// `wrapped` text goes on in the next line where the field ends; with `many`, enter begins a new line instead of
// submitting.
ENUM(InputLines, one, wrapped, many);

class TextInput : public Component, public PointerTarget, public TypingTarget {
 public:
  COMPONENT(TextInput, Component);

  Action<const Text&> onChange;                  // a handler may correct the text: that isn't told again
  Action<const Text&> onSubmit;                  // enter
  Action<const Text&> onEnd;                     // typing has ended, after onSubmit too

  const Text& text() const { return text_; }
  void setText(const Text& text);
  void setSilently(const Text& text);            // without onChange
  void setLongest(int letters) { longest_ = letters; }

  // Gets every typed letter and returns the one to take, or 0 for none.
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
  void replace(size_t from, size_t to, const Text& with);
  void tellChange();
  void show();
  size_t lineStart(int line) const;
  int lineOf(size_t place) const;
  Vec2 caretPlace(int line, size_t place) const;

  FIELD(text_, Text);
  FIELD(longest_, int) = 0;                      // letters; 0: no limit
  FIELD(whole_, bool) = false;                   // digits only
  FIELD(lines_, InputLines) = InputLines::one;
  FIELD(label_, Ref<Label>);
  FIELD(placeholder_, Ref<SceneObject>);         // shown while it is empty
  FIELD(caret_, Ref<SceneObject>);

  size_t cursor_ = 0;                            // bytes before it
  Text composed_;                                // shown there, but not yet typed
  bool isTelling_ = false;
  Vec2 shownIn_;                                 // the label's size when the caret was placed
  double shownSince_ = 0;                        // the caret
};
