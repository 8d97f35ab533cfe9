// copyObject(), which template.h declares.
#include <unordered_map>

#include "engine/template/draft.h"
#include "engine/template/read_value.h"
#include "engine/template/template.h"

namespace {
using CopyOfOriginal = std::unordered_map<const SceneObject*, SceneObject*>;

Keep<SceneObject> copyTree(const SceneObject& original, CopyOfOriginal& copies) {
  auto copy = original.bareCopy();
  copies[&original] = copy.get();

  for (const auto& component : original.components()) {
    const auto& kind = ComponentClass::of(*component);
    auto componentCopy = kind.make();
    copyValue(kind.type(), componentCopy.get(), component.get());
    if (!component->isEnabled()) componentCopy->setEnabled(false);
    copy->attach(componentCopy);
  }

  for (const auto& child : original.children()) copy->addChild(copyTree(*child, copies));
  return copy;
}

// Returns the object that a reference points to. If it points to a component, returns the component's object.
const SceneObject* referencedObject(const Type& type, const void* reference) {
  auto* target = static_cast<Object*>(type.get(reference));
  if (const auto* component = dynamic_cast<Component*>(target)) return &component->object();
  return dynamic_cast<SceneObject*>(target);
}

// The references in a copied component still point to the original objects. Makes them point to the copies of these
// objects. `value` is the copied component, or a value inside it, such as a field. References to objects that
// weren't copied don't change.
void redirectReferences(const Type& type, void* value, const CopyOfOriginal& copies) {
  if (draft::isReference(type)) {
    const SceneObject* original = referencedObject(type, value);
    auto copy = copies.find(original);
    bool wasCopied = copy != copies.end();
    if (wasCopied) type.bind(value, copy->second);  // `value` is the reference; a Ref<Label> gets the copy's Label
  } else if (type.kind == Type::list) {
    for (size_t i = 0; i < type.count(value); ++i) redirectReferences(type.element(), type.at(value, i), copies);
  } else if (type.kind == Type::maybe) {  // a Ptr or std::optional
    auto* held = type.get(value);
    if (held) redirectReferences(type.element(), held, copies);
  } else if (type.kind == Type::record) {
    eachField(type, value, [&](const Field& field, void* record) {
      void* valueOfField = field.in(record);
      redirectReferences(field.type(), valueOfField, copies);
    });
  }
}
}  // namespace

// Copies an object and everything below it.
Ref<SceneObject> copyObject(const SceneObject& object, Ref<SceneObject> parent) {
  if (!parent) return {};  // only a parent keeps the copy alive

  CopyOfOriginal copies;
  auto copy = copyTree(object, copies);
  for (const auto& [original, ownCopy] : copies)
    for (const auto& component : ownCopy->components())
      redirectReferences(component->dynamicType(), component.get(), copies);

  parent->addChild(copy);
  return copy;
}
