// OperationResult is what an operation returns that can fail. The caller tests it, and needs no try and catch:
//
//   OperationResult<Text> found = Files::Find(folder, "*.apk");
//   if (found.IsSuccess) Upload(found.Result);
//   else Log(found.Message);
#pragma once
#include <tuple>

#include <fmt/format.h>

#include "engine/core/base.h"

namespace Pellion {
template <class T = void>
struct OperationResult {
  T Result{};                            // T() after a failure
  bool IsSuccess = true;
  Text Message;                          // the reason for a failure

  static OperationResult Failure(Text message) { return {.IsSuccess = false, .Message = std::move(message)}; }
  bool IsFailure() const { return !IsSuccess; }

  auto Deconstruct() const { return std::tuple(IsSuccess, IsFailure(), Message, Result); }
  Text ToString() const {
    return fmt::format("OperationResult {{ IsSuccess = {}, Message = {}, Result = {} }}", IsSuccess ? "True" : "False",
                       Message, Result);
  }
  bool operator==(const OperationResult&) const = default;
};

// For operations without a result. They return OperationResult<>::Success or a Failure.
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
