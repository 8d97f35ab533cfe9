// The projectile of a gadget. It plays its only clip, and then returns to its pool. Each event "attack" in the clip
// is a hit.
#pragma once
#include "game/core/memory_pool.h"

class ProjectileModel : public PoolItem {
 public:
  using Pool = MemoryPool<ProjectileModel>;
  COMPONENT(ProjectileModel, PoolItem);

  // Returns how many hits one projectile from this template makes.
  static int CountHits(const Template& prefab);

  // Starts the projectile. `atackAction` is called for each hit.
  void Init(Vec2 worldPosition, std::function<void()> atackAction);

  void deactivated() override;

 private:
  void CallAtEachHit(std::function<void()> makeHit);
  Task<> Dispose(float duration);

  bool _isFlying = false;
};
