#include "game/ui/widgets/pointer_click_sound.h"

#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(PointerClickSound);

void PointerClickSound::clicked(const Pointer&) {
  if (!clickSound.empty()) SoundManager::PlaySound(clickSound);
}
