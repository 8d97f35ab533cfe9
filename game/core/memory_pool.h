// The pool of one kind of items. Set up once, then asked for one item at a time:
//
//   _pool = makeObject<Figure::Pool>();
//   _pool->Spawn(settings.FigurePrefab, container).WithInitialSize(48);
//   auto figure = _pool->Single();
#pragma once
#include "engine/template/template.h"
#include "game/core/pool_item.h"

template <class T>
class MemoryPool : public IMemoryPool {
 public:
  virtual MemoryPool& Spawn(Template prefab, Ref<SceneObject> parent) {
    _prefab = std::move(prefab);
    _parent = std::move(parent);
    return *this;
  }

  // Makes so many in advance; those that were made before count.
  MemoryPool& WithInitialSize(int count) {
    while (_prefab && _countCreate < count) {
      auto item = Create();
      if (!item) break;
      item->object().setActive(false);
      _stackPool.push_back(item);
    }
    return *this;
  }

  // An item, shown; none without a template.
  Ref<T> Single() {
    auto item = Pop();
    if (item) {
      if (_parent) item->object().setParent(*_parent);
      Reinitialize(_parent, item);
    } else {
      item = Create();
    }
    if (!item) return item;
    _spawn = item;
    item->object().setActive(true);
    OnSpawned(item);
    return item;
  }

  virtual void Despawn(Ref<T> item) {
    if (!item) return;
    OnDespawn(item);
    item->object().setActive(false);
    if (!_stackPool.has(item)) _stackPool.push_back(item);
  }
  // An item that has been handed out again meanwhile is taken back, too.
  void Despawn(Ref<T> item, float timeLeft) {
    if (!item || !item->object().isActive()) return;
    if (timeLeft <= 0) return Despawn(item);
    run(DespawnLater(item, timeLeft));
  }

  void Despawn(PoolItem& item) override { Despawn(Own(item)); }
  void Despawn(PoolItem& item, float timeLeft) override { Despawn(Own(item), timeLeft); }

 protected:
  // For the pools of particular items.
  virtual void Reinitialize(const Ref<SceneObject>&, const Ref<T>&) {}      // a used item is handed out again
  virtual void OnSpawned(const Ref<T>&) {}
  virtual void OnDespawn(const Ref<T>&) {}
  virtual void OnStartTimeDespawn(const Ref<T>&, float) {}

  Ref<T> _spawn;                           // the last one handed out
  Template _prefab;
  Ref<SceneObject> _parent;
  int _countCreate = 0;

 private:
  static Ref<T> Own(PoolItem& item) { return &dynamic_cast<T&>(item); }

  Ref<T> Create() {
    auto object = _prefab ? _prefab.instantiate(_parent) : nullptr;
    auto item = object ? object->template get<T>() : nullptr;
    if (!item) return nullptr;
    item->SetPool(*this);
    ++_countCreate;
    return item;
  }

  // Whoever clears a container destroys the free items that lie in it: those are gone.
  Ref<T> Pop() {
    while (!_stackPool.empty()) {
      auto item = _stackPool.back();
      _stackPool.pop_back();
      if (item) return item;
    }
    return nullptr;
  }

  Task<> DespawnLater(Ref<T> item, float timeLeft) {
    co_await milliseconds(std::trunc(timeLeft * 1000));
    Despawn(item);
  }

  List<Ref<T>> _stackPool;                 // free items, the last returned first out
};
