#include "game/ui/widgets/square_buttons.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(SquareButtons);

void SquareButtons::SetTextButton(const Text& text) { setText(_buttonText, text); }

// Stores the button's original colours when it becomes visible for the first time, so that ShowLock can restore
// them. Buttons without a text or an icon keep their look.
void SquareButtons::activated() {
  bool areColorsStored = _isButtonChangeStyle;
  if (areColorsStored || !_buttonText || !_buttonIco) return;

  _isButtonChangeStyle = true;  // allows ShowLock to change the colours
  _defaultIcoColor = _buttonIco->color();
  _defaultTextColor = _buttonText->color();
  _defaultOutline = _buttonText->outline();
}

void SquareButtons::started() {
  if (_isButtonChangeStyle) ShowLock(_isGraphicLock);
}

// Shows the button in the colours of a locked or an unlocked button.
void SquareButtons::ShowLock(bool state) {
  _buttonIco->setColor(state ? _lockIcoColor : _defaultIcoColor);
  _buttonText->setColor(state ? _lockTextColor : _defaultTextColor);
  _buttonText->setOutline(state ? Color{0, 0, 0, 0} : _defaultOutline);
  show(_lockSwitch, state);
}

void SquareButtons::clicked(const Pointer& pointer) {
  if (!_isLock) Button::clicked(pointer);
}
