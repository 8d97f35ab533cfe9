#include "game/ui/loading/screen_loading.h"

#include "engine/ui/parts.h"
#include "engine/ui/slider.h"

DESCRIBE_COMPONENT(ScreenLoading);

void ScreenLoading::created() {
  Instance = this;
  Show(false);
}

void ScreenLoading::Show(bool state) {
  if (!Instance) return;
  if (state) {
    _addressableHandler = nullptr;
    show(Instance->_slider, false);
  }
  if (!state && IsShown()) logInfo("Loaded");
  Instance->screenPanel->setActive(state);
}

void ScreenLoading::fixedStep() {
  if (!_slider || !_addressableHandler || _addressableHandler->IsEmpty()) return;
  _slider->object().setActive(true);
  _slider->setValue(_addressableHandler->GetPercent());
}
