#include "game/ui/popups/dialog_motion.h"

#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/template/styles.h"
#include "engine/ui/layout.h"

DESCRIBE_COMPONENT(DialogMotion);

namespace {
void BringUp(SceneObject& row, double delay) {
  double seconds = styleNumber("row_seconds");
  shiftFrom(row, {0, -styleNumber("row_rise")}, seconds).ease(Ease::cubic_out).delay(delay);
  fadeTo(row.getOrAdd<Tint>(), 0, seconds).fromGoal().delay(delay);
}
}  // namespace

Tween DialogMotion::Grow() {
  return scaleFrom(object(), styleNumber("dialog_open_scale"), styleNumber("dialog_open_seconds")).ease(Ease::back_out);
}

void DialogMotion::started() {
  DarkeningPopup_Anim::started();
  double delay = 0;
  for (const auto& row : object().children()) {
    auto element = row->get<LayoutElement>();
    if (!row->isActive() || (element && element->isIgnored())) continue;
    BringUp(*row, delay);
    delay += styleNumber("row_delay");
  }
}

void DialogMotion::Leave(SceneObject& dialog) {
  Ref<SceneObject> panel(&object());
  Ref<SceneObject> rest = dialog.parent()->addChild("closing");
  rest->place(dialog.placement());
  rest->setSiblingIndex(dialog.siblingIndex() + 1);
  panel->setParent(*rest, true);
  for (const auto& part : panel->all<Component>(true))
    if (!ComponentClass::of(*part).draws) part->destroyComponent();

  tween::killAll(panel);
  double seconds = styleNumber("dialog_close_seconds");
  scaleTo(panel, styleNumber("dialog_open_scale"), seconds).ease(Ease::quad_in);
  fadeTo(panel->getOrAdd<Tint>(), 0, seconds).ease(Ease::quad_in).then([rest] { rest->destroy(); });
}
