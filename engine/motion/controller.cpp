#include "engine/motion/controller.h"

#include "engine/core/text.h"
#include "engine/motion/library.h"

DESCRIBE(AnimatorParameter);
DESCRIBE(StateExit);
DESCRIBE(AnimatorState);
DESCRIBE(AnimatorLayer);
DESCRIBE(Controller);

bool parseValue(std::string_view text, Conditions& value) {
  value.all.clear();
  while (!text.empty()) {
    Text part(takePart(text, ','));
    std::erase(part, ' ');
    Conditions::Condition condition;
    size_t end = part.find_first_of("=<>");
    if (end != part.npos) {
      condition.comparison = part[end];
      if (!keys::parse(std::string_view(part).substr(end + 1), condition.value)) return false;
    } else if (part.starts_with('!')) {
      part.erase(0, 1);
      condition.comparison = '=';
    }
    condition.parameter = part.substr(0, end);
    if (condition.parameter.ends_with('!')) {          // "walk != 0"
      condition.parameter.pop_back();
      condition.comparison = '!';
    }
    if (condition.parameter.empty()) return false;
    value.all.push_back(std::move(condition));
  }
  return true;
}

Text printValue(const Conditions& value) {
  Text text;
  for (const auto& [parameter, comparison, number, place] : value.all)
    text += fmt::format("{}{} {}{} {}", text.empty() ? "" : ", ", parameter, comparison, comparison == '!' ? "=" : "",
                        number);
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
  auto& state = controller->layers.emplace_back().states.emplace_back();
  state.name = lastPart(clip);
  state.clip = clip;
  return controller;
}

void Controller::complete(const Text&) {
  auto link = [this](Conditions& conditions) {
    for (auto& condition : conditions.all) {
      auto found = std::find_if(parameters.begin(), parameters.end(),
                                [&](const auto& parameter) { return parameter.name == condition.parameter; });
      if (found == parameters.end()) throw BadData("it has no parameter " + condition.parameter);
      condition.place = static_cast<size_t>(found - parameters.begin());
    }
  };
  for (auto& layer : layers) {
    if (layer.states.empty()) throw BadData("a layer without states: " + layer.name);
    for (auto& state : layer.states) {
      link(state.enter);
      if (!state.next.empty() && !layer.find(state.next))
        throw BadData(state.name + " leads to an unknown state: " + state.next);
      for (auto& exit : state.exits) {
        link(exit.when);
        if (!layer.find(exit.to)) throw BadData(state.name + " leads to an unknown state: " + exit.to);
      }
    }
  }
}
