#include "engine/template/plan.h"

#include "engine/template/read_value.h"

// Creates a copy of the template, with all its objects and components.
Keep<SceneObject> Plan::make() const {
  if (objects_.empty()) return {};

  // Copy all objects and components first, because references can point to any of them.
  std::vector<Keep<SceneObject>> newObjects;
  newObjects.reserve(objects_.size());
  for (const auto& planned : objects_) newObjects.push_back(planned.model->bareCopy());

  std::vector<Component*> newComponents;
  newComponents.reserve(components_.size());
  for (const auto& planned : components_) {
    auto component = copyOf(planned);
    newComponents.push_back(component.get());
    bool isFirstOfObject = planned.kind->comesFirst;  // true for a few classes that must be drawn before the others
    newObjects[planned.object]->attach(component, isFirstOfObject);
  }

  // Let the references in the new components point to the new objects. If a reference is a Ref<Label>, bind() makes
  // it point to the object's Label.
  for (const auto& link : links_) {
    Component& component = *newComponents[link.component];
    SceneObject* target = newObjects[link.object].get();
    void* reference = link.reference.valueIn(component);
    link.reference.type().bind(reference, target);
  }

  // The first object is the outermost one, which has no parent yet.
  for (size_t i = 1; i < newObjects.size(); ++i) newObjects[objects_[i].parent]->addChild(newObjects[i]);
  return newObjects[0];
}

// Creates a copy of a component. Copies only the fields that the template file sets. All others get their default
// values from the constructor, so copying them would only take time.
Keep<Component> Plan::copyOf(const PlannedComponent& planned) {
  const Component* model = planned.model.get();
  auto copy = planned.kind->make();

  for (const auto& [field, type, needsDeepCopy] : planned.fields) {
    void* to = field->in(copy.get());
    const void* from = field->in(model);
    if (needsDeepCopy) copyValue(*type, to, from);
    else type->copy(to, from);  // faster
  }
  if (!model->isEnabled()) copy->setEnabled(false);
  return copy;
}

Text Plan::sourceOf(const Component& component) const {
  for (const auto& planned : components_)
    if (planned.model.get() == &component) return fmt::format("{}:{}", *planned.file, planned.line);
  return "";
}
