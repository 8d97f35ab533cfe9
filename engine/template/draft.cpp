#include "engine/template/draft.h"

namespace draft {
Found findField(const Type& type, void* record, std::string_view name) {
  Found found;
  eachField(type, record, [&](const Field& field, void* owner) {
    if (field.name == name)
      found = {static_cast<size_t>(static_cast<char*>(field.in(owner)) - static_cast<char*>(record)), &field.type()};
  });
  return found;
}

Target into(Target record, const Found& field) {
  auto& way = record.way;
  if (!way.empty() && !way.back().through) way.back().place += field.place;
  else way.push_back({field.place});
  record.type = field.type;
  return record;
}

Target through(Target holder, size_t index) {
  auto& way = holder.way;
  if (way.back().through) way.push_back({0});
  way.back().through = holder.type;
  way.back().index = index;
  holder.type = &holder.type->element();
  return holder;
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
  for (size_t i = name.record; i != none; i = records[i].outer)
    if (tryBind(name, records[i].target)) return;
  for (size_t object = name.part == none ? plan.objects[name.object].parent : name.object; object != none;
       object = plan.objects[object].parent)
    for (size_t i : partsOn_[object])
      if (i != name.part && tryBind(name, whole(i))) return;
}

bool Draft::tryBind(const Name& name, const Target& record) {
  auto field = findField(*record.type, valueOf(record), name.text);
  if (!field) return false;
  bool isList = field.type->kind == Type::list && field.type->element().kind == Type::part;
  if (!isList && field.type->kind != Type::part) return false;
  link(into(record, field), name.object, name.text, name.spot);
  return true;
}

void Draft::bindMention(const Mention& mention) {
  for (size_t object = plan.parts[mention.target.part].object; object != none; object = plan.objects[object].parent)
    if (const auto* name = findName(object, mention.text))
      return link(mention.target, name->object, mention.text, mention.spot);
  fail(mention.spot, fmt::format("no part '{}'", mention.text));
}

void Draft::link(const Target& target, size_t object, const Text& name, const Spot& spot) {
  const auto& type = *target.type;
  auto* value = valueOf(target);
  bool isList = type.kind == Type::list;
  const auto& reference = isList ? type.element() : type;

  // An empty reference is all zeros: tried on one first, so that a list gets no gap.
  alignas(std::max_align_t) char trial[64] = {}, empty[64] = {};
  bool fits = reference.size <= sizeof(trial) && reference.bind(trial, plan.objects[object].model.get());
  reference.copy(trial, empty);
  if (!fits)
    return fail(spot, fmt::format("'{}' must be a {}", name,
                                  reference.element ? reference.element().name : "part of another type"));

  markFieldAround(target.part, target.way.front().place);
  if (isList) {
    reference.bind(type.append(value), plan.objects[object].model.get());
    plan.links.push_back({through(target, type.count(value) - 1), object});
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
    plan.links.push_back({target, object});
  }
  reference.bind(value, plan.objects[object].model.get());
}

bool Draft::isWritten(size_t part, size_t place) const {
  const auto& values = plan.parts[part].values;
  return std::any_of(values.begin(), values.end(), [&](const Plan::Value& value) { return value.place == place; });
}

void Draft::markWritten(size_t part, size_t place, const Type& type) {
  if (type.kind != Type::part && !isWritten(part, place))
    plan.parts[part].values.push_back({place, &type, holdsRecords(type)});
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
  auto check = [&](const Target& target, bool isRecord) {
    size_t part = target.part;
    eachField(*target.type, valueOf(target), [&](const Field& field, void* owner) {
      if (!field.required) return;
      void* value = field.in(owner);
      const auto& kind = field.type();
      auto place =
          static_cast<size_t>(static_cast<char*>(value) - reinterpret_cast<char*>(plan.parts[part].model.get()));
      bool isThere = kind.kind == Type::part   ? bound_.contains(value)
                     : kind.kind == Type::list ? kind.count(value) > 0
                                               : isRecord || isWritten(part, place);
      if (!isThere) fail(spots[part], fmt::format("{} needs '{}'", target.type->name, field.name));
    });
  };
  for (size_t i = 0; i < plan.parts.size(); ++i) check(whole(i), false);
  for (const auto& record : records) check(record.target, true);
}
}  // namespace draft
