#include "game/ui/popups/popup_scena_data.h"

#include "engine/ui/ref_helpers.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(PopupScenaData);

void PopupScenaData::created() {
  _instance = this;
  ShowCloseButton(false);
  Hint::Initialization(_hintContainer, _hintPrefab);
}

Ref<SceneObject> PopupScenaData::GetContainerByType(PopupContainerType type) const {
  for (const auto& container : containers)
    if (container->name == nameOf(type)) return container;
  return {};
}

void PopupScenaData::PutTopLayerOver(const Popup& popup) {
  if (!_topLayer) return;

  _topLayer->moveLast();  // otherwise, the last step could change the index of the popup's layer
  auto popupLayer = popup.object().parent()->siblingIndex();
  _topLayer->setSiblingIndex(popupLayer + 1);
}

void PopupScenaData::ShowCloseButton(bool state) { show(closeButton, state); }

// Lets the close button close the popup. Without a popup, the button does nothing.
void PopupScenaData::SetOnClickClose(Ref<Popup> popup) {
  _popupToClose = popup;
  if (!closeButton) return;

  closeButton->onClick.clear();
  closeButton->setPurpose(popup.get());  // a touch that was meant for the previous popup doesn't close this one
  if (popup) closeButton->onClick.add([popup] { popup->CloseByButton(); });
}

// Places the close button in each frame, because the popup on top may still be growing.
Task<> PopupScenaData::KeepCloseButtonInPlace() {
  if (!_closeButtonHolder) co_return;

  const Vec2 usualPosition = _closeButtonHolder->position();
  while (true) {
    PlaceCloseButton(usualPosition);
    co_await endOfFrame();
  }
}

// Moves the close button to the place that the popup on top has set for it. If the popup has set none, moves the
// button to its usual position.
void PopupScenaData::PlaceCloseButton(Vec2 usualPosition) {
  auto place = _popupToClose ? _popupToClose->closeButtonPlace : nullptr;
  if (place) {
    _closeButtonHolder->setWorldPosition(place->worldPosition());
    _closeButtonHolder->setScale(place->worldScale() / _closeButtonHolder->parent()->worldScale());
  } else {
    _closeButtonHolder->setPosition(usualPosition);
    _closeButtonHolder->setScale(1);
  }
}
