// Players as orders make them: one who has just arrived, the usual one of a level, and one with something of
// everything.
#include "server/common.h"
#include "server/hero.h"
#include "server/items.h"
#include "server/map/mines.h"
#include "server/progress/guide.h"
#include "server/typical_hero.h"

namespace {
constexpr int level = 30;
constexpr int takenWindmills = 3;

// What he is and has reached, as far as it doesn't follow from the game's own numbers.
constexpr const char* reached = R"({
  "profile": {
    "nick": "Saltwhistle", "nick_chg_cnt": 1, "level": 30, "health_level": "22", "damage_level": "21",
    "coins": 18450, "ruby": 640, "resources_cnt": 17, "airstrikes": 3, "tal_pcs": 6, "legendary_parts": 7,
    "gadget_tokens": 210, "gadget_tokens_gold": 14, "equipment_tokens": 185, "equipment_tokens_gold": 11, "jewelry_tokens": 75,
    "trophies": 40, "event_tickets": 8, "gloves_resource": 13, "gold_parts": 6, "hunt_tokens": 15, "free_spins": 1,
    "es_helmet_level": "12", "es_armor_level": "14", "es_boots_level": "9",
    "gs_fire_level": "15", "gs_ice_level": "12", "gs_poison_level": "10", "gs_electro_level": "8", "gs_beast_level": "5",
    "js_ring_1_level": 4, "js_ring_2_level": 2, "js_bracelet_1_level": 1,
    "gloves_id": "1", "banner_id": 1, "league": 4, "rating": 640
  },
  "premium": {"expire": 216000}, "energy": {"count": 30},
  "tal_data": "5:2:,7:3:,1:1:,14:2:armor,50:2:,54:1:",
  "ach_info": {"rank": 3, "stars": 10, "claim_coins": 1280, "claim_tal_pts": 1},
  "boosters": [
    {"keyword": "hammer", "count": 6}, {"keyword": "aidkit", "count": 3}, {"keyword": "vortex", "count": 2}, {"keyword": "paint", "count": 2},
    {"keyword": "shield", "count": 4}, {"keyword": "rage", "count": 1}, {"keyword": "battery", "count": 1}, {"keyword": "clock", "count": 1}
  ],
  "gloves": [{"id": 1, "lvl": 2}, {"id": 6, "lvl": 1}, {"id": 7, "lvl": 1}, {"id": 10, "lvl": 1}, {"id": 11, "lvl": 1}],
  "banners": [{"id": 1, "lvl": 2}, {"id": 2, "lvl": 1}, {"id": 4, "lvl": 1}],
  "artifacts": [{"id": 2, "lvl": 2, "val": 11}, {"id": 4, "lvl": 1, "val": 6}, {"id": 7, "lvl": 1, "val": 15}, {"id": 9, "lvl": 3, "val": 20}],
  "skins": "male,female,puffin,keeper",
  "JewelryBox": {"free_open": 1},
  "arena_tickets": 7,
  "tower_data": {
    "tower_levels": {"t1": 7, "t2": 6, "t3": 6, "t4": 5, "t5": 4, "t6": 3},
    "tower_amps": {
      "t1": {"lvl": 4, "progress": 3}, "t2": {"lvl": 3, "progress": 8}, "t3": {"lvl": 3, "progress": 1},
      "t4": {"lvl": 2, "progress": 6}, "t5": {"lvl": 2, "progress": 0}, "t6": {"lvl": 1, "progress": 5}
    },
    "tower_amp_vals": {"t1": 4, "t2": 3, "t3": 3, "t4": 2, "t5": 2, "t6": 1},
    "tower_keys": 4, "box_free_open": 1
  },
  "tower_perks": [{"keyword": "health", "value": 4}, {"keyword": "crit_chance", "value": 2}, {"keyword": "win_coins", "value": 3}],
  "clan": {
    "id": "501", "id_base": "CREW-501", "name": "KNOT AGAIN", "descr": "We tie things up. Tea at dusk, duels at noon.",
    "level": 2, "emblem": "2,5,1,#3398d6,#124772", "emblem_exp": 345600, "users": 17, "users_max": 24, "type": "public", "min_level": 18, "priv_lvl": 1,
    "clan_tokens": 320, "clan_tokens_all": 1450, "prestige_marks": 12, "rating": 60, "victories": 4,
    "rooms": "fort_2,barracks_1,lab_1,gym_1", "build_key": "gym_2", "build_exp": 32400
  },
  "collection": [{"keyword": "kraken", "keys": ["ring1", "bracelet2", "necklace"]}],
  "duel_seasons": [{"season_id": 2, "date": "2026-12-21", "place": 14, "cln_id": "501", "cln_name": "KNOT AGAIN"}]
})";

// What he has done of the season, the tower path and the calendar that are on.
constexpr const char* lately = R"({
  "battlepass": {"level": 9, "win_cnt": 0, "advanced_buy": 1, "free_col_id": "1,2,3,4,5,6,7", "advanced_col_ids": "1,2,3,4,5"},
  "tower_data": {"path_level": 3, "path_battle_cnt": 1, "path_collected_adept": "1,2"}
})";

// How well he was lucky, in turns. Kinds that don't come in a rarity weren't in that chest.
constexpr RarityType luck[] = {RarityType::common,    RarityType::rare, RarityType::common, RarityType::common,
                               RarityType::legendary, RarityType::rare, RarityType::common};

// A piece of nearly every kind that he can have found by now. He hasn't looked at the last two yet.
List<Ptr<ItemData>> collect(Player& player, AwardType family, const List<ItemKind>& kinds) {
  List<Ptr<ItemData>> items;
  for (int chest = 0; const auto& kind : kinds) {
    auto rarity = luck[chest++ % std::ssize(luck)];
    if (kind.level > level || !kind.rarity.has(nameOf(rarity))) continue;
    items.push_back(makeItem(family, kind, rarity, std::max(kind.level, level - chest * 5 % 7), ++player.last_item));
  }
  for (size_t i = items.size(); i-- > 0 && i + 2 >= items.size();) items[i]->is_new = true;
  return items;
}

void setItems(Player& player) {
  auto kinds = itemKinds(contentFolder());
  auto& main = player.main;
  main.gadgets = collect(player, AwardType::gadget, kinds.gadgets);
  main.equipment = collect(player, AwardType::equipment, kinds.equipment);
  main.jewelry = collect(player, AwardType::jewelry, kinds.jewelry);
  dress(main);
  // A legendary jewel is a piece of its collection: "kraken_ring1".
  for (const auto& jewel : main.jewelry)
    if (auto end = jewel->keyword.find('_'); end != Text::npos)
      main.AddCollectionJewelry(jewel->keyword.substr(0, end), jewel->keyword.substr(end + 1));
}

// Home Pier and the first windmills; over the others a grey kite still flies.
void setMines(MainPack& main, const MapSettingData& map) {
  int windmills = 0;
  for (const auto& place : map.globalmap) {
    bool isTaken =
        place->MapType() == MapType::main_baza || (place->MapType() == MapType::baza && ++windmills <= takenWindmills);
    if (!isTaken) continue;
    auto& mine = mineAt(main, place->id);
    mine.mine_upg_lvl = takenWindmills + 1 - windmills;
    mine.capacity_upg_lvl = takenWindmills - windmills;
    updateMine(mine, main);
    mine.amount = mine.capacity / static_cast<uint64_t>(windmills + 1);
  }
}

Text daysBefore(int32_t today) {
  Text days;
  for (int32_t day = 1; day < today; ++day) days += (day > 1 ? "," : "") + std::to_string(day);
  return days;
}

// Somebody else on the same phone, at the same time.
void beginAnew(GameServer& server) {
  auto before = std::exchange(server.player, newPlayer());
  server.player.dice = before.dice;
  server.player.skipped = before.skipped;
  server.player.main.profile->lang = before.main.profile->lang;
}

// And whatever else would stand in his way at the start.
void skipGuide(GameServer& server) {
  finishGuide(server.player);
  letTimePass(server);
}
}  // namespace

// A true first start.
ORDER("fresh") {
  beginAnew(server);
  letTimePass(server);
}

// level N: the usual player of that level, who knows the guide.
ORDER("level") {
  constexpr uint64_t winsSaved = 3, rubiesPerLevel = 10;
  auto reachedLevel = static_cast<int>(words.number());
  if (reachedLevel < 1) throw Refusal("bad_level");
  beginAnew(server);
  auto& player = server.player;
  makeTypicalHero(player.main, reachedLevel, player.dice, player.last_item);
  if (reachedLevel > 1) {
    player.main.profile->coins = winsSaved * coinsOfWin(reachedLevel);
    player.main.profile->ruby += rubiesPerLevel * static_cast<uint64_t>(reachedLevel);
    player.main.energy->count = static_cast<float>(player.main.energy->limit);
  }
  if (reachedLevel > global().arena_open_level) {
    player.main.profile->league = 1;
    player.main.arena_tickets = static_cast<uint64_t>(global().arena_init_tickets);
  }
  if (reachedLevel >= global().tower_open_level) player.main.tower_data->tower_keys = global().tower_keys_day_cnt;
  for (const auto& place : config<MapSettingData>().globalmap) {
    constexpr int rematchDelay = 10;       // levels by which he puts a boss off
    if (place->MapType() == MapType::baza && place->level < reachedLevel) mineAt(player.main, place->id);
    if (place->MapType() == MapType::boss && place->level + rematchDelay < reachedLevel)
      player.main.gm_data.push_back(make<GmDatum>(GmDatum{.glo_id = place->id}));
  }
  skipGuide(server);
}

// He has sailed here for weeks.
ORDER("seasoned") {
  constexpr uint64_t unspentPoints = 3, winsToday = 5;
  beginAnew(server);
  auto& main = server.player.main;
  readData(reached, main, UnknownMembers::refused);
  updateHero(*main.profile);
  setItems(server.player);
  countTalentPoints(main, unspentPoints);
  setMines(main, config<MapSettingData>());
  skipGuide(server);
  readData(lately, main, UnknownMembers::refused);
  main.advent->collected = daysBefore(main.advent->day);
  count(server, Feat::win, winsToday);
}
