#include "game/ui/loading/request_locker.h"

#include "game/net/network_controller.h"
#include "game/ui/loading/disconnect_popup.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(RequestLocker);

// Blocks the screen while requests to the server run, and opens DisconnectPopup when the connection is lost.
void RequestLocker::created() {
  _instance = this;

  // Add() counts the running requests, so that the screen stays blocked until the last one has ended.
  NetworkController::RequestAction.set(this, [this](bool hasBegun) { Add(hasBegun ? 1 : -1); });
  NetworkController::OfflineAction.set(this, [] {
    bool isOpen = PopupManager::Get<DisconnectPopup>() != nullptr;
    if (!isOpen) PopupManager::Open<DisconnectPopup>();
  });

  UpdatePanels();
}

// Blocks the screen while a request runs or a ScreenLock exists.
void RequestLocker::UpdatePanels() {
  bool isRequestRunning = IsHeld();
  bool hasScreenLock = _locks > 0;
  lockPanel->setActive(isRequestRunning || hasScreenLock);
}

void RequestLocker::update() { awaitPanel->setActive(IsSeen() && NeedsSign()); }

// Returns whether the waiting sign is needed. It isn't if another part of the screen already shows that the
// game is waiting.
bool RequestLocker::NeedsSign() const {
  if (NetworkController::IsDisconnected()) return false;  // DisconnectPopup is open
  if (ScreenLoading::Instance()->IsSeen()) return false;

  auto top = PopupManager::GetLastPopup();
  return !top || !top->showsLoading;
}

void RequestLocker::SetLockScreen(bool state) {
  if (!_instance) return;

  _instance->_locks += state ? 1 : -1;
  _instance->UpdatePanels();
}
