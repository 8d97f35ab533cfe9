// What a gadget shoots: it plays its one clip, in which every "attack" is a hit, and goes back to its pool.
#pragma once
#include "game/core/memory_pool.h"

class ProjectileModel : public PoolItem {
 public:
  using Pool = MemoryPool<ProjectileModel>;
  COMPONENT(ProjectileModel, PoolItem);

  // How often one made from this template hits.
  static int CountHits(const Template& prefab);

  void Init(Vec2 worldPosition, std::function<void()> atackAction);

  void deactivated() override;

 private:
  Task<> Dispose(float duration);

  bool _isFlying = false;
};
