// The order in which the children of an object are drawn. What is drawn later covers what was drawn earlier.
#pragma once
#include <algorithm>

#include "engine/scene/scene_object.h"

// Calls visit(child) for the children of an object in the order in which they are drawn: by their sorting number.
// Children with the same number keep their order in the tree.
template <class Visit>
void forEachInDrawOrder(const SceneObject& object, const Visit& visit) {
  const auto& children = object.children();
  auto hasNumber = [](const auto& child) { return child->sorting() != 0; };
  bool isInTreeOrder = std::none_of(children.begin(), children.end(), hasNumber);
  if (isInTreeOrder) {
    for (const auto& child : children) visit(*child);
    return;
  }

  // A visit may call this function again for the child's own children. All calls share this vector, to save
  // memory allocations, and each call uses the part of it that begins at `first`.
  static std::vector<const SceneObject*> sorted;
  size_t first = sorted.size();
  auto isBefore = [](int sorting, const SceneObject* other) { return sorting < other->sorting(); };
  for (const auto& child : children) {
    auto begin = sorted.begin() + static_cast<ptrdiff_t>(first);
    sorted.insert(std::upper_bound(begin, sorted.end(), child->sorting(), isBefore), child.get());
  }

  size_t end = sorted.size();
  for (size_t i = first; i < end; ++i) visit(*sorted[i]);
  sorted.resize(first);
}
