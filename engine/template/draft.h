// An unfinished Plan, while its template is being read. Elements are bound to the fields of components in two
// ways:
//
//   <ShopPage> <Label name="_title"/> </ShopPage>      the field _title of ShopPage gets the element of this name
//   <Toggle shownOn="#_title"/>                        the field shownOn gets the element after the #
//
// An element can refer to another one further down in the file. So the reader (reader.cpp) works in three steps:
//
//   1. It stores what the file contains in the lists of a Draft: `plan`, `records`, `names` and so on.
//   2. It calls bind(), which connects the names and references.
//   3. It takes the finished `plan`.
//
// The plan has a model of each object and component, from which all copies are made. A record is a struct inside
// a component, such as an entry of the list `_tabs`.
#pragma once
#include "engine/template/plan.h"

namespace draft {
using Location = Plan::Location;  // leads to a component, or to a value inside it, such as `_tabs[2].page`

constexpr size_t none = static_cast<size_t>(-1);  // an index that means "there is none"

// A file that is being read. A template that uses other templates is made from several files.
struct File {
  Text path;                    // of the template, such as "Prefabs/Shop/TokenSlot"
  Text name;                    // for error messages
  const File* outer = nullptr;  // the file that uses this one
  int depth = 0;                // the number of files around this one
};

struct SourceLine {
  const File* file = nullptr;
  int line = 0;
};

// An element that describes a record, such as <_tabs kind="shop"> in a TabMenu.
struct RecordElement {
  Location location;  // of the record in its component
  size_t outer;       // the record around this one, or none
};

// An element with a `name`. It is bound to the nearest field of that name.
struct NamedElement {
  Text name;
  size_t object;
  size_t component;  // of an element such as <Clip/>, which only adds a component to the object around it; else none
  size_t record;     // the innermost record around the element, or none
  SourceLine source;
};

// A reference to a named element, as in `_target="#name"`.
struct NameReference {
  Text name;
  Location location;  // of the field that holds the reference
  SourceLine source;
};

// Ref<T> and List<Ref<T>>: a field that refers to an object, or to several.
inline bool isReference(const Type& type) { return type.kind == Type::part; }
inline bool isReferenceList(const Type& type) { return type.kind == Type::list && isReference(type.element()); }

struct FoundField {
  size_t offset = none;  // in bytes, from the start of the record
  const Type* type = nullptr;
  explicit operator bool() const { return type; }
};

class Draft {
 public:
  // The reader fills these lists before it calls bind(), which adds plan.links.
  Plan plan;                       // gets a model of each object and component in the file
  List<SourceLine> sources;        // one for each of plan.components: the line that describes it
  List<RecordElement> records;     // one for each element that describes a record
  List<NamedElement> names;        // one for each element with a `name`
  List<NameReference> references;  // one for each "#name" in an attribute

  void fail(const SourceLine& source, const Text& what);

  Location locationOf(size_t component) const { return {component, {}, &plan.components[component].kind->type()}; }
  // Returns the value itself, in the model of its component.
  void* valueAt(const Location& location) const {
    return Plan::follow(location.path, plan.components[location.component].model.get());
  }

  size_t findComponent(size_t object, const Type& type) const;  // returns `none` if there is no such component
  bool isBelow(size_t object, size_t ancestor) const;           // also true for the ancestor itself

  // Call this when you have set a field of a component in the model. Plan::make() copies only these fields to the
  // new component. All others keep the defaults of their class.
  void markWritten(size_t component, size_t offset, const Type& type);

  // Connects all `names` and `references` with the fields that refer to them. Then checks that no required field
  // is missing.
  void bind();

 private:
  // A reference that leads to an element already. Another element of the same name may replace this one.
  struct BoundReference {
    size_t link;  // an index of plan.links
    int depth;    // of the file that contains the element
  };

  void bindName(const NamedElement& element);
  size_t firstObjectToSearch(const NamedElement& element) const;
  bool tryBind(const NamedElement& element, const Location& record);
  void bindReference(const NameReference& reference);
  const NamedElement* findName(size_t object, std::string_view name) const;

  void link(const Location& reference, size_t object, const Text& name, const SourceLine& source);
  void addToList(const Location& list, size_t object);
  void setReference(const Location& reference, size_t object, const Text& name, const SourceLine& source);
  bool tryReplace(BoundReference& bound, size_t object, const Text& name, const SourceLine& source);
  void markContainerAsWritten(const Location& reference);

  void checkRequiredFields(const Location& record);
  bool isSet(const Location& record, const Field& field, const void* value) const;
  bool isWritten(size_t component, size_t offset) const;

  std::map<void*, BoundReference> boundByAddress_;  // the address is that of the reference in the model
  std::vector<std::vector<size_t>> componentsOf_;  // by object
};

// Finds a field of a record by its name.
FoundField findField(const Type& type, void* record, std::string_view name);
// Returns the location of a field in a record.
Location fieldOf(Location record, const FoundField& field);
// Returns the location of an element in a list, or of what an optional value holds.
Location elementOf(Location container, size_t index = 0);
}  // namespace draft
