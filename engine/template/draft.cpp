#include "engine/template/draft.h"

namespace draft {
namespace {
size_t offsetOf(const void* value, const void* record) {
  return static_cast<size_t>(static_cast<const char*>(value) - static_cast<const char*>(record));
}

// Returns true if a reference of this type can point to the object or to one of its components. Tries it with a
// temporary reference. In a list, the real reference doesn't exist yet, and is only added if this succeeds.
bool canReferTo(const Type& reference, SceneObject* object) {
  alignas(std::max_align_t) char trial[64] = {};  // an empty reference is all zeros
  alignas(std::max_align_t) char empty[64] = {};
  if (reference.size > sizeof(trial)) return false;

  bool canBind = reference.bind(trial, object);
  reference.copy(trial, empty);  // releases the object
  return canBind;
}
}  // namespace

// ---- Locations

FoundField findField(const Type& type, void* record, std::string_view name) {
  FoundField found;
  eachField(type, record, [&](const Field& field, void* owner) {
    if (field.name == name) found = {offsetOf(field.in(owner), record), &field.type()};
  });
  return found;
}

Location fieldOf(Location record, const FoundField& field) {
  auto& path = record.path;

  // `_prize.coins` is a path with one step, because the offsets of the two fields can be added. `_tabs[2].page`
  // needs a second step, because the elements of a list lie elsewhere in memory.
  bool continuesLastStep = !path.empty() && !path.back().container;
  if (continuesLastStep) path.back().offset += field.offset;
  else path.push_back({field.offset});

  record.type = field.type;
  return record;
}

Location elementOf(Location container, size_t index) {
  auto& path = container.path;

  // A step can only have one index. `_rows[2][5]` is an element of a list in a list, so it needs another step.
  if (path.back().container) path.push_back({/*offset=*/0});
  path.back().container = container.type;
  path.back().index = index;

  container.type = &container.type->element();
  return container;
}

// ---- Looking things up

void Draft::fail(const SourceLine& source, const Text& what) {
  auto error = fmt::format("{}:{}: {}", source.file->name, source.line, what);
  if (!plan.errors.has(error)) plan.errors.push_back(error);
}

bool Draft::isBelow(size_t object, size_t ancestor) const {
  while (object != ancestor && object != none) object = plan.objects[object].parent;
  return object == ancestor;
}

size_t Draft::findComponent(size_t object, const Type& type) const {
  for (size_t i = 0; i < plan.components.size(); ++i) {
    const auto& component = plan.components[i];
    if (component.object == object && component.kind->type().is(type)) return i;
  }
  return none;
}

// Returns the element of this name: the object itself or one below it. Returns null if there is none.
const NamedElement* Draft::findName(size_t object, std::string_view name) const {
  for (const auto& element : names)
    if (element.name == name && isBelow(element.object, object)) return &element;
  return nullptr;
}

bool Draft::isWritten(size_t component, size_t offset) const {
  return std::ranges::any_of(plan.components[component].values,
                             [&](const Plan::WrittenValue& value) { return value.offset == offset; });
}

void Draft::markWritten(size_t component, size_t offset, const Type& type) {
  // A reference isn't copied, because it must lead to a part of the new copy. Plan::make() sets it by
  // `plan.links`.
  if (isReference(type) || isWritten(component, offset)) return;

  plan.components[component].values.push_back({offset, &type, needsDeepCopy(type)});
}

// ---- Binding

// Connects all named elements with the fields that refer to them, and reports required fields that aren't set.
void Draft::bind() {
  componentsOf_.resize(plan.objects.size());
  for (size_t i = 0; i < plan.components.size(); ++i) componentsOf_[plan.components[i].object].push_back(i);

  for (const auto& element : names) bindName(element);
  for (const auto& reference : references) bindReference(reference);

  for (size_t i = 0; i < plan.components.size(); ++i) checkRequiredFields(locationOf(i));
  for (const auto& record : records) checkRequiredFields(record.location);
}

// Binds a named element to the nearest field of the same name. Searches the records around the element first,
// beginning with the innermost one, and then the components of the objects above it.
void Draft::bindName(const NamedElement& element) {
  for (size_t i = element.record; i != none; i = records[i].outer)
    if (tryBind(element, records[i].location)) return;

  for (size_t object = firstObjectToSearch(element); object != none; object = plan.objects[object].parent) {
    for (size_t component : componentsOf_[object]) {
      if (component == element.component) continue;
      if (tryBind(element, locationOf(component))) return;
    }
  }
}

// Returns the object where the search for the element's field begins. Usually this is the parent. But a behaviour
// such as <Clip/> has no object of its own. It belongs to the object around it, whose other components may have
// the field.
size_t Draft::firstObjectToSearch(const NamedElement& element) const {
  bool isBehaviour = element.component != none;
  return isBehaviour ? element.object : plan.objects[element.object].parent;
}

// Lets the record's field with the element's name refer to the element. Returns false if the record has no such
// field, or if the field is no reference.
bool Draft::tryBind(const NamedElement& element, const Location& record) {
  auto field = findField(*record.type, valueAt(record), element.name);
  if (!field) return false;
  if (!isReference(*field.type) && !isReferenceList(*field.type)) return false;

  link(fieldOf(record, field), element.object, element.name, element.source);
  return true;
}

// Binds a reference such as "#name" to the nearest element of this name. Searches below the object with the
// reference first, then below its parent, and so on.
void Draft::bindReference(const NameReference& reference) {
  size_t object = plan.components[reference.location.component].object;
  for (; object != none; object = plan.objects[object].parent) {
    const auto* element = findName(object, reference.name);
    if (element) return link(reference.location, element->object, reference.name, reference.source);
  }
  fail(reference.source, fmt::format("no part '{}'", reference.name));
}

// Makes a reference point to an object. If `reference` is a list of references, adds a new one.
void Draft::link(const Location& reference, size_t object, const Text& name, const SourceLine& source) {
  bool isList = reference.type->kind == Type::list;
  const Type& type = isList ? reference.type->element() : *reference.type;

  if (!canReferTo(type, plan.objects[object].model.get())) {
    Text wanted = type.element ? type.element().name : "part of another type";  // of a Ref<Label>, this is "Label"
    return fail(source, fmt::format("'{}' must be a {}", name, wanted));
  }

  // Plan::make() sets the reference in every copy. If the reference is inside a list, every copy must get that
  // list, too.
  markContainerAsWritten(reference);
  if (isList) addToList(reference, object);
  else setReference(reference, object, name, source);
}

void Draft::addToList(const Location& list, size_t object) {
  void* value = valueAt(list);
  void* element = list.type->append(value);
  list.type->element().bind(element, plan.objects[object].model.get());

  size_t index = list.type->count(value) - 1;
  plan.links.push_back({elementOf(list, index), object});
}

// Makes a single reference point to an object, both in the model and, by an entry of plan.links, in every copy.
void Draft::setReference(const Location& reference, size_t object, const Text& name, const SourceLine& source) {
  void* value = valueAt(reference);
  auto previous = boundByAddress_.find(value);  // exists if another element of the same name was bound before
  if (previous == boundByAddress_.end()) {
    boundByAddress_[value] = {.link = plan.links.size(), .depth = source.file->depth};
    plan.links.push_back({reference, object});
  } else {
    bool isReplaced = tryReplace(previous->second, object, name, source);
    if (!isReplaced) return;
  }
  reference.type->bind(value, plan.objects[object].model.get());
}

// Called if two elements are called `_title`, for example, and the field `_title` already refers to the first
// one. Replaces the first element by the second one, or returns false if the field keeps the first one.
bool Draft::tryReplace(BoundReference& bound, size_t object, const Text& name, const SourceLine& source) {
  // A file and a template that it uses may both have an element of this name. Then that of the outer file counts.
  int depth = source.file->depth;
  if (depth == bound.depth) fail(source, fmt::format("a second part '{}'", name));
  bool isFromOuterFile = depth < bound.depth;
  if (!isFromOuterFile) return false;

  plan.links[bound.link].object = object;
  bound.depth = depth;
  return true;
}

// Makes sure that copies of the template get the field that contains a reference. For `_tabs[2].page`, this is
// the list `_tabs`: without its elements, Plan::make() couldn't set the reference in the copy.
void Draft::markContainerAsWritten(const Location& reference) {
  size_t offset = reference.path.front().offset;
  const auto& component = plan.components[reference.component];
  void* model = component.model.get();

  eachField(component.kind->type(), model, [&](const Field& field, void* owner) {
    size_t start = offsetOf(field.in(owner), model);
    bool isAround = offset >= start && offset < start + field.type().size;
    if (isAround) markWritten(reference.component, start, field.type());
  });
}

// ---- Required fields

// `record` is a component, or a record inside one.
void Draft::checkRequiredFields(const Location& record) {
  eachField(*record.type, valueAt(record), [&](const Field& field, void* owner) {
    if (!field.required || isSet(record, field, field.in(owner))) return;
    fail(sources[record.component], fmt::format("{} needs '{}'", record.type->name, field.name));
  });
}

// Returns true if the file gives a value to the field, or if the plan doesn't tell.
bool Draft::isSet(const Location& record, const Field& field, const void* value) const {
  const Type& type = field.type();
  if (isReference(type)) return boundByAddress_.contains(const_cast<void*>(value));
  if (type.kind == Type::list) return type.count(value) > 0;

  // For a record inside a component, the plan doesn't store which fields the file sets. So only its references
  // and lists are checked.
  bool isComponent = record.path.empty();
  if (!isComponent) return true;

  const void* model = plan.components[record.component].model.get();
  return isWritten(record.component, offsetOf(value, model));
}
}  // namespace draft
