#include "tests/state_check.h"

#include <fmt/format.h>

#include <algorithm>
#include <boost/json.hpp>
#include <set>

#include "engine/draw/label.h"
#include "game/awards/award_screen.h"
#include "game/core/big_digit_format.h"
#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/resources/counter_offset.h"
#include "game/ui/resources/resource_bar.h"

namespace {
namespace json = boost::json;
using Lines = std::set<Text>;

// Members that change by themselves: clocks, resources that grow with time, and values that are reset at midnight.
const std::set<std::string_view> changingMembers{
    "server_time", "now_stamp",   "ads_exp",       "tower_exp",
    "exp_stamp",   "exp",         "exp_day",       "expire",
    "emblem_exp",  "build_exp",   "exp_time",      "path_exp",
    "energy",      "duel",        "tower_weekday", "name_chg_stamp",
    "amount",      "ruby_amount", "day",           "booster_discount_keyword"};
// Members that the server sends only once, or that it chooses again for each answer to "/main": news, red dots, offers.
const std::set<std::string_view> newsMembers{
    "server_announce",     "top_wins",    "duel_finished", "last_arena_season",     "duel_season_finished",
    "indicators",          "quests_open", "offers",        "event_offers",          "offers_buy",
    "time_activities_new", "event_pass",  "guide_ids",     "top_tokens_week_place", "my_top_place"};
// Members that the client gets only after a battle.
const std::set<std::string_view> battleMembers{"play_count", "win_cnt", "win_coins"};
// When the client loads its state, it makes lists from these texts. Later, it changes only the lists. So the
// texts aren't compared, but addLists() adds the lists to the comparison.
const std::set<std::string_view> textsOfLists{"tal_data",
                                              "skins",
                                              "tower_perks",
                                              "path_collected_adept",
                                              "path_collected_master",
                                              "free_col_id",
                                              "advanced_col_ids",
                                              "luxury_col_ids",
                                              "collected",
                                              "rooms"};

bool isCompared(std::string_view member) {
  if (MainController::IsBattle && battleMembers.contains(member)) return false;
  return !changingMembers.contains(member) && !newsMembers.contains(member) && !textsOfLists.contains(member);
}

// Returns a name for an entry of an array: its id or keyword, or its index if it has neither. The client and the server
// may have the entries in a different order, so an id is better than an index.
Text keyOf(const json::value& entry, size_t index) {
  const auto* object = entry.if_object();
  if (!object) return std::to_string(index);

  for (const char* name : {"id", "glo_id", "keyword"}) {
    const auto* key = object->if_contains(name);
    if (!key) continue;

    bool isEmpty = key->is_string() && key->as_string().empty();
    if (!isEmpty) return json::serialize(*key);
  }
  return std::to_string(index);
}

void addValues(Lines& lines, const Text& path, const json::value& value);

void addMembers(Lines& lines, const Text& path, const json::object& object) {
  Text prefix = path.empty() ? "" : path + ".";
  for (const auto& [name, member] : object)
    if (isCompared(name)) addValues(lines, prefix + Text(name), member);
}

void addEntries(Lines& lines, const Text& path, const json::array& array) {
  for (size_t i = 0; i < array.size(); ++i) {
    Lines entryLines;
    addValues(entryLines, path + "[" + keyOf(array[i], i) + "]", array[i]);

    // Leave out objects that have only an id, such as a booster that the player doesn't have. Only the client
    // lists them.
    bool hasOnlyId = array[i].is_object() && entryLines.size() <= 1;
    if (!hasOnlyId) lines.merge(entryLines);
  }
}

// Adds a line such as "profile.level = 12" for each value. Leaves out values that are 0, false or empty.
void addValues(Lines& lines, const Text& path, const json::value& value) {
  if (const auto* object = value.if_object()) {
    addMembers(lines, path, *object);
    return;
  }
  if (const auto* array = value.if_array()) {
    addEntries(lines, path, *array);
    return;
  }
  if (value.is_double()) {
    if (value.as_double() != 0) lines.insert(fmt::format("{} = {:.3f}", path, value.as_double()));
    return;
  }

  auto text = json::serialize(value);
  bool isEmpty = text == "0" || text == "false" || text == "\"\"" || text == "null";
  if (!isEmpty) lines.insert(path + " = " + text);
}

// Adds a line such as "skin: diver".
void add(Lines& lines, const Text& what, const auto& entry) { lines.insert(fmt::format("{}: {}", what, entry)); }

// Adds a line for each reward that the player has collected.
void addCollected(Lines& lines, const MainPack& main) {
  for (int level = 1; level <= main.tower_data->path_level; ++level) {
    if (main.tower_data->PathCollectedAdept.has(level)) add(lines, "tower path, adept", level);
    if (main.tower_data->PathCollectedMaster.has(level)) add(lines, "tower path, master", level);
  }

  for (auto type : {BattlePassType::free, BattlePassType::advanced, BattlePassType::luxury})
    for (int level = 1; level <= main.battlepass->level; ++level)
      if (main.battlepass->IsCollected(type, level)) add(lines, "pass, " + nameOf(type), level);

  for (int day = 1; day <= main.advent->day; ++day)
    if (main.advent->IsCollected(day)) add(lines, "calendar", day);
}

void addClanRooms(Lines& lines, const MainPack& main) {
  if (!main.HasClan()) return;

  for (auto room : valuesOf<ClanBuildType>()) {
    int level = main.clan->GetRoomIndex(room);
    if (level != 0) add(lines, "room", fmt::format("{} {}", nameOf(room), level));
  }
}

// Adds a line for each talent, skin, tower perk, collected reward and clan room. The client keeps these in lists,
// which must be compared with the server's.
void addLists(Lines& lines, const MainPack& main) {
  for (const auto& talent : main.TalentData.talentItems) {
    bool isLearned = talent->level != 0;
    if (isLearned) add(lines, "talent", fmt::format("{} of level {} {}", talent->id, talent->level, talent->type));
  }
  for (const auto& skin : main.Skins()) add(lines, "skin", skin);
  for (const auto& [perk, value] : main.TowerPerks)
    add(lines, "tower perk", fmt::format("{} {:.3f}", nameOf(perk), value));

  addCollected(lines, main);
  addClanRooms(lines, main);
}

// Returns a line for each value of the player's state. differencesFromServer() compares the client's lines with
// the server's.
Lines linesOf(const MainPack& main) {
  Lines lines;
  addValues(lines, "", json::parse(writeJson(main)));
  addLists(lines, main);

  // The server takes the energy for a battle at its start. The client gets the new amount only after the battle.
  if (!MainController::IsBattle) add(lines, "energy", main.GetResource(ResourceType::energy));
  return lines;
}

// Returns the server's answer to "/main", but leaves the server as it was. Usually this answer changes the
// player's state there: for example, it marks news as sent.
Text answerOfMain(GameServer& server) {
  Text answer;
  try {
    server.change([&] {
      answer = Endpoint::find("/main")->answer(server, {});
      throw Refusal("only asked");  // so that change() undoes all changes
    });
  } catch (const Refusal&) {
  }
  return answer;
}

// Returns the state that the client would have if it loaded "/main" now.
Ptr<MainPack> loadMainAnew(GameServer& server) {
  Text answer = answerOfMain(server);
  auto fresh = readAnswer<MainPack>(answer);
  fresh->Init();
  fresh->clan->Init(/*isMy=*/false);  // isMy makes no difference here, because it isn't compared
  fresh->advent->Init();
  fresh->tower_data->Init();
  fresh->battlepass->Init();
  if (fresh->energy) fresh->energy->InitTimer();
  return fresh;
}
}  // namespace

List<Text> differencesFromServer(GameServer& server) {
  auto clientLines = linesOf(*MainServerData::Own());
  auto serverLines = linesOf(*loadMainAnew(server));

  List<Text> differences;
  for (const auto& line : clientLines)
    if (!serverLines.contains(line)) differences.push_back("only the client says " + line);
  for (const auto& line : serverLines)
    if (!clientLines.contains(line)) differences.push_back("only the server says " + line);
  return differences;
}

List<Text> wrongCounters() {
  const auto& bar = ResourceBar::Instance();
  if (!bar) return {};

  // The counters don't include prizes that are still shown, or that still fly to their counter. So the counters
  // aren't checked then.
  auto top = PopupManager::GetLastPopup();
  bool showsAwards = top && top->get<AwardScreen>();
  if (showsAwards) return {};
  bool isPrizeFlying = !bar->object().find("boxPoolFly")->children().empty();
  if (isPrizeFlying) return {};

  const auto& main = *MainServerData::Own();
  List<Text> wrong;
  for (const auto& counter : bar->object().all<ResourceCounter>()) {
    auto type = counter->ResourceType();
    auto owned = BigDigitFormat::Get(main.GetResource(type));
    if (type == ResourceType::energy) owned += "/" + BigDigitFormat::Get(main.energy->Limit());

    Text shown = counter->object().first<Label>()->text();
    if (shown != owned)
      wrong.push_back(fmt::format("the player has {} {}, and the counter says {}", owned, nameOf(type), shown));
  }
  return wrong;
}
