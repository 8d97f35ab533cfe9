#include "engine/template/plan.h"

#include "engine/template/read_value.h"

// Follows a path such as `_tabs[2].page` from a record to a value inside it.
void* Plan::follow(const Path& path, void* record) {
  void* value = record;
  for (const auto& step : path) {
    value = static_cast<char*>(value) + step.offset;

    // If this value is a list or an optional record, the path goes on inside it.
    const Type* container = step.container;
    if (!container) continue;
    bool isList = container->kind == Type::list;
    value = isList ? container->at(value, step.index) : container->get(value);
  }
  return value;
}

namespace {
// Makes a component like the model. Copies only the fields that the file sets. All others get their default
// values from the constructor, so copying them would only take time.
Keep<Component> makeComponent(const Plan::PlannedComponent& planned) {
  auto component = planned.kind->make();
  auto* record = reinterpret_cast<char*>(component.get());
  const auto* model = reinterpret_cast<const char*>(planned.model.get());

  for (const auto& value : planned.values) {
    void* to = record + value.offset;
    const void* from = model + value.offset;
    if (value.needsDeepCopy) copyValue(*value.type, to, from);
    else value.type->copy(to, from);  // faster
  }
  if (!planned.model->isEnabled()) component->setEnabled(false);
  return component;
}
}  // namespace

Keep<SceneObject> Plan::make() const {
  if (objects.empty()) return {};

  // Copy all objects and components first, because references can point to any of them.
  std::vector<Keep<SceneObject>> newObjects;
  newObjects.reserve(objects.size());
  for (const auto& planned : objects) newObjects.push_back(planned.model->bareCopy());

  std::vector<Component*> newComponents;
  newComponents.reserve(components.size());
  for (const auto& planned : components) {
    auto component = makeComponent(planned);
    newComponents.push_back(component.get());
    newObjects[planned.object]->attach(component, planned.kind->comesFirst);
  }

  for (const auto& [reference, object] : links) {
    void* value = follow(reference.path, newComponents[reference.component]);
    reference.type->bind(value, newObjects[object].get());
  }

  for (size_t i = 1; i < newObjects.size(); ++i) newObjects[objects[i].parent]->addChild(newObjects[i]);
  return newObjects[0];
}

// Returns true if a value of this type can't simply be assigned, because it contains pointers, or because the
// type has no assignment at all.
bool needsDeepCopy(const Type& type, int depth) {
  // A record can contain records of its own type. The limit ends the recursion. A deep copy is always right, only
  // slower.
  constexpr int maxDepth = 5;
  if (depth > maxDepth) return true;

  bool isPtrOrOptional = type.kind == Type::maybe;  // a std::optional may hold pointers
  bool canBeAssigned = type.copy != nullptr;
  if (isPtrOrOptional || !canBeAssigned) return true;

  if (type.kind == Type::list) return needsDeepCopy(type.element(), depth + 1);
  if (type.kind != Type::record) return false;

  if (type.base && needsDeepCopy(*type.base, depth + 1)) return true;
  return std::ranges::any_of(type.fields, [&](const Field& field) { return needsDeepCopy(field.type(), depth + 1); });
}
