#include "engine/motion/operation.h"

namespace {
Map<Text, List<operation::Call>>& operations() {
  static Map<Text, List<operation::Call>> operations;
  return operations;
}
}  // namespace

bool operation::add(const char* name, Call call) {
  operations()[name].push_back(std::move(call));
  return true;
}

bool operation::isKnown(const Text& name) { return operations().contains(name); }

void operation::call(const SceneObject& object, const ClipEvent& event) {
  auto found = operations().find(event.call);
  if (found == operations().end()) return;
  for (const auto& component : List<Keep<Component>>(object.components()))
    for (const auto& call : found->second) {
      bool isDone = false;
      guarded(event.call.c_str(), [&] { isDone = component->isAlive() && call(*component, event); });
      if (isDone) break;
    }
}
