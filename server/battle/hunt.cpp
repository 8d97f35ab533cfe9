// Battles of the hunt. The hero fights one boss. The boss has buffs (BossBuffType), and the player has chosen others
// (PlayerBuffType). server/events/hunt.cpp holds the rest of the event.
#include "server/battle/event_files.h"
#include "server/battle/fight.h"
#include "server/events/run.h"
#include "server/hero/bonuses.h"

STATE(long_round, HuntState);

namespace {
constexpr size_t chainForBlocks = 5;  // the shortest chain that the buff `line_x_soft_blocks` answers
constexpr int mostBossBlocks = 6;     // on the board, from the buff `boss_create_soft_blocks`
constexpr size_t mostResists = 3;

// Per cent of the full health, for each piece.
constexpr int poisonPercent = 2;
constexpr int minePercent = 3;
constexpr int aidKitPercent = 3;

// Compared with an ordinary attack.
constexpr double extraAttackFactor = 0.5;
constexpr double crabAttackFactor = 2;

const HuntBossBuff& infoOf(BossBuffType type) { return *config<HuntFile>().GetBossBuff(type); }

// Writes to an action which buff causes it. Does nothing if there is no action.
template <class Buff>
void setBuff(BattleArr* action, Buff buff) {
  if (action) action->buff_key = nameOf(buff);
}

void addBossAction(Fight& fight, BossBuffType type, const Cells& cells = {}) {
  auto& action = fight.addBoard(fight.addAction(ActionType::boss_buff), cells);
  setBuff(&action, type);
}

void breakSoftBlocks(Fight& fight, PlayerBuffType type) {
  int softBlocks = playerBuff(fight.battle, type);
  if (softBlocks == 0) return;

  auto cells = fight.breakSoftBlocks(softBlocks);
  if (cells.empty()) return;

  auto& action = fight.addBoard(fight.addAction(ActionType::my_buff), cells);
  setBuff(&action, type);
}

// Returns a soft block for this number of hits, or for more if the boss has a buff for that.
FigureType softBlockOfBoss(const Battle& battle, int hits) {
  int durability = std::max(bossBuff(battle, BossBuffType::soft_block_double_durability), 1);
  return softBlock(hits * durability);
}

// Returns by what the buffs of both sides multiply the damage of the boss.
double attackFactor(Fight& fight) {
  const auto& battle = fight.battle;
  double percent =
      bossBuff(battle, BossBuffType::boss_damage) + bossBuff(battle, BossBuffType::boss_increase_damage) * battle.cycle;

  int lowHealthPercent = bossBuff(battle, BossBuffType::boss_damage_low_health);
  if (lowHealthPercent != 0) {
    int lowHealth = infoOf(BossBuffType::boss_damage_low_health).value2;
    if (fight.opponent().health < fight.opponent().share(lowHealth)) percent += lowHealthPercent;
  }

  bool hasShield = battle.cycle < global().hunt_my_buff_start_with_shield;
  int shieldPercent = hasShield ? playerBuff(battle, PlayerBuffType::start_with_shield) : 0;
  return more(percent) * less(shieldPercent);
}

// Returns a factor for each attack that the opponent makes now. The client counts the boss's turns and the hero's hits
// in the same way, so both must agree.
List<double> plannedAttacks(Fight& fight, bool answersChain) {
  auto& battle = fight.battle;
  List<double> factors;
  if (answersChain) {
    factors.push_back(1);
    int extraAttacks = bossBuff(battle, BossBuffType::boss_hit_counts);
    factors.insert(factors.end(), static_cast<size_t>(extraAttacks), extraAttackFactor);
  }

  int hitsToAnswer = bossBuff(battle, BossBuffType::boss_hits_to_serial);
  if (hitsToAnswer != 0 && battle.payback_count >= hitsToAnswer) {
    battle.payback_count = 0;
    factors.push_back(extraAttackFactor);
  }

  // The booster `clock` makes the opponent miss this turn.
  bool missesTurn = answersChain && fight.isActive(BoosterType::clock);
  if (missesTurn && fight.orderedResult() != BattleResult::lose) factors.clear();
  return factors;
}

// Changes the hero's perks, health, damage and gadgets by the buffs that the player has chosen.
void applyPlayerBuffs(Battle& battle) {
  auto& hero = battle.hero;

  // Most buffs work like the perk of the same name.
  for (auto type : valuesOf<PlayerBuffType>()) {
    auto perk = enumOf<BonusesType>(nameOf(type));
    hero.perks[static_cast<size_t>(perk)] += playerBuff(battle, type);
  }

  hero.full_health = hero.share(100 + playerBuff(battle, PlayerBuffType::health));
  hero.health = hero.full_health;
  hero.damage = hero.damage * more(playerBuff(battle, PlayerBuffType::damage)) +
                static_cast<double>(hero.health) * playerBuff(battle, PlayerBuffType::damage_from_health) / 100;

  int savedCharge = stacks(battle.picks, nameOf(PlayerBuffType::gadget_reload_all));
  int slowness = std::max(bossBuff(battle, BossBuffType::gadget_slow_recovery), 1);
  for (auto& need : hero.needs) need = (need - savedCharge) * slowness;
}

// Changes the boss's health, damage and resistances by his buffs, and by the weakenings that the player has
// bought.
void applyBossBuffsAtStart(Battle& battle, const List<Text>& weakenings) {
  auto weakeningFactor = [&](DebuffBossType type) {
    int percent = stacks(weakenings, nameOf(type)) * global().GetBossWeakingByKey(nameOf(type))->value;
    return less(percent);
  };

  auto& boss = battle.opponents[0];
  double healthPercent =
      (100 + bossBuff(battle, BossBuffType::boss_health)) * weakeningFactor(DebuffBossType::boss_health_reduction);
  boss.full_health = boss.share(healthPercent);
  boss.health = boss.share(100 - playerBuff(battle, PlayerBuffType::boss_health_sub));
  boss.damage *= weakeningFactor(DebuffBossType::boss_damage_reduction);

  int newResists = bossBuff(battle, BossBuffType::additional_boss_resist);
  for (auto colour : colours) {
    if (newResists <= 0 || boss.resists.size() >= mostResists) break;

    auto name = nameOf(colour);
    if (name == boss.weak_to || boss.resists.has(name)) continue;
    boss.resists.push_back(name);
    --newResists;
  }
}

bool isHuntOn(const CurrentEvent& event) {
  return event.EventType() == GameEventType::hunt && event.State() == EventState::inprogress;
}

// Tells the client which buffs are active in the battle.
void writeBuffs(const Battle& battle, BattlePack& answer) {
  if (playerBuff(battle, PlayerBuffType::start_with_shield) != 0)
    answer.battle_data->booster_use_arr = {nameOf(BoosterType::hunt_shield)};

  for (const auto& name : battle.tricks) {
    int value = infoOf(enumOf<BossBuffType>(name)).value1;
    answer.boss_buffs.push_back(make<BossBuff>(BossBuff{.buff_key = name, .value = value}));
  }
}

// Puts a buff into the list as often as the order says, once if it says nothing.
void setStacks(List<Text>& list, const Text& name, int mostStacks, OrderWords& words) {
  int64_t ordered = words.isOver() ? 1 : words.number();
  auto count = std::clamp<int64_t>(ordered, 0, mostStacks);
  std::erase(list, name);
  list.insert(list.end(), static_cast<size_t>(count), name);
}
}  // namespace

int bossBuff(const Battle& battle, BossBuffType type) {
  if (battle.tricks.empty()) return 0;
  int count = stacks(battle.tricks, nameOf(type));
  return count == 0 ? 0 : count * infoOf(type).value1;
}

int playerBuff(const Battle& battle, PlayerBuffType type) {
  if (battle.picks.empty()) return 0;
  int count = stacks(battle.picks, nameOf(type));
  return count == 0 ? 0 : count * config<HuntFile>().GetPlayerBuff(type)->value;
}

void putHuntPieces(Fight& fight) {
  const auto& battle = fight.battle;
  auto& grid = fight.grid;
  fight.put({FigureType::soft_block_2, ExtBlockType::poison}, bossBuff(battle, BossBuffType::boss_poison_blocks));

  auto softBlocks = grid.where([](const Square& square) { return FigureKind::IsSoftBlock(square.token); });
  for (auto at : softBlocks) {
    int hits = 1 + static_cast<int>(grid[at].token) - static_cast<int>(FigureType::soft_block_1);
    grid[at].token = softBlockOfBoss(battle, hits);
  }

  fight.put({FigureType::X5}, playerBuff(battle, PlayerBuffType::start_with_x5_bonus));

  int aidKits = playerBuff(battle, PlayerBuffType::start_with_aidkit);
  if (aidKits != 0) {
    fight.put({FigureType::aid_kit}, aidKits);
    grid.drop = FigureType::aid_kit;
  }
}

// Tells the client which buffs the player has. The two that break soft blocks are told only if they break any.
void tellPlayerBuffs(Fight& fight) {
  for (auto type : valuesOf<PlayerBuffType>()) {
    bool breaksBlocks =
        type == PlayerBuffType::soft_blocks_start_destroy || type == PlayerBuffType::soft_blocks_turn_destroy;
    if (breaksBlocks) breakSoftBlocks(fight, type);
    else if (playerBuff(fight.battle, type) != 0) setBuff(&fight.addAction(ActionType::my_buff), type);
  }
}

// With the buff `line_x_soft_blocks`, the boss puts soft blocks into the empty cells of a long chain, before the
// figures fall.
void putBlocksIntoChain(Fight& fight, const Cells& path) {
  auto softBlocks = static_cast<size_t>(bossBuff(fight.battle, BossBuffType::line_x_soft_blocks));
  if (softBlocks == 0 || path.size() < chainForBlocks) return;

  auto cells = path;
  fight.dice.shuffle(cells);
  Cells blocks;
  for (auto at : cells) {
    if (blocks.size() == softBlocks) break;

    bool canHoldBlock = at.y != 0 && fight.grid[at].isEmpty() && fight.grid.hasRoomForBlock(at);
    if (!canHoldBlock) continue;
    fight.grid[at] = {FigureType::soft_block_3, ExtBlockType::boss};
    blocks.push_back(at);
  }
  if (blocks.empty()) return;

  auto& action = fight.addAction(ActionType::boss_buff);
  setBuff(&action, BossBuffType::line_x_soft_blocks);
  action.data_str = textOf(blocks);
}

// Carries out the buffs that change the board or hurt the hero after each chain.
void applyBossBuffs(Fight& fight, const TakenChain& chain) {
  const auto& battle = fight.battle;
  if (battle.tricks.empty() || !fight.bothStand()) return;

  int shuffleInterval = bossBuff(battle, BossBuffType::boss_vortex);
  if (shuffleInterval != 0 && battle.turns % shuffleInterval == 0) {
    fight.grid.shuffle(fight.chance);
    addBossAction(fight, BossBuffType::boss_vortex);
  }

  int newBlocks = bossBuff(battle, BossBuffType::boss_create_soft_blocks);
  auto blocks = fight.put({softBlockOfBoss(battle, 1), ExtBlockType::boss}, newBlocks, mostBossBlocks);
  if (!blocks.empty()) addBossAction(fight, BossBuffType::boss_create_soft_blocks, blocks);

  // Chained mines are replaced, so that the number on the board stays the same.
  int mineCount = bossBuff(battle, BossBuffType::boss_mine_field);
  auto newMines = fight.put({.mark = ExtBlockType::mine}, mineCount, mineCount);
  if (!newMines.empty()) addBossAction(fight, BossBuffType::boss_mine_field, newMines);

  auto chainedMines = std::ranges::count(chain.figures, ExtBlockType::mine, &Square::mark);
  fight.hurtHero(ActionType::mine, static_cast<double>(minePercent * chainedMines));

  auto poisonBlocks = static_cast<double>(fight.grid.with(ExtBlockType::poison).size());
  auto* poisoning = fight.hurtHero(ActionType::boss_buff, poisonPercent * poisonBlocks);
  setBuff(poisoning, BossBuffType::boss_poison_blocks);
}

// Without buffs, the opponent attacks once.
void attackByOpponent(Fight& fight, bool answersChain) {
  if (!fight.bothStand()) return;

  auto factors = plannedAttacks(fight, answersChain);
  if (factors.empty()) return;

  auto& battle = fight.battle;
  int turnsToCrush = bossBuff(battle, BossBuffType::boss_crushing_hit);
  bool isCrushing = false;
  for (double factor : factors) {
    if (!fight.bothStand()) break;

    isCrushing = turnsToCrush != 0 && battle.crush_count >= turnsToCrush;
    if (isCrushing) battle.crush_count = 0;
    int crushPercent = isCrushing ? infoOf(BossBuffType::boss_crushing_hit).value2 : 0;

    bool isCrab = takeCrabAttack(fight);
    double crabFactor = isCrab ? crabAttackFactor : 1;

    auto& action = fight.attackHero(factor * attackFactor(fight) * crabFactor * more(crushPercent));
    if (isCrab) action.type_ = nameOf(HitAttackType::supermutant);
  }

  if (!isCrushing) ++battle.crush_count;
  ++battle.cycle;
}

void breakBlocksAfterTurn(Fight& fight) { breakSoftBlocks(fight, PlayerBuffType::soft_blocks_turn_destroy); }

// Heals the hero and the boss. The buffs for rage work only when the battle is long, see lateDamagePercent().
void healAfterTurn(Fight& fight, const TakenChain& chain) {
  const auto& battle = fight.battle;
  bool isLate = fight.lateDamagePercent() > 0;

  auto healHero = [&](PlayerBuffType type) {
    auto* action = fight.healHero(ActionType::my_buff, playerBuff(battle, type));
    setBuff(action, type);
  };
  auto healBoss = [&](BossBuffType type) {
    auto* action = fight.healOpponent(ActionType::boss_buff, bossBuff(battle, type));
    setBuff(action, type);
  };

  auto aidKits = std::ranges::count(chain.figures, FigureType::aid_kit, &Square::token);
  fight.healHero(ActionType::aidkit, static_cast<double>(aidKitPercent * aidKits));
  healHero(PlayerBuffType::health_before_turn);
  if (isLate) healHero(PlayerBuffType::rage_health_recovery);
  healBoss(BossBuffType::boss_turn_health_recovery);
  if (isLate) healBoss(BossBuffType::boss_rage_health_recovery);
}

ENDPOINT("/battle/hunt_play", NoForm, BattlePack) {
  auto& player = server.player;
  answer.no_event = !isHuntOn(*player.main.current_event) || !isRunOn(server);
  if (answer.no_event) return;

  auto& hunt = player.state<HuntState>();
  auto boss = config<HuntFile>().GetById(hunt.champion);
  if (!boss) throw Refusal("all_beaten");
  if (hunt.has_tried) throw Refusal("no_attempt");
  hunt.has_tried = true;

  int level = fightLevel(player, boss->level_offset);
  Battle battle{.kind = BattleType::hunt, .level = level, .place = boss->id, .location = "open_sea"};
  battle.hero = fighterOf(player.main, bonusesOf(player.main));
  battle.opponents = opponentsOf(level, {boss->keyword});
  battle.tricks = hunt.tricks;
  battle.picks = hunt.picks;
  applyPlayerBuffs(battle);
  applyBossBuffsAtStart(battle, hunt.weakenings);
  beginBattle(server, battle, answer);

  auto& data = *answer.battle_data;
  data.boss_id = boss->id;
  data.boss_key = boss->keyword;
  writeBuffs(battle, answer);

  // Buffs can switch off the boss's weakness and one of its resistances. beginBattle has already told both to the
  // client, which shows them as switched off.
  auto& opponent = player.state<Battle>().opponents[0];
  data.boss_double_dam_off = bossBuff(battle, BossBuffType::boss_double_dam_off) > 0;
  if (data.boss_double_dam_off) opponent.weak_to.clear();
  data.boss_resist_off = playerBuff(battle, PlayerBuffType::boss_resist_off) > 0 && !opponent.resists.empty();
  if (data.boss_resist_off) opponent.resists.erase(opponent.resists.begin());
}

// hunt N: the hunt is on, the player has joined, and the Nth boss is next. Nobody has buffs.
ORDER("hunt") {
  if (!isHuntOn(*server.player.main.current_event)) carryOut(server, "until hunt inprogress");
  beginRun(server);
  server.player.state<HuntState>() = {.champion = static_cast<int>(words.number())};
}

// trick KEY [STACKS]: after `hunt`, gives the boss this buff.
ORDER("trick") {
  auto type = words.choice<BossBuffType>();
  auto& buffs = server.player.state<HuntState>().tricks;
  setStacks(buffs, nameOf(type), infoOf(type).stack_count, words);
}

// pick KEY [STACKS]: after `hunt`, gives the player this buff.
ORDER("pick") {
  auto type = words.choice<PlayerBuffType>();
  auto& buffs = server.player.state<HuntState>().picks;
  setStacks(buffs, nameOf(type), config<HuntFile>().GetPlayerBuff(type)->stack_count, words);
}
