// Rules stand beside their feature and join a list of their kind: endpoints, orders, turnovers.
#pragma once
#include "engine/core/base.h"

template <class Rule>
List<Rule>& rules() {
  static List<Rule> all;
  return all;
}

// The head of a function with these parameters, which joins the rules as Rule{__VA_ARGS__, function}.
#define RULE_(Rule, Result, parameters, ...) RULE_AT_(__COUNTER__, Rule, Result, parameters, __VA_ARGS__)
#define RULE_AT_(id, ...) RULE_AS_(id, __VA_ARGS__)
#define RULE_AS_(id, Rule, Result, parameters, ...)                           \
  static Result rule##id parameters;                                          \
  [[maybe_unused]] static const bool joined##id =                             \
      (rules<Rule>().push_back({__VA_ARGS__ __VA_OPT__(, ) rule##id}), true); \
  static Result rule##id parameters
