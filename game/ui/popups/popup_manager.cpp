#include "game/ui/popups/popup_manager.h"

#include "engine/ui/input.h"
#include "game/ui/popups/dialog_motion.h"
#include "game/ui/popups/popup_background.h"
#include "game/ui/popups/popup_close_button.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_scena_data.h"

// The hooks and callbacks of a popup may open or close other popups. Therefore this file copies the list before it
// loops over popups, and checks after each callback whether a popup still exists.

namespace {
// Calls one of the hooks, such as OnShow. If it throws an exception, the exception is logged, and the stack goes on.
void CallHook(const Ref<Popup>& popup, void (Popup::*hook)()) {
  try {
    ((*popup).*hook)();
  } catch (...) {
    logException(std::current_exception(), popup->dynamicType().name);
  }
}

// Returns the layer for a new popup. Usually that is its own one. But if the popup on top is on the System layer, the
// new one opens there, too, because it would be hidden otherwise. The exception is a System popup that the player
// can't close: nothing may cover it.
Ref<SceneObject> ContainerFor(const Popup& popup, const Ref<Popup>& top) {
  auto ownLayer = PopupScenaData::Instance->GetContainerByType(popup.containerType);
  if (!top) return ownLayer;

  auto systemLayer = PopupScenaData::Instance->GetContainerByType(PopupContainerType::System);
  bool isTopOnSystemLayer = systemLayer == top->object().parent();
  bool mustStayOnTop = top->containerType == PopupContainerType::System && !top->useCloseButton;
  return isTopOnSystemLayer && !mustStayOnTop ? systemLayer : ownLayer;
}

bool IsHiddenUnderOthers(const Popup& popup) {
  return popup.containerType == PopupContainerType::TopScreen && popup.IsHideTransparentInBack;
}
}  // namespace

Ref<Popup> PopupManager::Create(const Type& type, bool isOnce) {
  if (isOnce) {
    auto open = Find(type);
    if (open) return open;
  }

  logInfo(Text("Open: ") + type.name);
  const auto* prefab = PopupLoader::Instance().Find(type);
  const auto* authored = prefab ? prefab->authored() : nullptr;
  if (!authored) {
    logInfo(Text("Not found prefab for popup: ") + type.name);
    return {};
  }

  input.focus(nullptr);  // the player can't go on typing in a text field below the popup

  auto top = GetLastPopup();
  if (top) {
    CallHook(top, &Popup::OnBack);
    if (IsHiddenUnderOthers(*top)) Show(top, false);
  }

  auto popup = prefab->instantiate(ContainerFor(*authored, top));
  popup->CloseAction.add([](Ref<Popup> closing) { Instance().Close(closing); });
  for (const auto& button : popup->object().all<PopupCloseButton>(/*alsoHidden=*/true)) {
    button->SetClick([popup] {
      popup->Close();
      Instance().Close(popup);  // in case somebody has cleared CloseAction
    });
  }
  CallHook(popup, &Popup::OnCreate);

  bool hidesOthers =
      popup->containerType == PopupContainerType::FullScreen && top && top->containerType != PopupContainerType::System;
  if (hidesOthers) {
    for (const auto& below : List<Ref<Popup>>(_popups)) Show(below, false);
  }

  _popups.push_back(popup);
  Show(popup, true);
  FollowTop();
  return popup;
}

void PopupManager::Show(const Ref<Popup>& popup, bool state) {
  if (!popup || popup->object().isActiveSelf() == state) return;

  popup->object().setActive(state);
  if (!popup) return;  // the popup has closed itself when it became active

  if (state) {
    CallHook(popup, &Popup::OnShow);
    ShowAction(popup);
  } else {
    popup->IsBack = true;
    CallHook(popup, &Popup::OnHide);
  }
}

void PopupManager::Close(Ref<Popup> popup) {
  if (!IsOpen(popup)) return;

  std::erase(_popups, popup);
  CallHook(popup, &Popup::OnClose);
  auto motion = popup->object().first<DialogMotion>();
  if (motion) motion->Leave(popup->object());
  popup->object().destroy();

  ShowDownFromTop();
  FollowTop();
  auto top = GetLastPopup();
  if (top) {
    top->IsBack = false;
    CallHook(top, &Popup::OnFront);
  }

  popup->_closeCommand.execute();
}

// Shows the popups that are visible now that another one has closed: all from the top down to the first full screen.
void PopupManager::ShowDownFromTop() {
  const List<Ref<Popup>> popups(_popups);
  for (size_t i = popups.size(); i-- > 0;) {
    const auto& popup = popups[i];
    if (!IsOpen(popup)) continue;

    bool isOnTop = popup == GetLastPopup();
    if (!isOnTop && IsHiddenUnderOthers(*popup)) continue;

    Show(popup, true);
    if (popup->containerType == PopupContainerType::FullScreen) return;
  }
}

// Moves the background, the resource bar and the close button to the popup on top.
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

// Puts the background below a popup. If the popup has no background, the next popup below that has one gets it.
void PopupManager::SetBackPopup(Ref<Popup> popup) {
  const auto& background = PopupLoader::Instance().Background();

  bool needsNone = !popup || popup->containerType == PopupContainerType::FullScreen;
  if (needsNone) {
    if (background) background->Show(false);
    return;
  }

  if (!popup->useBackground) {
    for (size_t i = _popups.size(); i-- > 0;)
      if (_popups[i]->useBackground) return SetBackPopup(_popups[i]);
    if (background) background->Show(false);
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
  bool hasButton = top && top->useCloseButton;
  PopupScenaData::Instance->SetOnClickClose(hasButton ? top : nullptr);
  PopupScenaData::Instance->ShowCloseButton(hasButton);
}

void PopupManager::CloseAll(const List<Ref<Popup>>& except) {
  Scoped closing(Instance()._isClosingAll, true);
  for (const auto& popup : List<Ref<Popup>>(Instance()._popups))
    if (popup && !except.has(popup)) popup->Close();
}

void PopupManager::Refresh() {
  for (const auto& popup : List<Ref<Popup>>(Instance()._popups))
    if (popup) CallHook(popup, &Popup::OnRefresh);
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
  std::erase_if(popups, [](const Ref<Popup>& popup) { return !popup; });  // their scene has been destroyed
  return popups.empty() ? nullptr : popups.back();
}
