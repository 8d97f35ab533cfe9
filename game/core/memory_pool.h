// MemoryPool creates items of one kind from a template, and reuses those that are returned:
//
//   _pool = makeObject<Figure::Pool>();
//   _pool->Spawn(settings.FigurePrefab, container);      // sets the template, but creates nothing yet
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
    auto item = TakeFreeItem();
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

  // Returns an item to the pool. Usually the item does this itself, by PoolItem::Despawn().
  virtual void Despawn(Ref<T> item) {
    if (!item) return;

    OnDespawn(item);
    item->object().setActive(false);
    if (!_stackPool.has(item)) _stackPool.push_back(item);
  }

  // Returns an item to the pool after `timeLeft` seconds. Don't call the other Despawn() for this item before
  // that. The pool could then give the item to other code, and would hide it while that code uses it.
  void Despawn(Ref<T> item, float timeLeft) {
    if (!item || !item->object().isActive()) return;

    if (timeLeft <= 0) Despawn(item);
    else run(DespawnLater(item, timeLeft));
  }

  void Despawn(PoolItem& item) override { Despawn(Own(item)); }
  void Despawn(PoolItem& item, float timeLeft) override { Despawn(Own(item), timeLeft); }

 protected:
  // Override these functions to prepare an item when it is taken from the pool, or when it is returned.
  virtual void Reinitialize(const Ref<SceneObject>& /*parent*/, const Ref<T>&) {}  // a used item is taken again
  virtual void OnSpawned(const Ref<T>&) {}                                         // any item is taken
  virtual void OnDespawn(const Ref<T>&) {}                                         // an item is returned
  virtual void OnStartTimeDespawn(const Ref<T>&, float /*timeLeft*/) {}            // never called by this class

  Template _prefab;
  Ref<SceneObject> _parent;
  Ref<T> _spawn;                         // the item that was taken last
  int _countCreate = 0;                  // how many items this pool has created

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

  // Returns null if no item is free. Items that were destroyed together with their container are skipped.
  Ref<T> TakeFreeItem() {
    while (!_stackPool.empty()) {
      auto item = _stackPool.back();
      _stackPool.pop_back();
      if (item) return item;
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
