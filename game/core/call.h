// Calls optional callbacks.
#pragma once
#include <utility>

// Calls `action` unless it is empty. `action` is a copy on purpose: a callback is often stored in a member
// variable, and may replace this variable while it runs. Without the copy, the running callback would be
// destroyed.
template <class Function, class... Args>
void CallIfSet(Function action, Args&&... args) {
  if (action) action(std::forward<Args>(args)...);
}
