// HitIndicator is a word that appears above the fighters for some seconds, such as "Block" or "Critical".
// WinCoinsHitIndicator shows the number of coins for a beaten opponent instead.
#pragma once
#include "game/core/memory_pool.h"

class Label;

class HitIndicator : public PoolItem {
 public:
  using Pool = MemoryPool<HitIndicator>;
  COMPONENT(HitIndicator, PoolItem);

  void SetPosion(Vec2 worldPosition);            // sets the position, and makes the word visible
};

class WinCoinsHitIndicator : public HitIndicator {
 public:
  COMPONENT(WinCoinsHitIndicator, HitIndicator);

  void SetCoins(uint64_t count);
  Ref<SceneObject> Spawn() const;                // the object from which the coins fly into their counter

 private:
  REQUIRED_FIELD(_coins, Ref<Label>);
};
