#include "engine/template/plan.h"

#include "engine/template/read_value.h"

void* Plan::follow(const Way& way, void* record) {
  for (const auto& step : way) {
    record = static_cast<char*>(record) + step.place;
    if (!step.through) continue;
    record = step.through->kind == Type::list ? step.through->at(record, step.index) : step.through->get(record);
  }
  return record;
}

Keep<SceneObject> Plan::make() const {
  if (objects.empty()) return {};
  std::vector<Keep<SceneObject>> made;
  made.reserve(objects.size());
  for (const auto& place : objects) made.push_back(place.model->bareCopy());

  std::vector<Component*> components;
  components.reserve(parts.size());
  for (const auto& part : parts) {
    auto component = part.kind->make();
    auto* record = reinterpret_cast<char*>(component.get());
    const auto* model = reinterpret_cast<const char*>(part.model.get());
    for (const auto& value : part.values) {
      if (value.deep) copyValue(*value.type, record + value.place, model + value.place);
      else value.type->copy(record + value.place, model + value.place);
    }
    if (!part.model->isEnabled()) component->setEnabled(false);
    components.push_back(component.get());
    made[part.object]->attach(component, part.kind->comesFirst);
  }
  for (const auto& [reference, object] : links)
    reference.type->bind(follow(reference.way, components[reference.part]), made[object].get());
  for (size_t i = 1; i < made.size(); ++i) made[objects[i].parent]->addChild(made[i]);
  return made[0];
}

bool holdsRecords(const Type& type, int depth) {
  constexpr int deepest = 5;               // a type may hold itself
  if (!type.copy || type.kind == Type::maybe || depth > deepest) return true;
  if (type.kind == Type::list) return holdsRecords(type.element(), depth + 1);
  if (type.kind != Type::record) return false;
  return (type.base && holdsRecords(*type.base, depth + 1)) ||
         std::any_of(type.fields.begin(), type.fields.end(),
                     [&](const Field& field) { return holdsRecords(field.type(), depth + 1); });
}
