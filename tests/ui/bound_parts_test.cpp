// A view is a component class of the game, such as a popup. Many of its fields point to its parts: other
// components, or objects. Templates (the XML files of the screens) set these fields. If no template sets one, this
// part never appears, and there is no error. So this checks all of these fields.
#include <gtest/gtest.h>

#include <set>

#include "engine/template/template.h"
#include "tests/downloadable_templates.h"
#include "tests/views.h"

namespace {
using Names = std::set<Text>;

// Templates needn't set these fields, because they have a default or the program sets them.
const Names withDefaults{
    "Button_Anim.button",       "FadeInOut_Anim._text", "ValueAnimator.targetText",       "SelectBox._container",
    "SlotContainer._container", "SelectItem._page",     "AnimateMoveTo.moveToThisObject", "AutoDisable.animator"};

bool IsPart(const Type& type) {
  return type.kind == Type::part || (type.kind == Type::list && type.element().kind == Type::part);
}

Text NameOf(const Type& owner, const Field& field) { return Text(owner.name) + "." + field.name; }

// Returns whether the field points to a part, or is a list with at least one part.
bool IsBound(const Field& field, void* record) {
  const auto& type = field.type();
  if (!IsPart(type)) return false;
  if (type.kind == Type::part) return type.get(field.in(record)) != nullptr;
  return type.count(field.in(record)) > 0;
}

// Adds the names of the fields that are set in a component, also those of its base classes. `record` points
// to the part of the component that belongs to the class `type`.
void AddBoundFields(const Type& type, void* record, Names& bound) {
  if (type.base) AddBoundFields(*type.base, type.toBase(record), bound);

  for (const auto& field : type.fields)
    if (IsBound(field, record)) bound.insert(NameOf(type, field));
}

// Adds the names of all fields that are set in this object and its children.
void AddBoundFields(const SceneObject& object, Names& bound) {
  for (const auto& component : object.components())
    AddBoundFields(component->dynamicType(), dynamic_cast<void*>(component.get()), bound);
  for (const auto& child : object.children()) AddBoundFields(*child, bound);
}
}  // namespace

TEST(Views, EveryPartIsBoundBySomeTemplate) {
  AddDownloadableTemplates();
  Names bound = withDefaults;
  for (const auto& path : allTemplatePaths()) {
    const auto* model = Template(path).model();
    if (model) AddBoundFields(*model, bound);
  }

  Text unbound;
  for (const auto* view : ViewsOfTheGame()) {
    for (const auto& field : view->fields) {
      auto name = NameOf(*view, field);
      if (IsPart(field.type()) && !bound.contains(name)) unbound += name + " ";
    }
  }
  EXPECT_EQ(unbound, "");
}
