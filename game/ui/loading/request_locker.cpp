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
  lockPanel->setActive(false);
  ShowWaitScreen(false);
}

void RequestLocker::OnRequest(bool state) {
  SetLockScreen(state);
  _requests += state ? 1 : -1;
  if (state && _requests == 1) start(WaitLong());
  if (_requests > 0) return;
  stopRoutines();
  ShowWaitScreen(false);
}

// Offline the no-internet dialog is up instead.
Task<> RequestLocker::WaitLong() {
  co_await realSeconds(_awaitPanelDelay);
  if (!NetworkController::IsDisconnected()) ShowWaitScreen(true);
}

void RequestLocker::SetLockScreen(bool state) {
  if (!Instance) return;
  Instance->_locks += state ? 1 : -1;
  Instance->lockPanel->setActive(Instance->_locks > 0);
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
