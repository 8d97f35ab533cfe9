#include "engine/template/value_location.h"

std::optional<ValueLocation> ValueLocation::field(std::string_view name) const {
  const Type& recordType = *type_;
  void* record = value();
  const Field* found = nullptr;
  const void* address = nullptr;  // of the field in this record

  // The fields of a base class come first. If the record has a field with the name of an inherited one, the
  // record's own field counts.
  eachField(recordType, record, [&](const Field& field, void* owner) {
    if (field.name != name) return;
    found = &field;
    address = field.in(owner);
  });
  if (!found) return {};

  // A location consists of a field of the component, and of steps that lead to a value inside this field. So a
  // field of the component itself needs no steps.
  ValueLocation location = *this;
  if (isComponent()) {
    location.componentField_ = found;
  } else {
    auto offset = static_cast<const char*>(address) - static_cast<const char*>(record);
    location.steps_.push_back({&recordType, static_cast<size_t>(offset)});
  }
  location.type_ = &found->type();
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
