#include "game/ui/loading/request_locker.h"

#include "game/net/network_controller.h"
#include "game/ui/loading/disconnect_popup.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(RequestLocker);

void RequestLocker::created() {
  Instance = this;
  NetworkController::RequestAction.set(this, [this](bool state) { Add(state ? 1 : -1); });
  NetworkController::OfflineAction.set(this, [] {
    if (!PopupManager::Get<DisconnectPopup>()) PopupManager::Open<DisconnectPopup>();
  });
  Show(false, false);
}

void RequestLocker::Show(bool isHeld, bool /*isSeen*/) { lockPanel->setActive(isHeld || _locks > 0); }

void RequestLocker::update() { awaitPanel->setActive(IsSeen() && IsNews()); }

// Not where the loading overlay tells already, or offline the no-internet popup.
bool RequestLocker::IsNews() const {
  auto top = PopupManager::GetLastPopup();
  return !NetworkController::IsDisconnected() && !ScreenLoading::Instance->IsSeen() && !(top && top->showsLoading);
}

void RequestLocker::SetLockScreen(bool state) {
  if (!Instance) return;
  Instance->_locks += state ? 1 : -1;
  Instance->Show(Instance->IsHeld(), Instance->IsSeen());
}
