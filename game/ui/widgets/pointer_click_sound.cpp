#include "game/ui/widgets/pointer_click_sound.h"

#include "engine/ui/button.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(PointerClickSound);

// Returns the area that reacts to taps. The area is empty if the object has another component that catches taps,
// such as a button. Then this component gets the same taps, because all components of an object do.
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
