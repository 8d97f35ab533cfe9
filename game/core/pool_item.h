// Things that come and go many times during play: figures, hints, flying icons. A pool makes them from one template,
// hands them out, takes them back hidden and hands them out again.
#pragma once
#include "engine/scene/component.h"

class PoolItem;

// A pool as its items know it.
class IMemoryPool : public Object {
 public:
  virtual void Despawn(PoolItem& item) = 0;
  virtual void Despawn(PoolItem& item, float timeLeft) = 0;
};

class PoolItem : public Component {
 public:
  COMPONENT(PoolItem, Component);

  void SetPool(IMemoryPool& pool) { _pool = Keep<IMemoryPool>(&pool); }
  // Back to its pool, now or after so many seconds of game time.
  void Despawn() { _pool->Despawn(*this); }
  void Despawn(float timeLeft) { _pool->Despawn(*this, timeLeft); }

 private:
  Keep<IMemoryPool> _pool;                       // stays as long as its items, whoever has made it
};
