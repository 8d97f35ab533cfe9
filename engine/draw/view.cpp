#include "engine/draw/view.h"

#include "engine/draw/draw_list.h"

DESCRIBE_COMPONENT(Clip);
DESCRIBE_COMPONENT(Tint);
DESCRIBE_COMPONENT(SortingRoot);
DESCRIBE_COMPONENT(CameraView);

void Clip::draw(DrawList& list) { list.clip(object().box()); }

void Tint::draw(DrawList& list) { list.tint(color_); }

void SortingRoot::draw(DrawList& list) { list.sortTogether(); }

void CameraView::created() { stage(); }

// Returns the object that holds everything that the window shows. The first call creates it, because other components
// may add objects to the stage before created() runs.
SceneObject& CameraView::stage() {
  if (!stage_) {
    stage_ = object().addChild("stage");
    stage_->setScale(pixelsPerUnit_);
  }
  return *stage_;
}

void CameraView::draw(DrawList& list) { list.clip(object().box()); }
