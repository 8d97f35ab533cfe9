// A single button that can be locked, in spite of its plural name. It is used in slots and counters, and for
// screens that close when the player taps anywhere.
#pragma once
#include "engine/ui/button.h"

class Label;

class SquareButtons : public Button {
 public:
  COMPONENT(SquareButtons, Button);

  void SetTextButton(const Text& text);
  // Sets the action of the button, and removes all earlier ones.
  void ClickDown(std::function<void()> action) { onClick.set(std::move(action)); }
  // Stops the button from reacting to taps.
  void SetLock(bool state) { _isLock = state; }
  // Makes the button look locked. It still reacts to taps, for example to say why it is locked. Call this right
  // after creating the button, because it has no effect once the button has been shown.
  void SetGraphicLock(bool state) { _isGraphicLock = state; }

  void activated() override;
  void started() override;
  void clicked(const Pointer& pointer) override;

 private:
  void StoreDefaultColors();
  void ShowLock(bool state);

  FIELD(_buttonText, Ref<Label>);
  FIELD(_buttonIco, Ref<Image>);
  FIELD(_lockSwitch, Ref<SceneObject>);
  FIELD(_isLock, bool) = false;
  FIELD(_isGraphicLock, bool) = false;
  FIELD(_lockIcoColor, Color);
  FIELD(_lockTextColor, Color);

  bool _isInit = false;               // the button has been visible before
  bool _isButtonChangeStyle = false;  // a locked button has other colours than an unlocked one
  Color _defaultIcoColor;
  Color _defaultTextColor;
  Color _defaultOutline;
};

namespace SquareButtonstExtensions {  // misspelt for "SquareButtonsExtensions"
// Sets the action of a button. Does nothing if the button is null.
inline void SetClickDown(const Ref<SquareButtons>& button, std::function<void()> action) {
  if (button) button->ClickDown(std::move(action));
}
}  // namespace SquareButtonstExtensions
