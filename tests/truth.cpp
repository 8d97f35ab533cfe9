/*
 * Turns two copies of the player's state into sets of text lines, one from the client's memory and
 * one from a new answer to "/main", and reports each line that only one set has. Most values come
 * from walking the JSON of a copy; addLists asks the objects themselves for the lists that this
 * walk skips. Both copies go through the same functions, so a difference in the lines is a
 * difference in the state. A second check compares the text of the resource counters with what the
 * client's state says is owned.
 */
#include "tests/truth.h"

#include <fmt/format.h>

#include <algorithm>
#include <boost/json.hpp>
#include <set>

#include "engine/draw/label.h"
#include "game/awards/award_screen.h"
#include "game/core/extensions.h"
#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/resources/counter_offset.h"
#include "game/ui/resources/resource_bar.h"

namespace {
namespace json = boost::json;
using Lines = std::set<Text>;

// Times that run, what grows with them, and what midnight begins anew.
const std::set<std::string_view> running{"server_time", "now_stamp",   "ads_exp",       "tower_exp",
                                         "exp_stamp",   "exp",         "exp_day",       "expire",
                                         "emblem_exp",  "build_exp",   "exp_time",      "path_exp",
                                         "energy",      "duel",        "tower_weekday", "name_chg_stamp",
                                         "amount",      "ruby_amount", "day",           "booster_discount_keyword"};
// What the server tells only once, or decides anew for each "/main": news, red dots, offers, visits.
const std::set<std::string_view> news{
    "server_announce",     "top_wins",    "duel_finished", "last_arena_season",     "duel_season_finished",
    "indicators",          "quests_open", "offers",        "event_offers",          "offers_buy",
    "time_activities_new", "event_pass",  "guide_ids",     "top_tokens_week_place", "my_top_place"};
// What the client learns when it is back from the ring.
const std::set<std::string_view> fought{"play_count", "win_cnt", "win_coins"};
// Texts of which the client keeps a list that goes on; the list counts, see addLists.
const std::set<std::string_view> listed{"tal_data",
                                        "skins",
                                        "tower_perks",
                                        "path_collected_adept",
                                        "path_collected_master",
                                        "free_col_id",
                                        "advanced_col_ids",
                                        "luxury_col_ids",
                                        "collected",
                                        "rooms"};

// Names an entry by its own key, so that two lists with the same entries in another order give the
// same lines. An empty string doesn't count as a key: {"id": "", "keyword": "paint"} gives
// "paint", with the quotes.
Text keyOf(const json::value& entry, size_t index) {
  if (const auto* object = entry.if_object())
    for (const char* name : {"id", "glo_id", "keyword"})
      if (const auto* key = object->if_contains(name); key && !(key->is_string() && key->as_string().empty()))
        return json::serialize(*key);
  // Entries without a key are compared by position, so here the order does matter.
  return std::to_string(index);
}

// What is 0, false or empty may as well be missing; so may an entry that has nothing but a name.
void addValues(Lines& lines, const Text& path, const json::value& value) {
  if (const auto* object = value.if_object()) {
    // The names are skipped at every depth, with everything below them. A new name in one of these
    // sets therefore hides each member called so, in whatever object it is.
    for (const auto& [name, member] : *object)
      if (!running.contains(name) && !news.contains(name) && !listed.contains(name) &&
          !(MainController::IsBattle && fought.contains(name)))
        addValues(lines, path + (path.empty() ? "" : ".") + Text(name), member);
  } else if (const auto* array = value.if_array()) {
    for (size_t i = 0; i < array->size(); ++i) {
      // The entry gets its own set first, because only the number of its lines tells whether it is
      // kept.
      Lines entry;
      addValues(entry, path + "[" + keyOf((*array)[i], i) + "]", (*array)[i]);
      // {"id": 5, "level": 0} leaves just the line for its id and is dropped; with level 2 it has
      // two lines and stays. Plain numbers and texts have one line at most and are kept.
      if (entry.size() > 1 || !(*array)[i].is_object()) lines.merge(entry);
    }
  } else if (value.is_double()) {
    // Rounding hides tiny differences in calculation: 0.1234 and 0.1233 both become 0.123.
    if (value.as_double() != 0) lines.insert(fmt::format("{} = {:.3f}", path, value.as_double()));
  } else if (auto text = json::serialize(value); text != "0" && text != "false" && text != "\"\"" && text != "null") {
    lines.insert(path + " = " + text);
  }
}

// Covers the names in `listed`, which addValues passes over. Whoever adds a name there must add
// its content here, or it is no longer compared.
void addLists(Lines& lines, const MainPack& main) {
  auto add = [&](const Text& what, const auto& entry) { lines.insert(fmt::format("{}: {}", what, entry)); };
  for (const auto& talent : main.TalentData.talentItems)
    if (talent->level) add("talent", fmt::format("{} of level {} {}", talent->id, talent->level, talent->type));
  for (const auto& skin : main.Skins()) add("skin", skin);
  for (const auto& [perk, value] : main.TowerPerks) add("tower perk", fmt::format("{} {:.3f}", nameOf(perk), value));
  for (int level = 1; level <= main.tower_data->path_level; ++level) {
    if (main.tower_data->PathCollectedAdept.has(level)) add("stairs, adept", level);
    if (main.tower_data->PathCollectedMaster.has(level)) add("stairs, master", level);
  }
  for (auto way : {BattlePassType::free, BattlePassType::advanced, BattlePassType::luxury})
    for (int level = 1; level <= main.battlepass->level; ++level)
      if (main.battlepass->IsCollected(way, level)) add("pass, " + nameOf(way), level);
  for (int day = 1; day <= main.advent->day; ++day)
    if (main.advent->IsCollected(day)) add("calendar", day);
  // Without a clan each room counts as level 0, which leaves no line.
  for (auto room : valuesOf<ClanBuildType>())
    if (auto level = main.HasClan() ? main.clan->GetRoomIndex(room) : 0)
      add("room", fmt::format("{} {}", nameOf(room), level));
  // The member "energy" is in `running`, so only this amount is compared, and not during a battle.
  if (!MainController::IsBattle) add("energy", main.GetResource(ResourceType::energy));
}

Lines linesOf(const MainPack& main) {
  Lines lines;
  addValues(lines, "", json::parse(writeJson(main)));
  addLists(lines, main);
  return lines;
}

// As the client would read it now; the server goes on as if it hadn't been asked.
Ptr<MainPack> freshMain(GameServer& server) {
  Text answer;
  try {
    // `answer` is filled before the throw, so it outlives the refused change.
    server.change([&] {
      answer = Endpoint::find("/main")->answer(server, {});
      throw Refusal("only asked");
    });
  } catch (const Refusal&) {
  }
  auto fresh = readAnswer<MainPack>(answer);
  // These calls must come before linesOf(), which questions the same parts through their methods.
  fresh->Init();
  fresh->clan->Init(false);
  fresh->advent->Init();
  fresh->tower_data->Init();
  fresh->battlepass->Init();
  if (fresh->energy) fresh->energy->InitTimer();
  return fresh;
}
}  // namespace

List<Text> untrueState(GameServer& server) {
  List<Text> differences;
  auto client = linesOf(*MainServerData::Own()), fresh = linesOf(*freshMain(server));
  // A changed value gives two lines, one from each loop: "only the client says a = 5" and "only
  // the server says a = 7".
  for (const auto& line : client)
    if (!fresh.contains(line)) differences.push_back("only the client says " + line);
  for (const auto& line : fresh)
    if (!client.contains(line)) differences.push_back("only the server says " + line);
  return differences;
}

List<Text> untrueCounters() {
  const auto& bar = ResourceBar::Instance;
  auto top = PopupManager::GetLastPopup();
  // An empty result can thus also mean that nothing was checked. The bar is tested first because
  // the last condition uses it.
  if (!bar || (top && top->get<AwardScreen>()) || !bar->object().find("boxPoolFly")->children().empty()) return {};
  const auto& main = *MainServerData::Own();
  List<Text> wrong;
  for (const auto& counter : bar->object().all<ResourceCounter>()) {
    auto type = counter->ResourceType();
    // Both sides are compared as formatted text, so amounts that the format writes alike count as
    // equal.
    auto owned = BigDigitFormat::Get(main.GetResource(type)), shown = counter->object().first<Label>()->text();
    // The energy counter also shows the limit, after a slash.
    if (type == ResourceType::energy) owned += "/" + BigDigitFormat::Get(main.energy->Limit());
    if (shown != owned)
      wrong.push_back(fmt::format("he has {} {}, and the counter says {}", owned, nameOf(type), shown));
  }
  return wrong;
}
