// Singleton is the base of classes that have one long-lived object: controllers, the popup stack, analytics senders.
//
//   class ShopController : public Singleton<ShopController> { … };
//   ShopController::Instance().Open();
//
// The object is created when Instance() is called for the first time, and lives until the process ends.
#pragma once
#include "engine/core/object.h"

// Destroys all singletons, the newest first, so that the next test begins without them.
void ResetSingletons();

// The storage behind Singleton. Classes that can't derive from Singleton use it directly: singletons::only<Calls>().
namespace singletons {
// Registers a function that ResetSingletons() calls once.
void add(void (*forget)());

// Returns the variable that stores the singleton. `Holder` is a pointer to the object: Keep<T> or Ptr<T>. The
// variable is never destroyed, so that code which runs at the end of the process can still use it.
template <class Holder>
Holder& slot() {
  static auto* slot = new Holder;
  return *slot;
}

// Stores an object as the singleton of its class. If there is one already, the new object replaces it.
template <class Holder>
void keep(Holder value) {
  bool isRegistered = static_cast<bool>(slot<Holder>());
  if (!isRegistered) add([] { slot<Holder>() = nullptr; });

  slot<Holder>() = std::move(value);
}

// Returns the only object of class T, and creates it if necessary.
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
