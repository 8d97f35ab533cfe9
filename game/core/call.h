// Calls optional callbacks.
#pragma once
#include <utility>

// Calls `action` unless it is empty. It is passed as a copy on purpose. A callback is often a member variable,
// and may set this member to another callback while it runs. Without the copy, it would destroy itself.
template <class Function, class... Args>
void CallIfSet(Function action, Args&&... args) {
  if (action) action(std::forward<Args>(args)...);
}
