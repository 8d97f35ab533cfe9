// The test orders that replace the player: `fresh` by a new one, `level` by one with the usual progress of a
// level, and `seasoned` by one who has played for some weeks and has something of everything.
#include "server/common.h"
#include "server/hero.h"
#include "server/items.h"
#include "server/map/mines.h"
#include "server/progress/guide.h"
#include "server/typical_hero.h"

namespace {
constexpr int seasonedLevel = 30;
constexpr int takenWindmills = 3;

// A player after some weeks of play, for the test order `seasoned`. Everything else about him is calculated from
// the settings. `tal_data` lists his talents as "id:level:type". The date in `duel_seasons` can be any date,
// because the client shows it, but doesn't calculate with it.
constexpr const char* seasonedPlayer = R"({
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
    "id": "501", "id_base": "CREW-501", "name": "KNOT ANCHORS", "descr": "We tie things up. Tea at dusk, duels at noon.",
    "level": 2, "emblem": "2,5,1,#3398d6,#124772", "emblem_exp": 345600, "users": 17, "users_max": 24, "type": "public", "min_level": 18, "priv_lvl": 1,
    "clan_tokens": 320, "clan_tokens_all": 21450, "prestige_marks": 12, "rating": 60, "victories": 4,
    "rooms": "fort_2,barracks_1,lab_1,gym_1", "build_key": "gym_2", "build_exp": 32400
  },
  "collection": [{"keyword": "kraken", "keys": ["ring1", "bracelet2", "necklace"]}],
  "duel_seasons": [{"season_id": 2, "date": "2026-12-21", "place": 14, "cln_id": "501", "cln_name": "KNOT ANCHORS"}]
})";

// The progress of the `seasoned` player in the present season pass and on the path of the tower.
constexpr const char* presentProgress = R"({
  "battlepass": {"level": 9, "win_cnt": 0, "advanced_buy": 1, "free_col_id": "1,2,3,4,5,6,7", "advanced_col_ids": "1,2,3,4,5"},
  "tower_data": {"path_level": 3, "path_battle_cnt": 1, "path_collected_adept": "1,2"}
})";

// The rarity and level of an item that the test order `seasoned` gives the player. The first item has the first of
// these qualities, the second item the second one, and so on. After the last one, the first comes again.
struct ItemQuality {
  RarityType rarity;
  int levelsBelow;  // how far the item's level is below that of the player
};
constexpr ItemQuality qualities[] = {{RarityType::common, 5}, {RarityType::rare, 3},      {RarityType::common, 1},
                                     {RarityType::common, 6}, {RarityType::legendary, 4}, {RarityType::rare, 2},
                                     {RarityType::common, 0}};

// Marks the last two items as new, so that the screens also show new items.
void markLastAsNew(const List<Ptr<ItemData>>& items) {
  constexpr size_t newItems = 2;
  size_t firstNew = items.size() - std::min(items.size(), newItems);
  for (size_t i = firstNew; i < items.size(); ++i) items[i]->is_new = true;
}

// Returns whether a player of `seasonedLevel` can have found an item of this kind and rarity.
bool canBeFound(const ItemKind& kind, RarityType rarity) {
  return kind.level <= seasonedLevel && kind.rarity.has(nameOf(rarity));
}

// Makes items for the test order `seasoned`: at most one of each kind, with the rarities and levels in `qualities`.
// A kind that the player can't have found with its rarity is left out.
List<Ptr<ItemData>> makeItems(Player& player, AwardType family, const List<ItemKind>& kinds) {
  List<Ptr<ItemData>> items;
  for (size_t i = 0; i < kinds.size(); ++i) {
    const auto& kind = kinds[i];
    const auto& quality = qualities[i % std::size(qualities)];
    if (!canBeFound(kind, quality.rarity)) continue;

    int itemLevel = std::max(kind.level, seasonedLevel - quality.levelsBelow);
    ++player.last_item;
    items.push_back(makeItem(family, kind, quality.rarity, itemLevel, /*id=*/player.last_item));
  }
  markLastAsNew(items);
  return items;
}

// If the jewel belongs to a collection, adds it there. The keyword of such a jewel consists of the collection and
// the jewel: "kraken_ring1".
void addToCollection(MainPack& main, const ItemData& jewel) {
  auto separator = jewel.keyword.find('_');
  bool isInCollection = separator != Text::npos;
  if (isInCollection)
    main.AddCollectionJewelry(jewel.keyword.substr(0, separator), jewel.keyword.substr(separator + 1));
}

// Gives the player many items, and lets him wear the best of them.
void setItems(Player& player) {
  auto kinds = itemKinds(contentFolder());
  auto& main = player.main;
  main.gadgets = makeItems(player, AwardType::gadget, kinds.gadgets);
  main.equipment = makeItems(player, AwardType::equipment, kinds.equipment);
  main.jewelry = makeItems(player, AwardType::jewelry, kinds.jewelry);
  dress(main);
  for (const auto& jewel : main.jewelry) addToCollection(main, *jewel);  // collections consist of jewels only
}

// Gives the player the mine at this place. `minesBefore` says how many he already has. Each new mine has lower
// levels and fewer coins than the one before, so that a test sees different mines on the screens.
void giveMine(MainPack& main, int place, int minesBefore) {
  // The level of the capacity is one below that of the speed, so that a test notices if a screen shows the wrong
  // one.
  int speedLevel = takenWindmills + 1 - minesBefore;
  auto& mine = findOrAddMine(main, place);
  mine.mine_upg_lvl = speedLevel;
  mine.capacity_upg_lvl = speedLevel - 1;
  updateMine(mine, main);

  // The Home Pier is full. The first windmill is filled to 1/2, the second to 1/3, and so on.
  mine.amount = mine.capacity / static_cast<uint64_t>(minesBefore + 1);
}

// Gives the player several mines, which are places that produce coins: the Home Pier, which comes first in the
// settings, and `takenWindmills` windmills.
void setMines(MainPack& main, const MapSettingData& map) {
  constexpr int wantedMines = 1 + takenWindmills;
  int givenMines = 0;
  for (const auto& place : map.globalmap) {
    bool isHomePier = place->MapType() == MapType::main_baza;
    bool isWindmill = place->MapType() == MapType::baza;
    bool isMine = isHomePier || isWindmill;
    if (!isMine) continue;
    if (givenMines == wantedMines) return;

    giveMine(main, place->id, /*minesBefore=*/givenMines);
    ++givenMines;
  }
}

// Returns the numbers of all days before this one: "1,2,3" if `today` is 4.
Text daysBefore(int32_t today) {
  Text days;
  for (int32_t day = 1; day < today; ++day) days += (day > 1 ? "," : "") + std::to_string(day);
  return days;
}

// Replaces the player by a new one. Only the skipped time, the language and the random numbers (`dice`) stay as
// they are.
void beginAnew(GameServer& server) {
  auto before = std::exchange(server.player, newPlayer());
  server.player.dice = before.dice;
  server.player.skipped = before.skipped;
  server.player.main.profile->lang = before.main.profile->lang;
}

// Marks the whole tutorial as seen.
void skipGuide(GameServer& server) {
  finishGuide(server.player);
  letTimePass(server);                     // sets what depends on the date, such as the event
}

// Gives the player the places on the map that players of this level usually have.
void takePlaces(MainPack& main, int playerLevel) {
  constexpr int levelsToBeatBoss = 10;     // a usual player needs so many levels after the boss has appeared
  for (const auto& place : config<MapSettingData>().globalmap) {
    int levelsSinceOpen = playerLevel - place->level;

    bool isWindmill = place->MapType() == MapType::baza;
    bool ownsWindmill = isWindmill && levelsSinceOpen > 0;
    if (ownsWindmill) findOrAddMine(main, place->id);      // a windmill earns coins, so it is one of the mines

    // The list `gm_data` contains not only mines, but also the places of the bosses that the player has beaten.
    bool hasBeatenBoss = place->MapType() == MapType::boss && levelsSinceOpen > levelsToBeatBoss;
    if (hasBeatenBoss) main.gm_data.push_back(make<GmDatum>(GmDatum{.glo_id = place->id}));
  }
}
}  // namespace

// Tests give the order "fresh" to the server. It replaces the player by a new one, who sees the game's first start.
ORDER("fresh", GameServer& server, OrderWords&) {
  beginAnew(server);
  letTimePass(server);
}

// Gives the player the coins and rubies that players of this level usually have.
static void giveSavings(Profile& profile, int level) {
  constexpr uint64_t winsSaved = 3, rubiesPerLevel = 10;
  profile.coins = winsSaved * coinsOfWin(level);                  // in place of a new player's coins
  profile.ruby += rubiesPerLevel * static_cast<uint64_t>(level);  // in addition to a new player's rubies
}

// Gives the player what his first victory in the arena brings: the first league and some tickets.
static void giveFirstLeagueAndTickets(MainPack& main) {
  main.profile->league = 1;
  main.arena_tickets = static_cast<uint64_t>(global().arena_init_tickets);
}

// Gives the player the money, energy, tickets and keys that players of this level usually have.
static void giveUsualResources(MainPack& main, int level) {
  bool isNewPlayer = level <= 1;
  if (!isNewPlayer) {
    giveSavings(*main.profile, level);
    main.energy->count = static_cast<float>(main.energy->limit);
  }

  bool hasWonInArena = level > global().arena_open_level;
  if (hasWonInArena) giveFirstLeagueAndTickets(main);
  if (level >= global().tower_open_level) main.tower_data->tower_keys = global().tower_keys_day_cnt;
}

// Tests can give orders to the server. The order "level 27" replaces the player by a new one, who has the usual
// progress of level 27 and has finished the tutorial.
ORDER("level", GameServer& server, OrderWords& words) {
  auto level = static_cast<int>(words.number());
  if (level < 1) throw Refusal("bad_level");

  beginAnew(server);
  auto& player = server.player;
  makeTypicalHero(player.main, level, player.dice, player.last_item);
  giveUsualResources(player.main, level);
  takePlaces(player.main, level);
  skipGuide(server);
}

// Tests give the order "seasoned" to the server. It replaces the player by one who has played for some weeks.
ORDER("seasoned", GameServer& server, OrderWords&) {
  constexpr uint64_t unspentPoints = 3, winsToday = 5;
  beginAnew(server);

  auto& main = server.player.main;
  readData(seasonedPlayer, main, UnknownMembers::refused);
  updateHero(*main.profile);
  setItems(server.player);
  countTalentPoints(main, unspentPoints);
  setMines(main, config<MapSettingData>());
  skipGuide(server);

  // skipGuide() has begun the present season pass and calendar without any progress, so this must come after it.
  readData(presentProgress, main, UnknownMembers::refused);
  main.advent->collected = daysBefore(main.advent->day);
  count(server, Feat::win, winsToday);
}
