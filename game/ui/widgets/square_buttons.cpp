#include "game/ui/widgets/square_buttons.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(SquareButtons);

void SquareButtons::SetTextButton(const Text& text) { setText(_buttonText, text); }

// A button changes its colours while it is locked, but only if it has a text and an icon.
void SquareButtons::activated() {
  if (_isInit) return;
  _isInit = true;

  _isButtonChangeStyle = _buttonText && _buttonIco;
  if (_isButtonChangeStyle) StoreDefaultColors();
}

void SquareButtons::StoreDefaultColors() {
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
