#include "engine/template/value_location.h"

std::optional<ValueLocation> ValueLocation::field(std::string_view name) const {
  auto* record = static_cast<char*>(value());
  const Field* found = nullptr;
  size_t offset = 0;  // of the field, in bytes from the start of the record

  // The fields of a base class come first. If one of them has the same name, the record's own field replaces it.
  eachField(*type_, static_cast<void*>(record), [&](const Field& field, void* owner) {
    if (field.name != name) return;
    found = &field;
    auto* address = static_cast<char*>(field.in(owner));
    offset = static_cast<size_t>(address - record);
  });
  if (!found) return {};

  ValueLocation location = *this;
  location.type_ = &found->type();

  // A location begins with a field of the component. The steps lead from there to a value inside this field.
  if (isComponent()) location.componentField_ = found;
  else location.steps_.push_back({type_, offset});
  return location;
}

ValueLocation ValueLocation::element(size_t index) const {
  ValueLocation location = *this;
  location.type_ = &type_->element();
  location.steps_.push_back({type_, index});
  return location;
}

ValueLocation ValueLocation::held() const { return element(0); }

std::optional<ValueLocation> ValueLocation::append() const {
  void* added = type_->append(value());
  if (!added) return {};
  return element(type_->count(value()) - 1);
}

void* ValueLocation::valueIn(Component& copy) const {
  void* value = &copy;
  if (componentField_) value = componentField_->in(value);
  for (const auto& step : steps_) value = step.follow(value);
  return value;
}

void* ValueLocation::Step::follow(void* value) const {
  if (type->kind == Type::list) return type->at(value, place);
  if (type->kind == Type::maybe) return type->get(value);
  return static_cast<char*>(value) + place;
}
