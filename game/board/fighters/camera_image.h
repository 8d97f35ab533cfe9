// A live picture of fighters and gadgets in the interface. They hang below its containers, whose scale turns world
// units into pixels, and are cut off at the picture's edge.
//
//   <CameraImage size="400 600">
//     <Object name="_container" anchor="bottom" position="0 30" scale="60"><PlayerSpawner name="_spawner"/></Object>
//   </CameraImage>
#pragma once
#include "game/board/fighters/player_spawner.h"

class CameraImage : public Component {
 public:
  COMPONENT(CameraImage, Component);

  void Init();
  void ImageInit();

  // Takes a body: to the container's place, or where it stands.
  void SetToContainer(const Ref<SceneObject>& item, bool isChangePosition);
  // Takes a gadget's model in place of the one before; none only removes that.
  void SetToGadgetContainer(const Ref<SceneObject>& item);
  // Shows the picture and all that it has been given.
  void SetCameraLayer();
  void SetItem(const Ref<SceneObject>& item) { _cameraItems.push_back(item); }
  void ClearItems() { _cameraItems.clear(); }
  void SetContainer(const Ref<SceneObject>& container) { _container = container; }

  bool IsAutoInit() const { return _autoInit; }
  const Ref<PlayerSpawner>& Spawner() const { return _spawner; }
  const List<Ref<PlayerSpawner>>& SkinSpawners() const { return _skinSpawners; }

  void started() override;
  void draw(DrawList& list) override;

 private:
  FIELD(_container, Ref<SceneObject>);
  FIELD(_gadgetContainer, Ref<SceneObject>);
  FIELD(_autoInit, bool) = false;                // it shows what its template has put there, and takes nothing else
  FIELD(_spawner, Ref<PlayerSpawner>);
  FIELD(_skinSpawners, List<Ref<PlayerSpawner>>);
  bool _isInit = false;
  List<Ref<SceneObject>> _cameraItems;
};
