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

// The one object of this class.
template <class T>
T& only() {
  static auto* slot = new Keep<T>;              // lives as long as the process, whatever ends last
  if (!*slot) {
    *slot = makeObject<T>();
    add([] { *slot = nullptr; });
  }
  return **slot;
}
}  // namespace singletons

template <class T>
class Singleton : public Object {
 public:
  static T& Instance() { return singletons::only<T>(); }
};
