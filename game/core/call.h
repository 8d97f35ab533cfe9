// Calls optional callbacks.
#pragma once
#include <utility>

// Calls `action` unless it is empty. The parameter is a copy, because the callback may assign a new callback to
// the variable that the caller has passed.
template <class Function, class... Args>
void CallIfSet(Function action, Args&&... args) {
  if (action) action(std::forward<Args>(args)...);
}
