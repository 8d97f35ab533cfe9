#include "game/ui/loading/screen_loading.h"

#include "engine/scene/scene.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/slider.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(ScreenLoading);

namespace {
// Not before the frame without the overlay has been drawn: the start is measured by this line.
Task<> LogOnceSeen() {
  co_await endOfFrame();
  co_await nextFrame();
  if (!ScreenLoading::IsShown()) logInfo("Loaded");
}
}  // namespace

void ScreenLoading::created() {
  Instance = this;
  screenPanel->setActive(false);
}

void ScreenLoading::destroyed() { Scene::current().keepsPicture = false; }

void ScreenLoading::Show(bool isHeld, bool isSeen) {
  screenPanel->setActive(isHeld);
  _picture->setActive(isSeen);
  if (isSeen) return;
  _addressableHandler = nullptr;
  show(_slider, false);
  if (!isHeld) start(LogOnceSeen());
}

void ScreenLoading::update() {
  auto top = PopupManager::GetLastPopup();
  auto inFront = top ? top->Shown() : Ref<Component>();
  bool isHidden = IsHeld() && !IsSeen();
  if (!isHidden) _left = inFront;
  bool isBuilding = isHidden && _left != inFront;
  if (!std::exchange(Scene::current().keepsPicture, isBuilding) && isBuilding) WaitAnew();  // it will soon be there
}

void ScreenLoading::fixedStep() {
  if (!IsHeld() || !_slider || !_addressableHandler || _addressableHandler->IsEmpty()) return;
  _slider->object().setActive(true);
  _slider->setValue(_addressableHandler->GetPercent());
}
