#include "game/ui/loading/request_locker.h"

#include "game/net/network_controller.h"
#include "game/ui/loading/disconnect_popup.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(RequestLocker);

void RequestLocker::created() {
  Instance = this;
  NetworkController::RequestAction.set(this, [this](bool state) { OnRequest(state); });
  NetworkController::OfflineAction.set(this, [] {
    if (!PopupManager::Get<DisconnectPopup>()) PopupManager::Open<DisconnectPopup>();
  });
  SetLockScreen(false);
  ShowWaitScreen(false);
}

void RequestLocker::OnRequest(bool state) {
  SetLockScreen(state);
  if (state) {
    start(WaitLong());
  } else {
    stopRoutines();
    ShowWaitScreen(false);
  }
}

// Offline the no-internet dialog is up instead.
Task<> RequestLocker::WaitLong() {
  co_await realSeconds(_awaitPanelDelay);
  if (!NetworkController::IsDisconnected()) ShowWaitScreen(true);
}

void RequestLocker::SetLockScreen(bool state) {
  if (Instance) Instance->lockPanel->setActive(state);
}

void RequestLocker::ShowWaitScreen(bool state) {
  if (Instance) Instance->awaitPanel->setActive(state);
}

void RequestLocker::ShowWaitScreenTask(int delay, int /*minShowTime*/, Cancellation cancellation) {
  run([](this auto, int delay, Cancellation cancellation) -> Task<> {
    co_await milliseconds(delay);
    if (!cancellation.isCancelled()) ShowWaitScreen(true);
  }(delay, cancellation));
}
