#include "game/ui/widgets/pointer_click_sound.h"

#include "engine/ui/button.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(PointerClickSound);

// Returns the area in which this component catches taps. It is empty if another component of the object catches
// them, such as a button. This component then hears of the taps, too, because the object passes them to all of its
// components.
Box PointerClickSound::reach(const SceneObject& object) const {
  bool hasOtherTarget = std::ranges::any_of(object.components(), [this](const auto& component) {
    return component.get() != this && dynamic_cast<const PointerTarget*>(component.get());
  });
  return hasOtherTarget ? nowhere : object.box();
}

void PointerClickSound::pressed(const Pointer&) {
  if (atTouch) Play();
}

void PointerClickSound::clicked(const Pointer&) {
  if (!atTouch) Play();
}

void PointerClickSound::Play() const {
  auto button = get<Button>();
  if (button && !button->isInteractable()) return;

  if (!clickSound.empty()) SoundManager::PlaySound(clickSound);
}
