#include "game/battle/effects/damage_text_anim.h"

#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/core/big_digit_format.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(DamageText_Anim);

// Shows the damage of a hit. The number flies in the direction of the attack: to the left if `isLeft` is true.
void DamageText_Anim::Init(Vec2 worldPosition, uint64_t damage, bool isLeft, bool isStrong) {
  myHp = isLeft;  // attacks to the left hit the player's fighter, who stands on the left

  SetPosion(worldPosition);
  object().moveLast();  // in front of the other numbers
  show(_strongSwitch, isStrong);
  if (isStrong) SoundManager::PlaySound("Hit_Strong");

  SetColor(styleColor(isStrong ? "spark_light" : "text"));
  StartAnimation("-" + BigDigitFormat::Get(damage), RandomFlight(isLeft));
}

// Returns the way on which the number of the damage flies. By chance, it ends near the fighter or far from him.
FloatingNumber::Flight DamageText_Anim::RandomFlight(bool isLeft) {
  constexpr float farPixels = 300, nearPixels = 150;
  auto flight = DoRandomize({farPixels, nearPixels});
  if (!isLeft) return flight;

  // Mirror the flight, because the random one goes to the right.
  flight.randomX = -flight.randomX;
  flight.randomRotate = -flight.randomRotate;
  return flight;
}
