// The rules of battles. A Fight carries out one request on the player's open battle:
//
//   Fight fight(server);                          // throws a Refusal if no battle is running
//   fight.attackWithGadget(fight.hero, fight.opponent(), colour);
//   fight.handleKnockout();
//   answer = fight.finish();                      // saves the board
//
// The client calculates the fighters' health and lets the figures fall by itself. So everything that changes here
// must also be written to the answer as an action, in the order in which the client plays the actions
// (docs/server.md).
#pragma once
#include "game/battle/battle_send_server_data.h"
#include "server/battle/grid.h"
#include "server/battle/state.h"
#include "server/common.h"
#include "server/hero/bonuses.h"

// The colours of the figures. A Fighter's gadgets are listed in the same order.
inline constexpr FigureType colours[] = {FigureType::fire, FigureType::poison, FigureType::ice, FigureType::electro,
                                         FigureType::beast};
inline constexpr double goldenBlockShare = 1.0 / 20;  // a golden block brings this share of the battle's coins

class Fight {
 public:
  // Throws the Refusal "party_expired" unless the battle is at this stage.
  explicit Fight(GameServer& server, BattleStage stage = BattleStage::running);
  // Saves the board, and returns the answer with the values that every answer holds.
  BattleStepPack finish();

  GameServer& server;
  Battle& battle;
  Fighter& hero;
  Dice& dice;
  BattleGrid grid;
  BattleStepPack answer;

  Fighter& opponent() { return battle.opponents[static_cast<size_t>(battle.index)]; }
  bool bothStand() { return hero.stands() && opponent().stands(); }
  bool isRunning() const { return battle.stage == BattleStage::running; }
  bool isHero(const Fighter& fighter) const { return &fighter == &hero; }
  bool isActive(BoosterType booster) const { return battle.boosters_on.has(nameOf(booster)); }
  // Returns the booster's value, increased by the player's talent for this booster.
  double boosterValue(BoosterType booster) const;
  // Tests can order how a battle ends, by the orders `win` and `lose`.
  bool isWinOrderedByTest() const { return orderedResult() == BattleResult::win; }
  bool isLossOrderedByTest() const { return orderedResult() == BattleResult::lose; }
  bool isResultOrderedByTest() const { return orderedResult() != BattleResult::none; }
  // Returns by how many per cent the damage of both sides has grown. In a long battle, it grows from round to
  // round.
  double longBattlePercent() const;

  // Adds an action to the answer.
  BattleArr& addAction(ActionType type);
  // Writes the present board to the action, and the list of cells that have changed.
  void writeBoard(BattleArr& action, const Cells& changedCells = {});

  // Puts up to `count` copies of a piece on random cells, and returns these cells. The board never gets more than
  // `limit` of them. If `piece` is only a mark, it is put on the figures in these cells.
  Cells put(Square piece, int count, int limit = boardSide * boardSide);
  // Clears the cells and fills the board up again.
  void clear(const Cells& cells);
  // Breaks random soft blocks, but no golden ones. Returns their cells.
  Cells breakSoftBlocks(int count);

  // Change a fighter's health by a percentage of the full health. They add an action to the answer and return it,
  // or return nullptr if the health stays the same. The hero keeps at least 1 health.
  BattleArr* hurtHero(ActionType type, double percent);
  BattleArr* healHero(ActionType type, double percent);
  BattleArr* healOpponent(ActionType type, double percent);
  // Heals a fighter, but adds no action to the answer. Returns false if nothing has changed.
  bool restoreHealth(Fighter& fighter, double percent);
  // Uses the artifact `healing_potion` if the hero has little health.
  void usePotionIfHeroNeedsIt();

  // Attacks (hits.cpp). `move` tells the client in which of a rival's two moves the attack happens.
  void attackWithChain(Fighter& attacker, Fighter& target, const TakenChain& chain, int move = 0);
  void attackWithGadget(Fighter& attacker, Fighter& target, FigureType colour, int move = 0);
  // Lets the present bot or boss hit the hero, with `factor` times his usual damage.
  BattleArr& attackHero(double factor);
  // Call this after each attack. If a fighter has no health left, the fighter is resurrected, the next opponent
  // comes, or the battle ends. Returns whether a fighter had no health left.
  bool handleKnockout();

  // Counts broken soft blocks and pays for the golden ones.
  void payForBroken(const List<Square>& broken);
  // Gives the player these coins, increased by a perk. Returns the amount.
  uint64_t earnCoins(double coins, BonusesType perk);

 private:
  struct Hit {
    double damage = 0;
    HitAttackType type = HitAttackType::common;
    FigureType effect = FigureType::none;
    int move = 0;
  };
  struct ChainAttack {
    Fighter& attacker;
    Fighter& target;
    double figureDamage = 0;
    int hitsLeft = 0;  // how many hits can still do damage; only a buff of a boss limits them
    int move = 0;

    // Returns how many of the next `hits` can do damage, and subtracts them from `hitsLeft`.
    int applyHitLimitOfBoss(int hits) {
      int damagingHits = std::min(hits, hitsLeft);
      hitsLeft -= damagingHits;
      return damagingHits;
    }
  };

  // The rest of a hit after the target has defended itself.
  struct DefendedHit {
    HitSpecialType defence;  // `none`, or what the target has done: dodge, block or reflect the hit
    double damage;
  };

  BattleResult orderedResult() const { return server.player.state<BattleOrders>().outcome; }

  // Attacks.
  bool isBot(const Fighter& fighter) const { return !isHero(fighter) && !battle.isAgainstRival(); }
  // Returns whether the fighter has an active booster of this type. Only the hero can use boosters.
  bool hasBooster(const Fighter& fighter, BoosterType type) const { return isHero(fighter) && isActive(type); }
  double damageOfFigure(const Fighter& attacker, const Fighter& target, const TakenChain& chain) const;
  double damageFactor(const Fighter& attacker, const Fighter& target, FigureType colour, double percent) const;
  double rageFactor(const Fighter& attacker) const;
  void hitWithAllFigures(ChainAttack& attack, const TakenChain& chain);
  BattleArr& hitWithColour(ChainAttack& attack, FigureType colour);
  void hitWithWild(ChainAttack& attack, FigureType wild);
  BattleArr& landChainHit(const ChainAttack& attack, const Hit& hit);
  BattleArr& hitWithGadget(Fighter& attacker, Fighter& target, FigureType colour, double percent, int move);
  BattleArr& landHit(ActionType type, Fighter& attacker, Fighter& target, Hit hit);
  BattleArr& addHit(ActionType type, const Hit& hit, int64_t damage);
  void rollCritical(const Fighter& attacker, const Fighter& target, Hit& hit);
  int64_t limitDamage(int64_t damage, const Fighter& target) const;
  void chargeGadget(Fighter& fighter, const TakenChain& chain);
  void hitWithRitualKnife(Fighter& target, int64_t chainDamage);
  void knockOutIfOrderedByTest();

  // The target's defences against a hit, and what the attacker gains by a hit.
  void earnOverkill(BattleArr& hit, int64_t extraDamage);
  DefendedHit defend(Fighter& attacker, const Fighter& target, double fullDamage);
  bool rollDodge(const Fighter& attacker, const Fighter& target);
  HitSpecialType tryReflect(Fighter& attacker, const Fighter& target, double damage);
  void hurtByReflection(Fighter& attacker, double damage, double percent);
  void healAfterFirstHit(Fighter& attacker, BattleArr& firstHit);
  HitSpecialType tryHealByHit(Fighter& attacker);

  // Knockouts.
  bool tryResurrect(Fighter& fighter);
  bool tryResurrectByBuff();
  BattleArr& resurrectHero(ActionType type, int percent);
  bool hasNextOpponent() const;
  void nextOpponent();
  uint64_t payForOpponent();
  void win();
  void payForWin(BattleArr& action);
  uint64_t payPremiumCoins(uint64_t winCoins);
  bool offerVideoCoins(uint64_t winCoins);
  void grantPrizes();
  void lose();

  void writeCharges();

  uint64_t prizeCoins_ = 0;  // the coins among the prizes, which finish() leaves out of `answer.coins`
};

// --- The start of a battle (start.cpp) ---

// Returns the hero as a fighter with full health.
Fighter fighterOf(const MainPack& hero, const BonusPlayer& bonuses);
// Returns the bots with these keywords as opponents of this level. A boss must be the last.
List<Fighter> opponentsOf(int level, const List<Text>& keywords);
// Starts a battle and fills the answer. The caller sets the fighters, the level and the place. If another battle
// is still open, the player leaves that one.
void beginBattle(GameServer& server, Battle battle, BattlePack& answer);

// --- The end of a battle (places.cpp) ---

// Saves the player's progress after a win. Returns the prizes that the caller must grant.
Awards completeWin(Fight& fight);
void recordLoss(GameServer& server, BattleStepPack& answer);
void leaveBattle(GameServer& server);

// --- Anomalies, in the order of a turn (anomalies.cpp) ---

void setUpAnomaly(Fight& fight);
// Changes the anomaly's bar or its marks after a chain. Call this before the figures fall.
void applyChainToAnomaly(Fight& fight, const TakenChain& chain);
void anomalyHurtsHero(Fight& fight, const TakenChain& chain);
// Returns whether the bar of the anomaly `super_mutant` is full, and empties a full bar. The caller then lets the
// giant crab attack.
bool takeCrabAttack(Fight& fight);
// Lets the anomaly act if it is due in this turn. Most anomalies put new pieces on the board; others turn the
// board or heal the opponent, for example.
void updateAnomaly(Fight& fight);

// --- The buffs of the hunt, in the order of a turn (hunt.cpp). In other battles there are none. ---

// Return the value of a buff, multiplied by the number of its stacks, or 0 if the boss or the player doesn't have
// it.
int bossBuff(const Battle& battle, BossBuffType type);
int playerBuff(const Battle& battle, PlayerBuffType type);
void putPiecesOfBuffs(Fight& fight);        // puts the pieces on the board that the buffs bring at the start
// Breaks the soft blocks that the player's buffs destroy at the start, and tells the client which buffs he has.
void startPlayerBuffs(Fight& fight);
void putBlocksIntoChain(Fight& fight, const Cells& path);
void applyBossBuffs(Fight& fight, const TakenChain& chain);
// Lets the bot or boss attack after the player's chain. Returns false if he has missed his turn.
bool attackByOpponent(Fight& fight);
// Lets a boss strike back after the player has used a gadget, if a buff of the boss allows it now.
void letBossStrikeBack(Fight& fight);
void breakBlocksAfterTurn(Fight& fight);
void healBetweenTurns(Fight& fight, const TakenChain& chain);

// --- Battles against another player's hero (rivals.cpp) ---

inline constexpr int movesInRound = 2;  // first the player has two moves, and then the rival has two
void playRivalMoves(Fight& fight);
void winAgainstRival(Fight& fight);
void loseToRival(GameServer& server, BattleStepPack& answer);
