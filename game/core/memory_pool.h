// MemoryPool creates items of one kind from a template, and reuses those that are returned:
//
//   _pool = makeObject<Figure::Pool>();
//   _pool->Spawn(settings.FigurePrefab, container);      // in spite of its name, this only sets the template
//   _pool->WithInitialSize(48);                          // creates items in advance
//
//   auto figure = _pool->Single();                       // takes an item from the pool
//   figure->Despawn();                                   // returns it to the pool
//
// To prepare the items when they are taken or returned, derive a pool from this class and override its hooks.
#pragma once
#include "engine/template/template.h"
#include "game/core/pool_item.h"

template <class T>
class MemoryPool : public IMemoryPool {
 public:
  // Sets the template, and the parent of the items. Call this first.
  virtual MemoryPool& Spawn(Template prefab, Ref<SceneObject> parent) {
    _prefab = std::move(prefab);
    _parent = std::move(parent);
    return *this;
  }

  // Creates items in advance, until the pool has created `count` in all.
  MemoryPool& WithInitialSize(int count) {
    while (_prefab && _countCreate < count) {
      auto item = Create();
      if (!item) break;

      item->object().setActive(false);
      _stackPool.push_back(item);
    }
    return *this;
  }

  // Takes an item from the pool and makes it visible. Creates a new item if none is free. Returns
  // null if the pool has no template.
  Ref<T> Single() {
    Ref<T> item = ReuseFreeItem();
    if (!item) item = Create();
    if (!item) return nullptr;

    _spawn = item;
    item->object().setActive(true);
    OnSpawned(item);
    return item;
  }

  // Returns an item to the pool. Usually the item does this itself, by PoolItem::Despawn().
  virtual void Despawn(Ref<T> item) {
    if (!item) return;

    OnDespawn(item);
    item->object().setActive(false);
    if (!_stackPool.has(item)) _stackPool.push_back(item);
  }

  // Returns an item to the pool after `timeLeft` seconds. Don't return the same item earlier by Despawn(item):
  // other code may then take it from the pool, and would lose it when the time is over.
  void Despawn(Ref<T> item, float timeLeft) {
    if (!item || !item->object().isActive()) return;

    if (timeLeft <= 0) Despawn(item);
    else run(DespawnLater(item, timeLeft));
  }

  // PoolItem::Despawn() calls these.
  void Despawn(PoolItem& item) override { Despawn(Typed(item)); }
  void Despawn(PoolItem& item, float timeLeft) override { Despawn(Typed(item), timeLeft); }

 protected:
  // Override these hooks to prepare an item.

  // Called when an item is taken that was free: a returned one, or one that was created in advance.
  virtual void Reinitialize(const Ref<SceneObject>& /*parent*/, const Ref<T>&) {}
  // Called when any item is taken, also one that Single() has just created.
  virtual void OnSpawned(const Ref<T>&) {}
  // Called when an item is returned.
  virtual void OnDespawn(const Ref<T>&) {}
  // Not called at present. Meant for an item that will be returned after `timeLeft` seconds.
  virtual void OnStartTimeDespawn(const Ref<T>&, float /*timeLeft*/) {}

  Template _prefab;
  Ref<SceneObject> _parent;
  Ref<T> _spawn;                         // the item that was taken last
  int _countCreate = 0;                  // how many items this pool has created

 private:
  static Ref<T> Typed(PoolItem& item) { return &dynamic_cast<T&>(item); }

  Ref<T> Create() {
    Ref<SceneObject> object = _prefab ? _prefab.instantiate(_parent) : nullptr;
    Ref<T> item = object ? object->template get<T>() : nullptr;
    if (!item) return nullptr;

    item->SetPool(*this);
    ++_countCreate;
    return item;
  }

  // Returns null if no item is free.
  Ref<T> ReuseFreeItem() {
    Ref<T> item = TakeFreeItem();
    if (!item) return nullptr;

    if (_parent) item->object().setParent(*_parent);
    Reinitialize(_parent, item);
    return item;
  }

  Ref<T> TakeFreeItem() {
    while (!_stackPool.empty()) {
      Ref<T> item = _stackPool.back();
      _stackPool.pop_back();

      bool isDestroyed = !item;  // together with the object that contained it
      if (!isDestroyed) return item;
    }
    return nullptr;
  }

  Task<> DespawnLater(Ref<T> item, float timeLeft) {
    double wholeMilliseconds = std::trunc(timeLeft * 1000);
    co_await milliseconds(wholeMilliseconds);
    Despawn(item);
  }

  List<Ref<T>> _stackPool;               // the free items; the one that was returned last is taken first
};
