// Searches a list of records:
//
//   auto chest = FindFirst(chests, &ShopChest::keyword, post.keyword);
//   auto free = FindFirst(chests, [](const ShopChest& chest) { return chest.price == 0; });
#pragma once
#include "engine/core/base.h"

// Returns the first record that passes the test, or null.
template <class T, class Test>
  requires std::is_invocable_r_v<bool, Test, const T&>
Ptr<T> FindFirst(const List<Ptr<T>>& list, const Test& test) {
  for (const auto& record : list) {
    if (record && test(*record)) return record;
  }
  return nullptr;
}

// Returns the first record whose field has the value `wanted`, or null.
template <class T, class Value, class Wanted>
Ptr<T> FindFirst(const List<Ptr<T>>& list, Value T::* field, const Wanted& wanted) {
  return FindFirst(list, [&](const T& record) { return record.*field == wanted; });
}
