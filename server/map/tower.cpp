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
constexpr int amps = 6, masterPathStep = 5;
constexpr uint64_t floorsOfAllPerAmp = 16;  // the best of an amp stand about where its opponents reach the last level
constexpr const char* boxVideos = "lamp_box";

struct TowerPathState {
  RECORD(TowerPathState);
  FIELD(floors, uint64_t) = 0;  // that have been counted towards them
  FIELD(brass_told, bool) = false;
};
STATE(stairs, TowerPathState);

template <class Stones>
auto& entryOf(Stones& stones, int32_t amp) {
  if (amp < 1 || amp > amps) throw Refusal("bad_tower");
  return *std::array{
      &stones.t1, &stones.t2, &stones.t3, &stones.t4, &stones.t5, &stones.t6}[static_cast<size_t>(amp - 1)];
}

TowerAmp ampOf(TowerData& tower, int32_t number) {
  auto& floor = entryOf(tower.tower_levels, number);
  auto& stone = entryOf(tower.tower_amps, number);
  floor = std::max(floor, 1);
  if (!stone) stone = make<StoneProgress>();
  return {static_cast<TowerType>(number), floor, *stone, entryOf(tower.tower_amp_vals, number)};
}

TowerData& enter(GameServer& server) {
  needLevel(server.player, global().tower_open_level);
  return *server.player.main.tower_data;
}

// --- The tower path ---

Text& takenOn(TowerData& tower, int32_t line) {
  return line == masterLine ? tower.path_collected_master : tower.path_collected_adept;
}

List<int32_t> waitingOn(TowerData& tower, int32_t line) {
  List<int32_t> steps;
  if (line != adeptLine && !(line == masterLine && tower.HasMaster())) return steps;
  auto taken = StringExtensions::ToInts(takenOn(tower, line), ',');
  for (const auto& step : global().tower_path_list)
    if (step->level <= tower.path_level && !taken.has(step->level)) steps.push_back(step->level);
  return steps;
}

bool isEmptied(TowerData& tower) {
  return TowerRules(global()).IsPathFinished(tower) && waitingOn(tower, adeptLine).empty() &&
         waitingOn(tower, masterLine).empty();
}

Awards takeStep(GameServer& server, TowerData& tower, int32_t line, int32_t level) {
  auto& taken = takenOn(tower, line);
  AppendTo(taken, ',', std::to_string(level));
  auto step = FindFirst(global().tower_path_list, &TowerPathData::level, level);
  return roll(server, line == masterLine ? step->master : step->adept);
}

// Emptied tower path begin anew a day later.
void handOver(GameServer& server, TowerData& tower, const Awards& prizes, TowerCollectPathPack& answer) {
  answer.prize_ret = grant(server, prizes);
  if (isEmptied(tower)) answer.path_exp = tower.path_exp = daySeconds;
}

// A won floor leads straight to its boxes and shows nothing itself, so the next box brings the news.
void tellOfMasterPath(Player& player, Awards& prizes) {
  bool isHeld = player.main.tower_data->HasMaster();
  bool wasTold = std::exchange(player.state<TowerPathState>().brass_told, isHeld);
  if (isHeld && !wasTold) prizes.push_back(make<AwardItem>(AwardType::path_master, uint64_t{1}));
}

void beginPathAnew(TowerData& tower) {
  tower.path_level = tower.path_battle_cnt = tower.path_master = tower.path_exp = 0;
  tower.path_collected_adept = tower.path_collected_master = "";
}

// --- Leaderboards ---

// Each amp has its own best climbers.
void narrowToAmp(TopPack& top, const MainPack& main, const TowerAmp& amp) {
  std::erase_if(top.list, [&](const auto& entry) { return entry->id == main.profile->id; });
  List<uint64_t> scores;
  for (const auto& entry : top.list) scores.push_back(entry->value / floorsOfAllPerAmp);
  Dice(static_cast<uint64_t>(amp.type)).shuffle(top.list);
  for (size_t place = 0; place < scores.size(); ++place) top.list[place]->value = scores[place];

  top.my_value = static_cast<uint64_t>(amp.floor - 1);
  auto beaten = std::ranges::find_if(top.list, [&](const auto& entry) { return entry->value < top.my_value; });
  if (beaten == top.list.end()) return;
  auto own = make<TopData>(TopData{.id = main.profile->id, .value = top.my_value, .cln_name = main.clan->name});
  writeLook(main, *own);
  top.list.insert(beaten, own);
}
}  // namespace

TowerAmp todaysAmp(TowerData& tower) {
  return ampOf(tower, IsSunday(tower) ? tower.tower_sunday : tower.tower_weekday);
}

Text addStones(GameServer& server, int32_t stones) {
  auto amp = todaysAmp(*server.player.main.tower_data);
  amp.stone.progress += stones;
  count(server, Feat::stone, static_cast<uint64_t>(stones));
  Text prizes;
  for (;;) {
    auto next = TowerRules(global()).Level(amp.stone.lvl + 1);
    if (amp.stone.progress < next.stones) return prizes;
    amp.stone.progress -= next.stones;
    ++amp.stone.lvl;
    amp.percent += next.percent;
    if (next.isSpecial) prizes += "tower_perk:1;";
  }
}

Awards climbPath(GameServer& server) {
  auto& tower = *server.player.main.tower_data;
  auto floors = tally(server.player, Feat::floor, Period::ever);
  auto counted = std::exchange(server.player.state<TowerPathState>().floors, floors);
  Awards gifts;
  for (; counted < floors && !TowerRules(global()).IsPathFinished(tower); ++counted) {
    if (++tower.path_battle_cnt < global().tower_path_battle_limit) continue;
    tower.path_battle_cnt = 0;
    if (++tower.path_level == masterPathStep) gifts = gift(server, "path");
  }
  return gifts;
}

// The amp changes as he is told of it: a floor or a box from before midnight counts for the amp that it names.
static void chooseTodaysAmp(GameServer& server) {
  server.player.main.tower_data->tower_weekday = weekdayOf(server.now());
}

FOR_MAIN {
  chooseTodaysAmp(server);
  answer.tower_data->tower_weekday = server.player.main.tower_data->tower_weekday;
}

AS_TIME_PASSES {
  auto& tower = *server.player.main.tower_data;
  if (tower.tower_weekday == 0) chooseTodaysAmp(server);
  tower.tower_exp = secondsLeft(Period::day, now);
  if (tower.tower_sunday == 0) tower.tower_sunday = static_cast<int32_t>(TowerType::red_stone);
  for (int32_t amp = 1; amp <= amps; ++amp) ampOf(tower, amp);
  if (tower.path_exp > 0 && (tower.path_exp = secondsUntil(tower.path_exp, now - before)) == 0) beginPathAnew(tower);
  grant(server, climbPath(server));  // floors that an order has counted
}

AT_END_OF(day) {
  auto& tower = *server.player.main.tower_data;
  tower.keys_free_cnt = tower.box_ads_day_cnt = 0;
}

MOMENT("stairs") { return server.now() + server.player.main.tower_data->path_exp; }

ENDPOINT("/tower", NoForm, TowerPack) {
  chooseTodaysAmp(server);
  answer.tower_data = make<TowerData>(enter(server));
  for (const auto& step : global().tower_path_list)
    for (const auto& prize : StringExtensions::ToStrings(step->adept, ';'))
      if (prize.starts_with("coins:"))
        answer.adept_path_coins.push_back(
            make<AdeptPathCoins>(AdeptPathCoins{.level = step->level, .coins = roll(server, prize)[0]->Value()}));
}

ENDPOINT("/tower/buy_keys", TowerBuyKeyPost, TowerBuyKeyPack) {
  auto& tower = enter(server);
  auto way = enumOf(post.currency, ChestOpenType::opened);
  if (way == ChestOpenType::ruby) {
    payRubies(server.player, global().tower_keys_buy_price, answer);
    answer.keys_add = global().tower_keys_buy_cnt;
  } else if (way == ChestOpenType::free && tower.HasFreeKey()) {
    answer.keys_free_cnt = ++tower.keys_free_cnt;
    answer.keys_add = global().tower_keys_day_cnt;
  } else {
    throw Refusal("no_keys");
  }
  tower.tower_keys += answer.keys_add;
}

ENDPOINT("/tower/set_sunday", TowerSetSundayPost, TowerSetSundayPack) {
  auto& tower = enter(server);
  auto chosen = ampOf(tower, post.tower_id);
  answer.done = IsSunday(tower);
  if (answer.done) tower.tower_sunday = static_cast<int32_t>(chosen.type);
}

// The amp's level and damage are told only when they have risen: the client celebrates whatever it is told.
ENDPOINT("/tower/box_open", TowerBoxOpenPost, TowerBoxOpenPack) {
  auto& tower = enter(server);
  auto way = enumOf(post.method, ChestOpenType::opened);
  auto amp = todaysAmp(tower);
  int32_t levelBefore = amp.stone.lvl;
  if (way == ChestOpenType::free) pay(server.player, ResourceType::box_free_open, 1);
  BoxRules box{.name = boxVideos,
               .prizes = global().tower_boxes_loot,
               .price = global().tower_box_open_ruby_price,
               .videosADay = global().tower_box_ads_day_cnt,
               .hasFree = true};
  PaidPack paid;
  answer.prize_ret = openBox(server, box, way, paid);
  answer.ruby = paid.ruby;
  tellOfMasterPath(server.player, answer.prize_ret);
  tower.box_ads_day_cnt = usedToday(server.player, boxVideos);
  answer.tower_amp_progress = amp.stone.progress;
  if (amp.stone.lvl == levelBefore) return;
  answer.tower_amp_lvl = amp.stone.lvl;
  answer.tower_amp_val = amp.percent;
}

// Each perk that was found is an entry of its own, and its value tells its level.
ENDPOINT("/tower/last_perk_upgrade", NoForm, TowerPerkUpgradePack) {
  const auto& perks = server.player.main.tower_perks;
  if (perks.empty()) throw Refusal("no_perk");
  const auto& values = global().tower_perk_upgrade_vals;
  auto next = std::ranges::upper_bound(values, perks.back()->value);
  if (next == values.end()) throw Refusal("max_level");
  answer.tower_perk = perks.back()->keyword;
  answer.tower_perk_lvl = static_cast<int32_t>(next - values.begin());
  payRubies(server.player, TowerRules(global()).PerkPrice(answer.tower_perk_lvl), answer);
  perks.back()->value = *next;
}

ENDPOINT("/tower/collect_path", TowerCollectPathPost, TowerCollectPathPack) {
  auto& tower = enter(server);
  if (!waitingOn(tower, post.master).has(post.level)) throw Refusal("no_reward");
  handOver(server, tower, takeStep(server, tower, post.master, post.level), answer);
}

ENDPOINT("/tower/collect_path_all", NoForm, TowerCollectAllPack) {
  auto& tower = enter(server);
  Awards prizes;
  for (int32_t line : {adeptLine, masterLine})
    for (int32_t level : waitingOn(tower, line)) append(prizes, takeStep(server, tower, line, level));
  if (prizes.empty()) throw Refusal("no_reward");
  handOver(server, tower, addedUp(prizes), answer);
}

ENDPOINT("/tower/reset_path", NoForm, TowerResetPathPack) {
  auto& tower = enter(server);
  answer.done = tower.HasMaster() && isEmptied(tower);
  if (answer.done) beginPathAnew(tower);
}

ENDPOINT("/tops/tower", TowerTopPost, TopPack) {
  answer = boardFor(server, post.key,
                    {{TopType::lvl_week, Leaderboard::floors, Period::week},
                     {TopType::lvl_all, Leaderboard::floors, Period::ever},
                     {TopType::stones_week, Leaderboard::stones, Period::week},
                     {TopType::stones_all, Leaderboard::stones, Period::ever}});
  if (answer.TopType() == TopType::lvl_all)
    narrowToAmp(answer, server.player.main, ampOf(enter(server), post.tower_id));
}
