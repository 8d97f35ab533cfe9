#include "game/ui/popups/popup_scena_data.h"

#include "engine/ui/ref_helpers.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(PopupScenaData);

void PopupScenaData::created() {
  Instance = this;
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
  _topLayer->moveLast();
  _topLayer->setSiblingIndex(popup.object().parent()->siblingIndex() + 1);
}

void PopupScenaData::ShowCloseButton(bool state) { show(closeButton, state); }

void PopupScenaData::SetOnClickClose(Ref<Popup> popup) {
  _closing = popup;
  if (!closeButton) return;
  closeButton->onClick.clear();
  closeButton->setPurpose(popup.get());
  if (!popup) return;
  closeButton->onClick.add([popup] {
    popup->ClickBackButtonAction();
    popup->ClickBackButtonAction.clear();
    popup->Close();
  });
}

// On the corner of the top popup, which may still be growing to its size; full screens have it at its usual place.
Task<> PopupScenaData::KeepCloseButtonInPlace() {
  if (!_closeButtonHolder) co_return;
  const Vec2 usual = _closeButtonHolder->position();
  for (;; co_await endOfFrame()) {
    auto place = _closing ? _closing->closeButtonPlace : nullptr;
    if (place) {
      _closeButtonHolder->setWorldPosition(place->worldPosition());
      _closeButtonHolder->setScale(place->worldScale() / _closeButtonHolder->parent()->worldScale());
    } else {
      _closeButtonHolder->setPosition(usual);
      _closeButtonHolder->setScale(1);
    }
  }
}
