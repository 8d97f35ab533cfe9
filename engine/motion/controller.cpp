#include "engine/motion/controller.h"

#include "engine/core/text.h"
#include "engine/motion/library.h"

DESCRIBE(AnimatorParameter);
DESCRIBE(StateExit);
DESCRIBE(AnimatorState);
DESCRIBE(AnimatorLayer);
DESCRIBE(Controller);

namespace {
// Reads a comparison such as "walk>0", "walk=0" or "walk!=0". `sign` is the position of the ">", "<" or "=". Returns
// nothing if no number follows.
std::optional<Conditions::Condition> readComparison(std::string_view text, size_t sign) {
  auto value = numberOf<float>(text.substr(sign + 1));
  if (!value) return {};

  Conditions::Condition condition;
  condition.value = *value;
  condition.parameter = text.substr(0, sign);
  condition.comparison = text[sign];

  // In "walk!=0", the text before the "=" is "walk!".
  bool isNotEqual = condition.parameter.ends_with('!');
  if (isNotEqual) {
    condition.parameter.pop_back();
    condition.comparison = '!';
  }
  return condition;
}

// Reads "walk", which means "walk != 0", or "!walk", which means "walk = 0".
Conditions::Condition readFlag(std::string_view text) {
  bool isNegated = text.starts_with('!');
  Conditions::Condition condition;
  condition.parameter = isNegated ? text.substr(1) : text;
  condition.comparison = isNegated ? '=' : '!';
  return condition;
}

// Reads one condition, such as "walk > 0" or "!walk". Returns nothing if it is malformed.
std::optional<Conditions::Condition> readCondition(std::string_view source) {
  Text text(source);
  std::erase(text, ' ');

  size_t sign = text.find_first_of("=<>");
  auto condition = sign == text.npos ? readFlag(text) : readComparison(text, sign);
  bool isNamed = condition && !condition->parameter.empty();
  if (!isNamed) return {};
  return condition;
}

// Finds the parameter that each condition names, and sets `parameterIndex`. Throws BadData if there is none.
void linkConditions(Conditions& conditions, const List<AnimatorParameter>& parameters) {
  for (auto& condition : conditions.all) {
    auto hasName = [&](const AnimatorParameter& parameter) { return parameter.name == condition.parameter; };
    auto found = std::find_if(parameters.begin(), parameters.end(), hasName);
    if (found == parameters.end()) throw BadData("it has no parameter " + condition.parameter);

    condition.parameterIndex = static_cast<size_t>(found - parameters.begin());
  }
}

// Throws BadData if the state `from` leads to a state that the layer doesn't have.
void checkTarget(const AnimatorLayer& layer, const AnimatorState& from, const Text& to) {
  if (!layer.find(to)) throw BadData(from.name + " leads to an unknown state: " + to);
}
}  // namespace

bool parseValue(std::string_view text, Conditions& value) {
  value.all.clear();
  while (!text.empty()) {
    auto condition = readCondition(takePart(text, ','));
    if (!condition) return false;
    value.all.push_back(std::move(*condition));
  }
  return true;
}

Text printValue(const Conditions& value) {
  Text text;
  for (const auto& condition : value.all) {
    if (!text.empty()) text += ", ";
    Text sign = condition.comparison == '!' ? "!=" : Text(1, condition.comparison);
    text += fmt::format("{} {} {}", condition.parameter, sign, condition.value);
  }
  return text;
}

const AnimatorState* AnimatorLayer::find(std::string_view wanted) const {
  for (const auto& state : states)
    if (state.name == wanted) return &state;
  return nullptr;
}

Ptr<const Controller> Controller::find(const Text& path) { return findRecord<Controller>(path); }

Ptr<const Controller> Controller::of(const Text& clip) {
  auto controller = make<Controller>();
  auto& layer = controller->layers.emplace_back();
  auto& state = layer.states.emplace_back();
  state.name = lastPart(clip);
  state.clip = clip;
  return controller;
}

// Finds the parameters that the conditions name. Throws BadData if a parameter is missing, or if a state leads to
// an unknown state.
void Controller::complete(const Text& /*path*/) {
  for (auto& layer : layers) {
    if (layer.states.empty()) throw BadData("a layer without states: " + layer.name);

    for (auto& state : layer.states) {
      linkConditions(state.enter, parameters);
      if (!state.next.empty()) checkTarget(layer, state, state.next);
      for (auto& exit : state.exits) {
        linkConditions(exit.when, parameters);
        checkTarget(layer, state, exit.to);
      }
    }
  }
}
