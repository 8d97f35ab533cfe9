#include "engine/motion/operation.h"

namespace {
// Returns all operations by their names. Several component classes can have an operation of the same name, such
// as "BattleEvent", so each name has a list of calls.
Map<Text, List<operation::Call>>& operations() {
  static Map<Text, List<operation::Call>> operations;
  return operations;
}

// Calls the operation that the event names, if the component's class has it. Several classes can have an operation
// of this name, and `calls` has an entry for each. The function tries them until one fits the component.
void callOn(Component& component, const List<operation::Call>& calls, const ClipEvent& event) {
  for (const auto& call : calls) {
    bool hasOperation = false;
    catchAndLog(event.call.c_str(), [&] { hasOperation = component.isAlive() && call(component, event); });
    if (hasOperation) return;
  }
}
}  // namespace

bool operation::add(const char* name, Call call) {
  operations()[name].push_back(std::move(call));
  return true;
}

bool operation::isKnown(const Text& name) { return operations().contains(name); }

// Calls the event's operation on every component of the object that has it.
void operation::call(const SceneObject& object, const ClipEvent& event) {
  auto found = operations().find(event.call);
  if (found == operations().end()) return;

  // A copy of the list, because an operation may add or remove components.
  List<Keep<Component>> components(object.components());
  for (const auto& component : components) callOn(*component, found->second, event);
}
