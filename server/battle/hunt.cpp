// Battles of the hunt. The hero fights one boss. The boss has buffs (BossBuffType), and the player has chosen
// others (PlayerBuffType). server/events/hunt.cpp holds the rest of the event.
#include "server/events/hunt.h"
#include "server/battle/event_files.h"
#include "server/battle/fight.h"
#include "server/events/run.h"
#include "server/hero/bonuses.h"

STATE(long_round, HuntState);

namespace {
constexpr size_t chainForBlocks = 5;  // the shortest chain after which the buff `line_x_soft_blocks` works
constexpr int mostBossBlocks = 6;     // on the board at a time, by the buff `boss_create_soft_blocks`
constexpr size_t mostResists = 3;     // colours that a boss can resist

// How much health each of these pieces takes or gives, in per cent of the full health. If you change one of the
// first two, also change the text that the player sees above the piece, such as "-2%" (templates in Prefabs/Board).
constexpr int poisonPercent = 2;
constexpr int minePercent = 3;
constexpr int aidKitPercent = 3;

// Multiples of an ordinary attack's damage.
constexpr double extraAttackFactor = 0.5;  // for the additional attacks that some buffs give a boss
constexpr double crabAttackFactor = 2;     // when a giant crab attacks together with the opponent

constexpr auto hitWithGiantCrab = HitAttackType::supermutant;

const HuntBossBuff& infoOf(BossBuffType type) { return *config<HuntFile>().GetBossBuff(type); }

// Tells the client which buff has caused this action.
template <class Buff>
void setBuff(BattleArr& action, Buff buff) {
  action.buff_key = nameOf(buff);
}

void addBossAction(Fight& fight, BossBuffType type, const Cells& cells = {}) {
  auto& action = fight.addAction(ActionType::boss_buff);
  fight.writeBoard(action, cells);
  setBuff(action, type);
}

// Breaks some soft blocks if the player has this buff. The buff's value says how many.
void breakSoftBlocks(Fight& fight, PlayerBuffType type) {
  int softBlocks = playerBuff(fight.battle, type);
  if (softBlocks == 0) return;

  auto brokenBlocks = fight.breakSoftBlocks(softBlocks);
  if (brokenBlocks.empty()) return;

  auto& action = fight.addAction(ActionType::my_buff);
  fight.writeBoard(action, brokenBlocks);
  setBuff(action, type);
}

// Returns a soft block that breaks after this number of hits, or after more if the boss has a buff for that.
FigureType softBlockOfBoss(const Battle& battle, int hits) {
  int durability = std::max(bossBuff(battle, BossBuffType::soft_block_double_durability), 1);
  return softBlock(hits * durability);
}

// Returns by how many per cent a buff increases the boss's damage now. The buff works only when his health is low.
int bossPercentAtLowHealth(Fight& fight) {
  int percent = bossBuff(fight.battle, BossBuffType::boss_damage_low_health);
  if (percent == 0) return 0;

  const auto& boss = fight.opponent();
  int lowHealthPercent = infoOf(BossBuffType::boss_damage_low_health).value2;
  bool isHealthLow = boss.health < boss.shareOfHealth(lowHealthPercent);
  return isHealthLow ? percent : 0;
}

// Returns the factor by which the buffs of the boss and of the player change the damage of the boss.
double buffFactor(Fight& fight) {
  const auto& battle = fight.battle;
  int percentAlways = bossBuff(battle, BossBuffType::boss_damage);
  int percentPerCycle = bossBuff(battle, BossBuffType::boss_increase_damage);
  int percent = percentAlways + percentPerCycle * battle.cycle + bossPercentAtLowHealth(fight);

  // One of the player's buffs is a shield for the first cycles of the battle.
  int cyclesWithShield = global().hunt_my_buff_start_with_shield;
  bool hasShield = battle.cycle < cyclesWithShield;
  int shieldPercent = hasShield ? playerBuff(battle, PlayerBuffType::start_with_shield) : 0;
  return more(percent) * less(shieldPercent);
}

// Returns whether the boss strikes back now. With a certain buff, he does so each time the hero has hit him a
// certain number of times. The count of the hits then begins again at 0.
bool takeCounterattack(Battle& battle) {
  int hitsToAnswer = bossBuff(battle, BossBuffType::boss_hits_to_serial);
  bool isDue = hitsToAnswer != 0 && battle.payback_count >= hitsToAnswer;
  if (isDue) battle.payback_count = 0;
  return isDue;
}

// Returns whether the opponent misses his turn because of the booster `clock`.
bool missesTurn(const Fight& fight) {
  bool mustAttack = fight.isLossOrderedByTest();
  return fight.isActive(BoosterType::clock) && !mustAttack;
}

// Returns whether the next hit of the boss is a crushing one. With a certain buff, he makes such a hit every few
// turns.
bool isCrushingHitDue(const Battle& battle) {
  int turnsBetween = bossBuff(battle, BossBuffType::boss_crushing_hit);
  int turnsSinceLast = battle.crush_count;
  return turnsBetween != 0 && turnsSinceLast >= turnsBetween;
}

// Returns the factor for the damage of a crushing hit. In the settings of this buff, `value1` says how often the
// hit comes, and `value2` how many per cent of damage it adds.
double crushingFactor() { return more(infoOf(BossBuffType::boss_crushing_hit).value2); }

// Lets the opponent attack once, with `factor` times the usual damage. A giant crab may attack together with him.
void attackOnce(Fight& fight, double factor) {
  bool hasCrab = takeCrabAttack(fight);
  double crabFactor = hasCrab ? crabAttackFactor : 1;

  auto& action = fight.attackHero(factor * buffFactor(fight) * crabFactor);
  if (hasCrab) action.type_ = nameOf(hitWithGiantCrab);
}

// Changes the number of figures that charge each gadget. Each stack of the player's buff `gadget_reload_all`
// lowers the number by one. The boss's buff `gadget_slow_recovery` then multiplies it.
void changeNeededCharges(Battle& battle) {
  int figuresSaved = countOf(battle.picks, nameOf(PlayerBuffType::gadget_reload_all));
  int slowness = std::max(bossBuff(battle, BossBuffType::gadget_slow_recovery), 1);
  for (auto& need : battle.hero.needs) need = (need - figuresSaved) * slowness;
}

Fighter& bossOf(Battle& battle) { return battle.opponents[0]; }  // a battle of the hunt has no other opponent

// Changes the hero's perks, health and damage by the buffs that the player has chosen.
void applyPlayerBuffs(Battle& battle) {
  auto& hero = battle.hero;

  // Each of the player's buffs increases the perk with the same name.
  for (auto type : valuesOf<PlayerBuffType>()) {
    auto perk = enumOf<BonusesType>(nameOf(type));
    hero.perks[static_cast<size_t>(perk)] += playerBuff(battle, type);
  }

  // The hero's health and damage were calculated before he got these buffs.
  hero.full_health = hero.shareOfHealth(100 + playerBuff(battle, PlayerBuffType::health));
  hero.health = hero.full_health;
  hero.damage = hero.damage * more(playerBuff(battle, PlayerBuffType::damage)) +
                static_cast<double>(hero.health) * playerBuff(battle, PlayerBuffType::damage_from_health) / 100;
}

// Returns the factor by which the bought weakenings of this type lower the boss's health or damage. For example,
// it is 0.8 if they take away 20 per cent.
double weakeningFactor(const List<Text>& weakenings, DebuffBossType type) {
  auto name = nameOf(type);
  int percent = countOf(weakenings, name) * global().GetBossWeakingByKey(name)->value;
  return less(percent);
}

// Changes the boss's health and damage by the buffs of both sides, and by the weakenings that the player has
// bought.
void changeBossStrength(Battle& battle, const List<Text>& weakenings) {
  auto& boss = bossOf(battle);
  double fullHealthPercent = (100 + bossBuff(battle, BossBuffType::boss_health)) *
                             weakeningFactor(weakenings, DebuffBossType::boss_health_reduction);
  boss.full_health = boss.shareOfHealth(fullHealthPercent);
  boss.damage *= weakeningFactor(weakenings, DebuffBossType::boss_damage_reduction);

  // With one of the player's buffs, the boss begins the battle with less than his full health.
  boss.health = boss.shareOfHealth(100 - playerBuff(battle, PlayerBuffType::boss_health_sub));
}

// Lets the boss resist further colours, if he has a buff for that.
void addResistances(Battle& battle) {
  auto& boss = bossOf(battle);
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
  // The client shows the player's buff `start_with_shield` as a booster that he has used.
  if (playerBuff(battle, PlayerBuffType::start_with_shield) != 0)
    answer.battle_data->booster_use_arr = {nameOf(BoosterType::hunt_shield)};

  const auto& bossBuffs = battle.tricks;
  for (const auto& name : bossBuffs) {
    int strength = infoOf(enumOf<BossBuffType>(name)).value1;
    answer.boss_buffs.push_back(make<BossBuff>(BossBuff{.buff_key = name, .value = strength}));
  }
}

// Puts a buff into the list, once for each stack. `words` is the rest of a test order. It can contain the number of
// stacks, which is otherwise 1.
void setStacks(List<Text>& list, const Text& name, int mostStacks, OrderWords& words) {
  int64_t ordered = words.isOver() ? 1 : words.number();
  auto count = std::clamp<int64_t>(ordered, 0, mostStacks);
  std::erase(list, name);
  list.insert(list.end(), static_cast<size_t>(count), name);
}
}  // namespace

int bossBuff(const Battle& battle, BossBuffType type) {
  if (battle.tricks.empty()) return 0;
  int count = countOf(battle.tricks, nameOf(type));
  return count == 0 ? 0 : count * infoOf(type).value1;
}

int playerBuff(const Battle& battle, PlayerBuffType type) {
  if (battle.picks.empty()) return 0;
  int count = countOf(battle.picks, nameOf(type));
  return count == 0 ? 0 : count * config<HuntFile>().GetPlayerBuff(type)->value;
}

// Makes all soft blocks on the board harder, if the boss has a buff for that.
static void hardenSoftBlocks(Fight& fight) {
  auto& grid = fight.grid;
  auto softBlocks = grid.where([](const Square& square) { return FigureKind::IsSoftBlock(square.token); });
  for (auto at : softBlocks) {
    grid[at].token = softBlockOfBoss(fight.battle, hitsNeeded(grid[at].token));
  }
}

// Puts the first special pieces on the board. They come from buffs of the boss and of the player.
void putPiecesOfBuffs(Fight& fight) {
  const auto& battle = fight.battle;
  fight.put({FigureType::soft_block_2, ExtBlockType::poison}, bossBuff(battle, BossBuffType::boss_poison_blocks));
  hardenSoftBlocks(fight);

  fight.put({FigureType::X5}, playerBuff(battle, PlayerBuffType::start_with_x5_bonus));

  int aidKits = playerBuff(battle, PlayerBuffType::start_with_aidkit);
  if (aidKits != 0) {
    fight.put({FigureType::aid_kit}, aidKits);
    fight.grid.drop = FigureType::aid_kit;  // more of them fall among the new figures
  }
}

// Tells the client which buffs the player has. Two of these buffs break soft blocks: `soft_blocks_start_destroy`
// only now, and `soft_blocks_turn_destroy` also after each turn. The client is told of these two only if a block
// breaks.
void startPlayerBuffs(Fight& fight) {
  for (auto type : valuesOf<PlayerBuffType>()) {
    bool breaksBlocks =
        type == PlayerBuffType::soft_blocks_start_destroy || type == PlayerBuffType::soft_blocks_turn_destroy;
    if (breaksBlocks) breakSoftBlocks(fight, type);
    else if (playerBuff(fight.battle, type) != 0) setBuff(fight.addAction(ActionType::my_buff), type);
  }
}

// Puts soft blocks of the boss into up to `count` of these cells, if they are empty. Returns the cells of the
// blocks.
static Cells putBossBlocks(Fight& fight, Cells cells, size_t count) {
  fight.dice.shuffle(cells);
  Cells blocks;
  for (auto at : cells) {
    if (blocks.size() == count) break;

    bool isFree = fight.grid[at].isEmpty() && fight.grid.canHoldBlock(at);
    if (!isFree) continue;
    fight.grid[at] = {FigureType::soft_block_3, ExtBlockType::boss};
    blocks.push_back(at);
  }
  return blocks;
}

// If the boss has the buff `line_x_soft_blocks`, he puts soft blocks into the cells that a long chain has just
// left empty. Call this before other figures fall into these cells.
void putBlocksIntoChain(Fight& fight, const Cells& path) {
  int count = bossBuff(fight.battle, BossBuffType::line_x_soft_blocks);
  if (count == 0 || path.size() < chainForBlocks) return;

  auto blocks = putBossBlocks(fight, path, static_cast<size_t>(count));
  if (blocks.empty()) return;

  auto& action = fight.addAction(ActionType::boss_buff);
  setBuff(action, BossBuffType::line_x_soft_blocks);
  action.data_str = textOf(blocks);
}

// Shuffles the board every few turns, if the boss has the buff `boss_vortex`.
static void shuffleByBoss(Fight& fight) {
  int turnsBetween = bossBuff(fight.battle, BossBuffType::boss_vortex);
  if (turnsBetween == 0 || fight.battle.turns % turnsBetween != 0) return;

  fight.grid.shuffle(fight.dice);
  addBossAction(fight, BossBuffType::boss_vortex);
}

// Puts new soft blocks on the board, if the boss has a buff for that.
static void addBossBlocks(Fight& fight) {
  int count = bossBuff(fight.battle, BossBuffType::boss_create_soft_blocks);
  Square block{softBlockOfBoss(fight.battle, /*hits=*/1), ExtBlockType::boss};
  auto cells = fight.put(block, count, mostBossBlocks);
  if (!cells.empty()) addBossAction(fight, BossBuffType::boss_create_soft_blocks, cells);
}

// Puts new mines on the board in place of those that the player's chain has removed.
static void replaceMines(Fight& fight) {
  int count = bossBuff(fight.battle, BossBuffType::boss_mine_field);
  auto newMines = fight.put({.mark = ExtBlockType::mine}, count, /*limit=*/count);
  if (!newMines.empty()) addBossAction(fight, BossBuffType::boss_mine_field, newMines);
}

// Hurts the hero by the mines that were in the player's chain.
static void hurtByMines(Fight& fight, const TakenChain& chain) {
  auto chainedMines = std::ranges::count(chain.figures, ExtBlockType::mine, &Square::mark);
  if (chainedMines > 0) fight.hurtHero(ActionType::mine, static_cast<double>(minePercent * chainedMines));
}

// Hurts the hero by each poisoned block on the board.
static void hurtByPoison(Fight& fight) {
  auto poisonBlocks = static_cast<double>(fight.grid.with(ExtBlockType::poison).size());
  auto* action = fight.hurtHero(ActionType::boss_buff, poisonPercent * poisonBlocks);
  if (action) setBuff(*action, BossBuffType::boss_poison_blocks);
}

// Lets the boss's buffs change the board after a chain, and then hurt the hero.
void applyBossBuffs(Fight& fight, const TakenChain& chain) {
  bool hasBuffs = !fight.battle.tricks.empty();
  if (!hasBuffs || !fight.bothStand()) return;

  shuffleByBoss(fight);
  addBossBlocks(fight);
  replaceMines(fight);
  hurtByMines(fight, chain);
  hurtByPoison(fight);
}

// Lets the opponent attack once. If a crushing hit is due, he makes it now. Returns whether he has made one.
static bool attackOrCrush(Fight& fight, double factor) {
  bool isCrushing = isCrushingHitDue(fight.battle);
  if (!isCrushing) {
    attackOnce(fight, factor);
    return false;
  }

  int& turnsSinceCrushingHit = fight.battle.crush_count;
  turnsSinceCrushingHit = 0;
  attackOnce(fight, factor * crushingFactor());
  return true;
}

// Lets the opponent make one attack for each factor, with this factor times his usual damage. This ends the round.
static void attackWithFactors(Fight& fight, const List<double>& factors) {
  bool endsWithCrushingHit = false;
  for (double factor : factors) {
    if (!fight.bothStand()) break;
    endsWithCrushingHit = attackOrCrush(fight, factor);
  }

  // attackOrCrush() has set this count to 0 if there was a crushing hit. A turn that ends with such a hit isn't
  // counted itself. The icon that the client shows counts in the same way.
  int& turnsSinceCrushingHit = fight.battle.crush_count;
  if (!endsWithCrushingHit) ++turnsSinceCrushingHit;
  ++fight.battle.cycle;
}

// Lets the opponent attack once, unless he misses his turn. Some buffs of a boss add weaker attacks.
bool attackByOpponent(Fight& fight) {
  if (!fight.bothStand()) return false;

  // A boss who misses his turn also loses the counterattack that is due now.
  bool strikesBack = takeCounterattack(fight.battle);
  if (missesTurn(fight)) return false;

  List<double> factors{1};
  int extraAttacks = bossBuff(fight.battle, BossBuffType::boss_hit_counts);
  factors.insert(factors.end(), static_cast<size_t>(extraAttacks), extraAttackFactor);
  if (strikesBack) factors.push_back(extraAttackFactor);
  attackWithFactors(fight, factors);
  return true;
}

void letBossStrikeBack(Fight& fight) {
  if (!fight.bothStand()) return;

  bool strikesBack = takeCounterattack(fight.battle);
  if (strikesBack) attackWithFactors(fight, {extraAttackFactor});
}

void breakBlocksAfterTurn(Fight& fight) { breakSoftBlocks(fight, PlayerBuffType::soft_blocks_turn_destroy); }

// Heals the hero by as many per cent as this buff says.
static void healHeroByBuff(Fight& fight, PlayerBuffType type) {
  auto* action = fight.healHero(ActionType::my_buff, playerBuff(fight.battle, type));
  if (action) setBuff(*action, type);
}

static void healBossByBuff(Fight& fight, BossBuffType type) {
  auto* action = fight.healOpponent(ActionType::boss_buff, bossBuff(fight.battle, type));
  if (action) setBuff(*action, type);
}

// Heals the fighters before the player's next turn. Aid kits in the last chain heal the hero. Buffs heal both
// fighters, and some of these buffs work only in a long battle.
void healBetweenTurns(Fight& fight, const TakenChain& chain) {
  double damageGrowthPercent = fight.longBattlePercent();  // only in a long battle, the damage of both sides grows
  bool isLongBattle = damageGrowthPercent > 0;

  auto aidKits = std::ranges::count(chain.figures, FigureType::aid_kit, &Square::token);
  fight.healHero(ActionType::aidkit, static_cast<double>(aidKitPercent * aidKits));

  healHeroByBuff(fight, PlayerBuffType::health_before_turn);
  if (isLongBattle) healHeroByBuff(fight, PlayerBuffType::rage_health_recovery);
  healBossByBuff(fight, BossBuffType::boss_turn_health_recovery);
  if (isLongBattle) healBossByBuff(fight, BossBuffType::boss_rage_health_recovery);
}

// Removes the boss's weakness to a colour, and one of his resistances, if buffs switch them off. `data` already
// contains these colours and keeps them, because the client shows them as switched off.
static void switchOffBossColours(Battle& battle, BattleData& data) {
  auto& boss = bossOf(battle);
  data.boss_double_dam_off = bossBuff(battle, BossBuffType::boss_double_dam_off) > 0;
  if (data.boss_double_dam_off) boss.weak_to.clear();
  data.boss_resist_off = playerBuff(battle, PlayerBuffType::boss_resist_off) > 0 && !boss.resists.empty();
  if (data.boss_resist_off) boss.resists.erase(boss.resists.begin());
}

// Prepares the battle against this boss, with the buffs of both sides.
static Battle battleWithBoss(const Player& player, const HuntState& hunt, const HuntBoss& boss) {
  int level = fightLevel(player, boss.level_offset);
  Battle battle{.kind = BattleType::hunt, .level = level, .place = boss.id, .location = "open_sea"};
  battle.hero = fighterOf(player.main, bonusesOf(player.main));
  battle.opponents = opponentsOf(level, {boss.keyword});
  battle.tricks = hunt.tricks;
  battle.picks = hunt.picks;

  applyPlayerBuffs(battle);
  changeNeededCharges(battle);
  changeBossStrength(battle, hunt.weakenings);
  addResistances(battle);
  return battle;
}

// Uses up the player's attempt at the next boss, and returns this boss.
static Ptr<HuntBoss> useAttempt(HuntState& hunt) {
  auto boss = config<HuntFile>().GetById(hunt.champion);
  if (!boss) throw Refusal("all_beaten");
  if (hunt.has_tried) throw Refusal("no_attempt");

  hunt.has_tried = true;
  return boss;
}

ENDPOINT("/battle/hunt_play", GameServer& server, const NoForm&, BattlePack& answer) {
  auto& player = server.player;
  bool canFight = isHuntOn(*player.main.current_event) && hasTimeInEvent(server);
  answer.no_event = !canFight;
  if (!canFight) return;

  auto& hunt = player.state<HuntState>();
  auto boss = useAttempt(hunt);
  beginBattle(server, battleWithBoss(player, hunt, *boss), answer);

  auto& battle = player.state<Battle>();
  answer.battle_data->boss_id = boss->id;
  answer.battle_data->boss_key = boss->keyword;
  writeBuffs(battle, answer);
  switchOffBossColours(battle, *answer.battle_data);
}

// The test order `hunt N` lets the player take part in the hunt, with the Nth boss as the next. Nobody has buffs.
ORDER("hunt", GameServer& server, OrderWords& words) {
  if (!isHuntOn(*server.player.main.current_event)) carryOut(server, "until hunt inprogress");
  beginRun(server);
  server.player.state<HuntState>() = {.champion = static_cast<int>(words.number())};
}

// The test order `trick KEY [STACKS]` gives the boss this buff. Give the order `hunt` first, because it removes
// all buffs.
ORDER("trick", GameServer& server, OrderWords& words) {
  auto type = words.choice<BossBuffType>();
  auto& buffs = server.player.state<HuntState>().tricks;
  setStacks(buffs, nameOf(type), infoOf(type).stack_count, words);
}

// The test order `pick KEY [STACKS]` gives the player this buff. Give the order `hunt` first, because it removes
// all buffs.
ORDER("pick", GameServer& server, OrderWords& words) {
  auto type = words.choice<PlayerBuffType>();
  auto& buffs = server.player.state<HuntState>().picks;
  setStacks(buffs, nameOf(type), config<HuntFile>().GetPlayerBuff(type)->stack_count, words);
}
