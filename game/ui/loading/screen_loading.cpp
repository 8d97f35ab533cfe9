#include "game/ui/loading/screen_loading.h"

#include "engine/ui/parts.h"
#include "engine/ui/slider.h"

DESCRIBE_COMPONENT(ScreenLoading);

namespace {
// Not before the frame without the overlay has been drawn: the start is measured by this line.
Task<> LogOnceSeen() {
  co_await endOfFrame();
  co_await nextFrame();
  logInfo("Loaded");
}
}  // namespace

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
  if (!state && IsShown()) Instance->start(LogOnceSeen());
  Instance->screenPanel->setActive(state);
}

void ScreenLoading::fixedStep() {
  if (!_slider || !_addressableHandler || _addressableHandler->IsEmpty()) return;
  _slider->object().setActive(true);
  _slider->setValue(_addressableHandler->GetPercent());
}
