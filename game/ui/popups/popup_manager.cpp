#include "game/ui/popups/popup_manager.h"

#include <ranges>

#include "engine/ui/input.h"
#include "game/ui/popups/behind_dialogs.h"
#include "game/ui/popups/dialog_motion.h"
#include "game/ui/popups/popup_background.h"
#include "game/ui/popups/popup_close_button.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_scena_data.h"

// A callback of a popup, such as OnShow, may open or close other popups. Therefore the loops in this file run
// over a copy of the list, and check whether each popup still exists.

namespace {
// Calls a hook of a popup, such as OnShow. An exception is only logged, so that a faulty popup doesn't prevent
// the others from working.
void CallHook(const Ref<Popup>& popup, void (Popup::*hook)()) {
  try {
    ((*popup).*hook)();
  } catch (...) {
    logException(std::current_exception(), popup->dynamicType().name);
  }
}

// Returns the template for a class of popups, or null if there is none.
const TemplateOf<Popup>* TemplateFor(const Type& type) {
  const auto* prefab = PopupLoader::Instance().Find(type);
  if (prefab && prefab->authored()) return prefab;

  logInfo(Text("Not found prefab for popup: ") + type.name);
  return nullptr;
}

bool FillsScreen(const Popup& popup) { return popup.containerType == PopupContainerType::FullScreen; }

// Returns whether a popup stays above new ones: a message that the player can't close, such as the one about a lost
// connection.
bool StaysOnTop(const Popup& popup) {
  return popup.containerType == PopupContainerType::System && !popup.useCloseButton;
}

// Returns the layer on which a new popup opens. `top` is the popup that is on top so far, or null.
Ref<SceneObject> ContainerFor(const Popup& newPopup, const Ref<Popup>& top) {
  auto ownLayer = PopupScenaData::Instance()->GetContainerByType(newPopup.containerType);
  auto systemLayer = PopupScenaData::Instance()->GetContainerByType(PopupContainerType::System);

  // The system layer covers all others. If `top` is on this layer, the player wouldn't see a new popup on its own
  // layer. So the new popup must open on the system layer, too. The exception is a `top` that has to stay on top.
  bool coversOwnLayer = top && top->object().parent() == systemLayer;
  bool mustOpenAboveTop = coversOwnLayer && !StaysOnTop(*top);
  return mustOpenAboveTop ? systemLayer : ownLayer;
}

// Returns whether a dialog has to disappear while another popup is above it.
bool IsHiddenUnderOthers(const Popup& popup) {
  return popup.containerType == PopupContainerType::TopScreen && popup.IsHideTransparentInBack;
}

// Returns whether a new popup hides all others. It does so if it fills the screen. But if a message of the system
// layer is on top (`oldTop`), nothing is hidden, because this message must stay visible.
bool HidesOthers(const Popup& popup, const Ref<Popup>& oldTop) {
  if (!oldTop) return false;  // there are no others
  return FillsScreen(popup) && oldTop->containerType != PopupContainerType::System;
}

// Returns the picture that is shown behind a dialog. If the dialog has none, this is the picture of the next popup
// below it that has one. Returns an empty sprite if there is no picture.
Sprite PlaceBehind(const Ref<Popup>& dialog, const List<Ref<Popup>>& openPopups) {
  auto isAbove = [&dialog](const Ref<Popup>& popup) { return popup != dialog; };
  for (const auto& popup : openPopups | std::views::reverse | std::views::drop_while(isAbove)) {
    auto behind = popup->object().first<BehindDialogs>();
    if (behind) return behind->picture;
  }
  return {};
}

// Starts the closing animation of a dialog. The animation moves the visible part out of the popup, so that it
// continues after the popup has been destroyed.
void StartClosingAnimation(const Popup& popup) {
  auto motion = popup.object().first<DialogMotion>();
  if (motion) motion->Leave(popup.object());
}
}  // namespace

// Opens a popup of the class `type`. If `isOnce` is true and such a popup is open already, returns that one.
Ref<Popup> PopupManager::Create(const Type& type, bool isOnce) {
  auto openPopup = isOnce ? Find(type) : nullptr;
  if (openPopup) return openPopup;

  logInfo(Text("Open: ") + type.name);
  const auto* prefab = TemplateFor(type);
  if (!prefab) return {};
  return OpenOnTop(*prefab);
}

// Opens a popup above all others.
Ref<Popup> PopupManager::OpenOnTop(const TemplateOf<Popup>& prefab) {
  input.focus(nullptr);  // the player can't go on typing in a text field below the popup

  auto oldTop = GetLastPopup();
  if (oldTop) CoverTop(oldTop);

  const Popup& settings = *prefab.authored();  // the popup as its template describes it
  auto popup = prefab.instantiate(ContainerFor(settings, oldTop));
  ConnectClosing(popup);
  CallHook(popup, &Popup::OnCreate);
  if (HidesOthers(*popup, oldTop)) HideOthers();

  _popups.push_back(popup);
  Show(popup);
  UpdateBackgroundAndBar();
  return popup;
}

// Tells the popup on top that another one opens above it. Some dialogs are hidden then.
void PopupManager::CoverTop(const Ref<Popup>& top) {
  CallHook(top, &Popup::OnBack);
  if (IsHiddenUnderOthers(*top)) Hide(top);
}

// Tells a popup that it is on top again, because the one above it has closed.
void PopupManager::TellIsOnTop(const Ref<Popup>& top) {
  top->IsBack = false;
  CallHook(top, &Popup::OnFront);
}

// Hides all open popups, because a new one is going to fill the screen.
void PopupManager::HideOthers() {
  const List<Ref<Popup>> popups(_popups);  // a copy, because a popup may close others when it is hidden
  for (const auto& popup : popups) Hide(popup);
}

// Connects the two ways to close a popup: the function Popup::Close, and the close buttons in the popup.
void PopupManager::ConnectClosing(const Ref<Popup>& popup) {
  popup->CloseAction.add([](Ref<Popup> closing) { Instance().Close(closing); });

  for (const auto& button : popup->object().all<PopupCloseButton>(/*alsoHidden=*/true)) {
    button->SetClick([popup] {
      popup->CloseByButton();
      Instance().Close(popup);  // closes the popup even if somebody has cleared its CloseAction
    });
  }
}

// Makes an open popup visible, if it isn't yet.
void PopupManager::Show(const Ref<Popup>& popup) {
  if (!popup || popup->object().isActiveSelf()) return;

  popup->object().setActive(true);
  if (!popup) return;  // setActive() also runs code of the popup, which may have closed it

  CallHook(popup, &Popup::OnShow);
  ShowAction(popup);
}

// Makes an open popup invisible, because another one covers it.
void PopupManager::Hide(const Ref<Popup>& popup) {
  if (!popup || !popup->object().isActiveSelf()) return;

  popup->object().setActive(false);
  if (!popup) return;  // setActive() also runs code of the popup, which may have closed it

  popup->IsBack = true;
  CallHook(popup, &Popup::OnHide);
}

// Destroys a popup and shows the ones that it has covered.
void PopupManager::Close(Ref<Popup> popup) {
  if (!IsOpen(popup)) return;

  std::erase(_popups, popup);
  CallHook(popup, &Popup::OnClose);
  StartClosingAnimation(*popup);  // the animation continues after the popup has been destroyed

  Command closed = popup->_closeCommand;  // a copy that can be used after the popup has been destroyed
  popup->object().destroy();

  ShowUncovered();
  UpdateBackgroundAndBar();
  auto top = GetLastPopup();
  if (top) TellIsOnTop(top);

  closed.execute();
}

// After a popup has closed, shows the popups that it has covered. It goes from the top downwards and stops at the
// first popup that fills the screen, because that one hides all others.
void PopupManager::ShowUncovered() {
  const List<Ref<Popup>> popups(_popups);  // a copy, because a popup may close others when it is shown
  for (const auto& popup : popups | std::views::reverse) {
    bool wasClosedMeanwhile = !IsOpen(popup);
    if (wasClosedMeanwhile) continue;

    // Some dialogs stay hidden until they are on top again, even if the popup above them doesn't fill the screen.
    bool isOnTop = popup == GetLastPopup();
    if (!isOnTop && IsHiddenUnderOthers(*popup)) continue;

    Show(popup);
    if (FillsScreen(*popup)) return;
  }
}

// Moves the dark background, the resource bar and the close button to the popup on top.
void PopupManager::UpdateBackgroundAndBar() {
  auto top = GetLastPopup();
  SetBackPopup(top);
  if (top) PopupScenaData::Instance()->PutTopLayerOver(*top);
  ShowBackButton();
}

const List<ResourceType>& PopupManager::Counters() {
  static const List<ResourceType> none;
  auto top = GetLastPopup();
  return top ? top->Counters() : none;
}

// Returns the highest popup with the setting useBackground. The dark background has to be behind it. Returns null
// if this popup or `top` fills the screen, because the background would be invisible.
Ref<Popup> PopupManager::FindBackgroundOwner(const Ref<Popup>& top) const {
  if (!top || FillsScreen(*top)) return nullptr;

  for (const auto& popup : _popups | std::views::reverse)
    if (popup->useBackground) return FillsScreen(*popup) ? nullptr : popup;
  return nullptr;
}

// Moves the dark background behind the popup that needs it, or hides the background. `popup` is the one on top.
void PopupManager::SetBackPopup(const Ref<Popup>& popup) const {
  const auto& background = PopupLoader::Instance().Background();
  if (!background) return;

  auto owner = FindBackgroundOwner(popup);
  if (!owner) return background->Show(false);

  background->PutUnder(owner->object());
  background->ShowPlace(PlaceBehind(owner, _popups));  // a picture on the background, such as a landscape
  background->Show(true);

  // Only dialogs choose whether the background is transparent. Others, such as confirmations, leave it as it was.
  bool isDialog = owner->containerType == PopupContainerType::TopScreen;
  if (isDialog) background->SerTransparent(owner->isTransparentBackground);  // "Ser" means "Set"
}

void PopupManager::ShowBackButton() {
  if (!PopupScenaData::Instance()) return;

  auto top = GetLastPopup();
  bool hasButton = top && top->useCloseButton;
  PopupScenaData::Instance()->SetOnClickClose(hasButton ? top : nullptr);
  PopupScenaData::Instance()->ShowCloseButton(hasButton);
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
  for (const auto& popup : _popups | std::views::reverse)
    if (popup && &popup->dynamicType() == &type) return popup;
  return {};
}

Ref<Popup> PopupManager::GetLastPopup() {
  auto& popups = Instance()._popups;
  std::erase_if(popups, [](const Ref<Popup>& popup) { return !popup; });  // of a destroyed scene
  return popups.empty() ? nullptr : popups.back();
}
