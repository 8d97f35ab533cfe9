// Calls optional callbacks.
#pragma once
#include <utility>

// Calls `action` unless it is empty. It is taken by value because it may replace the variable that it is stored in.
template <class Function, class... Args>
void CallIfSet(Function action, Args&&... args) {
  if (action) action(std::forward<Args>(args)...);
}
