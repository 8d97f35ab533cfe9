// Screens, rows, slots and world objects as files: content/builtin/Prefabs/Shop/TokenSlot.xml has the path
// "Prefabs/Shop/TokenSlot". How they are written: docs/templates.md.
#pragma once
#include <functional>

#include "engine/scene/component.h"
#include "engine/template/source.h"

// Names a template; an asset, a save or another template holds it as its path.
class Template {
 public:
  static constexpr const char* valueName = "Template";

  Template() = default;
  Template(Text path) : path_(std::move(path)) {}
  Template(const char* path) : path_(path) {}

  explicit operator bool() const { return !path_.empty(); }
  bool operator==(const Template& other) const { return path_ == other.path_; }
  const Text& path() const { return path_; }
  bool exists() const;

  // A new copy below `parent`, all of its parts bound and its creation hooks run. None when one of both is missing.
  Ref<SceneObject> instantiate(Ref<SceneObject> parent) const;
  // A copy that isn't in the scene yet: addChild() puts it there and runs its hooks.
  Keep<SceneObject> make() const;
  // The class of its outermost element, found without reading the rest; null for a plain object.
  const ComponentClass* kind() const;
  // The outermost object as the file describes it, to read values from; null when there is none.
  const SceneObject* model() const;

 private:
  Text path_;
};
bool parseValue(std::string_view text, Template& value);
Text printValue(const Template& value);

// A template whose outermost object carries a T.
template <class T>
class TemplateOf : public Template {
 public:
  using Template::Template;

  Ref<T> instantiate(Ref<SceneObject> parent) const {
    auto object = Template::instantiate(parent);
    return object ? object->template get<T>() : nullptr;
  }
  // Its values as the file gives them, without making one.
  const T* authored() const {
    const auto* object = model();
    return object ? object->template get<T>().get() : nullptr;
  }
};

// A second object like this one with all that is below it: described fields, and references among its parts, are
// copied.
Ref<SceneObject> copyObject(const SceneObject& object, Ref<SceneObject> parent);

// Everything that is wrong in any template, each with file and line.
List<Text> checkTemplates();
// Joins that check: called for every component or value of a type that a template writes down, it returns what is wrong
// with it, or an empty text.
//
//   TemplateCheck hasText(+[](const LocalizedText& text) { return isKnown(text.key()) ? "" : "no text " + text.key();
//   });
class TemplateCheck {
 public:
  template <class T>
  explicit TemplateCheck(Text (*check)(const T&)) {
    add(&typeOf<T>, [check](const void* value) { return check(*static_cast<const T*>(value)); });
  }

 private:
  static void add(const Type& (*type)(), std::function<Text(const void*)> check);
};

// Templates are read anew when they are used the next time.
void forgetTemplates();
