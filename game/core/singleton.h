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
}

template <class T>
class Singleton : public Object {
 public:
  static T& Instance() {
    auto& instance = slot();
    if (!instance) {
      instance = makeObject<T>();
      singletons::add([] { slot() = nullptr; });
    }
    return *instance;
  }

 private:
  static Keep<T>& slot() {
    static auto* instance = new Keep<T>;      // lives as long as the process, whatever ends last
    return *instance;
  }
};
