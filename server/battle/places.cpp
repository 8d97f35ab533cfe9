// Where ordinary battles are fought: the campaign, the map, the tower, an event's map. Each has its price, its
// opponents and its spoils.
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

STATE(campaign, CampaignState);
STATE(event_map, EventMapState);

using StringExtensions::ToStrings;

namespace {
constexpr int mostMercyPercent = 20;       // each lost try takes one off the opponents
constexpr size_t bossCompany = 2;
constexpr int workshopBoxes = 6, levelsPerFloor = 2, giftFight = 3;

const Stage& stageAt(int level) { return config<Campaign>().stage(level); }

List<Text> company(List<Text> bots, const Text& boss) {
  if (boss.empty()) return bots;
  bots.resize(bossCompany);
  bots.push_back(boss);
  return bots;
}

Battle battleOf(BattleType type, int level, const List<Text>& bots, const Text& location = "") {
  return {.kind = type,
          .level = level,
          .location = location.empty() ? stageAt(level).location : location,
          .opponents = lineUp(level, bots)};
}

void payEnergy(Player& player, uint64_t price) {
  if (global().IsUsedEnergy()) pay(player, ResourceType::energy, price);
}

// --- The campaign ---

Battle atStage(Player& player) {
  payEnergy(player, global().energy_price_arr().campaign);
  auto battle = battleOf(BattleType::campaign, player.level(), stageAt(player.level()).bots);
  battle.is_gentle = player.level() == 1;
  int mercy = std::min(player.state<CampaignState>().lost_tries, mostMercyPercent);
  for (auto& opponent : battle.opponents) {
    opponent.health = opponent.full_health = opponent.share(100 - mercy);
    opponent.damage *= less(mercy);
  }
  return battle;
}

// A slot opens with something to put in it.
Text firstItems(int level) {
  Text prizes;
  for (auto colour : colours)
    if (global().gadget_slot_from_camp_level.LockLevel(colour) == level) prizes += ";gadget:common:" + nameOf(colour);
  const auto& slots = global().equipment_type_from_camp_level;
  for (auto piece : {EquipmentType::helmet, EquipmentType::armor, EquipmentType::boots})
    if (slots.IsLock(piece, level - 1) && !slots.IsLock(piece, level)) prizes += ";equipment:common:" + nameOf(piece);
  for (auto jewel : {JewelryType::ring, JewelryType::bracelet, JewelryType::necklace})
    if (global().jewelry_type_from_camp_level.GetByType(jewel) == level) prizes += ";jewelry:common:" + nameOf(jewel);
  return prizes;
}

Awards winStage(GameServer& server, const Battle& battle) {
  auto chapter = config<Campaign>().chapter(battle.level);
  int level = server.player.main.profile->level = battle.level + 1;
  server.player.state<CampaignState>().lost_tries = 0;
  auto awards = roll(server, firstItems(level));
  if (battle.level % chapter->StepCount() != 0)
    return awards;      // the last boss comes back for whoever has passed them all
  int number = battle.level / chapter->StepCount();
  append(awards, loot(server, ChestType::campaign));
  append(awards, gift(server, "champion", number));
  return awards;
}

// --- The map ---

Battle atActivity(const TimeActivity& activity) {
  const auto& row = *config<MapSettingData>().GetByType(activity.MapIconType());
  auto battle = battleOf(BattleType::globalmap, activity.level, company(row.bots, row.boss_key));
  battle.place_type = activity.MapIconType();
  battle.key = activity.uniq_id;
  return battle;
}

Battle atPlace(const Player& player, int id) {
  auto place = config<MapSettingData>().GetById(id);
  bool isFoughtFor = place && (place->MapType() == MapType::baza || place->MapType() == MapType::boss);
  if (!isFoughtFor || player.main.GetGmDatumById(id)) throw Refusal("unknown_place", std::to_string(id));
  needLevel(player, place->level);
  auto battle = battleOf(BattleType::globalmap, place->level, company(stageAt(place->level).bots, place->boss_key));
  battle.place_type = place->MapIconType();
  return battle;
}

Battle onMap(Player& player, int id) {
  auto activity = player.main.GetTimeActiveById(id);
  auto battle = activity && activity->exp_time > 0 ? atActivity(*activity) : atPlace(player, id);
  battle.place = id;
  payEnergy(player, global().energy_price_arr().Get(battle.place_type));
  return battle;
}

Awards spoilsOfActivity(Fight& fight) {
  auto awards = loot(fight.server, enumOf<ChestType>(nameOf(fight.battle.place_type)));
  for (auto& award : awards)
    if (award->AwardType == AwardType::coins)
      award = make<AwardItem>(AwardType::coins, coinsOfActivity(fight.server.player, award->Value()));
  return awards;
}

Awards winOnMap(Fight& fight) {
  auto& server = fight.server;
  auto& battle = fight.battle;
  auto& main = server.player.main;
  count(server, Feat::map_win);
  if (battle.place_type == MapIconType::baza) {
    findOrAddMine(main, battle.place);
    return loot(server, ChestType::globalmap);
  }
  if (battle.place_type == MapIconType::boss) {
    main.gm_data.push_back(make<GmDatum>(GmDatum{.glo_id = battle.place}));  // a place of his own that grinds nothing
    return loot(server, config<MapSettingData>().GetById(battle.place)->ChestType());
  }
  server.player.finished.push_back(battle.key);
  count(server, Feat::activity);
  switch (battle.place_type) {
    case MapIconType::enemy_workshop:
      battle.boxes = workshopBoxes;
      fight.answer.box_mode = true;
      fight.answer.ads_box_day_cnt = usedToday(server.player, "workshop_box");
      return {};
    case MapIconType::jewelry:
      ++main.JewelryBox->free_open;
      fight.answer.jewelry_mode = true;
      fight.answer.jewelry_box = *main.JewelryBox;
      return {};
    case MapIconType::takeover:
    case MapIconType::takeover_main: count(server, Feat::thief); [[fallthrough]];
    default: return spoilsOfActivity(fight);
  }
}

// --- The tower ---

Battle inTower(Player& player) {
  needLevel(player, global().tower_open_level);
  pay(player, ResourceType::tower_keys, static_cast<uint64_t>(global().tower_battle_keys));
  int floor = todaysAmp(*player.main.tower_data).floor,
      level = global().tower_opp_offset_level + levelsPerFloor * floor;
  auto battle = battleOf(BattleType::tower, level, stageAt(level).bots, "lighthouse");
  battle.place = floor;
  return battle;
}

Awards winFloor(Fight& fight) {
  auto& tower = *fight.server.player.main.tower_data;
  auto& answer = fight.answer;
  ++todaysAmp(tower).floor;
  count(fight.server, Feat::floor);
  tower.box_free_open += answer.tower_box_free_open_add = 1;
  answer.tower_id = static_cast<int32_t>(todaysAmp(tower).type);
  for (const auto& prize : global().tower_boxes_loot) AppendTo(answer.tower_box_loot, ';', prize);
  return climbPath(fight.server);
}

// --- Events ---

Ptr<EventMapInfo> nodeOf(const Player& player, const Text& key) {
  const auto* nodes = config<EventMapsFile>().nodesOf(player.main.current_event->keyword);
  return nodes ? FindFirst(*nodes, &EventMapInfo::key, key) : nullptr;
}

int& lastWon(Player& player, const EventMapInfo& node) {
  auto& state = player.state<EventMapState>();
  return node.IsCommon() ? state.common_id : state.eventpass_id;
}

Battle atNode(Player& player, const Text& key) {
  const auto& event = *player.main.current_event;
  auto node = nodeOf(player, key);
  if (!node || node->id != lastWon(player, *node) + 1) throw Refusal("unknown_place", key);
  if (!node->IsCommon() && event.event_pass[0] <= 0) throw Refusal("no_event_pass");
  pay(player, ResourceType::event_tickets, static_cast<uint64_t>(global().moon_event_tickets_to_battle));
  int level = fightLevel(player, node->level_offset);
  auto battle =
      battleOf(BattleType::eventmap, level, company(ToStrings(node->bots_arr, ','), node->boss_keyword), "open_sea");
  battle.key = key;
  battle.anomaly = anomalyAt(event.keyword, *node);
  return battle;
}

// Every boss of an event brings a free box.
Awards winEventFight(Fight& fight, const Text& prizes, int number, bool isLast) {
  auto awards = fightPrizes(fight.server, prizes);
  if (number == giftFight) append(awards, gift(fight.server, "third_fight"));
  if (isLast) append(awards, gift(fight.server, "last_fight"));
  if (!fight.battle.opponents.back().is_champion) return awards;
  ++fight.server.player.state<EventRun>().boxes_won;
  awards.push_back(make<AwardItem>(AwardType::free_open, 1));
  return awards;
}

// An event that has ended meanwhile has nothing more to give.
Awards winNode(Fight& fight) {
  auto& player = fight.server.player;
  auto node = nodeOf(player, fight.battle.key);
  if (!node) return {};
  lastWon(player, *node) = node->id;
  bool isCommon = node->IsCommon();
  return winEventFight(fight, node->awards, isCommon ? node->id : 0, isCommon && node->IsBoss());
}

Awards winRound(Fight& fight) {
  const auto& file = config<HuntFile>();
  int number = fight.battle.place;
  callBoss(fight.server.player, number + 1);
  return winEventFight(fight, file.GetById(number)->awards, number, number == file.BossIdMax());
}

Battle battleAt(Player& player, const BattlePost& post) {
  switch (post.type_.empty() ? BattleType::campaign : enumOf<BattleType>(post.type_)) {
    case BattleType::campaign: return atStage(player);
    case BattleType::globalmap: return onMap(player, post.glo_id);
    case BattleType::tower: return inTower(player);
    case BattleType::eventmap: return atNode(player, post.moo_key);
    default: throw Refusal("unknown_battle", post.type_);
  }
}
}  // namespace

Awards winSpoils(Fight& fight) {
  switch (fight.battle.kind) {
    case BattleType::campaign: return winStage(fight.server, fight.battle);
    case BattleType::globalmap: return winOnMap(fight);
    case BattleType::tower: return winFloor(fight);
    case BattleType::eventmap: return winNode(fight);
    default: return winRound(fight);
  }
}

void countLoss(GameServer& server, BattleStepPack& answer) {
  const auto& battle = server.player.state<Battle>();
  if (battle.isAgainstRival()) loseToRival(server, answer);
  if (battle.kind == BattleType::campaign && battle.revives == 0) ++server.player.state<CampaignState>().lost_tries;
}

// Who walks out on a rival has lost.
void leaveBattle(GameServer& server) {
  auto& battle = server.player.state<Battle>();
  BattleStepPack untold;
  if (battle.stage == BattleStage::running && battle.isAgainstRival()) loseToRival(server, untold);
  battle = {};
}

ENDPOINT("/battle/play/", BattlePost, BattlePack) {
  auto& player = server.player;
  const auto& event = *player.main.current_event;
  bool isMapOn = event.EventType() == GameEventType::eventmap && event.State() == EventState::inprogress;
  answer.no_event = post.type_ == nameOf(BattleType::eventmap) && !isMapOn;
  if (answer.no_event) return;
  auto battle = battleAt(player, post);
  battle.hero = fighterOf(player.main, bonusesOf(player.main));
  if (auto ordered = player.state<Rigging>().anomaly; ordered != AnomalyType::none) battle.anomaly = ordered;
  begin(server, battle, answer);
}

// Neither of the next two says "party_expired": that would take the result off the screen.
ENDPOINT("/battle/ads_win_coins", NoForm, AdsWinPack) {
  answer.coins_add = std::exchange(server.player.state<Battle>().video_coins, 0);
  if (answer.coins_add == 0) throw Refusal("no_win");
  useToday(server.player, "win_coins", global().battle_ads_win_coins_day_limit());
  stock(server.player, ResourceType::coins) += answer.coins_add;
}

struct WorkshopState {
  RECORD(WorkshopState);
  FIELD(prizes, List<Text>);  // in the boxes that are still shut
};
STATE(workshop, WorkshopState);

static const Text workshopScraps = "common_resource:1";
static Text workshopCoins(const Player& player) {
  return fmt::format("coins:{}", global().workshop_box_coins_koef * player.level());
}

static List<Text> workshopPrizes(const Player& player) {
  const auto& counts = global().workshop_box_lut;
  List<Text> prizes;
  auto add = [&](int times, const Text& prize) { prizes.insert(prizes.end(), static_cast<size_t>(times), prize); };
  add(counts.resources, workshopScraps);
  add(counts.coins, workshopCoins(player));
  add(counts.boosters, "booster_random:1");
  return prizes;
}

// Six on a table, the first one free. Together they hold what the client shows above them. Once the gloves are
// finished, maybe by one of these boxes, there are coins where scraps would be.
ENDPOINT("/battle/box_open", ChestPartPost, ChestPartPack) {
  auto& boxes = server.player.state<Battle>().boxes;
  if (boxes == 0) throw Refusal("no_box");
  BoxRules rules{.name = "workshop_box",
                 .price = global().workshop_box_ruby_price,
                 .videosADay = global().workshop_box_ads_limit()};
  rules.hasFree = boxes-- == workshopBoxes;
  auto& left = server.player.state<WorkshopState>().prizes;
  if (rules.hasFree || left.empty()) left = workshopPrizes(server.player);
  auto drawn = left.begin() + static_cast<ptrdiff_t>(server.player.dice.below(static_cast<int>(left.size())));
  bool areGlovesDone = !isUseful(server.player.main, AwardItem(AwardType::common_resource, uint64_t{1}));
  rules.prizes = {*drawn == workshopScraps && areGlovesDone ? workshopCoins(server.player) : *drawn};
  left.erase(drawn);
  PaidPack paid;
  answer.prize_ret = openBox(server, rules, enumOf(post.method, ChestOpenType::opened), paid);
  // The client takes these totals after it has shown the prizes.
  writeRubies(server.player, answer);
  answer.resources_cnt = static_cast<int64_t>(stock(server.player, ResourceType::common_resource));
}
