#include "game/ui/popups/popup_manager.h"

#include "engine/ui/input.h"
#include "game/ui/popups/dialog_motion.h"
#include "game/ui/popups/popup_background.h"
#include "game/ui/popups/popup_close_button.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_scena_data.h"

namespace {
// A hook that fails costs itself alone: the stack goes on.
void Tell(const Ref<Popup>& popup, void (Popup::*hook)()) {
  try {
    ((*popup).*hook)();
  } catch (...) {
    logException(std::current_exception(), popup->dynamicType().name);
  }
}

// What the player opens from a question must not come up behind it; only what he can't close stays above everything.
Ref<SceneObject> ContainerFor(const Popup& popup, const Ref<Popup>& top) {
  auto topmost = PopupScenaData::Instance->GetContainerByType(PopupContainerType::System);
  bool isBarrier = top && top->containerType == PopupContainerType::System && !top->useCloseButton;
  if (top && !isBarrier && topmost == top->object().parent()) return topmost;
  return PopupScenaData::Instance->GetContainerByType(popup.containerType);
}
}  // namespace

Ref<Popup> PopupManager::Create(const Type& type, bool isOnce) {
  if (isOnce)
    if (auto open = Find(type)) return open;
  logInfo(Text("Open: ") + type.name);
  const auto* prefab = PopupLoader::Instance().Find(type);
  const auto* authored = prefab ? prefab->authored() : nullptr;
  if (!authored) {
    logInfo(Text("Not found prefab for popup: ") + type.name);
    return {};
  }

  input.focus(nullptr);                 // who types sees the new popup, and no longer his line
  auto top = GetLastPopup();
  if (top) {
    Tell(top, &Popup::OnBack);
    if (top->containerType == PopupContainerType::TopScreen && top->IsHideTransparentInBack) Show(top, false);
  }

  auto popup = prefab->instantiate(ContainerFor(*authored, top));
  popup->CloseAction.add([](Ref<Popup> closing) { Instance().Close(closing); });
  for (const auto& button : popup->object().all<PopupCloseButton>(true))
    button->SetClick([popup] {
      popup->Close();
      Instance().Close(popup);            // also when somebody has cleared its CloseAction
    });
  Tell(popup, &Popup::OnCreate);
  bool coversAll =
      popup->containerType == PopupContainerType::FullScreen && top && top->containerType != PopupContainerType::System;
  if (coversAll)
    for (const auto& below : List<Ref<Popup>>(_popups)) Show(below, false);
  _popups.push_back(popup);
  Show(popup, true);
  FollowTop();
  return popup;
}

void PopupManager::Show(const Ref<Popup>& popup, bool state) {
  if (!popup || popup->object().isActiveSelf() == state) return;
  popup->object().setActive(state);
  if (!popup) return;                   // it has closed itself already
  if (state) {
    Tell(popup, &Popup::OnShow);
    ShowAction(popup);
  } else {
    popup->IsBack = true;
    Tell(popup, &Popup::OnHide);
  }
}

// Whatever a hook or a reaction opens or closes meanwhile, the stack is whole at every call to the outside.
void PopupManager::Close(Ref<Popup> popup) {
  if (!IsOpen(popup)) return;
  std::erase(_popups, popup);
  Tell(popup, &Popup::OnClose);
  if (auto motion = popup->object().first<DialogMotion>()) motion->Leave(popup->object());
  popup->object().destroy();
  ShowDownFromTop();
  FollowTop();
  if (auto top = GetLastPopup()) {
    top->IsBack = false;
    Tell(top, &Popup::OnFront);
  }
  popup->_closeCommand.execute();
}

// What the player sees again after a close: all popups down to the first full screen.
void PopupManager::ShowDownFromTop() {
  const List<Ref<Popup>> popups(_popups);
  for (size_t i = popups.size(); i-- > 0;) {
    const auto& popup = popups[i];
    if (!IsOpen(popup)) continue;
    bool staysHidden = popup->containerType == PopupContainerType::TopScreen && popup->IsHideTransparentInBack &&
                       popup != GetLastPopup();
    if (staysHidden) continue;
    Show(popup, true);
    if (popup->containerType == PopupContainerType::FullScreen) return;
  }
}

// The background and the scene's close button belong to the top popup.
void PopupManager::FollowTop() {
  auto top = GetLastPopup();
  SetBackPopup(top);
  if (top) PopupScenaData::Instance->PutTopLayerOver(*top);
  ShowBackButton();
}

const List<ResourceType>& PopupManager::Counters() {
  static const List<ResourceType> none;
  auto top = GetLastPopup();
  return top ? top->Counters() : none;
}

void PopupManager::SetBackPopup(Ref<Popup> popup) {
  const auto& background = PopupLoader::Instance().Background();
  if (!popup || popup->containerType == PopupContainerType::FullScreen) {
    if (background) background->Show(false);
    return;
  }
  if (!popup->useBackground) {
    for (size_t i = _popups.size(); i-- > 0;)
      if (_popups[i]->useBackground) return SetBackPopup(_popups[i]);
    if (background) background->Show(false);     // left where it was, it would lie over this one
    return;
  }
  if (!background) return;
  background->PutUnder(popup->object());
  background->Show(true);
  if (popup->containerType == PopupContainerType::TopScreen) background->SerTransparent(popup->isTransparentBackground);
}

void PopupManager::ShowBackButton() {
  if (!PopupScenaData::Instance) return;
  auto top = GetLastPopup();
  bool isWanted = top && top->useCloseButton;
  PopupScenaData::Instance->SetOnClickClose(isWanted ? top : nullptr);
  PopupScenaData::Instance->ShowCloseButton(isWanted);
}

void PopupManager::CloseAll(const List<Ref<Popup>>& except) {
  Scoped closing(Instance()._isClosingAll, true);
  for (const auto& popup : List<Ref<Popup>>(Instance()._popups))
    if (popup && !except.has(popup)) popup->Close();
}

void PopupManager::Refresh() {
  for (const auto& popup : List<Ref<Popup>>(Instance()._popups))
    if (popup) Tell(popup, &Popup::OnRefresh);
}

void PopupManager::CloseFirst(const Type& type) {
  for (const auto& popup : List<Ref<Popup>>(_popups))
    if (popup && &popup->dynamicType() == &type) return Close(popup);
}

Ref<Popup> PopupManager::Find(const Type& type) const {
  for (size_t i = _popups.size(); i-- > 0;)
    if (_popups[i] && &_popups[i]->dynamicType() == &type) return _popups[i];
  return {};
}

Ref<Popup> PopupManager::GetLastPopup() {
  auto& popups = Instance()._popups;
  std::erase_if(popups, [](const Ref<Popup>& popup) { return !popup; });      // destroyed together with their scene
  return popups.empty() ? nullptr : popups.back();
}
