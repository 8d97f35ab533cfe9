#include "game/board/fighters/camera_image.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(CameraImage);

namespace {
// A mirrored body stays mirrored.
void Centre(SceneObject& item, SceneObject& container) {
  item.setParent(container);
  item.setLocalPosition({});
  item.setScale({std::copysign(1.f, item.scale().x), 1});
}
}  // namespace

void CameraImage::Init() {
  if (!_autoInit) ImageInit();
}

void CameraImage::ImageInit() {
  if (!std::exchange(_isInit, true)) ClearItems();
}

void CameraImage::SetToContainer(const Ref<SceneObject>& item, bool isChangePosition) {
  if (_autoInit || !item || !_container) return;
  if (isChangePosition) Centre(*item, *_container);
  else item->setParent(*_container, true);
  SetItem(item);
}

void CameraImage::SetToGadgetContainer(const Ref<SceneObject>& item) {
  if (_autoInit || !_gadgetContainer) return;
  for (const auto& child : List<Keep<SceneObject>>(_gadgetContainer->children()))
    if (child.get() != item.get()) child->destroy();
  if (!item) return;
  Centre(*item, *_gadgetContainer);
  item->setRotation(0);
  SetItem(item);
}

void CameraImage::SetCameraLayer() {
  if (_cameraItems.empty()) return logError("_cameraItem is null");
  show(_cameraItems, true);
  object().setActive(true);
}

void CameraImage::started() {
  if (_autoInit) ImageInit();
}

void CameraImage::draw(DrawList& list) { list.clip(object().box()); }
