#include "engine/template/value_location.h"

namespace {
struct FoundField {
  const Field* field = nullptr;  // null if there is no such field
  size_t offset = 0;             // in bytes, from the start of the record
};

// Finds a field by its name. If the record has inherited another field of this name, its own field counts, because
// it comes later.
FoundField findField(const Type& recordType, void* record, std::string_view name) {
  FoundField found;
  eachField(recordType, record, [&](const Field& field, void* owner) {
    if (field.name != name) return;

    auto offset = static_cast<char*>(field.in(owner)) - static_cast<char*>(record);
    found = {&field, static_cast<size_t>(offset)};
  });
  return found;
}
}  // namespace

// Returns the location of a field in this component or record, or none if there is no field of this name.
std::optional<ValueLocation> ValueLocation::field(std::string_view name) const {
  auto [field, offset] = findField(*type_, value(), name);
  if (!field) return {};

  // A location such as `_tabs[2].page` is stored in two parts: the component's field `_tabs` in componentField_,
  // and the way from there to the value in steps_. So a field of a record is a further step.
  bool isFieldOfRecord = !isComponent();
  if (isFieldOfRecord) return valueInside(/*place=*/offset, field->type());

  ValueLocation location = *this;
  location.componentField_ = field;
  location.type_ = &field->type();
  return location;
}

ValueLocation ValueLocation::element(size_t index) const { return valueInside(/*place=*/index, type_->element()); }

// Returns the location of a value inside this record, list, Ptr or std::optional. `place` is explained at Step.
ValueLocation ValueLocation::valueInside(size_t place, const Type& type) const {
  ValueLocation location = *this;
  location.steps_.push_back({.type = type_, .place = place});
  location.type_ = &type;
  return location;
}

ValueLocation ValueLocation::held() const { return element(0); }

ValueLocation ValueLocation::append() const {
  type_->append(value());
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
