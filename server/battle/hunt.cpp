// The hunt: one boss with his tricks, against the hero with the perks that he has picked.
#include "server/battle/event_files.h"
#include "server/battle/fight.h"
#include "server/events/run.h"
#include "server/hero/bonuses.h"

STATE(long_round, HuntState);

namespace {
using Trick = BossBuffType;
using Pick = PlayerBuffType;

constexpr size_t deliveryChain = 5;
constexpr int mostParcels = 6, mostResists = 3;
constexpr int fishPercent = 2, urchinPercent = 3, bandagePercent = 3;
constexpr double halfBlow = 0.5, crabBlow = 2;

const HuntBossBuff& rowOf(Trick type) { return *config<HuntFile>().GetBossBuff(type); }

template <class Buff>
BattleArr* named(BattleArr* action, Buff buff) {
  if (action) action->buff_key = nameOf(buff);
  return action;
}
void tell(Fight& fight, Trick type, const Cells& cells = {}) {
  named(&fight.withBoard(fight.act(ActionType::boss_buff), cells), type);
}

void breakSoftBlocks(Fight& fight, Pick type) {
  if (int softBlocks = pick(fight.battle, type))
    if (auto cells = fight.breakSoftBlocks(softBlocks); !cells.empty())
      named(&fight.withBoard(fight.act(ActionType::my_buff), cells), type);
}

FigureType sturdy(const Battle& battle, int hits) {
  return softBlock(hits * std::max(trick(battle, Trick::soft_block_double_durability), 1));
}

double blowFactor(Fight& fight) {
  const auto& battle = fight.battle;
  double percent = trick(battle, Trick::boss_damage) + trick(battle, Trick::boss_increase_damage) * battle.cycle;
  if (int lastStand = trick(battle, Trick::boss_damage_low_health))
    if (fight.opponent().health < fight.opponent().share(rowOf(Trick::boss_damage_low_health).value2))
      percent += lastStand;
  bool hasLid = battle.cycle < global().hunt_my_buff_start_with_shield;
  return more(percent) * less(hasLid ? pick(battle, Pick::start_with_shield) : 0);
}

// The client counts the boss's turns and the hero's hits in just this way.
List<double> plannedBlows(Fight& fight, bool answersChain) {
  auto& battle = fight.battle;
  List<double> blows;
  if (answersChain) {
    blows.resize(static_cast<size_t>(1 + trick(battle, Trick::boss_hit_counts)), halfBlow);
    blows[0] = 1;
  }
  if (int payback = trick(battle, Trick::boss_hits_to_serial); payback && battle.payback_count >= payback) {
    battle.payback_count = 0;
    blows.push_back(halfBlow);
  }
  if (answersChain && fight.isOn(BoosterType::clock) && fight.rigged() != BattleResult::lose) blows.clear();
  return blows;
}

void applyPicks(Battle& battle) {
  auto& hero = battle.hero;
  for (auto type : valuesOf<Pick>())
    hero.perks[static_cast<size_t>(enumOf<BonusesType>(nameOf(type)))] += pick(battle, type);
  hero.health = hero.full_health = hero.share(100 + pick(battle, Pick::health));
  hero.damage = hero.damage * more(pick(battle, Pick::damage)) +
                static_cast<double>(hero.health) * pick(battle, Pick::damage_from_health) / 100;
  int slower = std::max(trick(battle, Trick::gadget_slow_recovery), 1);
  for (auto& need : hero.needs) need = (need - stacks(battle.picks, nameOf(Pick::gadget_reload_all))) * slower;
}

void applyTricks(Battle& battle, const List<Text>& weakenings) {
  auto weakened = [&](DebuffBossType type) {
    return less(stacks(weakenings, nameOf(type)) * global().GetBossWeakingByKey(nameOf(type))->value);
  };
  auto& boss = battle.opponents[0];
  boss.full_health =
      boss.share((100 + trick(battle, Trick::boss_health)) * weakened(DebuffBossType::boss_health_reduction));
  boss.health = boss.share(100 - pick(battle, Pick::boss_health_sub));
  boss.damage *= weakened(DebuffBossType::boss_damage_reduction);
  int thicker = trick(battle, Trick::additional_boss_resist);
  for (auto colour : colours) {
    auto name = nameOf(colour);
    bool isFree = name != boss.weak_to && !boss.resists.has(name) && boss.resists.size() < mostResists;
    if (isFree && thicker-- > 0) boss.resists.push_back(name);
  }
}

bool isOn(const CurrentEvent& event) {
  return event.EventType() == GameEventType::hunt && event.State() == EventState::inprogress;
}

void addStacks(List<Text>& list, const Text& name, int most, OrderWords& words) {
  std::erase(list, name);
  list.insert(list.end(), static_cast<size_t>(std::clamp<int64_t>(words.isOver() ? 1 : words.number(), 0, most)), name);
}
}  // namespace

int trick(const Battle& battle, Trick type) {
  int count = battle.tricks.empty() ? 0 : stacks(battle.tricks, nameOf(type));
  return count ? count * rowOf(type).value1 : 0;
}

int pick(const Battle& battle, Pick type) {
  int count = battle.picks.empty() ? 0 : stacks(battle.picks, nameOf(type));
  return count ? count * config<HuntFile>().GetPlayerBuff(type)->value : 0;
}

void layTricks(Fight& fight) {
  const auto& battle = fight.battle;
  auto& grid = fight.grid;
  fight.put({FigureType::soft_block_2, ExtBlockType::poison}, trick(battle, Trick::boss_poison_blocks));
  for (auto at : grid.where([](const Square& square) { return FigureKind::IsSoftBlock(square.token); }))
    grid[at].token = sturdy(battle, 1 + static_cast<int>(grid[at].token) - static_cast<int>(FigureType::soft_block_1));
  fight.put({FigureType::X5}, pick(battle, Pick::start_with_x5_bonus));
  if (!pick(battle, Pick::start_with_aidkit)) return;
  fight.put({FigureType::aid_kit}, pick(battle, Pick::start_with_aidkit));
  grid.drop = FigureType::aid_kit;
}

// Those that break soft blocks are told only with the soft blocks that they break.
void tellPicks(Fight& fight) {
  for (auto type : valuesOf<Pick>()) {
    if (type == Pick::soft_blocks_start_destroy || type == Pick::soft_blocks_turn_destroy) breakSoftBlocks(fight, type);
    else if (pick(fight.battle, type)) named(&fight.act(ActionType::my_buff), type);
  }
}

// The soft blocks take cells of the chain before anything falls.
void chainMeetsTricks(Fight& fight, const Cells& path) {
  auto softBlocks = static_cast<size_t>(trick(fight.battle, Trick::line_x_soft_blocks));
  if (softBlocks == 0 || path.size() < deliveryChain) return;
  auto cells = path;
  fight.dice.shuffle(cells);
  Cells delivered;
  for (auto at : cells) {
    if (delivered.size() == softBlocks || at.y == 0 || !fight.grid[at].isEmpty() || !fight.grid.hasRoomForBlock(at))
      continue;
    fight.grid[at] = {FigureType::soft_block_3, ExtBlockType::boss};
    delivered.push_back(at);
  }
  if (!delivered.empty())
    named(&fight.act(ActionType::boss_buff), Trick::line_x_soft_blocks)->data_str = textOf(delivered);
}

// If he has survived the hits.
void bossMoves(Fight& fight, const TakenChain& chain) {
  const auto& battle = fight.battle;
  if (battle.tricks.empty() || !fight.bothStand()) return;
  if (int every = trick(battle, Trick::boss_vortex); every && battle.turns % every == 0) {
    fight.grid.shuffle(fight.chance);
    tell(fight, Trick::boss_vortex);
  }
  auto parcels =
      fight.put({sturdy(battle, 1), ExtBlockType::boss}, trick(battle, Trick::boss_create_soft_blocks), mostParcels);
  if (!parcels.empty()) tell(fight, Trick::boss_create_soft_blocks, parcels);
  int urchins = trick(battle, Trick::boss_mine_field);
  if (auto cells = fight.put({.mark = ExtBlockType::mine}, urchins, urchins); !cells.empty())
    tell(fight, Trick::boss_mine_field, cells);

  fight.sting(
      ActionType::mine,
      static_cast<double>(urchinPercent * std::ranges::count(chain.figures, ExtBlockType::mine, &Square::mark)));
  auto fish = static_cast<double>(fight.grid.with(ExtBlockType::poison).size());
  named(fight.sting(ActionType::boss_buff, fishPercent * fish), Trick::boss_poison_blocks);
}

// Those of any opponent: without tricks it is one.
void strikeBlows(Fight& fight, bool answersChain) {
  if (!fight.bothStand()) return;
  auto& battle = fight.battle;
  auto blows = plannedBlows(fight, answersChain);
  if (blows.empty()) return;
  int crushAfter = trick(battle, Trick::boss_crushing_hit);
  bool hasCrushed = false;
  for (double share : blows) {
    if (!fight.bothStand()) break;
    hasCrushed = crushAfter && battle.crush_count >= crushAfter;
    if (hasCrushed) battle.crush_count = 0;
    bool isCrab = crabStrikes(fight);
    auto& blow = fight.blow(share * blowFactor(fight) * (isCrab ? crabBlow : 1) *
                            more(hasCrushed ? rowOf(Trick::boss_crushing_hit).value2 : 0));
    if (isCrab) blow.type_ = nameOf(HitAttackType::supermutant);
  }
  if (!hasCrushed) ++battle.crush_count;
  ++battle.cycle;
}

void tidyRing(Fight& fight) { breakSoftBlocks(fight, Pick::soft_blocks_turn_destroy); }

void healAfterTurn(Fight& fight, const TakenChain& chain) {
  const auto& battle = fight.battle;
  bool isLate = fight.latePercent() > 0;
  fight.heal(
      ActionType::aidkit,
      static_cast<double>(bandagePercent * std::ranges::count(chain.figures, FigureType::aid_kit, &Square::token)));
  for (auto type : {Pick::health_before_turn, Pick::rage_health_recovery})
    if (isLate || type == Pick::health_before_turn) named(fight.heal(ActionType::my_buff, pick(battle, type)), type);
  for (auto type : {Trick::boss_turn_health_recovery, Trick::boss_rage_health_recovery})
    if (isLate || type == Trick::boss_turn_health_recovery)
      named(fight.healOpponent(ActionType::boss_buff, trick(battle, type)), type);
}

ENDPOINT("/battle/hunt_play", NoForm, BattlePack) {
  auto& player = server.player;
  answer.no_event = !isOn(*player.main.current_event) || !isRunOn(server);
  if (answer.no_event) return;
  auto& round = player.state<HuntState>();
  auto boss = config<HuntFile>().GetById(round.champion);
  if (!boss) throw Refusal("all_beaten");
  if (std::exchange(round.has_tried, true)) throw Refusal("no_attempt");
  int level = fightLevel(player, boss->level_offset);
  Battle battle{.kind = BattleType::hunt, .level = level, .place = boss->id, .location = "open_sea"};
  battle.hero = fighterOf(player.main, bonusesOf(player.main));
  battle.opponents = lineUp(level, {boss->keyword});
  battle.tricks = round.tricks;
  battle.picks = round.picks;
  applyPicks(battle);
  applyTricks(battle, round.weakenings);
  begin(server, battle, answer);

  // The client is told what is switched off, to show it so.
  auto& data = *answer.battle_data;
  auto& opponent = player.state<Battle>().opponents[0];
  data.boss_id = boss->id;
  data.boss_key = boss->keyword;
  if (pick(battle, Pick::start_with_shield)) data.booster_use_arr = {nameOf(BoosterType::hunt_shield)};
  data.boss_double_dam_off = trick(battle, Trick::boss_double_dam_off) > 0;
  if (data.boss_double_dam_off) opponent.weak_to.clear();
  data.boss_resist_off = pick(battle, Pick::boss_resist_off) > 0 && !opponent.resists.empty();
  if (data.boss_resist_off) opponent.resists.erase(opponent.resists.begin());
  for (const auto& name : battle.tricks)
    answer.boss_buffs.push_back(make<BossBuff>(BossBuff{.buff_key = name, .value = rowOf(enumOf<Trick>(name)).value1}));
}

// hunt N: the hunt is on, he has joined, and its N-th boss is next, without tricks or picks.
ORDER("hunt") {
  if (!isOn(*server.player.main.current_event)) carryOut(server, "until hunt inprogress");
  beginRun(server);
  server.player.state<HuntState>() = {.champion = static_cast<int>(words.number())};
}

// trick KEY [STACKS], pick KEY [TIMES]: after `hunt`.
ORDER("trick") {
  auto type = words.choice<Trick>();
  addStacks(server.player.state<HuntState>().tricks, nameOf(type), rowOf(type).stack_count, words);
}
ORDER("pick") {
  auto type = words.choice<Pick>();
  addStacks(server.player.state<HuntState>().picks, nameOf(type), config<HuntFile>().GetPlayerBuff(type)->stack_count,
            words);
}
