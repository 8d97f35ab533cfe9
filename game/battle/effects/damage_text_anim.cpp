#include "game/battle/effects/damage_text_anim.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/extensions.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(DamageText_Anim);

void DamageText_Anim::Init(Vec2 worldPosition, uint64_t damage, bool isLeft, bool isStrong) {
  SetPosion(worldPosition);
  object().moveLast();  // in front of the other numbers
  show(_strongSwitch, isStrong);
  if (isStrong) SoundManager::PlaySound("Hit_Strong");

  myHp = isLeft;
  auto flight = DoRandomize({300, 150});
  if (myHp) {
    flight.randomX = -flight.randomX;
    flight.randomRotate = -flight.randomRotate;
  }
  StartAnimation("-" + BigDigitFormat::Get(damage), flight);
}
