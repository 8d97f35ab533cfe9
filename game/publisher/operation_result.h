// How an operation that may fail has ended: as a value, which callers test and never catch.
#pragma once
#include <tuple>

#include <fmt/format.h>

#include "engine/core/base.h"

namespace Pellion {
template <class T = void>
struct OperationResult {
  T Result{};                                    // a neutral value after a failure
  bool IsSuccess = true;
  Text Message;                                  // why it failed

  static OperationResult Failure(Text message) { return {.IsSuccess = false, .Message = std::move(message)}; }
  bool IsFailure() const { return !IsSuccess; }
  auto Deconstruct() const { return std::tuple(IsSuccess, IsFailure(), Message, Result); }
  Text ToString() const {
    return fmt::format("OperationResult {{ IsSuccess = {}, Message = {}, Result = {} }}", IsSuccess ? "True" : "False",
                       Message, Result);
  }
  bool operator==(const OperationResult&) const = default;
};

template <>
struct OperationResult<void> {
  bool IsSuccess = true;
  Text Message;

  static const OperationResult Success;
  static OperationResult Failure(Text message) { return {.IsSuccess = false, .Message = std::move(message)}; }
  bool IsFailure() const { return !IsSuccess; }
  auto Deconstruct() const { return std::tuple(IsSuccess, IsFailure(), Message); }
  Text ToString() const { return fmt::format("IsSuccess: {}, Message: {}", IsSuccess ? "True" : "False", Message); }
  bool operator==(const OperationResult&) const = default;
};
inline const OperationResult<> OperationResult<>::Success{};
}  // namespace Pellion
