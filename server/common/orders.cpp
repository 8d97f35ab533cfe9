#include "server/common/orders.h"

#include "engine/core/text.h"

namespace {
[[noreturn]] void refuse(const Text& why) { throw Refusal("bad_order", why); }

// Points at a saved value of any type. getType() returns the description of its type.
struct ValueRef {
  void* value;
  const Type& (*getType)();
};

// Follows a pointer or an std::optional to the value inside. If it is empty, first creates a value in it. Returns
// all other values as they are.
ValueRef heldValue(ValueRef owner) {
  const auto& type = owner.getType();
  if (type.kind != Type::maybe) return owner;

  void* held = type.get(owner.value);
  if (!held) held = type.fill(owner.value);
  return {.value = held, .getType = type.element};
}

// Returns the entry of a list whose index is written in `name`. Returns nothing if `owner` has no such entry.
std::optional<ValueRef> findEntry(ValueRef owner, const Text& name) {
  const auto& type = owner.getType();
  auto index = numberOf<size_t>(name);
  bool hasEntry = type.kind == Type::list && index && *index < type.count(owner.value);
  if (!hasEntry) return {};
  return ValueRef{.value = type.at(owner.value, *index), .getType = type.element};
}

// Returns the field `name` of a record. Returns nothing if `owner` has no such field.
std::optional<ValueRef> findField(ValueRef owner, const Text& name) {
  std::optional<ValueRef> found;
  eachField(owner.getType(), owner.value, [&](const Field& field, void* record) {
    if (field.name == name) found = {.value = field.in(record), .getType = field.type};
  });
  return found;
}

// Returns the field `name` of a record, or the entry of a list if `name` is a number.
ValueRef memberOf(ValueRef owner, const Text& name) {
  auto target = heldValue(owner);          // follows a pointer
  if (auto entry = findEntry(target, name)) return *entry;
  if (auto field = findField(target, name)) return *field;
  refuse("there is no field " + name);
}

// Returns the record that a feature has registered under this name by the macro STATE, for example "arena". If
// there is none, returns the field of Player with this name.
ValueRef findRecord(Player& player, const Text& name) {
  for (const auto& state : rules<StateKind>())
    if (state.name == name) return {.value = state.of(player), .getType = state.type};

  return memberOf({.value = &player, .getType = &typeOf<Player>}, name);
}

// Finds a value by its path. For example, `arena.streak` is in the record of a feature, and `main.gadgets.0.level`
// in a field of Player.
ValueRef findValue(Player& player, std::string_view path) {
  Text first(takePart(path, '.'));
  auto found = findRecord(player, first);
  while (!path.empty()) {
    Text name(takePart(path, '.'));
    found = memberOf(found, name);
  }
  return found;
}

// Sets a saved value. For a list or a record, `text` is JSON, such as `[{"id": 1}]`. For all other values it is
// plain text, also for numbers.
void setValue(ValueRef target, const Text& text) {
  auto kind = target.getType().kind;
  bool isJson = kind == Type::list || kind == Type::record || kind == Type::maybe;
  auto json = isJson ? "{\"value\":" + text + "}" : writeTable({{"value", text}});
  try {
    readData(json, target.value, typeWithOneField("value", target.getType), UnknownMembers::refused);
  } catch (const BadData& error) {
    refuse(error.what());
  }
}

// Returns the order with this name, or throws a Refusal.
const Order& findOrder(const Text& name) {
  Text knownNames;
  for (const auto& order : rules<Order>()) {
    if (order.name == name) return order;
    knownNames += " " + Text(order.name);
  }
  refuse("there is no order " + name + ", only" + knownNames);
}
}  // namespace

bool OrderWords::isOver() const { return trimmed(line_).empty(); }

Text OrderWords::next() {
  if (isOver()) refuse("a word is missing");

  line_ = trimmed(line_);
  return Text(takePart(line_, ' '));
}

Text OrderWords::rest() {
  Text words(trimmed(line_));
  line_ = {};
  return words;
}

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

// Calls the function that a feature has registered for this order. The order's first word is its name.
void carryOut(GameServer& server, std::string_view order) {
  OrderWords words(order);
  auto name = words.next();
  findOrder(name).carryOut(server, words);
  if (!words.isOver()) refuse(name + " has no use for " + words.rest());
}

// The test order `set PATH VALUE` changes any saved value.
// Examples: `set main.profile.ruby 0`, `set main.gadgets.0.level 9`, `set main.gloves [{"id": 1, "lvl": 3}]`
ORDER("set", GameServer& server, OrderWords& words) {
  auto target = findValue(server.player, words.next());
  setValue(target, words.rest());
}

// The test order `seed N` sets the seed of the player's random numbers.
ORDER("seed", GameServer& server, OrderWords& words) {
  auto seed = static_cast<uint64_t>(words.number());
  server.player.dice = Dice(seed);
}

// The test order `forget` ends the session, so that the client must log in again.
ORDER("forget", GameServer& server, OrderWords&) { server.session.clear(); }
