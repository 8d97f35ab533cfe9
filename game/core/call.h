// Calling what somebody may have left out.
#pragma once
#include <utility>

// The action is copied, so it may replace itself.
template <class Function, class... Args>
void CallIfSet(Function action, Args&&... args) {
  if (action) action(std::forward<Args>(args)...);
}
