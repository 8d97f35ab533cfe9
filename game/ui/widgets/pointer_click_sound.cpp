#include "game/ui/widgets/pointer_click_sound.h"

#include "engine/ui/button.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(PointerClickSound);

// On a button, that decides what is a touch.
Box PointerClickSound::reach(const SceneObject& object) const { return get<Button>() ? nowhere : object.box(); }

void PointerClickSound::clicked(const Pointer&) {
  if (auto button = get<Button>(); button && !button->isInteractable()) return;
  if (!clickSound.empty()) SoundManager::PlaySound(clickSound);
}
