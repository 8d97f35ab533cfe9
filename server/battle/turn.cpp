// The player's turn with a chain or a gadget, and the opponent's answer to this turn.
#include "server/battle/fight.h"

namespace {
constexpr size_t amuletChain = 5;  // the length for the artifact `amulet`
constexpr size_t longChain = 6;    // for Feat::long_chain
constexpr size_t greatChain = 8;   // for Feat::great_chain

// Each group of battles has requests of its own.
enum class BattleGroup { ordinary, hunt, rival };

BattleGroup groupOf(const Battle& battle) {
  if (battle.isAgainstRival()) return BattleGroup::rival;
  return battle.kind == BattleType::hunt ? BattleGroup::hunt : BattleGroup::ordinary;
}

void checkGroup(const Battle& battle, BattleGroup group) {
  if (groupOf(battle) != group) throw Refusal("party_expired");
}

void countChain(GameServer& server, const TakenChain& chain) {
  auto length = chain.figures.size();
  count(server, Feat::figure, length);
  if (chain.kind == FigureType::fire) count(server, Feat::fire_figure, length);
  if (length >= longChain) count(server, Feat::long_chain);
  if (length >= greatChain) count(server, Feat::great_chain);
  if (chain.wild != FigureType::none) count(server, Feat::wild);
  if (chain.wild == FigureType::X9) count(server, Feat::wild_x9);
}

// After a chain of five figures, the artifact `amulet` can turn one of the new figures into a Wild.
void useAmulet(Fight& fight, size_t chainLength, const Cells& newFigures) {
  if (chainLength != amuletChain || newFigures.empty()) return;

  bool works = fight.dice.chance(fight.hero.artifact(ArtifactType::amulet));
  if (works) fight.grid[fight.dice.pick(newFigures)] = {FigureType::X3};
}

// Takes the chain off the board, lets the figures fall, and writes the new board to the answer.
TakenChain takeChain(Fight& fight, const Cells& path) {
  auto chain = fight.grid.take(path);
  chain.barBefore = fight.battle.bar;
  applyChainToAnomaly(fight, chain);
  putBlocksIntoChain(fight, path);
  auto newFigures = fight.grid.settle(fight.dice);
  useAmulet(fight, path.size(), newFigures);
  fight.answer.ret_map = fight.grid.map();
  fight.answer.ret_map_ext = fight.grid.marks();

  fight.payForBroken(chain.broken);
  countChain(fight.server, chain);
  ++fight.battle.turns;
  return chain;
}

// Ends all boosters except the battery, which stays active until the player uses a gadget.
void endBoosters(Battle& battle) {
  std::erase_if(battle.boosters_on, [](const Text& name) { return name != nameOf(BoosterType::battery); });
}

// The turn of a bot or a boss. If the player's chain has knocked out the opponent, nothing hurts the hero any
// more, and handleKnockout() brings the next opponent. The hero is healed last, because the client plays a
// healing for a second and would not show a hit during that time.
void playOpponentTurn(Fight& fight, const TakenChain& chain) {
  applyBossBuffs(fight, chain);
  anomalyHurtsHero(fight, chain);
  bool wasHeroAttacked = attackByOpponent(fight);

  updateAnomaly(fight);
  breakBlocksAfterTurn(fight);
  endBoosters(fight.battle);

  bool isKnockout = fight.handleKnockout();
  if (isKnockout) return;

  if (wasHeroAttacked) fight.usePotionIfHeroNeedsIt();  // the damage of mines or poison alone isn't enough for it
  healBetweenTurns(fight, chain);
}

void beginNextRound(Battle& battle) {
  endBoosters(battle);
  battle.move = 0;
  battle.boosters_used = 0;
  ++battle.cycle;
}

// Against a rival, the player has two moves, and then the rival has two.
void finishMoveAgainstRival(Fight& fight) {
  int& move = fight.battle.move;
  ++move;

  // If a test has ordered that the player loses, the rival attacks at once.
  bool mustLose = fight.orderedResult() == BattleResult::lose;
  if (mustLose) move = movesInRound;
  fight.answer.turn = move;

  fight.handleKnockout();
  if (!fight.isRunning()) return;

  bool isRivalsTurn = move >= movesInRound;
  if (!isRivalsTurn) return;

  playRivalMoves(fight);
  fight.usePotionIfHeroNeedsIt();
  beginNextRound(fight.battle);
}

// Plays the chain that the player has drawn, and then the opponent's turn. `cells` is a text such as "0:0,1:1".
BattleStepPack playChain(GameServer& server, BattleGroup group, const Text& cells) {
  Fight fight(server);
  checkGroup(fight.battle, group);

  auto path = cellsOf(cells);
  fight.answer.valid = fight.grid.isChain(path);
  if (!fight.answer.valid) {
    fight.answer.invalid = fight.grid.map();  // the client shows this board instead of its own
    return fight.finish();
  }

  auto chain = takeChain(fight, path);
  fight.attackWithChain(fight.hero, fight.opponent(), chain);
  if (group == BattleGroup::rival) finishMoveAgainstRival(fight);
  else playOpponentTurn(fight, chain);
  return fight.finish();
}

// Returns the colour with this name. Throws a Refusal unless the hero's gadget of this colour is charged.
FigureType chargedColour(const Fighter& hero, const Text& name) {
  auto colour = enumOf(name, FigureType::none);
  if (!FigureKind::IsColor(colour)) throw Refusal("not_charged", name);

  auto slot = static_cast<size_t>(colour);
  bool isCharged = hero.hasGadget(slot) && hero.charges[slot] >= hero.needs[slot];
  if (!isCharged) throw Refusal("not_charged", name);
  return colour;
}

// A gadget doesn't end the player's turn.
BattleStepPack playGadget(GameServer& server, BattleGroup group, const Text& colourName) {
  Fight fight(server);
  checkGroup(fight.battle, group);

  auto colour = chargedColour(fight.hero, colourName);  // throws a Refusal if this gadget isn't charged
  fight.answer.valid = true;
  fight.attackWithGadget(fight.hero, fight.opponent(), colour);
  count(server, Feat::gadget);
  if (fight.battle.kind == BattleType::pvp) count(server, Feat::arena_gadget);

  if (group == BattleGroup::hunt) letBossStrikeBack(fight);
  fight.handleKnockout();
  return fight.finish();
}
}  // namespace

ENDPOINT("/battle/turn", BattleStepPost, BattleStepPack) {
  answer = playChain(server, BattleGroup::ordinary, post.path);
}
ENDPOINT("/battle/hunt_turn", BattleStepPost, BattleStepPack) {
  answer = playChain(server, BattleGroup::hunt, post.path);
}
ENDPOINT("/battle/pvp_turn", BattleStepPost, BattleStepPack) {
  answer = playChain(server, BattleGroup::rival, post.path);
}

ENDPOINT("/battle/use_gadget", BattleGadgetPost, BattleStepPack) {
  answer = playGadget(server, BattleGroup::ordinary, post.slot);
}
ENDPOINT("/battle/hunt_use_gadget", BattleGadgetPost, BattleStepPack) {
  answer = playGadget(server, BattleGroup::hunt, post.slot);
}
ENDPOINT("/battle/pvp_use_gadget", BattleGadgetPost, BattleStepPack) {
  answer = playGadget(server, BattleGroup::rival, post.slot);
}

// Shuffles the board when the player can't draw a chain. The server trusts the client that there is no chain,
// because only the client knows which cells an anomaly covers.
ENDPOINT("/battle/auto_vortex", BattleAutoVortexPost, BattleStepPack) {
  Fight fight(server);
  fight.grid.shuffle(fight.dice);
  fight.answer.valid = true;
  answer = fight.finish();
}

ENDPOINT("/battle/exit", BattleExitPost, ReceiveData) { leaveBattle(server); }
