// Tells where a value is in a component: in a field such as `_title`, or further inside, such as `_tabs[2].page`.
//
//   ValueLocation tabs = *ValueLocation(component).field("_tabs");
//   ValueLocation page = *tabs.element(2).field("page");
//   void* value = page.value();
//
// Unlike the address, the location stays valid when the list grows. valueIn() also finds the value in a copy of the
// component.
#pragma once
#include "engine/scene/component.h"

class ValueLocation {
 public:
  // The location of the component itself.
  explicit ValueLocation(Component& component) : component_(&component), type_(&component.dynamicType()) {}

  // These functions return the location of a value inside this one.
  std::optional<ValueLocation> field(std::string_view name) const;  // in a component or a record; none if missing
  ValueLocation element(size_t index) const;                        // in a list
  ValueLocation held() const;                                       // in a Ptr or a std::optional
  ValueLocation append() const;                                     // in a list, to which this adds an element

  const Type& type() const { return *type_; }
  void* value() const { return valueIn(*component_); }
  void* valueIn(Component& copy) const;  // the address of the same value in another component of this class

  Component& component() const { return *component_; }
  bool isComponent() const { return !componentField_; }
  // Returns the component's field that contains the value: for `_tabs[2].page`, this is `_tabs`.
  const Field& componentField() const { return *componentField_; }

  auto operator<=>(const ValueLocation&) const = default;

 private:
  // Leads from a record, a list, a Ptr or a std::optional to a value inside it.
  struct Step {
    const Type* type;  // of the record, the list, the Ptr or the std::optional
    size_t place;      // in a record, the offset of the field in bytes; in a list, the index of the element

    void* follow(void* value) const;
    auto operator<=>(const Step&) const = default;
  };
  ValueLocation valueInside(size_t place, const Type& type) const;

  Component* component_;
  const Field* componentField_ = nullptr;  // null for the component itself
  List<Step> steps_;                       // from the component's field to the value
  const Type* type_;                       // of the value
};
