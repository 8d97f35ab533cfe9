// One request's work on the open battle. The client subtracts every `damage` and lets figures fall by itself, so all
// that happens here is also told, as actions in the order in which the client plays them (docs/server.md).
#pragma once
#include "game/battle/battle_send_server_data.h"
#include "server/battle/grid.h"
#include "server/battle/state.h"
#include "server/common.h"
#include "server/hero/bonuses.h"

inline constexpr FigureType colours[] = {FigureType::fire, FigureType::poison, FigureType::ice, FigureType::electro,
                                         FigureType::beast};
inline constexpr double goldenBlockShare = 1.0 / 20;
class Fight {
 public:
  // Refused with "party_expired" unless a battle is at that stage.
  explicit Fight(GameServer& server, BattleStage stage = BattleStage::running);
  // Keeps the board, and completes the answer with what the client expects in every one.
  BattleStepPack finish();

  GameServer& server;
  Battle& battle;
  Fighter& hero;
  Dice& dice;
  Chance chance;
  BattleGrid grid;
  BattleStepPack answer;

  Fighter& opponent() { return battle.opponents[static_cast<size_t>(battle.index)]; }
  bool bothStand() { return hero.stands() && opponent().stands(); }
  bool isRunning() const { return battle.stage == BattleStage::running; }
  bool isOn(BoosterType booster) const { return battle.boosters_on.has(nameOf(booster)); }
  double boosterValue(BoosterType booster) const;                  // with its talent
  BattleResult rigged() const;
  double latePercent() const;              // what both sides do more once it gets late

  BattleArr& act(ActionType type);
  BattleArr& withBoard(BattleArr& action, const Cells& cells = {});          // the board as it is now

  // The mechanisms of anomalies, tricks and artifacts. A piece without a token is a mark; a drop is the grid's.
  Cells put(Square piece, int count, int upTo = boardSide * boardSide);
  void clear(const Cells& cells);
  Cells breakSoftBlocks(int count);            // never golden ones
  BattleArr* sting(ActionType type, double percent);               // never the last point; none unless both stand
  BattleArr* heal(ActionType type, double percent);                // the hero; none when there is nothing to heal
  BattleArr* healOpponent(ActionType type, double percent);
  bool restore(Fighter& who, double percent);                      // untold

  // Attacks: hits.cpp.
  void strikeChain(Fighter& attacker, Fighter& target, const TakenChain& chain, int move = 0);
  void fireGadget(Fighter& attacker, Fighter& target, FigureType colour, int move = 0);
  BattleArr& blow(double factor);          // the opponent's

  void payFor(const List<Square>& broken);
  uint64_t earn(double coins, BonusesType perk);
  // After an attack: whoever is down gets up, makes room for the next, or ends the battle. False when both still stood.
  bool settleFall();
  void drinkBroth();

 private:
  struct Hit {
    double damage = 0;
    HitAttackType type = HitAttackType::common;
    FigureType effect = FigureType::none;
    int move = 0;
  };
  BattleArr& land(ActionType action, Fighter& attacker, Fighter& target, Hit hit);
  HitSpecialType defend(Fighter& attacker, Fighter& target, double& damage, bool isBlow);
  double strength(const Fighter& attacker, const Fighter& target, FigureType colour, double percent) const;
  void rollCritical(const Fighter& attacker, const Fighter& target, Hit& hit);
  void helpHimself(Fighter& attacker, BattleArr& firstHit);
  void obeyOrderToWin(BattleArr& lastHit);
  bool getUp(Fighter& who);
  void nextOpponent();
  uint64_t payForOpponent();
  void win();
  void lose();

  uint64_t prizeCoins_ = 0;  // the client adds them when it shows the prizes
};

// A hero as he enters the ring.
class BonusPlayer;
Fighter fighterOf(const MainPack& hero, const BonusPlayer& bonuses);
// Opponents of that level; a boss comes last.
List<Fighter> lineUp(int level, const List<Text>& keywords);
// Opens a battle in place of any other: board, anomaly, artifacts, and all that the client must know.
void begin(GameServer& server, Battle battle, BattlePack& answer);

// What a battle brings beyond its coins, and what its loss costs: places.cpp.
Awards winSpoils(Fight& fight);
void countLoss(GameServer& server, BattleStepPack& answer);
void leaveBattle(GameServer& server);

// Anomalies, in the order of a turn: anomalies.cpp.
void layAnomaly(Fight& fight);
void chainMeetsAnomaly(Fight& fight, const TakenChain& chain);  // before the figures fall
void anomalyStings(Fight& fight, const TakenChain& chain, int barBefore);
bool crabStrikes(Fight& fight);
void anomalyMoves(Fight& fight);

// The hunt's tricks and picks, likewise: long_round.cpp. Without any they do nothing.
int trick(const Battle& battle, BossBuffType type);  // its first number times its stacks
int pick(const Battle& battle, PlayerBuffType type);
void layTricks(Fight& fight);
void tellPicks(Fight& fight);
void chainMeetsTricks(Fight& fight, const Cells& path);
void bossMoves(Fight& fight, const TakenChain& chain);
void strikeBlows(Fight& fight, bool answersChain);
void tidyRing(Fight& fight);
void healAfterTurn(Fight& fight, const TakenChain& chain);

// Against another hero: rivals.cpp.
void rivalMoves(Fight& fight);
Awards winAgainstRival(Fight& fight);
void loseToRival(GameServer& server, BattleStepPack& answer);
