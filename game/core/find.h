// Looks up an entry of a list of records: by a test, or by one of its fields.
#pragma once
#include "engine/core/base.h"

// The first entry that passes the test, or none.
template <class T, class Test>
  requires std::is_invocable_r_v<bool, Test, const T&>
Ptr<T> FindFirst(const List<Ptr<T>>& list, const Test& test) {
  for (const auto& entry : list)
    if (entry && test(*entry)) return entry;
  return nullptr;
}
// The first entry whose field has this value, or none.
template <class T, class Value, class Wanted>
Ptr<T> FindFirst(const List<Ptr<T>>& list, Value T::* field, const Wanted& wanted) {
  return FindFirst(list, [&](const T& entry) { return entry.*field == wanted; });
}
