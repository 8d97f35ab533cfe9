#include "server/map/tower.h"

#include "game/core/append_to.h"
#include "game/core/find.h"
#include "game/map/tower/tower_answers.h"
#include "game/map/tower/tower_rules.h"
#include "server/common.h"
#include "server/common/leaderboards.h"
#include "server/common/news.h"
#include "server/common/other_players.h"

namespace {
constexpr int amps = 6;                        // the number of amplifiers
constexpr int stepWithGift = 5;                // the step of the tower path that also brings a gift
constexpr const char* boxVideos = "lamp_box";  // useToday() counts the videos for boxes by this name

// The leaderboard of a single amplifier shows invented scores of the other players: their won floors with all six
// amplifiers, divided by this number.
constexpr uint64_t totalFloorsPerAmpFloor = 16;

struct TowerPathState {
  RECORD(TowerPathState);
  FIELD(floors, uint64_t) = 0;      // won floors that already count for the tower path
  FIELD(brass_told, bool) = false;  // the client has been told that the player has the master path
};
STATE(stairs, TowerPathState);

// Returns the field of the amplifier with the number `amp`. TowerData has several records about the amplifiers,
// such as their floors. Each record has the fields `t1` to `t6`, one for each amplifier.
template <class Fields>
auto& fieldOf(Fields& fields, int32_t amp) {
  switch (amp) {
    case 1: return fields.t1;
    case 2: return fields.t2;
    case 3: return fields.t3;
    case 4: return fields.t4;
    case 5: return fields.t5;
    case 6: return fields.t6;
    default: throw Refusal("bad_tower");
  }
}

// Sets the first floor of an amplifier, and the record of its stones, if a new player doesn't have them yet.
void createIfMissing(TowerData& tower, int32_t amp) {
  auto& floor = fieldOf(tower.tower_levels, amp);
  floor = std::max(floor, 1);

  auto& stone = fieldOf(tower.tower_amps, amp);
  if (!stone) stone = make<StoneProgress>();
}

// Returns an amplifier. Its floor, stones and bonus are saved in three different records, so the result consists
// of references to them.
TowerAmp ampOf(TowerData& tower, int32_t amp) {
  createIfMissing(tower, amp);
  return {.type = static_cast<TowerType>(amp),
          .floor = fieldOf(tower.tower_levels, amp),
          .stone = *fieldOf(tower.tower_amps, amp),
          .percent = fieldOf(tower.tower_amp_vals, amp)};
}

// Returns the player's data about the tower. Throws a Refusal if his level is too low for the tower.
TowerData& openTower(GameServer& server) {
  needLevel(server.player, global().tower_open_level);
  return *server.player.main.tower_data;
}

// --- The tower path ---

// Each step of the tower path has two prizes, one in each line (adeptLine and masterLine). Returns the steps whose
// prize in this line the player has taken, for example "1,2,3".
Text& takenSteps(TowerData& tower, int32_t line) {
  return line == masterLine ? tower.path_collected_master : tower.path_collected_adept;
}

// Returns the steps of the tower path whose prize in this line the player can take now. The prizes in the adept
// line are for all players, and those in the master line for players who have won the master path in a battle.
List<int32_t> stepsToCollect(TowerData& tower, int32_t line) {
  bool isOpen = line == adeptLine || (line == masterLine && tower.HasMaster());
  if (!isOpen) return {};

  List<int32_t> steps;
  auto taken = StringExtensions::ToInts(takenSteps(tower, line), ',');
  for (const auto& step : global().tower_path_list) {
    bool isReached = step->level <= tower.path_level;
    if (isReached && !taken.has(step->level)) steps.push_back(step->level);
  }
  return steps;
}

// Returns whether the player has reached the end of the path and taken all prizes.
bool isPathDone(TowerData& tower) {
  return TowerRules(global()).IsPathFinished(tower) && stepsToCollect(tower, adeptLine).empty() &&
         stepsToCollect(tower, masterLine).empty();
}

// Marks the prize of a step as taken, and returns it.
Awards takePrize(GameServer& server, TowerData& tower, int32_t line, int32_t level) {
  AppendTo(takenSteps(tower, line), ',', std::to_string(level));
  auto step = FindFirst(global().tower_path_list, &TowerPathData::level, level);
  return roll(server, line == masterLine ? step->master : step->adept);
}

// Gives the player prizes of the path. When he has taken all of them, the path begins again a day later.
void grantPathPrizes(GameServer& server, TowerData& tower, const Awards& prizes, TowerCollectPathPack& answer) {
  answer.prize_ret = grant(server, prizes);
  if (isPathDone(tower)) {
    tower.path_exp = daySeconds;
    answer.path_exp = tower.path_exp;
  }
}

// The master path is the right to take the second prize of each step. If the player has just won it in a battle,
// adds it to the prizes that the client shows.
void addNewMasterPath(Player& player, Awards& shownPrizes) {
  bool hasMasterPath = player.main.tower_data->HasMaster();
  bool& isTold = player.state<TowerPathState>().brass_told;
  if (hasMasterPath && !isTold) shownPrizes.push_back(make<AwardItem>(AwardType::path_master, uint64_t{1}));
  isTold = hasMasterPath;
}

void beginPathAnew(TowerData& tower) {
  tower.path_level = 0;
  tower.path_battle_cnt = 0;
  tower.path_master = 0;
  tower.path_exp = 0;
  tower.path_collected_adept.clear();
  tower.path_collected_master.clear();
}

// If the player has taken all prizes of the path, counts down the time until it begins anew.
void waitForNewPath(TowerData& tower, int64_t passedSeconds) {
  int32_t& secondsToWait = tower.path_exp;
  bool isWaiting = secondsToWait > 0;
  if (!isWaiting) return;

  countDown(secondsToWait, passedSeconds);
  if (secondsToWait == 0) beginPathAnew(tower);
}

// --- Leaderboards ---

// Invents the scores of the other players for a single amplifier, because they only have a total score for all
// six. Divides these totals by `totalFloorsPerAmpFloor` and shuffles the players.
void inventScores(List<Ptr<TopData>>& others, TowerType amp) {
  List<uint64_t> scores;
  for (const auto& entry : others) scores.push_back(entry->value / totalFloorsPerAmpFloor);

  // The scores stay in their order, and only the players change places. So the list is still sorted.
  Dice dice(static_cast<uint64_t>(amp));   // so that each amplifier always has the same players in front
  dice.shuffle(others);
  for (size_t place = 0; place < scores.size(); ++place) others[place]->value = scores[place];
}

// Changes the leaderboard of all six amplifiers into that of one amplifier. Only the player's own score is real.
// The scores of all others are invented.
void changeToAmp(TopPack& top, const MainPack& main, const TowerAmp& amp) {
  std::erase_if(top.list, [&](const auto& entry) { return entry->id == main.profile->id; });
  inventScores(top.list, amp.type);

  top.my_value = static_cast<uint64_t>(amp.floor - 1);     // `floor` is the next floor, which he hasn't won yet
  auto firstBeaten = std::ranges::find_if(top.list, [&](const auto& entry) { return entry->value < top.my_value; });
  bool isOnList = firstBeaten != top.list.end();           // the list has only the best players
  if (!isOnList) return;

  auto own = make<TopData>(TopData{.id = main.profile->id, .value = top.my_value, .cln_name = main.clan->name});
  writeLook(main, *own);
  top.list.insert(firstBeaten, own);
}
}  // namespace

TowerAmp todaysAmp(TowerData& tower) {
  return ampOf(tower, IsSunday(tower) ? tower.tower_sunday : tower.tower_weekday);
}

// Adds stones to today's amplifier, and raises its level as long as they are enough. Returns the perks that some
// levels bring, as a prize text.
Text addStones(GameServer& server, int32_t stones) {
  auto amp = todaysAmp(*server.player.main.tower_data);  // has references to the player's data
  amp.stone.progress += stones;
  count(server, Feat::stone, static_cast<uint64_t>(stones));

  Text prizes;
  auto nextLevel = TowerRules(global()).Level(amp.stone.lvl + 1);  // there is no highest level
  while (amp.stone.progress >= nextLevel.stones) {
    amp.stone.progress -= nextLevel.stones;
    ++amp.stone.lvl;
    amp.percent += nextLevel.percent;
    if (nextLevel.isSpecial) prizes += "tower_perk:1;";

    nextLevel = TowerRules(global()).Level(amp.stone.lvl + 1);
  }
  return prizes;
}

// Moves the player up the tower path for one won floor. Each step of the path takes several floors. Returns the
// number of the step that he has just reached, or 0 if the step needs more floors.
static int32_t climbByOneFloor(TowerData& tower) {
  int32_t& floorsOfStep = tower.path_battle_cnt;
  ++floorsOfStep;
  bool isStepDone = floorsOfStep >= global().tower_path_battle_limit;
  if (!isStepDone) return 0;

  floorsOfStep = 0;
  ++tower.path_level;
  return tower.path_level;
}

// Moves the player up the tower path for the floors that he has won since the last call. Returns the gift for the
// fifth step, if he has reached it.
Awards climbPath(GameServer& server) {
  auto& tower = *server.player.main.tower_data;
  auto& state = server.player.state<TowerPathState>();
  auto floorsBefore = state.floors;
  auto floorsNow = tally(server.player, Feat::floor, Period::ever);
  state.floors = floorsNow;

  Awards giftOfStep;
  for (auto floor = floorsBefore; floor < floorsNow; ++floor) {
    if (TowerRules(global()).IsPathFinished(tower)) break;

    int32_t reachedStep = climbByOneFloor(tower);
    if (reachedStep == stepWithGift) giftOfStep = gift(server, "path");
  }
  return giftOfStep;
}

// Switches to the amplifier of this weekday. Call this only if the answer tells the client about the change.
// Otherwise, a battle that lasts beyond midnight would count for another amplifier than the client shows.
static void chooseTodaysAmplifier(GameServer& server) {
  server.player.main.tower_data->tower_weekday = weekdayOf(server.now());
}

FOR_MAIN(GameServer& server, MainPack& answer) {
  chooseTodaysAmplifier(server);
  answer.tower_data->tower_weekday = server.player.main.tower_data->tower_weekday;
}

// Gives a new player his amplifiers, and chooses which of them he uses today and which on Sundays.
static void prepareAmplifiers(GameServer& server) {
  auto& tower = *server.player.main.tower_data;
  if (tower.tower_weekday == 0) chooseTodaysAmplifier(server);
  if (tower.tower_sunday == 0) tower.tower_sunday = static_cast<int32_t>(TowerType::red_stone);
  for (int32_t amp = 1; amp <= amps; ++amp) createIfMissing(tower, amp);
}

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  prepareAmplifiers(server);

  auto& tower = *server.player.main.tower_data;
  tower.tower_exp = secondsLeft(Period::day, now);
  waitForNewPath(tower, now - before);

  // After a battle, climbPath() has already run. This call is for floors that a test has added (`count floor 3`).
  grant(server, climbPath(server));
}

AT_END_OF(day, GameServer& server, int64_t ended) {
  auto& tower = *server.player.main.tower_data;
  tower.keys_free_cnt = 0;
  tower.box_ads_day_cnt = 0;
}

// The test order `until stairs` lets time pass until the tower path begins again. That is a day after the player
// has taken its last prize. Before, `path_exp` is 0, and no time passes.
MOMENT("stairs", GameServer& server, OrderWords&) { return server.now() + server.player.main.tower_data->path_exp; }

// Tells the client how many coins the steps of the tower path bring, which depends on the player's level. Only the
// prizes for all players (`adept`) contain coins. The client knows all other prizes from the settings.
static void tellPathCoins(GameServer& server, TowerPack& answer) {
  for (const auto& step : global().tower_path_list) {
    for (const auto& prize : StringExtensions::ToStrings(step->adept, ';')) {
      if (!prize.starts_with("coins:")) continue;
      auto coins = roll(server, prize)[0]->Value();
      answer.adept_path_coins.push_back(make<AdeptPathCoins>(AdeptPathCoins{.level = step->level, .coins = coins}));
    }
  }
}

ENDPOINT("/tower", GameServer& server, const NoForm&, TowerPack& answer) {
  chooseTodaysAmplifier(server);
  answer.tower_data = make<TowerData>(openTower(server));
  tellPathCoins(server, answer);
}

ENDPOINT("/tower/buy_keys", GameServer& server, const TowerBuyKeyPost& post, TowerBuyKeyPack& answer) {
  auto& tower = openTower(server);
  if (post.currency == nameOf(ResourceType::ruby)) {
    payRubies(server.player, global().tower_keys_buy_price, answer);
    answer.keys_add = global().tower_keys_buy_cnt;
  } else if (post.currency == nameOf(ResourceType::free) && tower.HasFreeKey()) {
    ++tower.keys_free_cnt;  // how often the player has taken free keys today
    answer.keys_free_cnt = tower.keys_free_cnt;
    answer.keys_add = global().tower_keys_day_cnt;
  } else {
    throw Refusal("no_keys");
  }
  tower.tower_keys += answer.keys_add;
}

ENDPOINT("/tower/set_sunday", GameServer& server, const TowerSetSundayPost& post, TowerSetSundayPack& answer) {
  auto& tower = openTower(server);
  auto chosen = ampOf(tower, post.tower_id);
  answer.done = IsSunday(tower);
  if (answer.done) tower.tower_sunday = static_cast<int32_t>(chosen.type);
}

// Takes the payment for a box of the tower, grants the prizes in it and returns them.
static Awards openTowerBox(GameServer& server, ChestOpenType way, TowerBoxOpenPack& answer) {
  bool isFree = way == ChestOpenType::free;
  if (isFree) pay(server.player, ResourceType::box_free_open, 1);  // openBox() takes all other payments

  BoxRules box{.videosKey = boxVideos,
               .prizes = global().tower_boxes_loot,
               .price = global().tower_box_open_ruby_price,
               .videosADay = global().tower_box_ads_day_cnt,
               .hasFree = isFree};
  PaidPack rubiesLeft;                     // openBox() can't write to this answer, which has another type
  auto prizes = openBox(server, box, way, rubiesLeft);
  answer.ruby = rubiesLeft.ruby;
  return prizes;
}

// Opens a box. The box can contain stones, which raise the level of today's amplifier.
ENDPOINT("/tower/box_open", GameServer& server, const TowerBoxOpenPost& post, TowerBoxOpenPack& answer) {
  auto& tower = openTower(server);
  int32_t levelBefore = todaysAmp(tower).stone.lvl;

  answer.prize_ret = openTowerBox(server, wayToOpen(post.method), answer);
  tower.box_ads_day_cnt = usedToday(server.player, boxVideos);

  // After a victory in the tower, the client doesn't show the prizes of the battle, but lets the player open a box.
  // If the battle has brought the master path (a second prize for each step of the tower path), show it with this
  // box.
  addNewMasterPath(server.player, answer.prize_ret);

  auto amp = todaysAmp(tower);
  answer.tower_amp_progress = amp.stone.progress;

  // These fields are sent only if there is a new level, because the client shows one whenever it receives them.
  bool hasNewLevel = amp.stone.lvl != levelBefore;
  if (hasNewLevel) {
    answer.tower_amp_lvl = amp.stone.lvl;
    answer.tower_amp_val = amp.percent;
  }
}

// Returns the level to which this perk can be upgraded. A perk contains its value, but not its level. So this is
// the lowest level that has a higher value.
static int32_t nextLevelOf(const TowerPerkData& perk) {
  const auto& valuesByLevel = global().tower_perk_upgrade_vals;
  auto nextValue = std::ranges::upper_bound(valuesByLevel, perk.value);
  return static_cast<int32_t>(nextValue - valuesByLevel.begin());
}

// Upgrades the last perk that the player has found.
ENDPOINT("/tower/last_perk_upgrade", GameServer& server, const NoForm&, TowerPerkUpgradePack& answer) {
  const auto& perks = server.player.main.tower_perks;
  if (perks.empty()) throw Refusal("no_perk");
  auto& perk = *perks.back();

  const auto& valuesByLevel = global().tower_perk_upgrade_vals;
  int32_t newLevel = nextLevelOf(perk);
  if (newLevel == std::ssize(valuesByLevel)) throw Refusal("max_level");

  payRubies(server.player, TowerRules(global()).PerkPrice(newLevel), answer);
  perk.value = valuesByLevel[static_cast<size_t>(newLevel)];
  answer.tower_perk = perk.keyword;
  answer.tower_perk_lvl = newLevel;
}

ENDPOINT("/tower/collect_path", GameServer& server, const TowerCollectPathPost& post, TowerCollectPathPack& answer) {
  auto& tower = openTower(server);
  int32_t line = post.master;              // adeptLine or masterLine
  if (!stepsToCollect(tower, line).has(post.level)) throw Refusal("no_reward");

  auto prizes = takePrize(server, tower, line, post.level);
  grantPathPrizes(server, tower, prizes, answer);
}

ENDPOINT("/tower/collect_path_all", GameServer& server, const NoForm&, TowerCollectAllPack& answer) {
  auto& tower = openTower(server);
  Awards prizes;
  for (int32_t line : {adeptLine, masterLine}) {
    for (int32_t level : stepsToCollect(tower, line)) append(prizes, takePrize(server, tower, line, level));
  }
  if (prizes.empty()) throw Refusal("no_reward");
  grantPathPrizes(server, tower, addedUp(prizes), answer);
}

ENDPOINT("/tower/reset_path", GameServer& server, const NoForm&, TowerResetPathPack& answer) {
  auto& tower = openTower(server);
  answer.done = tower.HasMaster() && isPathDone(tower);
  if (answer.done) beginPathAnew(tower);
}

ENDPOINT("/tops/tower", GameServer& server, const TowerTopPost& post, TopPack& answer) {
  answer = boardFor(server, post.key,
                    {{TopType::lvl_week, Leaderboard::floors, Period::week},
                     {TopType::lvl_all, Leaderboard::floors, Period::ever},
                     {TopType::stones_week, Leaderboard::stones, Period::week},
                     {TopType::stones_all, Leaderboard::stones, Period::ever}});

  // The leaderboard `lvl_all` is about the floors of all weeks, but only with one amplifier, which the player
  // chooses. The other leaderboards count all six amplifiers together.
  if (answer.TopType() == TopType::lvl_all)
    changeToAmp(answer, server.player.main, ampOf(openTower(server), post.tower_id));
}
