// Long-lived objects of which there is one: controllers, the popup stack, analytics senders.
//
//   class ShopController : public Singleton<ShopController> { … };
//   ShopController::Instance().Open();
//
// The object is made at its first use and stays for the life of the process.
#pragma once
#include "engine/core/object.h"

// Forgets every singleton, the youngest first: between tests.
void ResetSingletons();

namespace singletons {
void add(void (*forget)());

// The place of the one thing that a holder of this type keeps. It lasts as long as the process, whatever ends last.
template <class Holder>
Holder& slot() {
  static auto* slot = new Holder;
  return *slot;
}
template <class Holder>
void keep(Holder value) {
  if (!slot<Holder>()) add([] { slot<Holder>() = nullptr; });
  slot<Holder>() = std::move(value);
}

// The one object of this class.
template <class T>
T& only() {
  if (!slot<Keep<T>>()) keep(makeObject<T>());
  return *slot<Keep<T>>();
}
}  // namespace singletons

template <class T>
class Singleton : public Object {
 public:
  static T& Instance() { return singletons::only<T>(); }
};
