// The objects of the main scene that popups use: the layers on which they open, and the close button.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class Button;

class PopupScenaData : public Component {
 public:
  COMPONENT(PopupScenaData, Component);

  // Returns the object in the scene, or null before the scene has been loaded.
  static const Ref<PopupScenaData>& Instance() { return _instance; }

  // Returns the scene object of a layer, or null if the scene doesn't have it.
  Ref<SceneObject> GetContainerByType(PopupContainerType type) const;
  // Moves the resource bar and the close button above the layer of this popup, so that the popup doesn't cover
  // them.
  void PutTopLayerOver(const Popup& popup);

  void ShowCloseButton(bool state);
  // Sets the popup that the close button closes. With null, the button does nothing.
  void SetOnClickClose(Ref<Popup> popup);

  // Returns the template of the popup that shows the progress of a download. The scene has it because the game
  // needs it before it has loaded the list of popups.
  const TemplateOf<Popup>& DownloadPopupPrefab() const { return _downloadPopup; }

  void created() override;
  void started() override { start(KeepCloseButtonInPlace()); }

 private:
  Task<> KeepCloseButtonInPlace();
  void PlaceCloseButton(Vec2 usualPosition);

  FIELD(closeButton, Ref<Button>);
  FIELD(containers, List<Ref<SceneObject>>);    // the layers
  FIELD(_topLayer, Ref<SceneObject>);           // holds the resource bar and the close button
  FIELD(_closeButtonHolder, Ref<SceneObject>);  // the parent of the close button; it moves with the top popup
  FIELD(_hintContainer, Ref<SceneObject>);
  FIELD(_hintPrefab, Template);
  FIELD(_downloadPopup, TemplateOf<Popup>);
  Ref<Popup> _popupToClose;                     // the popup that the close button closes

  static inline Ref<PopupScenaData> _instance;
};
