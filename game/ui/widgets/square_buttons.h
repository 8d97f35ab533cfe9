// The button of slots, counters and pads, and of screens that go on at a tap anywhere.
#pragma once
#include "engine/ui/button.h"

class Label;

class SquareButtons : public Button {
 public:
  COMPONENT(SquareButtons, Button);

  void SetTextButton(const Text& text);
  void ClickDown(std::function<void()> action) { onClick.set(std::move(action)); }
  void SetLock(bool state) { _isLock = state; }            // taps do nothing
  void SetGraphicLock(bool state) { _isGraphicLock = state; }      // the locked look, from the button's start on

  void activated() override;
  void started() override;
  void clicked(const Pointer& pointer) override;

 private:
  void ShowLock(bool state);

  FIELD(_buttonText, Ref<Label>);
  FIELD(_buttonIco, Ref<Image>);
  FIELD(_lockSwitch, Ref<SceneObject>);
  FIELD(_isLock, bool) = false;
  FIELD(_isGraphicLock, bool) = false;
  FIELD(_lockIcoColor, Color);
  FIELD(_lockTextColor, Color);

  bool _isInit = false;
  bool _isButtonChangeStyle = false;                       // it has both a text and an icon
  Color _defaultIcoColor, _defaultTextColor, _defaultOutline;
};

namespace SquareButtonstExtensions {
// The button's only action; nothing without a button.
inline void SetClickDown(const Ref<SquareButtons>& button, std::function<void()> action) {
  if (button) button->ClickDown(std::move(action));
}
}  // namespace SquareButtonstExtensions
