// Lists of rules, such as all endpoints, orders and date rules. Each feature registers its rules in its own
// source file, by a macro such as ORDER or AT_END_OF. The server then reads the list:
//
//   for (const auto& order : rules<Order>()) …
#pragma once
#include "engine/core/base.h"

template <class Rule>
List<Rule>& rules() {
  static List<Rule> all;
  return all;
}

// Begins a function with these parameters and registers it as Rule{__VA_ARGS__, function}. The function's body
// follows the macro.
#define RULE_(Rule, Result, parameters, ...) RULE_AT_(__COUNTER__, Rule, Result, parameters, __VA_ARGS__)
#define RULE_AT_(id, ...) RULE_AS_(id, __VA_ARGS__)
#define RULE_AS_(id, Rule, Result, parameters, ...)                           \
  static Result rule##id parameters;                                          \
  [[maybe_unused]] static const bool joined##id =                             \
      (rules<Rule>().push_back({__VA_ARGS__ __VA_OPT__(, ) rule##id}), true); \
  static Result rule##id parameters
