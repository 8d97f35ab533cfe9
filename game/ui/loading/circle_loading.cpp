/*
 * Turns an object endlessly and, in each fixed step, copies the download's progress to a picture.
 */
#include "game/ui/loading/circle_loading.h"

#include "engine/draw/image.h"
#include "engine/motion/changes.h"

DESCRIBE_COMPONENT(CircleLoading);

void CircleLoading::created() { _doRotate = spinTo(loading, -360, 1).ease(Ease::linear).repeat(); }

void CircleLoading::Init(Ptr<AddressableHandler> handler) {
  _handler = std::move(handler);
  Show(true);
}

void CircleLoading::Show(bool state) {
  if (isAlive()) object().setActive(state);
}

void CircleLoading::fixedStep() {
  bool hasDownload = _handler && !_handler->IsEmpty();
  // Without a handler, or with an empty one, the progress picture stays as it was.
  if (!loadProgress || !hasDownload) return;

  loadProgress->object().setActive(true);
  loadProgress->setFillAmount(_handler->GetPercent());
}
