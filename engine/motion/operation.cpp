#include "engine/motion/operation.h"

namespace {
// Returns all operations by their names. Several component classes can have an operation of the same name, such
// as "BattleEvent", so each name has a list of calls.
Map<Text, List<operation::Call>>& operations() {
  static Map<Text, List<operation::Call>> operations;
  return operations;
}
}  // namespace

bool operation::add(const char* name, Call call) {
  operations()[name].push_back(std::move(call));
  return true;
}

// The tests of the content use this to find clips that call a misspelled operation.
bool operation::isKnown(const Text& name) { return operations().contains(name); }

void operation::call(const SceneObject& object, const ClipEvent& event) {
  auto found = operations().find(event.call);
  if (found == operations().end()) return;

  // An operation may add or remove components, so this goes through a copy of the list.
  List<Keep<Component>> components(object.components());
  for (const auto& component : components) {
    for (const auto& call : found->second) {
      bool hasOperation = false;
      catchAndLog(event.call.c_str(), [&] { hasOperation = component->isAlive() && call(*component, event); });
      if (hasOperation) break;
    }
  }
}
