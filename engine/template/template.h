// A template is an XML file that describes a screen, a row, a slot or another tree of objects. The file
// content/builtin/Prefabs/Shop/TokenSlot.xml has the path "Prefabs/Shop/TokenSlot":
//
//   TemplateOf<ShopTokenSlot> slotTemplate("Prefabs/Shop/TokenSlot");
//   Ref<ShopTokenSlot> slot = slotTemplate.instantiate(shelf);
//
// docs/templates.md tells how the files are written.
#pragma once
#include <functional>

#include "engine/scene/component.h"
#include "engine/template/source.h"

// Refers to a template by its path. If a record with a field of this type is saved, the field contains the path.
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

  // Makes a new copy below `parent` and calls created() of its components. Returns null if `parent` is null or if
  // the template can't be read.
  Ref<SceneObject> instantiate(Ref<SceneObject> parent) const;
  // Makes a copy that isn't in the scene yet. SceneObject::addChild() puts it there.
  Keep<SceneObject> make() const;

  // Returns the class of the file's outermost element, or null for a plain object. This is fast, because it doesn't
  // read the other elements.
  const ComponentClass* kind() const;
  // Returns the template's outermost object, of which instantiate() makes copies. Use this to look at a template
  // without making a copy, and don't change it. Returns null if the template can't be read.
  const SceneObject* model() const;

 private:
  Text path_;
};
bool parseValue(std::string_view text, Template& value);
Text printValue(const Template& value);

// A template whose outermost object has a component of the class T.
template <class T>
class TemplateOf : public Template {
 public:
  using Template::Template;

  Ref<T> instantiate(Ref<SceneObject> parent) const {
    auto object = Template::instantiate(parent);
    return object ? object->template get<T>() : nullptr;
  }
  // Returns the component T of the template itself, of which instantiate() makes copies. Use this to read its
  // settings without making a copy.
  const T* authored() const {
    const auto* object = model();
    return object ? object->template get<T>().get() : nullptr;
  }
};

// Copies an object of the scene and all objects below it. Of each component, only the members that are declared by
// FIELD are copied. If a reference points to an object that is copied, too, it points to the copy afterwards.
Ref<SceneObject> copyObject(const SceneObject& object, Ref<SceneObject> parent);

// Reads all templates and returns all faults, each with its file and line. For tests.
List<Text> checkTemplates();

// Adds a check to checkTemplates(). In all templates, the function is called for each component or value that has
// the type of its parameter. It returns a description of the fault, or an empty text:
//
//   Text findMissingText(const LocalizedText& text) {
//     return isKnown(text.key()) ? "" : "no text " + text.key();
//   }
//   TemplateCheck check(findMissingText);
class TemplateCheck {
 public:
  template <class T>
  explicit TemplateCheck(Text (*check)(const T&)) {
    add(&typeOf<T>, [check](const void* value) { return check(*static_cast<const T*>(value)); });
  }

 private:
  static void add(const Type& (*type)(), std::function<Text(const void*)> check);
};

// Clears the cache, so that templates are read again when they are next used.
void forgetTemplates();
