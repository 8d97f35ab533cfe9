// Settings that ship with the game: which sprite, colour and template stands for what. Each kind is one built-in
// resource, "Settings/" + the name of its type, read at its first use and kept for the process.
#pragma once
#include "engine/core/type.h"
#include "engine/task/task.h"
#include "game/core/singleton.h"

namespace setting {
// Reads the resource of this type; false when there is none or it is broken, which is logged.
bool load(void* record, const Type& type);
}  // namespace setting

template <class T>
class Setting {
 public:
  // None when the resource is missing.
  static const Ptr<T>& Instance();
  static Task<> PreloadTask() {
    Instance();
    co_return;
  }
};

// The largest kinds instantiate this in their own source file alone (`extern template`).
template <class T>
const Ptr<T>& Setting<T>::Instance() {
  const auto& kept = singletons::slot<Ptr<T>>();
  if (kept) return kept;
  auto record = make<T>();
  if (setting::load(record.get(), T::type())) singletons::keep(record);
  return kept;
}
