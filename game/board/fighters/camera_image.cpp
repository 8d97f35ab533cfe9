#include "game/board/fighters/camera_image.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(CameraImage);

namespace {
// Moves the item to the origin of the container. A mirrored item stays mirrored.
void MoveToOrigin(SceneObject& item, SceneObject& container) {
  item.setParent(container);
  item.setLocalPosition({});
  float mirroring = std::copysign(1.f, item.scale().x);
  item.setScale({mirroring, 1});
}
}  // namespace

void CameraImage::Init() {
  if (!_autoInit) ImageInit();
}

void CameraImage::ImageInit() {
  if (_isInit) return;

  _isInit = true;
  ClearItems();
}

void CameraImage::SetItem(const Ref<SceneObject>& item) {
  ImageInit();
  _cameraItems.push_back(item);
}

void CameraImage::SetToContainer(const Ref<SceneObject>& item, bool isChangePosition) {
  if (_autoInit || !item || !_container) return;

  if (isChangePosition) MoveToOrigin(*item, *_container);
  else item->setParent(*_container, /*keepWorldPlace=*/true);
  SetItem(item);
}

// Shows the model of a gadget, and destroys the model that was shown before.
void CameraImage::SetToGadgetContainer(const Ref<SceneObject>& item) {
  if (_autoInit) return;  // such an image only shows what its own template contains
  if (!_gadgetContainer) return;

  _gadgetContainer->destroyChildren();
  if (!item) return;

  MoveToOrigin(*item, *_gadgetContainer);
  item->setRotation(0);
  SetItem(item);  // SetCameraLayer() makes it visible later
}

// Makes this image of a fighter visible, with all bodies and gadgets that were added to it.
void CameraImage::SetCameraLayer() {
  if (_cameraItems.empty()) return logError("_cameraItem is null");
  show(_cameraItems, true);
  object().setActive(true);
}

void CameraImage::started() {
  if (_autoInit) ImageInit();
}

void CameraImage::draw(DrawList& list) { list.clip(object().box()); }
