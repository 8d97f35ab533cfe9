// Singleton is the base of classes that have one long-lived object: controllers, the popup stack, analytics
// senders.
//
//   class ShopController : public Singleton<ShopController> { … };
//   ShopController::Instance().Open();
//
// The object is created when Instance() is called for the first time, and lives until the process ends.
#pragma once
#include "engine/core/object.h"

namespace singletons {
template <class T>
T& only();
}

template <class T>
class Singleton : public Object {
 public:
  static T& Instance() { return singletons::only<T>(); }
};

// Destroys all singletons, the newest first, so that the next test begins without them.
void ResetSingletons();

// The storage behind Singleton. Classes that can't derive from Singleton use it directly:
// singletons::only<Calls>().
namespace singletons {
using DestroyFunction = void (*)();
// Registers the function that destroys a new singleton. ResetSingletons() calls it.
void addDestroyFunction(DestroyFunction destroy);

// Returns the variable that stores the singleton. `Holder` is Keep<T> for an Object, and Ptr<T> for a record. The
// variable is never destroyed, so that code which runs at the end of the process can still use it.
template <class Holder>
Holder& slot() {
  static auto* variable = new Holder;
  return *variable;
}

// Stores an object in slot<Holder>(). If there is one already, the new object replaces it.
template <class Holder>
void keep(Holder object) {
  bool isFirst = !slot<Holder>();
  if (isFirst) addDestroyFunction([] { slot<Holder>() = nullptr; });

  slot<Holder>() = std::move(object);
}

// Returns the only object of class T, which derives from Object, and creates it if necessary. A record is stored in
// slot<Ptr<T>>() instead.
template <class T>
T& only() {
  bool exists = static_cast<bool>(slot<Keep<T>>());
  if (!exists) keep(makeObject<T>());
  return *slot<Keep<T>>();
}
}  // namespace singletons
