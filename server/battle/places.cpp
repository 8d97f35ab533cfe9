// Battles against bots: in the campaign, on the map, in the tower and on the map of an event. Each of these places
// has two functions:
// - `prepare…` takes the payment and returns the battle with its opponents.
// - `complete…` saves the progress after a win and returns the prizes.
#include "game/config/files/map_setting_data.h"
#include "game/core/append_to.h"
#include "game/core/find.h"
#include "server/battle/event_files.h"
#include "server/battle/fight.h"
#include "server/campaign.h"
#include "server/common/useful_prizes.h"
#include "server/events/hunt.h"
#include "server/events/maps.h"
#include "server/events/run.h"
#include "server/hero/bonuses.h"
#include "server/map/activities.h"
#include "server/map/mines.h"
#include "server/map/tower.h"

struct CampaignState {
  RECORD(CampaignState);
  FIELD(lost_tries, int) = 0;  // lost battles at the present stage
};
STATE(campaign, CampaignState);
STATE(event_map, EventMapState);

using StringExtensions::ToStrings;

namespace {
constexpr int mostMercyPercent = 20;  // how much weaker the opponents of a stage can become by lost tries
constexpr size_t botsBesideBoss = 2;
constexpr int workshopBoxes = 6;      // that a won battle at the workshop brings
constexpr int levelsPerFloor = 2;     // the opponents' level rises by 2 with each floor of the tower

const Stage& stageAt(int level) { return config<Campaign>().stage(level); }

// Returns the opponents of a battle in their order. With a boss, there are only two bots, and the boss comes last.
List<Text> opponentNames(List<Text> bots, const Text& boss) {
  if (boss.empty()) return bots;
  bots.resize(botsBesideBoss);
  bots.push_back(boss);
  return bots;
}

// Returns a battle that has no hero yet. Without `location`, the battle takes place where the stage of this level
// is.
Battle battleOf(BattleType type, int level, const List<Text>& opponents, const Text& location = "") {
  return {.kind = type,
          .level = level,
          .location = location.empty() ? stageAt(level).location : location,
          .opponents = opponentsOf(level, opponents)};
}

// Takes energy from the player, if battles cost any.
void payEnergy(Player& player, uint64_t price) {
  if (global().IsUsedEnergy()) pay(player, ResourceType::energy, price);
}

// --- The campaign ---

// Prepares the battle of the player's present stage. The opponents become 1 % weaker with each lost try.
Battle prepareStage(Player& player) {
  payEnergy(player, global().energy_price_arr().campaign);

  auto battle = battleOf(BattleType::campaign, player.level(), stageAt(player.level()).bots);
  battle.is_gentle = player.level() == 1;  // in the first battle, the opponents can't knock out the hero

  int mercyPercent = std::min(player.state<CampaignState>().lost_tries, mostMercyPercent);
  for (auto& opponent : battle.opponents) {
    opponent.full_health = opponent.shareOfHealth(100 - mercyPercent);
    opponent.health = opponent.full_health;
    opponent.damage *= less(mercyPercent);
  }
  return battle;
}

// Return whether the slot for this gadget, piece of equipment or jewel opens at this level.
bool opensAt(int level, FigureType gadgetColour) {
  return global().gadget_slot_from_camp_level.LockLevel(gadgetColour) == level;
}
bool opensAt(int level, EquipmentType piece) {
  const auto& slots = global().equipment_type_from_camp_level;
  return slots.IsLock(piece, level - 1) && !slots.IsLock(piece, level);
}
bool opensAt(int level, JewelryType jewel) {
  int openingLevel = global().jewelry_type_from_camp_level.GetByType(jewel);
  return openingLevel == level;
}

// Returns a prize text with an item for each slot that opens at this level, so that no new slot stays empty.
Text itemsForNewSlots(int level) {
  Text prizes;

  for (auto colour : colours)
    if (opensAt(level, colour)) AppendTo(prizes, ';', "gadget:common:" + nameOf(colour));

  for (auto piece : {EquipmentType::helmet, EquipmentType::armor, EquipmentType::boots})
    if (opensAt(level, piece)) AppendTo(prizes, ';', "equipment:common:" + nameOf(piece));

  for (auto jewel : {JewelryType::ring, JewelryType::bracelet, JewelryType::necklace})
    if (opensAt(level, jewel)) AppendTo(prizes, ';', "jewelry:common:" + nameOf(jewel));

  return prizes;
}

// Returns the prizes for the end of a chapter, or nothing if this stage isn't the last of its chapter.
Awards chapterPrizes(GameServer& server, int stage) {
  auto chapter = config<Campaign>().chapter(stage);
  bool isEndOfChapter = stage == chapter->last_camp;
  if (!isEndOfChapter) return {};

  int chapterNumber = stage / chapter->StepCount();  // all chapters have the same number of stages
  auto awards = loot(server, ChestType::campaign);
  append(awards, gift(server, "champion", chapterNumber));
  return awards;
}

// Raises the player's level after a won stage of the campaign. Returns the prizes for the new level, and those
// for the end of a chapter.
Awards completeStage(GameServer& server, const Battle& battle) {
  int newLevel = battle.level + 1;
  server.player.main.profile->level = newLevel;
  server.player.state<CampaignState>().lost_tries = 0;

  auto awards = roll(server, itemsForNewSlots(newLevel));
  append(awards, chapterPrizes(server, battle.level));
  return awards;
}

// --- The map ---

Battle battleOfActivity(const TimeActivity& activity) {
  const auto& settings = *config<MapSettingData>().GetByType(activity.MapIconType());
  auto opponents = opponentNames(settings.bots, settings.boss_key);
  auto battle = battleOf(BattleType::globalmap, activity.level, opponents);
  battle.place_type = activity.MapIconType();
  battle.key = activity.uniq_id;
  return battle;
}

// Returns the battle for a windmill or for the place of a boss. The player can win each of these places only once.
Battle battleOfPlace(const Player& player, int id) {
  auto place = config<MapSettingData>().GetById(id);
  if (!place) throw Refusal("unknown_place", std::to_string(id));

  bool isWindmill = place->MapType() == MapType::baza;
  bool isBoss = place->MapType() == MapType::boss;
  bool isWon = player.main.GetGmDatumById(id) != nullptr;  // `gm_data` has an entry for each won windmill and boss
  bool hasBattle = (isWindmill || isBoss) && !isWon;
  if (!hasBattle) throw Refusal("unknown_place", std::to_string(id));
  needLevel(player, place->level);

  auto opponents = opponentNames(stageAt(place->level).bots, place->boss_key);
  auto battle = battleOf(BattleType::globalmap, place->level, opponents);
  battle.place_type = place->MapIconType();
  return battle;
}

// Prepares the battle at a place on the map. `id` is the id of the place.
Battle prepareOnMap(Player& player, int id) {
  auto activity = player.main.GetTimeActiveById(id);
  bool isActivityOn = activity && activity->exp_time > 0;
  auto battle = isActivityOn ? battleOfActivity(*activity) : battleOfPlace(player, id);
  battle.place = id;
  payEnergy(player, global().energy_price_arr().Get(battle.place_type));
  return battle;
}

// Returns the contents of the activity's chest. Perks increase the coins in the chest.
Awards lootOfActivity(Fight& fight) {
  auto awards = loot(fight.server, enumOf<ChestType>(nameOf(fight.battle.place_type)));
  for (auto& award : awards) {
    if (award->AwardType != AwardType::coins) continue;
    uint64_t coins = coinsOfActivity(fight.server.player, award->Value());
    award = make<AwardItem>(AwardType::coins, coins);
  }
  return awards;
}

// Lets the player open the boxes of the workshop after the battle.
void bringWorkshopBoxes(Fight& fight) {
  fight.battle.boxes = workshopBoxes;
  fight.answer.box_mode = true;
  fight.answer.ads_box_day_cnt = usedToday(fight.server.player, "workshop_box");
}

// Gives the player a free box of the jeweller.
void bringJewelryBox(Fight& fight) {
  auto& box = *fight.server.player.main.JewelryBox;
  ++box.free_open;
  fight.answer.jewelry_mode = true;
  fight.answer.jewelry_box = box;
}

// Ends an activity on the map after its battle is won. Returns the contents of its chest, or nothing if the
// activity brings boxes, which the player opens later.
Awards completeActivity(Fight& fight) {
  fight.server.player.finished.push_back(fight.battle.key);
  count(fight.server, Feat::activity);

  switch (fight.battle.place_type) {
    case MapIconType::enemy_workshop: bringWorkshopBoxes(fight); return {};
    case MapIconType::jewelry: bringJewelryBox(fight); return {};
    case MapIconType::takeover:
    case MapIconType::takeover_main:
      count(fight.server, Feat::thief);    // a thief has taken over one of the player's places
      return lootOfActivity(fight);
    default: return lootOfActivity(fight);
  }
}

// Saves that the player has won the place of a boss.
void saveBeatenBoss(MainPack& main, int place) { main.gm_data.push_back(make<GmDatum>(GmDatum{.glo_id = place})); }

// Saves a win on the map. Returns the prizes of the place.
Awards completeOnMap(Fight& fight) {
  auto& server = fight.server;
  auto& main = server.player.main;
  int place = fight.battle.place;
  count(server, Feat::map_win);

  switch (fight.battle.place_type) {
    case MapIconType::baza:        // a windmill
      findOrAddMine(main, place);  // the windmill now earns coins for the player, as all his mines do
      return loot(server, ChestType::globalmap);
    case MapIconType::boss:
      saveBeatenBoss(main, place);
      return loot(server, config<MapSettingData>().GetById(place)->ChestType());
    default: return completeActivity(fight);  // all other places on the map are activities
  }
}

// --- The tower ---

Battle prepareFloor(Player& player) {
  needLevel(player, global().tower_open_level);
  pay(player, ResourceType::tower_keys, static_cast<uint64_t>(global().tower_battle_keys));

  int floor = todaysAmp(*player.main.tower_data).floor;
  int level = global().tower_opp_offset_level + levelsPerFloor * floor;
  auto battle = battleOf(BattleType::tower, level, stageAt(level).bots, "lighthouse");
  battle.place = floor;
  return battle;
}

// Opens the next floor of the tower after a win. Each won floor brings a free box, and some bring a gift.
Awards completeFloor(Fight& fight) {
  auto& tower = *fight.server.player.main.tower_data;
  int32_t& nextFloor = todaysAmp(tower).floor;
  ++nextFloor;
  count(fight.server, Feat::floor);
  ++tower.box_free_open;

  auto& answer = fight.answer;
  answer.tower_box_free_open_add = 1;
  answer.tower_id = static_cast<int32_t>(todaysAmp(tower).type);
  for (const auto& prize : global().tower_boxes_loot) AppendTo(answer.tower_box_loot, ';', prize);
  return climbPath(fight.server);
}

// --- Events ---

// Returns the node with this key on the map of the present event, or nullptr.
Ptr<EventMapInfo> nodeOf(const Player& player, const Text& key) {
  const auto* nodes = config<EventMapsFile>().nodesOf(player.main.current_event->keyword);
  return nodes ? FindFirst(*nodes, &EventMapInfo::key, key) : nullptr;
}

// Returns the id of the last node that the player has won on this node's path. The event's map has two paths.
int& lastWonId(Player& player, const EventMapInfo& node) {
  auto& state = player.state<EventMapState>();
  return node.IsCommon() ? state.common_id : state.eventpass_id;
}

// Returns this node of the event's map. Throws a Refusal if the player can't fight there now. Only the next node
// of each path is open, and one of the two paths is only for players with an event pass.
Ptr<EventMapInfo> openNode(Player& player, const Text& key) {
  auto node = nodeOf(player, key);
  if (!node) throw Refusal("unknown_place", key);

  bool isNext = node->id == lastWonId(player, *node) + 1;
  if (!isNext) throw Refusal("unknown_place", key);
  if (!node->IsCommon() && !hasEventPass(player)) throw Refusal("no_event_pass");
  return node;
}

// Prepares the battle at a node of the event's map, and takes the tickets for it.
Battle prepareNode(Player& player, const Text& key) {
  auto node = openNode(player, key);
  pay(player, ResourceType::event_tickets, static_cast<uint64_t>(global().moon_event_tickets_to_battle));

  int level = fightLevel(player, node->level_offset);
  auto opponents = opponentNames(ToStrings(node->bots_arr, ','), node->boss_keyword);
  auto battle = battleOf(BattleType::eventmap, level, opponents, "open_sea");
  battle.key = key;
  battle.anomaly = anomalyAt(player.main.current_event->keyword, *node);
  return battle;
}

// Gives the player a free box of the event. Returns the award that tells the client about the box.
Ptr<AwardItem> giveFreeBox(Player& player) {
  ++player.state<EventRun>().boxes_won;
  return make<AwardItem>(AwardType::free_open, 1);
}

// Returns the prizes of a battle in the hunt or on an event's map. The third and the last battle of an event also
// bring a gift, and each boss brings a free box.
Awards eventPrizes(Fight& fight, const Text& prizes, bool isThirdBattle, bool isLastBattle) {
  auto awards = fightPrizes(fight.server, prizes);
  if (isThirdBattle) append(awards, gift(fight.server, "third_fight"));
  if (isLastBattle) append(awards, gift(fight.server, "last_fight"));

  bool hasBoss = fight.battle.opponents.back().is_champion;
  if (hasBoss) awards.push_back(giveFreeBox(fight.server.player));
  return awards;
}

Awards completeNode(Fight& fight) {
  auto& player = fight.server.player;
  auto node = nodeOf(player, fight.battle.key);
  if (!node) return {};  // the event has ended during the battle

  int& lastWon = lastWonId(player, *node);
  lastWon = node->id;

  // Only the third and the last battle of the common path bring gifts.
  bool isThirdBattle = node->IsCommon() && node->id == 3;
  bool isLastBattle = node->IsCommon() && node->IsBoss();
  return eventPrizes(fight, node->awards, isThirdBattle, isLastBattle);
}

Awards completeHuntBattle(Fight& fight) {
  const auto& hunt = config<HuntFile>();
  int bossId = fight.battle.place;
  prepareBoss(fight.server.player, bossId + 1);

  bool isThirdBattle = bossId == 3;
  bool isLastBattle = bossId == hunt.BossIdMax();
  return eventPrizes(fight, hunt.GetById(bossId)->awards, isThirdBattle, isLastBattle);
}

bool isEventMapOpen(const CurrentEvent& event) {
  return event.EventType() == GameEventType::eventmap && event.State() == EventState::inprogress;
}

// Prepares the battle that the client asks for, and takes the payment for the battle. Throws a Refusal if the
// player can't fight it.
Battle prepareBattle(Player& player, const BattlePost& post) {
  auto type = post.type_.empty() ? BattleType::campaign : enumOf<BattleType>(post.type_);
  switch (type) {
    case BattleType::campaign: return prepareStage(player);
    case BattleType::globalmap: return prepareOnMap(player, post.glo_id);
    case BattleType::tower: return prepareFloor(player);
    case BattleType::eventmap: return prepareNode(player, /*key=*/post.moo_key);  // the place on the event's map
    default: throw Refusal("unknown_battle", post.type_);
  }
}
}  // namespace

Awards completeWin(Fight& fight) {
  if (fight.battle.isAgainstRival()) {
    winAgainstRival(fight);
    return {};  // these prizes are already granted; the caller grants all others
  }

  switch (fight.battle.kind) {
    case BattleType::campaign: return completeStage(fight.server, fight.battle);
    case BattleType::globalmap: return completeOnMap(fight);
    case BattleType::tower: return completeFloor(fight);
    case BattleType::eventmap: return completeNode(fight);
    default: return completeHuntBattle(fight);
  }
}

void recordLoss(GameServer& server, BattleStepPack& answer) {
  const auto& battle = server.player.state<Battle>();
  if (battle.isAgainstRival()) loseToRival(server, answer);

  // Counts a lost try. A second defeat in the same battle, after a revival, doesn't count.
  bool isFirstDefeat = battle.revives == 0;
  if (battle.kind == BattleType::campaign && isFirstDefeat) ++server.player.state<CampaignState>().lost_tries;
}

// Ends the open battle. If it is a running battle against a rival, the player has lost it.
void leaveBattle(GameServer& server) {
  auto& battle = server.player.state<Battle>();
  if (battle.stage == BattleStage::running && battle.isAgainstRival()) {
    BattleStepPack unusedAnswer;
    loseToRival(server, unusedAnswer);
  }
  battle = {};
}

// Gives the battle the anomaly that a test has ordered, if there is one. An anomaly is special weather, which puts
// pieces on the board or hurts the hero. Without such an order, only battles on an event's map have anomalies.
static void applyOrderedAnomaly(const Player& player, Battle& battle) {
  auto orderedAnomaly = player.state<BattleOrders>().anomaly;
  if (orderedAnomaly != AnomalyType::none) battle.anomaly = orderedAnomaly;
}

ENDPOINT("/battle/play/", GameServer& server, const BattlePost& post, BattlePack& answer) {
  auto& player = server.player;
  bool isOnEventMap = post.type_ == nameOf(BattleType::eventmap);
  if (isOnEventMap && !isEventMapOpen(*player.main.current_event)) {
    answer.no_event = true;
    return;
  }

  auto battle = prepareBattle(player, post);
  battle.hero = fighterOf(player.main, bonusesOf(player.main));
  applyOrderedAnomaly(player, battle);
  beginBattle(server, battle, answer);
}

// --- Requests while the result of a battle is on the screen ---
//
// They never answer "party_expired", because the client would then close the result.

// Gives the player more coins for a video after a win.
ENDPOINT("/battle/ads_win_coins", GameServer& server, const NoForm&, AdsWinPack& answer) {
  auto& coins = server.player.state<Battle>().video_coins;
  if (coins == 0) throw Refusal("no_win");
  useToday(server.player, "win_coins", global().battle_ads_win_coins_day_limit());

  answer.coins_add = coins;
  stock(server.player, ResourceType::coins) += coins;
  coins = 0;
}

struct WorkshopState {
  RECORD(WorkshopState);
  FIELD(prizes, List<Text>);  // the prizes in the boxes that are still closed
};
STATE(workshop, WorkshopState);

static const Text workshopScraps = "common_resource:1";  // a cloth scrap, the material for a pair of gloves

static Text workshopCoins(const Player& player) {
  return fmt::format("coins:{}", global().workshop_box_coins_koef * player.level());
}

// Returns the prizes in all six boxes of the workshop. The client shows the same list above the boxes.
static List<Text> workshopPrizes(const Player& player) {
  List<Text> prizes;
  auto add = [&](int times, const Text& prize) { prizes.insert(prizes.end(), static_cast<size_t>(times), prize); };

  const auto& counts = global().workshop_box_lut;
  add(counts.resources, workshopScraps);
  add(counts.coins, workshopCoins(player));
  add(counts.boosters, "booster_random:1");
  return prizes;
}

// Removes a random prize from the list and returns it.
static Text takeRandom(List<Text>& prizes, Dice& dice) {
  int drawn = dice.below(prizes.size());
  Text prize = prizes[static_cast<size_t>(drawn)];
  prizes.erase(prizes.begin() + drawn);
  return prize;
}

// Returns whether the player still collects cloth scraps. He needs them until a certain pair of gloves is complete.
static bool needsScraps(const Player& player) {
  AwardItem oneScrap(AwardType::common_resource, uint64_t{1});
  return isUseful(player.main, oneScrap);
}

// Returns the prize in the next of the six boxes that the player opens after a won battle at the workshop.
static Text drawWorkshopPrize(Player& player, bool isFirstBox) {
  auto& prizesInClosedBoxes = player.state<WorkshopState>().prizes;
  if (isFirstBox || prizesInClosedBoxes.empty()) prizesInClosedBoxes = workshopPrizes(player);

  Text prize = takeRandom(prizesInClosedBoxes, player.dice);
  bool isUseless = prize == workshopScraps && !needsScraps(player);
  return isUseless ? workshopCoins(player) : prize;
}

// Opens one of the six boxes that a won battle at the workshop brings. The first box is free.
ENDPOINT("/battle/box_open", GameServer& server, const ChestPartPost& post, ChestPartPack& answer) {
  auto& player = server.player;
  auto& boxesLeft = player.state<Battle>().boxes;
  if (boxesLeft == 0) throw Refusal("no_box");
  bool isFirstBox = boxesLeft == workshopBoxes;
  --boxesLeft;

  BoxRules rules{.videosKey = "workshop_box",
                 .prizes = {drawWorkshopPrize(player, isFirstBox)},
                 .price = global().workshop_box_ruby_price,
                 .videosADay = global().workshop_box_ads_limit(),
                 .hasFree = isFirstBox};
  PaidPack totalsBeforePrize;  // openBox() must write them somewhere, but the client doesn't need them
  answer.prize_ret = openBox(server, rules, wayToOpen(post.method), totalsBeforePrize);

  // Writes the player's new totals, which include the prize. The client applies these totals after it has shown
  // the prize.
  writeRubies(player, answer);
  answer.resources_cnt = static_cast<int64_t>(stock(player, ResourceType::common_resource));
}
