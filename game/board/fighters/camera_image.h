// Shows animated fighters and gadgets inside a menu, and cuts off whatever is outside its own area. The fighters
// are children of `_container`. They are measured in world units, which the container's scale converts to pixels:
//
//   <CameraImage size="400 600">
//     <Object name="_container" anchor="bottom" position="0 30" scale="60">
//       <PlayerSpawner name="_spawner"/>
//     </Object>
//   </CameraImage>
//
// To load and show a fighter by code:
//
//   auto show = [picture, character] {
//     picture->SetToContainer(character->Body(), /*isChangePosition=*/true);
//     picture->SetCameraLayer();                                // makes the picture visible
//   };
//   picture->Spawner()->Init(character, hero, show);
//
// With `_autoInit`, the image shows what its template contains, and needs none of these calls.
#pragma once
#include "game/board/fighters/player_spawner.h"

class CameraImage : public Component {
 public:
  COMPONENT(CameraImage, Component);

  // Puts a body into the image. With `isChangePosition`, the body is placed at the container's origin. Otherwise
  // it keeps its place on the screen.
  void SetToContainer(const Ref<SceneObject>& item, bool isChangePosition);
  // Puts the model of a gadget into the image, and destroys the model that was there. `item` can be null.
  void SetToGadgetContainer(const Ref<SceneObject>& item);
  void SetCameraLayer();  // makes the image visible, with all that was put into it
  void Init();            // prepares the image; the functions above do this by themselves
  void SetContainer(const Ref<SceneObject>& container) { _container = container; }

  bool IsAutoInit() const { return _autoInit; }
  const Ref<PlayerSpawner>& Spawner() const { return _spawner; }
  // Returns the spawners of an image that shows several fighters side by side, for example the skins of an offer.
  const List<Ref<PlayerSpawner>>& SkinSpawners() const { return _skinSpawners; }

  void started() override;
  void draw(DrawList& list) override;

 private:
  void ImageInit();
  void SetItem(const Ref<SceneObject>& item);  // adds an item; the earlier ones stay
  void ClearItems() { _cameraItems.clear(); }

  FIELD(_container, Ref<SceneObject>);
  FIELD(_gadgetContainer, Ref<SceneObject>);
  FIELD(_autoInit, bool) = false;
  FIELD(_spawner, Ref<PlayerSpawner>);
  FIELD(_skinSpawners, List<Ref<PlayerSpawner>>);
  bool _isInit = false;
  List<Ref<SceneObject>> _cameraItems;  // what SetCameraLayer makes visible
};
