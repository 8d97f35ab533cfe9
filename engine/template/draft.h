// A Draft collects what a template file contains. finish() turns this into a Plan (plan.h): a model of all objects
// and components in the file, from which the game makes copies. The reader (reader.cpp) adds each element of the
// file to the Draft. For <Label text="Hello"/>, it calls:
//
//   Draft draft;
//   SceneObject& object = draft.addObject(/*parent=*/nullptr);
//   Component& label = draft.addComponent(object, *ComponentClass::find("Label"), source);
//
//   ValueLocation text = *ValueLocation(label).field("text");
//   readValue(text.type(), text.value(), "Hello");          // sets the text of the model
//   draft.planToCopy(text);                                 // so that each copy of the model gets this text, too
//
//   Plan plan = draft.finish();
//
// A field of a component can also refer to another element of the template. There are two ways to write this:
//
//   <ShopPage> <Label name="_title"/> </ShopPage>      the field _title of ShopPage gets the element of this name
//   <Toggle shownOn="#_title"/>                        the field shownOn gets the element after the #
//
// The other element can stand further down in the file. So addName() and addReference() only store the names, and
// finish() sets the fields.
#pragma once
#include <list>
#include <unordered_map>

#include "engine/template/plan.h"
#include "engine/template/xml.h"

namespace draft {
// A file that is being read. A template that uses other templates is made from several files.
struct File {
  Text path;                              // of the template, such as "Prefabs/Shop/TokenSlot"
  Text name;                              // for error messages
  const File* outer = nullptr;            // the file that uses this one
  int depth = 0;                          // the number of files around this one
  const XmlElement* outermost = nullptr;  // the element that contains all others
};

struct SourceLine {
  const File* file = nullptr;
  int line = 0;
};

// A struct inside a component, if the file describes the struct by an element of its own. For example, <_tabs
// kind="shop"> in a TabMenu describes an entry of the list `_tabs`.
struct Record {
  ValueLocation location;
  const Record* outer;  // the record whose element contains this one, or null
};

// An element with a name, such as <Label name="_title"/>. A field `_title` will refer to this element. If several
// of the records and components that contain the element have such a field, it is the field of the nearest one.
struct NamedElement {
  Text name;
  SceneObject* object;
  Component* behaviour;        // set for an element such as <Clip/>, which joins the object around it; else null
  const Record* recordAround;  // the record whose element contains this one, or null
  SourceLine source;

  // Returns the object of the element around this one. Null for the outermost element.
  SceneObject* objectAround() const { return behaviour ? object : object->parent(); }
};

// A reference to a named element, as in `_target="#name"`.
struct NameReference {
  Text name;
  ValueLocation location;  // of the field `_target`
  SourceLine source;
};

// Both return whether a field of this type refers to an object: to a single one by a Ref<T>, or to several by a
// List<Ref<T>>.
inline bool isReference(const Type& type) { return type.kind == Type::part; }
inline bool isReferenceList(const Type& type) { return type.kind == Type::list && isReference(type.element()); }

class Draft {
 public:
  // Both functions add something to the template: an object or a component. The caller then sets its fields as the
  // file says.
  SceneObject& addObject(SceneObject* parent);  // null for the outermost object
  Component& addComponent(SceneObject& object, const ComponentClass& kind, const SourceLine& source);
  size_t objectCount() const { return plan_.objects_.size(); }

  // Call this when you have set a value in a component of the model. To save time, a copy of the model only gets
  // the fields for which this was called. All other fields of the copy have the defaults of their class.
  void planToCopy(const ValueLocation& value);

  // These functions store what finish() needs to connect fields with elements.
  const Record& addRecord(const ValueLocation& location, const Record* outer);
  void addName(const NamedElement& element) { names_.push_back(element); }
  void addReference(const NameReference& reference) { references_.push_back(reference); }

  // Returns the first element of this name below the object, or null.
  const NamedElement* findBelow(const SceneObject& object, std::string_view name) const;

  // Adds a message to the errors of the template (Plan::errors).
  void fail(const SourceLine& source, const Text& what);

  // Connects fields with elements, and checks that no required field is missing. Call this last.
  Plan finish();

 private:
  void bindName(const NamedElement& element);
  bool tryBind(const ValueLocation& record, const NamedElement& element);
  void bindReference(const NameReference& reference);
  const NamedElement* findAround(const SceneObject& object, std::string_view name) const;

  void link(const ValueLocation& field, const NamedElement& element);
  bool keepsEarlierElement(const ValueLocation& reference, const NamedElement& element);

  void checkRequiredFields(const ValueLocation& record);
  bool isSet(const ValueLocation& record, const Field& field, const void* value) const;
  bool willBeCopied(const Component& component, const Field& field) const;

  void addError(const Text& error);
  void addLinksToPlan();
  void freeReservedMemory();

  Plan plan_;
  std::unordered_map<const SceneObject*, size_t> objectIndex_;   // in the plan
  std::unordered_map<const Component*, size_t> componentIndex_;  // in the plan

  std::list<Record> records_;  // a std::list, because other records and elements point to them
  List<NamedElement> names_;
  List<NameReference> references_;

  // The element to which a field refers. A file connects the two by the element's name, or by a reference such as
  // "#name".
  struct BoundElement {
    SceneObject* object;
    int depth;  // File::depth of this file
  };
  std::map<ValueLocation, BoundElement> bound_;
};
}  // namespace draft
