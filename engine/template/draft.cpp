#include "engine/template/draft.h"

namespace draft {
Found findField(const Type& type, void* record, std::string_view name) {
  Found found;
  eachField(type, record, [&](const Field& field, void* owner) {
    if (field.name == name) found = {static_cast<size_t>(static_cast<char*>(field.in(owner)) - static_cast<char*>(record)), &field.type()};
  });
  return found;
}

Plan::Way into(Plan::Way way, size_t place) {
  if (!way.empty() && !way.back().through) way.back().place += place;
  else way.push_back({place});
  return way;
}

Plan::Way through(Plan::Way way, const Type& type, size_t index) {
  if (way.back().through) way.push_back({0});
  way.back().through = &type;
  way.back().index = index;
  return way;
}

void Draft::fail(const Spot& spot, const Text& what) {
  auto error = fmt::format("{}:{}: {}", spot.file->name, spot.line, what);
  if (!plan.errors.has(error)) plan.errors.push_back(error);
}

bool Draft::isBelow(size_t object, size_t above) const {
  while (object != above && object != none) object = plan.objects[object].parent;
  return object == above;
}

size_t Draft::findPart(size_t object, const Type& type) const {
  for (size_t i = 0; i < plan.parts.size(); ++i)
    if (plan.parts[i].object == object && plan.parts[i].kind->type().is(type)) return i;
  return none;
}

const Name* Draft::findName(size_t from, std::string_view text) const {
  for (const auto& name : names)
    if (name.text == text && isBelow(name.object, from)) return &name;
  return nullptr;
}

void Draft::bind() {
  partsOn_.resize(plan.objects.size());
  for (size_t i = 0; i < plan.parts.size(); ++i) partsOn_[plan.parts[i].object].push_back(i);
  for (const auto& name : names) bindName(name);
  for (const auto& mention : mentions) bindMention(mention);
  checkRequired();
}

// The nearest field of that name takes it: of the records around it, then of the components above.
void Draft::bindName(const Name& name) {
  for (size_t i = name.record; i != none; i = records[i].outer) {
    const auto& record = records[i];
    if (tryBind(name, record.part, record.way, *record.type, Plan::follow(record.way, plan.parts[record.part].model.get()))) return;
  }
  for (size_t object = name.part == none ? plan.objects[name.object].parent : name.object; object != none;
       object = plan.objects[object].parent)
    for (size_t i : partsOn_[object])
      if (i != name.part && tryBind(name, i, {}, plan.parts[i].kind->type(), plan.parts[i].model.get())) return;
}

bool Draft::tryBind(const Name& name, size_t part, const Plan::Way& way, const Type& type, void* record) {
  auto field = findField(type, record, name.text);
  if (!field) return false;
  bool isList = field.type->kind == Type::list && field.type->element().kind == Type::part;
  if (!isList && field.type->kind != Type::part) return false;
  link(part, into(way, field.place), *field.type, name.object, name.text, name.spot);
  return true;
}

void Draft::bindMention(const Mention& mention) {
  for (size_t object = plan.parts[mention.part].object; object != none; object = plan.objects[object].parent)
    if (const auto* name = findName(object, mention.text))
      return link(mention.part, mention.way, *mention.type, name->object, mention.text, mention.spot);
  fail(mention.spot, fmt::format("no part '{}'", mention.text));
}

void Draft::link(size_t part, const Plan::Way& way, const Type& type, size_t object, const Text& name, const Spot& spot) {
  auto* value = Plan::follow(way, plan.parts[part].model.get());
  bool isList = type.kind == Type::list;
  const auto& reference = isList ? type.element() : type;

  // An empty reference is all zeros: tried on one first, so that a list gets no gap.
  alignas(std::max_align_t) char trial[64] = {}, empty[64] = {};
  bool fits = reference.size <= sizeof(trial) && reference.bind(trial, plan.objects[object].model.get());
  reference.copy(trial, empty);
  if (!fits)
    return fail(spot, fmt::format("'{}' must be a {}", name, reference.element ? reference.element().name : "part of another type"));

  markFieldAround(part, way.front().place);
  if (isList) {
    reference.bind(type.append(value), plan.objects[object].model.get());
    plan.links.push_back({part, through(way, type, type.count(value) - 1), &reference, object});
    return;
  }
  // A template that holds another one may have a part of the same name; its own one counts.
  if (auto before = bound_.find(value); before != bound_.end()) {
    if (before->second.depth == spot.file->depth) return fail(spot, fmt::format("a second part '{}'", name));
    if (before->second.depth < spot.file->depth) return;
    plan.links[before->second.link].object = object;
    before->second.depth = spot.file->depth;
  } else {
    bound_[value] = {plan.links.size(), spot.file->depth};
    plan.links.push_back({part, way, &reference, object});
  }
  reference.bind(value, plan.objects[object].model.get());
}

bool Draft::isWritten(size_t part, size_t place) const {
  const auto& values = plan.parts[part].values;
  return std::any_of(values.begin(), values.end(), [&](const Plan::Value& value) { return value.place == place; });
}

void Draft::markWritten(size_t part, size_t place, const Type& type) {
  if (type.kind != Type::part && !isWritten(part, place)) plan.parts[part].values.push_back({place, &type, holdsRecords(type)});
}

// What holds a part must be copied before the part is bound.
void Draft::markFieldAround(size_t part, size_t place) {
  auto* model = plan.parts[part].model.get();
  eachField(plan.parts[part].kind->type(), static_cast<void*>(model), [&](const Field& field, void* owner) {
    auto start = static_cast<size_t>(static_cast<char*>(field.in(owner)) - reinterpret_cast<char*>(model));
    if (place >= start && place < start + field.type().size) markWritten(part, start, field.type());
  });
}

void Draft::checkRequired() {
  // What a record in a list has besides its parts keeps its default when the file doesn't say it.
  auto check = [&](const Type& type, size_t part, void* record, bool isRecord) {
    eachField(type, record, [&](const Field& field, void* owner) {
      if (!field.required) return;
      void* value = field.in(owner);
      const auto& kind = field.type();
      auto place = static_cast<size_t>(static_cast<char*>(value) - reinterpret_cast<char*>(plan.parts[part].model.get()));
      bool isThere = kind.kind == Type::part   ? bound_.contains(value)
                     : kind.kind == Type::list ? kind.count(value) > 0
                                               : isRecord || isWritten(part, place);
      if (!isThere) fail(spots[part], fmt::format("{} needs '{}'", type.name, field.name));
    });
  };
  for (size_t i = 0; i < plan.parts.size(); ++i) check(plan.parts[i].kind->type(), i, plan.parts[i].model.get(), false);
  for (const auto& record : records) check(*record.type, record.part, Plan::follow(record.way, plan.parts[record.part].model.get()), true);
}
}  // namespace draft
