#include "game/ui/loading/screen_loading.h"

#include "engine/scene/scene.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/slider.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(ScreenLoading);

namespace {
// Writes "Loaded" to the log when the first frame without the loading screen has been drawn. The start-up time is
// measured by this line.
Task<> LogWhenGone() {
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
  if (!isHeld) start(LogWhenGone());
}

// While the loading screen is still invisible, checks whether a new popup or page has opened. If so, the screen keeps
// showing the last frame from before, until the loading is over or the loading screen appears.
void ScreenLoading::update() {
  auto topPopup = PopupManager::GetLastPopup();
  auto view = topPopup ? topPopup->Shown() : Ref<Component>();

  bool isInvisible = IsHeld() && !IsSeen();
  if (!isInvisible) _lastView = view;

  bool isNewViewLoading = isInvisible && view != _lastView;
  bool keptPicture = Scene::current().keepsPicture;
  Scene::current().keepsPicture = isNewViewLoading;

  // A window has just opened, so the loading is probably almost finished. Give it another half second before the
  // loading screen appears.
  if (isNewViewLoading && !keptPicture) WaitAnew();
}

void ScreenLoading::fixedStep() {
  bool hasDownload = _addressableHandler && !_addressableHandler->IsEmpty();
  if (!IsHeld() || !_slider || !hasDownload) return;

  _slider->object().setActive(true);
  _slider->setValue(_addressableHandler->GetPercent());
}
