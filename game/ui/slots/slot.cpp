/*
 * Switches the parts of a slot on and off. The state lives in the scene objects themselves:
 * IsEmpty() and IsLock() ask whether their switch is shown, so changing a switch directly also
 * changes the state. Call Init() first, since it undoes emptiness, lock and selection, then set
 * the icon and the progress.
 */
#include "game/ui/slots/slot.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/item_data.h"
#include "game/player/indicators/indicator_component.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(ISlot);
DESCRIBE_COMPONENT(Slot);

void Slot::Init() {
  show(_progressBar, false);
  show(_completeSwitch, false);
  show(_iconImage, true);
  SetEmpty(false);
  SetSelect(false);
  show(_lockSwitch, false);
}

// Shows the slot as empty or as filled. An empty slot has no icon and no progress bar. When it is filled again, call
// SetIcon() and ShowProgressBar() to show them.
void Slot::SetEmpty(bool state) {
  // Without this switch a slot can't be empty, so its icon and bar stay as they are.
  if (!emptySwitch) return;

  if (state) {
    show(_progressBar, false);
    show(_iconImage, false);
  }
  show(emptySwitch, state);
}

// A locked slot also counts as empty, since emptySwitch is shown here. The empty icon is hidden,
// and Init() doesn't show it again.
void Slot::SetLock() {
  show(_progressBar, false);
  show(_lockSwitch, true);
  show(_iconImage, false);
  show(emptySwitch, true);
  show(_iconEmptyImage, false);
  show(_selectSwitch, false);
}

void Slot::Deinit() {
  SelectAction.clear();
  object().destroy();
}

void Slot::SetSelect(bool state) { show(_selectSwitch, state); }
void Slot::ShowProgressBar(bool state) { show(_progressBar, state); }
void Slot::ShowNotification(bool state) { show(_notificationSwitch, state); }
void Slot::SetCollectionSwitch(bool state) { show(_collectionSwitch, state); }
void Slot::SetScale(float value) { object().setScale(value); }

// Passing false shows the bar, even if it was hidden before.
void Slot::ShowComplete(bool state) {
  show(_completeSwitch, state);
  show(_progressBar, !state);
}

void Slot::SetIcon(const Sprite& sprite) { showSprite(_iconImage, sprite); }

void Slot::SetEmptyIcon(const Sprite& sprite) {
  if (emptySwitch) showSprite(_iconEmptyImage, sprite);
}

void Slot::SetProgressMaxValue(uint64_t max) {
  if (_progressBar) _progressBar->Init(max);
}
void Slot::SetProgress(uint64_t value) { _progressBar->SetValue(value); }
void Slot::ChangeProgress(uint64_t value) { _progressBar->ChangeValue(value); }
void Slot::OverallProgress() { _progressBar->OverallSlider(); }

bool Slot::IsEmpty() const { return isShown(emptySwitch); }
bool Slot::IsLock() const { return isShown(_lockSwitch); }

Box Slot::reach(const SceneObject& object) const { return SelectAction ? object.box() : nowhere; }
