#include "engine/template/draft.h"

#include <set>

#include "engine/template/read_value.h"

namespace draft {
namespace {
// Returns true if the object is `ancestor` or lies anywhere below it.
bool isInside(const SceneObject* object, const SceneObject& ancestor) {
  while (object && object != &ancestor) object = object->parent();
  return object != nullptr;
}

// Returns true if a reference of this type can point to the object or to one of its components. Tries it with a
// temporary reference, so that the template's own fields only change if it works.
bool canReferTo(const Type& reference, SceneObject* object) {
  constexpr size_t enoughBytes = 64;  // a Ref is much smaller
  if (reference.size > enoughBytes) return false;

  alignas(std::max_align_t) char trial[enoughBytes] = {};  // an empty reference is all zeros
  alignas(std::max_align_t) char empty[enoughBytes] = {};

  bool canBind = reference.bind(trial, object);
  reference.copy(trial, empty);  // releases the object
  return canBind;
}
}  // namespace

// ---- Adding

SceneObject& Draft::addObject(SceneObject* parent) {
  auto model = makeObject<SceneObject>();
  size_t parentIndex = 0;
  if (parent) {
    parent->addChild(model);
    parentIndex = objectIndex_.at(parent);
  }

  objectIndex_[model.get()] = plan_.objects_.size();
  plan_.objects_.push_back({model, parentIndex});
  return *model;
}

Component& Draft::addComponent(SceneObject& object, const ComponentClass& kind, const SourceLine& source) {
  // Templates that have been read (plans) point to these file names until the program ends. So the names are
  // never freed.
  static auto& fileNames = *new std::set<Text>;
  const Text* fileName = &*fileNames.insert(source.file->name).first;

  auto model = kind.make();
  object.attach(model);
  componentIndex_[model.get()] = plan_.components_.size();
  plan_.components_.push_back({model, &kind, objectIndex_.at(&object), fileName, source.line, {}});
  return *model;
}

const Record& Draft::addRecord(const ValueLocation& location, const Record* outer) {
  return records_.emplace_back(location, outer);
}

// Called when the file has set this value in a component of the template. Plan::make() later makes copies of the
// template, but only copies the fields in a list. This function adds the field with the value to this list. For the
// value `_tabs[2].page`, this is the whole field `_tabs`.
void Draft::planToCopy(const ValueLocation& value) {
  const Field& field = value.componentField();
  if (willBeCopied(value.component(), field)) return;  // it is in the list already

  // A copied reference would lead to the template's own object. So addLinksToPlan() lists all references, and
  // Plan::make() sets them after it has copied the fields. This includes those in a copied list or record.
  if (isReference(field.type())) return;

  size_t index = componentIndex_.at(&value.component());
  auto& component = plan_.components_[index];
  component.fields.push_back({&field, &field.type(), needsDeepCopy(field.type())});
}

bool Draft::willBeCopied(const Component& component, const Field& field) const {
  const auto& planned = plan_.components_[componentIndex_.at(&component)];
  return std::ranges::any_of(planned.fields, [&](const auto& copied) { return copied.field == &field; });
}

void Draft::fail(const SourceLine& source, const Text& what) {
  addError(fmt::format("{}:{}: {}", source.file->name, source.line, what));
}

void Draft::addError(const Text& error) {
  if (!plan_.errors.has(error)) plan_.errors.push_back(error);
}

// ---- Finishing

// Called when all elements of the template have been added.
Plan Draft::finish() {
  for (const auto& element : names_) bindName(element);
  for (const auto& reference : references_) bindReference(reference);
  addLinksToPlan();

  // A required field can be a reference. So this check comes after all references have been bound.
  for (const auto& component : plan_.components_) checkRequiredFields(ValueLocation(*component.model));
  for (const auto& record : records_) checkRequiredFields(record.location);

  freeReservedMemory();  // the plan won't grow any more
  return std::move(plan_);
}

// Makes the nearest field with the element's name refer to the element. An example is the Label in
//
//   <TabMenu> <_tabs kind="shop"> <Label name="_title"/> </_tabs> </TabMenu>
//
// <_tabs> describes a struct in the list `_tabs`. If this struct has a field `_title`, the field refers to the
// Label. Otherwise the TabMenu may have such a field.
void Draft::bindName(const NamedElement& element) {
  // Try the structs around the element, from the inside to the outside.
  for (const auto* record = element.recordAround; record; record = record->outer)
    if (tryBind(record->location, element)) return;

  // Then try the components of the objects around the element.
  for (auto* object = element.objectAround(); object; object = object->parent()) {
    for (const auto& component : object->components()) {
      bool isElementItself = component.get() == element.behaviour;
      if (!isElementItself && tryBind(ValueLocation(*component), element)) return;
    }
  }
}

// If the record has a field with the element's name, makes this field refer to the element. Returns false if there
// is no such field, or if it is no reference. `record` can also be a component.
bool Draft::tryBind(const ValueLocation& record, const NamedElement& element) {
  auto field = record.field(element.name);
  if (!field) return false;

  bool canRefer = isReference(field->type()) || isReferenceList(field->type());
  if (canRefer) link(*field, element);
  return canRefer;
}

// Binds a reference such as "#name" to the nearest element of this name.
void Draft::bindReference(const NameReference& reference) {
  const auto* found = findAround(reference.location.component().object(), reference.name);
  if (!found) return fail(reference.source, fmt::format("no part '{}'", reference.name));

  NamedElement element = *found;
  element.source = reference.source;  // errors are reported for the line with the reference
  link(reference.location, element);
}

// Returns the nearest element of this name, or null. Searches the object and everything below it first, then its
// parent and everything below the parent, and so on.
const NamedElement* Draft::findAround(const SceneObject& object, std::string_view name) const {
  for (const auto* ancestor = &object; ancestor; ancestor = ancestor->parent())
    for (const auto& element : names_)
      if (element.name == name && isInside(element.object, *ancestor)) return &element;
  return nullptr;
}

// Returns the first element of this name below the object, or null.
const NamedElement* Draft::findBelow(const SceneObject& object, std::string_view name) const {
  for (const auto& element : names_) {
    if (element.name != name || element.object == &object) continue;
    if (isInside(element.object, object)) return &element;
  }
  return nullptr;
}

// Makes a field of the template refer to an element. If the field is a list of references, adds a new one. Each
// copy that Plan::make() creates from the template will get the same reference.
void Draft::link(const ValueLocation& field, const NamedElement& element) {
  bool isList = isReferenceList(field.type());
  const Type& type = isList ? field.type().element() : field.type();
  if (!canReferTo(type, element.object)) {
    // For a Ref<Label>, this is "Label". The name of a class without RECORD isn't known.
    Text wanted = type.element ? type.element().name : "part of another type";
    return fail(element.source, fmt::format("'{}' must be a {}", element.name, wanted));
  }

  // The field may already refer to another element. If a template and the file that uses this template both choose
  // an element for the field, the choice of the using file counts.
  if (!isList && keepsEarlierElement(field, element)) return;

  ValueLocation reference = isList ? field.append() : field;
  type.bind(reference.value(), element.object);

  // Store the reference for addLinksToPlan(), which lets Plan::make() set it in each copy. keepsEarlierElement()
  // compares the depths of the files.
  int depth = element.source.file->depth;
  bound_.insert_or_assign(reference, BoundElement{.object = element.object, .depth = depth});

  // The reference can be an entry of a list or a field of a record. Then the copies need this list or record, too.
  // Plan::make() copies it first, and then sets the references in it.
  planToCopy(field);
}

// Returns true if the field already refers to another element, which mustn't be replaced by `element`.
//
// For example, the template Card contains a Label for its field `_title`. The file Shop uses Card, and adds another
// Label for the same field. The Label of Shop counts, because Shop has the lower `depth`: it is 0 for the file that
// is being read, 1 for the templates that this file uses, and so on. If the depths are the same, reports an error.
bool Draft::keepsEarlierElement(const ValueLocation& reference, const NamedElement& element) {
  auto earlier = bound_.find(reference);
  if (earlier == bound_.end()) return false;

  int depth = element.source.file->depth;
  int earlierDepth = earlier->second.depth;
  if (depth < earlierDepth) return false;

  bool isAmbiguous = depth == earlierDepth;
  if (isAmbiguous) fail(element.source, fmt::format("a second part '{}'", element.name));
  return true;
}

// Lists the references that Plan::make() must set in each copy of the template.
void Draft::addLinksToPlan() {
  for (const auto& [reference, element] : bound_) {
    size_t component = componentIndex_.at(&reference.component());
    plan_.links_.push_back({reference, component, objectIndex_.at(element.object)});
  }
}

// A growing list reserves memory for further elements. Frees this memory, because hundreds of templates stay in
// the cache.
void Draft::freeReservedMemory() {
  plan_.objects_.shrink_to_fit();
  plan_.components_.shrink_to_fit();
  plan_.links_.shrink_to_fit();
  for (auto& component : plan_.components_) component.fields.shrink_to_fit();
}

// ---- Required fields

// Reports each required field that the file doesn't set. `record` is a component, or a record inside a component.
void Draft::checkRequiredFields(const ValueLocation& record) {
  eachField(record.type(), record.value(), [&](const Field& field, void* owner) {
    bool isMissing = field.required && !isSet(record, field, field.in(owner));
    if (!isMissing) return;

    Text source = plan_.sourceOf(record.component());
    addError(fmt::format("{}: {} needs '{}'", source, record.type().name, field.name));
  });
}

// Returns true if the file gives a value to the field. Also returns true if the draft can't know this, so that no
// field is reported by mistake.
bool Draft::isSet(const ValueLocation& record, const Field& field, const void* value) const {
  const Type& type = field.type();
  if (isReference(type)) return type.get(value) != nullptr;   // planToCopy() doesn't store references
  if (type.kind == Type::list) return type.count(value) > 0;  // an empty list doesn't count as a value

  // For a record inside a component, the draft doesn't store which fields the file sets.
  if (!record.isComponent()) return true;
  return willBeCopied(record.component(), field);
}
}  // namespace draft
