// Lists of functions that the features register, such as all orders and all endpoints. A feature uses a macro for
// this, for example ORDER or AT_END_OF. The server then reads the list:
//
//   for (const auto& order : rules<Order>()) …
#pragma once
#include "engine/core/base.h"

template <class Rule>
List<Rule>& rules() {
  static List<Rule> all;
  return all;
}

// Begins a function and registers it. For example, this adds PeriodEndRule{Period::week, function} to the list
// rules<PeriodEndRule>():
//
//   RULE_(PeriodEndRule, void, (GameServer& server, int64_t ended), Period::week) { … }
#define RULE_(Rule, Result, parameters, ...) RULE_AT_(__COUNTER__, Rule, Result, parameters, __VA_ARGS__)
#define RULE_AT_(id, ...) RULE_AS_(id, __VA_ARGS__)
#define RULE_AS_(id, Rule, Result, parameters, ...)                           \
  static Result rule##id parameters;                                          \
  [[maybe_unused]] static const bool joined##id =                             \
      (rules<Rule>().push_back({__VA_ARGS__ __VA_OPT__(, ) rule##id}), true); \
  static Result rule##id parameters
