/*
 * Shows a loading panel through the shared Instance. Show(true) drops the previous handler and
 * hides the bar, which returns when fixedStep finds a handler that isn't empty.
 */
#include "game/shell/screen_loading.h"

#include "engine/ui/slider.h"

DESCRIBE_COMPONENT(ScreenLoading);

void ScreenLoading::created() {
  if (_slider) _slider->object().setActive(false);
  // Must precede Show, which does nothing without an Instance.
  Instance = this;
  Show(false);
}

void ScreenLoading::Show(bool state) {
  if (!Instance) return;
  if (state) {
    _addressableHandler = nullptr;
    if (Instance->_slider) Instance->_slider->object().setActive(false);
  }
  Instance->screenPanel->setActive(state);
}

void ScreenLoading::fixedStep() {
  if (!_slider || !_addressableHandler || _addressableHandler->IsEmpty()) return;
  _slider->object().setActive(true);
  _slider->setValue(_addressableHandler->GetPercent());
}
