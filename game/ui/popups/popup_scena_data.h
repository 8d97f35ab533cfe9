// The places of the main scene that popups need: their three layers, the one close button and the layer of floating
// hints.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class Button;

class PopupScenaData : public Component {
 public:
  COMPONENT(PopupScenaData, Component);

  static inline Ref<PopupScenaData> Instance;

  Ref<SceneObject> GetContainerByType(PopupContainerType type) const;
  void ShowCloseButton(bool state);
  // From now on the button closes this popup, or nothing.
  void SetOnClickClose(Ref<Popup> popup);
  // Brings the resource bar and the close button over the layer of this popup.
  void PutTopLayerOver(const Popup& popup);
  const TemplateOf<Popup>& DownloadPopupPrefab() const { return _downloadPopup; }

  void created() override;
  void started() override { start(KeepCloseButtonInPlace()); }

 private:
  Task<> KeepCloseButtonInPlace();

  FIELD(closeButton, Ref<Button>);
  FIELD(containers, List<Ref<SceneObject>>);
  FIELD(_topLayer, Ref<SceneObject>);
  FIELD(_closeButtonHolder, Ref<SceneObject>);   // in it the button stands, wherever the top popup wants it
  FIELD(_hintContainer, Ref<SceneObject>);
  FIELD(_hintPrefab, Template);
  FIELD(_downloadPopup, TemplateOf<Popup>);
  Ref<Popup> _closing;
};
