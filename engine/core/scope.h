// Does something at the end of a scope, also if the scope ends by an exception or because the task was stopped:
//
//   AtScopeExit hideOverlay([&] { overlay.hide(); });      // calls the function at the end of the scope
//   Scoped busy(_isBusy, true);                            // sets the variable back at the end of the scope
#pragma once
#include <functional>
#include <type_traits>

#include "engine/core/log.h"

class [[nodiscard]] AtScopeExit {
 public:
  explicit AtScopeExit(std::function<void()> action) : action_(std::move(action)) {}
  AtScopeExit(const AtScopeExit&) = delete;
  ~AtScopeExit() {
    if (action_) catchAndLog("end of a scope", action_);
  }
  // Forgets the function, so that it isn't called at the end of the scope.
  void dismiss() { action_ = nullptr; }

 private:
  std::function<void()> action_;
};

template <class T>
class [[nodiscard]] Scoped {
 public:
  Scoped(T& variable, std::type_identity_t<T> value) : variable_(variable), before_(std::move(variable)) {
    variable_ = std::move(value);
  }
  Scoped(const Scoped&) = delete;
  ~Scoped() { variable_ = std::move(before_); }

 private:
  T& variable_;
  T before_;  // the value that the variable had before
};
