#include "server/common/orders.h"

#include "engine/core/text.h"

namespace {
[[noreturn]] void refuse(const Text& why) { throw Refusal("bad_order", why); }

// A value somewhere in the player.
struct Place {
  void* value;
  const Type& (*type)();
};

Place below(Place place, const Text& name) {
  if (const auto& type = place.type(); type.kind == Type::maybe) {
    auto* held = type.get(place.value);
    place = {held ? held : type.fill(place.value), type.element};
  }
  const auto& type = place.type();
  if (auto index = numberOf<size_t>(name); index && type.kind == Type::list && *index < type.count(place.value))
    return {type.at(place.value, *index), type.element};
  std::optional<Place> found;
  eachField(type, place.value, [&](const Field& field, void* owner) {
    if (field.name == name) found = {field.in(owner), field.type};
  });
  if (!found) refuse("there is no field " + name);
  return *found;
}

Place placeOf(Player& player, std::string_view path) {
  Text first(takePart(path, '.'));
  auto kind = std::find_if(rules<StateKind>().begin(), rules<StateKind>().end(),
                           [&](const auto& each) { return each.name == first; });
  auto place =
      kind == rules<StateKind>().end() ? below({&player, &typeOf<Player>}, first) : Place{kind->of(player), kind->type};
  while (!path.empty()) place = below(place, Text(takePart(path, '.')));
  return place;
}

// Lists and records are written as JSON, all else as it reads.
void write(Place place, const Text& value) {
  auto kind = place.type().kind;
  bool isJson = kind == Type::list || kind == Type::record || kind == Type::maybe;
  auto json = isJson ? "{\"value\":" + value + "}" : writeTable({{"value", value}});
  try {
    readData(json, place.value, memberOnly("value", place.type), UnknownMembers::refused);
  } catch (const BadData& error) {
    refuse(error.what());
  }
}
}  // namespace

bool OrderWords::isOver() const { return trimmed(line_).empty(); }

Text OrderWords::next() {
  if (isOver()) refuse("a word is missing");
  line_ = trimmed(line_);
  return Text(takePart(line_, ' '));
}

Text OrderWords::rest() { return Text(trimmed(std::exchange(line_, {}))); }

int64_t OrderWords::number() {
  auto word = next();
  auto number = numberOf<int32_t>(word);
  if (!number) refuse(word + " is no number");
  return *number;
}

int OrderWords::choice(const EnumTable& table) {
  auto word = next();
  if (const auto* entry = table.find(word)) return entry->value;
  Text choices;
  for (const auto& entry : table.entries()) choices += " " + entry.name;
  refuse(word + " is none of" + choices);
}

void carryOut(GameServer& server, std::string_view order) {
  OrderWords words(order);
  auto name = words.next();
  Text known;
  for (const auto& each : rules<Order>()) {
    known += " " + Text(each.name);
    if (each.name != name) continue;
    each.carryOut(server, words);
    if (!words.isOver()) refuse(name + " has no use for " + words.rest());
    return;
  }
  refuse("there is no order " + name + ", only" + known);
}

// set PATH VALUE: `set main.profile.ruby 0`, `set main.gadgets.0.level 9`, `set main.gloves [{"id": 1, "lvl": 3}]`
ORDER("set") {
  auto place = placeOf(server.player, words.next());
  write(place, words.rest());
}

ORDER("seed") { server.player.dice = Dice(static_cast<uint64_t>(words.number())); }

// The session is over.
ORDER("forget") { server.session.clear(); }
