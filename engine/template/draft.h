// An unfinished Plan, while its template is being read. The reader (reader.cpp) adds what it finds in the file, and
// then calls finish():
//
//   Draft draft;
//   SceneObject& row = draft.addObject(/*parent=*/nullptr);
//   draft.addComponent(row, *ComponentClass::find("ShopRow"), source);
//   …
//   Plan plan = draft.finish();
//
// finish() connects the fields of the components with the elements to which they refer. A template can write such a
// reference in two ways:
//
//   <ShopPage> <Label name="_title"/> </ShopPage>      the field _title of ShopPage gets the element of this name
//   <Toggle shownOn="#_title"/>                        the field shownOn gets the element after the #
//
// Only finish() can do this, because an element can refer to another one further down in the file.
#pragma once
#include <list>
#include <unordered_map>

#include "engine/template/plan.h"
#include "engine/template/xml.h"

namespace draft {
// A file that is being read. A template that uses other templates is made from several files.
struct File {
  Text path;                             // of the template, such as "Prefabs/Shop/TokenSlot"
  Text name;                             // for error messages
  const File* outer = nullptr;           // the file that uses this one
  int depth = 0;                         // the number of files around this one
  const XmlElement* outermost = nullptr; // the element that contains all others; null until the XML has been read
};

struct SourceLine {
  const File* file = nullptr;
  int line = 0;
};

// A record that an element describes, such as <_tabs kind="shop"> in a TabMenu. It is a struct inside a component,
// here an entry of the list `_tabs`.
struct Record {
  ValueLocation location;
  const Record* outer;  // the record whose element contains this one; null if there is none
};

// An element with a `name`. The nearest field of this name will refer to it.
struct NamedElement {
  Text name;
  SceneObject* object;         // of the element; a behaviour belongs to the object of the element around it
  Component* behaviour;        // the component of a behaviour, such as <Clip/>; null for all other elements
  const Record* recordAround;  // null if the element isn't directly inside a record
  SourceLine source;
};

// A reference to a named element, as in `_target="#name"`.
struct NameReference {
  Text name;
  ValueLocation location;  // of the field that holds the reference
  SourceLine source;
};

// Ref<T> and List<Ref<T>>: a field that refers to an object, or to several.
inline bool isReference(const Type& type) { return type.kind == Type::part; }
inline bool isReferenceList(const Type& type) { return type.kind == Type::list && isReference(type.element()); }

class Draft {
 public:
  // These add to the model. The reader then changes the new object or component as the file says.
  SceneObject& addObject(SceneObject* parent);  // the outermost object has no parent
  Component& addComponent(SceneObject& object, const ComponentClass& kind, const SourceLine& source);
  size_t objectCount() const { return plan_.objects_.size(); }

  // Call this when you have set a value in a component of the model. Copies of the template get only the fields that
  // contain such a value. All others keep the defaults of their class.
  void markWritten(const ValueLocation& value);

  // These add what finish() connects.
  const Record& addRecord(const ValueLocation& location, const Record* outer);
  void addName(const NamedElement& element) { names_.push_back(element); }
  void addReference(const NameReference& reference) { references_.push_back(reference); }

  // Returns the first element of this name below the object, or null.
  const NamedElement* findBelow(const SceneObject& object, std::string_view name) const;

  void fail(const SourceLine& source, const Text& what);

  // Connects all names and references, checks that no required field is missing, and returns the plan. The draft is
  // empty afterwards.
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
  bool isWritten(const Component& component, const Field& field) const;

  void addError(const Text& error);
  void addLinks();
  void freeReservedMemory();

  Plan plan_;
  std::unordered_map<const SceneObject*, size_t> objectIndex_;   // in the plan
  std::unordered_map<const Component*, size_t> componentIndex_;  // in the plan

  std::list<Record> records_;  // a std::list, because other records and elements point to them
  List<NamedElement> names_;
  List<NameReference> references_;

  // The element to which each reference has been bound.
  struct BoundElement {
    SceneObject* object;
    int depth;  // of the file that contains the element
  };
  std::map<ValueLocation, BoundElement> bound_;
};
}  // namespace draft
