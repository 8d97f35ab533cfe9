// IAsyncUnit is the interface of a part of the program that must be initialised before it can be used.
#pragma once
#include "engine/task/waits.h"
#include "game/publisher/operation_result.h"

namespace Pellion {
template <class T = void>
struct IAsyncUnit {
  virtual ~IAsyncUnit() = default;
  virtual Task<OperationResult<T>> InitializeAsync(Cancellation token) = 0;
};
template <class T = void>
using IAsyncOperation = IAsyncUnit<T>;   // another name for the same interface
}  // namespace Pellion
