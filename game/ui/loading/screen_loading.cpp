#include "game/ui/loading/screen_loading.h"

#include "engine/scene/scene.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/slider.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(ScreenLoading);

namespace {
// Returns the open page of the popup on top, or the popup itself if it has no pages. Returns null if no popup is
// open.
Ref<Component> ViewInFront() {
  auto popup = PopupManager::GetLastPopup();
  return popup ? popup->Shown() : nullptr;
}

// Writes "Loaded" to the log as soon as the game is drawn without the loading screen. The benchmark of the start-up
// waits for this line.
Task<> LogFirstFrameAfterLoading() {
  co_await endOfFrame();
  co_await nextFrame();
  if (!ScreenLoading::IsShown()) logInfo("Loaded");
}
}  // namespace

void ScreenLoading::created() {
  _instance = this;
  screenPanel->setActive(false);
}

void ScreenLoading::destroyed() {
  Scene::current().keepsPicture = false;  // otherwise, the window would show its old picture for ever
}

// Blocks the touches while the game is loading. If this takes longer than half a second, also shows the loading
// screen.
void ScreenLoading::UpdatePanels() {
  screenPanel->setActive(IsHeld());
  _picture->setActive(IsSeen());

  if (!IsSeen()) ForgetDownload();
  if (!IsHeld()) start(LogFirstFrameAfterLoading());
}

// Hides the progress bar, so that the next loading doesn't show the progress of this one.
void ScreenLoading::ForgetDownload() {
  _addressableHandler = nullptr;
  show(_slider, false);
}

// A popup or page that opens during the loading isn't complete yet. So the player doesn't see it: the game keeps
// showing the old picture until the loading is over or the loading screen appears.
void ScreenLoading::update() {
  auto view = ViewInFront();
  bool wasNewViewOpen = _isNewViewOpen;

  bool isLoading = IsHeld();
  bool isLoadingScreenVisible = IsSeen();
  if (isLoading && !isLoadingScreenVisible) {
    _isNewViewOpen = view != _viewBeforeLoading;
  } else {
    _isNewViewOpen = false;
    _viewBeforeLoading = view;  // remembered in each frame, because a loading may begin in the next one
  }
  Scene::current().keepsPicture = _isNewViewOpen;

  // When the new popup or page opens, the loading is probably almost finished. So the loading screen waits for
  // another half second before it appears.
  bool hasJustOpened = _isNewViewOpen && !wasNewViewOpen;
  if (hasJustOpened) RestartDelay();
}

void ScreenLoading::fixedStep() {
  bool hasDownload = _addressableHandler && !_addressableHandler->IsEmpty();
  if (!IsHeld() || !_slider || !hasDownload) return;

  _slider->object().setActive(true);
  _slider->setValue(_addressableHandler->GetPercent());
}
