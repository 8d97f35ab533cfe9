#include "server/battle/fight.h"

#include "game/config/files/talents_setting_data.h"

DESCRIBE(Fighter);
STATE(battle, Battle);
STATE(rigging, BattleOrders);

namespace {
constexpr int healingPotionBelow = 50;  // the potion is used below this health, in per cent of the full health
constexpr int quickWinTurns = 8;        // the most turns that a quick win takes

// Returns the value of a talent at the level that the player has reached, or 0 if he doesn't have the talent.
int talentValue(const MainPack& main, int id) {
  for (const auto& talent : TalentData(main.tal_data).talentItems) {
    if (talent->id != id || talent->level <= 0) continue;

    auto info = config<TalentsSettingData>().GetById(id);
    return StringExtensions::ToInt(info->GetValue(talent->level - 1));
  }
  return 0;
}

// How the damage of both fighters grows in a long battle. The settings call this growth "rage".
struct Rage {
  int firstCycle;       // the first round in which the damage is higher
  int firstPercent;     // in the first cycle
  int percentPerCycle;  // in addition, for each later cycle

  double percentIn(int cycle) const {
    if (cycle < firstCycle) return 0;
    return firstPercent + percentPerCycle * (cycle - firstCycle);
  }
};

Rage rageAgainstRival() {
  const auto& rules = global();
  return {.firstCycle = rules.pvp_battle_rage_cycles,
          .firstPercent = rules.pvp_battle_rage_start_damage,
          .percentPerCycle = rules.pvp_battle_rage_add_damage};
}

Rage rageInHunt(const Battle& battle) {
  const auto& rules = global();
  bool startsAtOnce = bossBuff(battle, BossBuffType::boss_rage_at_start) != 0;
  return {.firstCycle = startsAtOnce ? 0 : rules.hunt_battle_rage_cycles,
          .firstPercent = rules.hunt_battle_rage_start_damage,
          .percentPerCycle = rules.hunt_battle_rage_add_damage};
}
}  // namespace

Fight::Fight(GameServer& server, BattleStage stage)
    : server(server), battle(server.player.state<Battle>()), hero(battle.hero), dice(battle.dice) {
  if (battle.stage != stage) throw Refusal("party_expired");
  grid = BattleGrid(battle.map, battle.marks);
  grid.direction = battle.direction;
  grid.drop = battle.drop;
}

// Saves the board, and returns the answer, to which it adds the player's new values.
BattleStepPack Fight::finish() {
  battle.map = grid.map();
  battle.marks = grid.marks();
  battle.direction = grid.direction;
  battle.drop = grid.drop;

  // After a chain, the answer already contains the board as it was before the opponent's turn. The client begins
  // with that board, and then shows how the opponent's turn changes it.
  bool hasBoard = !answer.ret_map.empty();
  if (!hasBoard) {
    answer.ret_map = battle.map;
    answer.ret_map_ext = battle.marks;
  }

  writeCharges();
  answer.coins = stock(server.player, ResourceType::coins) - prizeCoins_;  // see grantPrizes()
  answer.new_level = server.player.level();
  answer.cycle = battle.cycle;
  return std::move(answer);
}

// Tells the client how far the hero's gadgets are charged.
void Fight::writeCharges() {
  auto chargeOf = [this](FigureType colour) { return hero.charges[static_cast<size_t>(colour)]; };
  auto& load = *answer.gadgets_load;
  load.fire = chargeOf(FigureType::fire);
  load.poison = chargeOf(FigureType::poison);
  load.ice = chargeOf(FigureType::ice);
  load.electro = chargeOf(FigureType::electro);
  load.beast = chargeOf(FigureType::beast);
}

double Fight::boosterValue(BoosterType booster) const {
  int talent = config<TalentsSettingData>().GetIdTalentBooster(nameOf(booster));
  return global().GetBooster(booster)->vars[0] + talentValue(server.player.main, talent);
}

// Returns by how many per cent the damage has grown. It grows only in battles against a rival and in the hunt.
double Fight::longBattlePercent() const {
  if (battle.isAgainstRival()) return rageAgainstRival().percentIn(battle.cycle);
  if (battle.kind == BattleType::hunt) return rageInHunt(battle).percentIn(battle.cycle);
  return 0;
}

BattleArr& Fight::addAction(ActionType type) {
  auto& action = *answer.battle_arr.emplace_back(make<BattleArr>());
  action.action = nameOf(type);
  return action;
}

void Fight::writeBoard(BattleArr& action, const Cells& changedCells) {
  action.ret_map = grid.map();
  action.ret_map_ext = grid.marks();
  action.data_str = textOf(changedCells);
}

// --- The board ---

Cells Fight::put(Square piece, int count, int limit) {
  bool hasMark = piece.mark != ExtBlockType::none;
  auto present = hasMark ? grid.with(piece.mark) : grid.with(piece.token);
  int roomLeft = limit - static_cast<int>(present.size());
  int countToPut = std::min(count, roomLeft);

  bool isOnlyMark = piece.isEmpty();
  return isOnlyMark ? grid.put(piece.mark, countToPut, dice) : grid.put(piece, countToPut, dice);
}

void Fight::clear(const Cells& cells) {
  grid.clear(cells);
  grid.settle(dice);
}

Cells Fight::breakSoftBlocks(int softBlocks) {
  auto cells = grid.where(
      [](const Square& square) { return FigureKind::IsSoftBlock(square.token) && square.mark != ExtBlockType::gold; });
  dice.shuffle(cells);
  cells.resize(std::min(cells.size(), static_cast<size_t>(softBlocks)));

  count(server, Feat::crate, cells.size());
  clear(cells);
  return cells;
}

// --- Health ---

BattleArr* Fight::hurtHero(ActionType type, double percent) {
  if (percent <= 0 || !bothStand()) return nullptr;
  if (hero.health == 1) return nullptr;  // nothing but an attack takes the last point

  hero.health = std::max<int64_t>(hero.health - hero.shareOfHealth(percent), 1);
  auto& action = addAction(type);
  action.health_my = hero.health;
  return &action;
}

bool Fight::restoreHealth(Fighter& fighter, double percent) {
  if (isHero(fighter)) percent *= less(bossBuff(battle, BossBuffType::boss_player_heal_weak));
  if (percent <= 0 || fighter.health == fighter.full_health) return false;

  fighter.health = std::min(fighter.health + fighter.shareOfHealth(percent), fighter.full_health);
  return true;
}

BattleArr* Fight::healHero(ActionType type, double percent) {
  if (!bothStand()) return nullptr;

  bool isHealed = restoreHealth(hero, percent);
  if (!isHealed) return nullptr;

  auto& action = addAction(type);
  action.health_my = hero.health;
  return &action;
}

BattleArr* Fight::healOpponent(ActionType type, double percent) {
  if (!bothStand()) return nullptr;

  bool isHealed = restoreHealth(opponent(), percent);
  if (!isHealed) return nullptr;

  auto& action = addAction(type);
  action.health_opp = opponent().health;
  return &action;
}

void Fight::usePotionIfHeroNeedsIt() {
  if (!bothStand() || hero.health >= hero.shareOfHealth(healingPotionBelow)) return;

  int percent = hero.useUp(ArtifactType::healing_potion);
  healHero(ActionType::healing_potion, percent);
}

// --- Coins ---

uint64_t Fight::earnCoins(double coins, BonusesType perk) {
  if (battle.isAgainstRival()) return 0;

  constexpr double roundingError = 1e-9;  // so that 100.0000000001 doesn't become 101
  auto earned = static_cast<uint64_t>(std::ceil(coins * more(hero.perk(perk)) - roundingError));
  stock(server.player, ResourceType::coins) += earned;
  return earned;
}

void Fight::payForBroken(const List<Square>& broken) {
  for (const auto& square : broken) {
    if (FigureKind::IsSoftBlock(square.token)) count(server, Feat::crate);
    if (square.mark != ExtBlockType::gold) continue;

    auto battleCoins = static_cast<double>(coinsOfWin(battle.level));
    earnCoins(battleCoins * goldenBlockShare, BonusesType::none);
  }
}

// Pays the player for a beaten opponent. All opponents together bring half of the battle's coins, in equal parts.
// The other half is paid for the win.
uint64_t Fight::payForOpponent() {
  count(server, Feat::opponent);
  if (opponent().is_champion) count(server, Feat::champion);

  double halfOfCoins = static_cast<double>(coinsOfWin(battle.level)) / 2;
  return earnCoins(halfOfCoins / static_cast<double>(battle.opponents.size()), BonusesType::fight_coins);
}

// --- Knockouts ---

// If a fighter has no health left, resurrects the fighter, brings the next opponent, or ends the battle. Returns
// whether a fighter had no health left.
bool Fight::handleKnockout() {
  if (bothStand()) return false;

  Fighter& fallen = hero.stands() ? opponent() : hero;
  bool isResurrected = tryResurrect(fallen);
  if (isResurrected) return true;

  if (!hero.stands()) lose();
  else if (hasNextOpponent()) nextOpponent();
  else win();

  // The orders "win" and "lose" apply to one battle only.
  if (!isRunning()) server.player.state<BattleOrders>().outcome = BattleResult::none;
  return true;
}

// Resurrects a fighter who has no health left, if possible. The artifact `ankh` can resurrect any fighter. A buff
// of the hunt can resurrect the hero, and is used first.
bool Fight::tryResurrect(Fighter& fighter) {
  if (isResultOrderedByTest()) return false;
  if (isHero(fighter) && tryResurrectByBuff()) return true;

  int healthPercent = fighter.useUp(ArtifactType::ankh);
  bool hadAnkh = healthPercent != 0;
  if (!hadAnkh) return false;

  if (isHero(fighter)) {
    resurrectHero(ActionType::resurect_my, healthPercent);
  } else {
    fighter.health = fighter.shareOfHealth(healthPercent);
    addAction(ActionType::resurect_opp).health_opp = fighter.health;
  }
  return true;
}

// Resurrects the hero if he has the buff `resurect_once`. The buff works only once, so it is removed.
bool Fight::tryResurrectByBuff() {
  int percent = playerBuff(battle, PlayerBuffType::resurect_once);
  if (percent == 0) return false;

  auto& action = resurrectHero(ActionType::my_buff, percent);
  action.buff_key = nameOf(PlayerBuffType::resurect_once);
  std::erase(battle.picks, action.buff_key);
  return true;
}

// Gives the hero this percentage of his full health. Returns the action that tells the client his new health.
BattleArr& Fight::resurrectHero(ActionType type, int percent) {
  hero.health = hero.shareOfHealth(percent);
  battle.allowNewBoosters();

  auto& action = addAction(type);
  action.health_my = hero.health;
  return action;
}

bool Fight::hasNextOpponent() const {
  bool isLast = battle.index + 1 == std::ssize(battle.opponents);
  return !isLast && !isWinOrderedByTest();
}

// Pays for the beaten opponent and brings the next one. The hero may be healed in between.
void Fight::nextOpponent() {
  auto& action = addAction(ActionType::next_opp);
  action.fight_coins = payForOpponent();

  ++battle.index;
  action.fight_idx = battle.index;
  action.health_opp = opponent().health;

  restoreHealth(hero, hero.perk(BonusesType::healing_between));
  action.health_my = hero.health;
  battle.allowNewBoosters();
}

void Fight::win() {
  auto& action = addAction(ActionType::you_win);
  battle.stage = BattleStage::won;
  payForWin(action);

  count(server, Feat::win);
  if (battle.turns <= quickWinTurns) count(server, Feat::quick_win);

  grantPrizes();
}

// Pays the player for the last opponent and for the win, each of which brings a part of the battle's coins.
void Fight::payForWin(BattleArr& action) {
  action.fight_coins = payForOpponent();
  action.win_coins = earnCoins(static_cast<double>(coinsOfWin(battle.level)) / 2, BonusesType::win_coins);
  action.premium_coins = payPremiumCoins(action.win_coins);
  action.ads_wincn = offerVideoCoins(action.win_coins);
}

// Pays the coins that players with premium get in addition. Returns the amount also if the player has no premium,
// because the client shows him how many coins premium would have brought.
uint64_t Fight::payPremiumCoins(uint64_t winCoins) {
  uint64_t coins = winCoins * static_cast<uint64_t>(global().premium_wincoins_prcnt) / 100;
  if (hasPremium(server.player)) stock(server.player, ResourceType::coins) += coins;
  return coins;
}

// Lets the player watch a video for more coins after the win. Returns false if he can't, because he has won no
// coins or watched all videos of the day.
bool Fight::offerVideoCoins(uint64_t winCoins) {
  const auto& rules = global();
  bool hasVideosLeft = usedToday(server.player, "win_coins") < rules.battle_ads_win_coins_day_limit();
  if (winCoins == 0 || !hasVideosLeft) return false;

  battle.video_coins = winCoins * static_cast<uint64_t>(rules.battle_ads_win_coins_prcnt()) / 100;
  return true;
}

// Grants the prizes for a win and writes them to the answer. The client itself adds the coins among the prizes to
// the player's coins. So finish() leaves these coins (`prizeCoins_`) out of `answer.coins`.
void Fight::grantPrizes() {
  auto coinsBefore = stock(server.player, ResourceType::coins);
  auto prizes = completeWin(*this);
  append(prizes, takeOrderedPrizes(server));

  // After a battle against a rival or in the tower, the client shows only the prizes in `items`.
  bool usesItems = battle.isAgainstRival() || battle.kind == BattleType::tower;
  auto& shownPrizes = usesItems ? answer.items : answer.awards;
  append(shownPrizes, grant(server, prizes));

  prizeCoins_ = stock(server.player, ResourceType::coins) - coinsBefore;
}

// The battle stays saved, because the player can still buy a revival.
void Fight::lose() {
  addAction(ActionType::you_lose);
  battle.stage = BattleStage::lost;
  recordLoss(server, answer);
}

// The test orders `win` and `lose` let the player win or lose the battle in the next turn.
ORDER("win", GameServer& server, OrderWords&) { server.player.state<BattleOrders>().outcome = BattleResult::win; }
ORDER("lose", GameServer& server, OrderWords&) { server.player.state<BattleOrders>().outcome = BattleResult::lose; }
