/*
 * Puts pooled indicators on screen; the coin variant's label serves both as the number and as the
 * coins' starting point.
 */
#include "game/battle/effects/hit_indicator.h"

#include "engine/draw/label.h"
#include "game/core/big_digit_format.h"

DESCRIBE_COMPONENT(HitIndicator);
DESCRIBE_COMPONENT(WinCoinsHitIndicator);

void HitIndicator::SetPosion(Vec2 worldPosition) {
  // Set before activation, so that a reused word doesn't first appear at its old place.
  object().setWorldPosition(worldPosition);
  object().setActive(true);
}

void WinCoinsHitIndicator::SetCoins(uint64_t count) { _coins->setText(BigDigitFormat::Get(count)); }
Ref<SceneObject> WinCoinsHitIndicator::Spawn() const { return _coins->object(); }
