// If no template sets a field for a part of a view, this part never appears, and there is no error. So this checks
// all fields.
#include <gtest/gtest.h>

#include <set>

#include "engine/template/template.h"
#include "tests/views.h"

namespace {
using Names = std::set<Text>;

// These fields needn't be set. By default they mean the view's own object or a component on it, or the program sets
// them.
const Names withDefaults{
    "Button_Anim.button",       "FadeInOut_Anim._text", "ValueAnimator.targetText",       "SelectBox._container",
    "SlotContainer._container", "SelectItem._page",     "AnimateMoveTo.moveToThisObject", "AutoDisable.animator"};

bool IsPart(const Type& type) {
  return type.kind == Type::part || (type.kind == Type::list && type.element().kind == Type::part);
}

Text NameOf(const Type& owner, const Field& field) { return Text(owner.name) + "." + field.name; }

void NoteBound(const SceneObject& object, Names& bound) {
  for (const auto& component : object.components()) {
    void* record = dynamic_cast<void*>(component.get());
    for (const auto* type = &component->dynamicType(); type;
         record = type->base ? type->toBase(record) : nullptr, type = type->base)
      for (const auto& field : type->fields)
        if (const auto& kind = field.type();
            IsPart(kind) &&
            (kind.kind == Type::part ? kind.get(field.in(record)) != nullptr : kind.count(field.in(record)) > 0))
          bound.insert(NameOf(*type, field));
  }
  for (const auto& child : object.children()) NoteBound(*child, bound);
}
}  // namespace

TEST(Views, EveryPartIsBoundBySomeTemplate) {
  addTemplateFolder(contentFolder() + "/download");
  Names bound = withDefaults;
  for (const auto& path : allTemplatePaths())
    if (const auto* model = Template(path).model()) NoteBound(*model, bound);
  Text unbound;
  for (const auto* view : ViewsOfTheGame())
    for (const auto& field : view->fields)
      if (IsPart(field.type()) && !bound.contains(NameOf(*view, field))) unbound += NameOf(*view, field) + " ";
  EXPECT_EQ(unbound, "");
}
