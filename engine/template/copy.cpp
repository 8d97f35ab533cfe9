#include <unordered_map>

#include "engine/template/read_value.h"
#include "engine/template/template.h"

namespace {
using Copies = std::unordered_map<const SceneObject*, SceneObject*>;

// Records that it shares with others, both share from now on.
void copyFields(const Type& type, void* to, const void* from) {
  if (type.base) copyFields(*type.base, type.toBase(to), type.toBase(const_cast<void*>(from)));
  for (const auto& field : type.fields) {
    const auto& kind = field.type();
    if (kind.copy) kind.copy(field.in(to), field.in(from));
    else copyValue(kind, field.in(to), field.in(from));
  }
}

Keep<SceneObject> copyTree(const SceneObject& object, Copies& copies) {
  auto copy = object.bareCopy();
  copies[&object] = copy.get();
  for (const auto& component : object.components()) {
    const auto& kind = ComponentClass::of(*component);
    auto own = kind.make();
    copyFields(kind.type(), own.get(), component.get());
    if (!component->isEnabled()) own->setEnabled(false);
    copy->attach(own);
  }
  for (const auto& child : object.children()) copy->addChild(copyTree(*child, copies));
  return copy;
}

// What referred to a part of the original refers to the same part of the copy.
void redirect(const Type& type, void* value, const Copies& copies) {
  if (type.kind == Type::part) {
    auto* target = static_cast<Object*>(type.get(value));
    const auto* component = dynamic_cast<Component*>(target);
    auto copy = copies.find(component ? &component->object() : dynamic_cast<SceneObject*>(target));
    if (copy != copies.end()) type.bind(value, copy->second);
  } else if (type.kind == Type::list) {
    for (size_t i = 0; i < type.count(value); ++i) redirect(type.element(), type.at(value, i), copies);
  } else if (type.kind == Type::maybe) {
    if (auto* held = type.get(value)) redirect(type.element(), held, copies);
  } else if (type.kind == Type::record) {
    eachField(type, value, [&](const Field& field, void* record) { redirect(field.type(), field.in(record), copies); });
  }
}
}  // namespace

Ref<SceneObject> copyObject(const SceneObject& object, Ref<SceneObject> parent) {
  if (!parent) return {};
  Copies copies;
  auto copy = copyTree(object, copies);
  for (const auto& [original, own] : copies)
    for (const auto& component : own->components()) redirect(component->dynamicType(), component.get(), copies);
  parent->addChild(copy);
  return copy;
}
