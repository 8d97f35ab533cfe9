#include "game/ui/popups/dialog_motion.h"

#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/template/styles.h"
#include "engine/ui/layout.h"

DESCRIBE_COMPONENT(DialogMotion);

namespace {
// Returns whether a child of the panel is a visible row. Decorations, which the layout ignores, aren't rows.
bool IsVisibleRow(const SceneObject& child) {
  auto element = child.get<LayoutElement>();
  bool isDecoration = element && element->isIgnored();
  return child.isActive() && !isDecoration;
}

// Plays the animation of one row: it moves up to its place and fades in.
void ShowRow(SceneObject& row, double delay) {
  double seconds = styleNumber("row_seconds");
  shiftFrom(row, {0, -styleNumber("row_rise")}, seconds).ease(Ease::cubic_out).delay(delay);
  fadeTo(row.getOrAdd<Tint>(), 0, seconds).fromGoal().delay(delay);
}

// Moves the panel out of its dialog into a new object at the same place. Returns this object.
Ref<SceneObject> MoveOut(SceneObject& panel, const SceneObject& dialog) {
  Ref<SceneObject> holder = dialog.parent()->addChild("closing");
  holder->place(dialog.placement());
  holder->setSiblingIndex(dialog.siblingIndex() + 1);
  panel.setParent(*holder, /*keepWorldPlace=*/true);
  return holder;
}

// Removes all components except those that draw something, so that the panel no longer reacts to touches.
void KeepOnlyPicture(const SceneObject& panel) {
  for (const auto& part : panel.all<Component>(/*alsoHidden=*/true))
    if (!ComponentClass::of(*part).draws) part->destroyComponent();
}
}  // namespace

Tween DialogMotion::Grow() {
  return scaleFrom(object(), styleNumber("dialog_open_scale"), styleNumber("dialog_open_seconds")).ease(Ease::back_out);
}

// Lets the dialog's panel grow, while its visible rows appear one after the other.
void DialogMotion::started() {
  DarkeningPopup_Anim::started();  // lets the panel grow

  double delay = 0;
  for (const auto& child : object().children()) {
    if (!IsVisibleRow(*child)) continue;

    ShowRow(*child, delay);
    delay += styleNumber("row_delay");
  }
}

// Shrinks and fades out the panel of a dialog that is being closed.
void DialogMotion::Leave(SceneObject& dialog) {
  Ref<SceneObject> panel(&object());
  Ref<SceneObject> holder = MoveOut(*panel, dialog);  // because the dialog will be destroyed
  KeepOnlyPicture(*panel);

  tween::killAll(panel);
  double seconds = styleNumber("dialog_close_seconds");
  scaleTo(panel, styleNumber("dialog_open_scale"), seconds).ease(Ease::quad_in);
  fadeTo(panel->getOrAdd<Tint>(), 0, seconds).ease(Ease::quad_in).then([holder] { holder->destroy(); });
}
