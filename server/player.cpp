#include "server/player.h"

#include <mutex>

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "server/common.h"
#include "server/hero.h"

DESCRIBE(GivenAnswer);
DESCRIBE(Player);

namespace {
constexpr size_t answerBytesKept = 64 << 10;               // not more, because each request writes the whole save
constexpr uint64_t firstCoins = 100, firstRubies = 50;

bool isNullPointer(const Type& type, const void* value) { return type.kind == Type::maybe && !type.get(value); }

// Replaces the null pointers in the player's data by new records, because the rules use these pointers without a
// check. Only the fields in the list `mayBeNull` stay null.
void fillNullPointers(Player& player) {
  static constexpr std::string_view mayBeNull[] = {"campaign_data", "premium", "last_arena_season", "server_announce",
                                                   "duel_season_finished"};
  eachField(typeOf<MainPack>(), &player.main, [](const Field& field, void* owner) {
    bool isNeeded = std::ranges::find(mayBeNull, field.name) == std::end(mayBeNull);
    if (isNeeded && isNullPointer(field.type(), field.in(owner))) field.type().fill(field.in(owner));
  });
}

// Reads one part of a save. A value of a wrong type is left out, and keeps its default.
void readPart(std::string_view json, void* record, const Type& type) {
  try {
    readData(json, record, type);
  } catch (const BadData& error) {
    // readData() has stopped at the first wrong value. So read everything again with readAnswer(), which leaves out
    // such values. In spite of its name, it reads any JSON, and fails only if the text isn't JSON.
    bool isJson = readAnswer(json, record, type);
    if (!isJson) throw;
    logError(fmt::format("Damaged values in the saved game begin anew. The first is in {}.", error.what()));
  }
}

void logEmptyEntry(const Type& pointer) {
  const auto& pointedTo = pointer.element();
  logError(fmt::format("The saved game has an empty {} in a list. It is left out.", pointedTo.name));
}

// Removes an entry of a list: copies each later entry to the place before it, and drops the last one.
void removeEntry(const Type& listType, void* list, size_t index) {
  const auto& entryType = listType.element();
  for (size_t next = index + 1; next < listType.count(list); ++next)
    entryType.copy(listType.at(list, next - 1), listType.at(list, next));
  listType.dropLast(list);
}

void removeEmptyEntries(const Type& type, void* value);  // is defined below

// Removes the null pointers from a list, and from all lists inside its entries.
void removeEmptyEntriesOfList(const Type& listType, void* list) {
  const auto& entryType = listType.element();
  for (size_t i = listType.count(list); i-- > 0;) {
    void* entry = listType.at(list, i);
    if (isNullPointer(entryType, entry)) {
      logEmptyEntry(entryType);
      removeEntry(listType, list, i);
    } else {
      removeEmptyEntries(entryType, entry);
    }
  }
}

// Removes the null pointers from all lists in a value, however deep they are inside. Only a damaged save has such
// pointers, and the rules would crash on them. `type` describes the value.
void removeEmptyEntries(const Type& type, void* value) {
  if (type.kind == Type::list) removeEmptyEntriesOfList(type, value);

  if (type.kind == Type::maybe) {
    void* held = type.get(value);  // null if the pointer is empty
    if (held) removeEmptyEntries(type.element(), held);
  }

  if (type.kind == Type::record)
    eachField(type, value, [](const Field& field, void* owner) { removeEmptyEntries(field.type(), field.in(owner)); });
}
}  // namespace

const Text* Player::answerTo(const Text& key) const {
  auto known = std::ranges::find(answers, key, &GivenAnswer::key);
  return known == answers.end() ? nullptr : &known->text;
}

// Keeps the answer, because the client repeats the request if the answer doesn't arrive. Deletes the oldest
// answers if all together are too long.
void Player::rememberAnswer(const Text& key, const Text& text) {
  if (key.empty()) return;  // the client doesn't repeat such a request

  answers.push_back({key, text});
  size_t bytes = 0;
  for (const auto& answer : answers) bytes += answer.text.size();

  // The newest answer stays even if it is longer than the limit.
  while (bytes > answerBytesKept && answers.size() > 1) {
    bytes -= answers.front().text.size();
    answers.erase(answers.begin());
  }
}

Player newPlayer() {
  Player player;
  fillNullPointers(player);

  auto& profile = *player.main.profile;
  profile.id = "1000001";
  profile.id_enc = "KITE-1";
  profile.nick = "Brave Hero";
  profile.level = 1;
  profile.health_level = "1";
  profile.damage_level = "1";
  profile.es_helmet_vis = 1;
  profile.es_armor_vis = 1;
  profile.es_boots_vis = 1;
  profile.banner_vis = 1;
  profile.coins = firstCoins;
  profile.ruby = firstRubies;
  profile.skin = "male";
  profile.gloves_id = "0";

  player.main.skins = "male,female";
  player.main.boosters.push_back(make<Booster>(nameOf(BoosterType::hammer), 1));  // the guide explains hammers
  player.main.energy->limit = global().energy_limit();
  player.main.energy->count = static_cast<float>(global().energy_count());
  updateHero(profile);
  return player;
}

// Returns the features that have a record of their own in the save, such as the arena.
static const List<StateKind>& savedFeatures() { return rules<StateKind>(); }

Text writeSave(const Player& player) {
  auto json = writeJson(player);
  json.pop_back();  // the closing brace
  for (const auto& feature : savedFeatures())
    json += fmt::format(",\"{}\":{}", feature.name, writeJson(feature.of(player), feature.type()));
  return json + "}";
}

// Reads what a feature has saved, for example under the name "arena". Player has no field with this name. So the
// save is read once more, as if "arena" were its only field.
static void readFeature(std::string_view json, const StateKind& feature, Player& player) {
  void* record = feature.of(player);
  readPart(json, record, typeWithOneField(feature.name, feature.type));
  removeEmptyEntries(feature.type(), record);
}

// A damaged save can have null pointers, on which the rules would crash.
static void repairNullPointers(Player& player) {
  removeEmptyEntries(typeOf<Player>(), &player);
  fillNullPointers(player);
}

// The save is one JSON object. It has the fields of Player, and for each feature a further field with the
// feature's record, such as "arena".
Player readSave(std::string_view json) {
  Player player;
  readPart(json, &player, typeOf<Player>());
  repairNullPointers(player);
  if (player.main.profile->id.empty() || player.level() < 1) throw BadData("there is no player in it");

  for (const auto& feature : savedFeatures()) readFeature(json, feature, player);
  return player;
}

// Each type is created only once and never deleted, because other code compares types by their addresses.
const Type& typeWithOneField(const Text& name, const Type& (*type)()) {
  static std::mutex guard;
  static Map<std::pair<Text, const Type*>, Type> made;
  std::lock_guard lock(guard);

  Type record{.kind = Type::record, .fields = {{.name = name, .offset = 0, .type = type}}};
  return made.try_emplace({name, &type()}, record).first->second;
}
