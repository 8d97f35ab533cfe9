// A word that pops up over the ring: a block, a critical hit, a Wild, the coins that an opponent leaves.
#pragma once
#include "game/core/memory_pool.h"

class Label;

class HitIndicator : public PoolItem {
 public:
  using Pool = MemoryPool<HitIndicator>;
  COMPONENT(HitIndicator, PoolItem);

  void SetPosion(Vec2 worldPosition);            // and shows it
};

class WinCoinsHitIndicator : public HitIndicator {
 public:
  COMPONENT(WinCoinsHitIndicator, HitIndicator);

  void SetCoins(uint64_t count);
  Ref<SceneObject> Spawn() const;                // where the coins start their flight

 private:
  REQUIRED_FIELD(_coins, Ref<Label>);
};
