#include "game/ui/widgets/pointer_click_sound.h"

#include "engine/ui/button.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(PointerClickSound);

// On a button, a slot or a tab, that decides what is a touch.
Box PointerClickSound::reach(const SceneObject& object) const {
  auto isOther = [this](const auto& part) {
    return part.get() != this && dynamic_cast<const PointerTarget*>(part.get());
  };
  return std::ranges::any_of(object.components(), isOther) ? nowhere : object.box();
}

void PointerClickSound::pressed(const Pointer&) {
  if (atTouch) Play();
}

void PointerClickSound::clicked(const Pointer&) {
  if (!atTouch) Play();
}

void PointerClickSound::Play() const {
  if (auto button = get<Button>(); button && !button->isInteractable()) return;
  if (!clickSound.empty()) SoundManager::PlaySound(clickSound);
}
