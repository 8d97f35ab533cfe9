// PoolItem is the base of components that the game needs often, but only for a short time: figures, hints, flying
// icons. Instead of creating and destroying them each time, a MemoryPool hides and reuses them.
#pragma once
#include "engine/scene/component.h"

class PoolItem;

// The functions of MemoryPool that its items call.
class IMemoryPool : public Object {
 public:
  virtual void Despawn(PoolItem& item) = 0;
  virtual void Despawn(PoolItem& item, float timeLeft) = 0;
};

class PoolItem : public Component {
 public:
  COMPONENT(PoolItem, Component);

  // Returns the item to its pool, now or after `timeLeft` seconds of game time. The item must come from a pool.
  void Despawn() { _pool->Despawn(*this); }
  void Despawn(float timeLeft) { _pool->Despawn(*this, timeLeft); }

  // Called by the pool.
  void SetPool(IMemoryPool& pool) { _pool = Keep<IMemoryPool>(&pool); }

 private:
  Keep<IMemoryPool> _pool;               // the item keeps its pool alive
};
