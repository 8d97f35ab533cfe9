// The player's turn with a chain or a gadget, and the opponent's answer to this turn.
#include "server/battle/fight.h"

namespace {
constexpr size_t amuletChain = 5;  // the length after which the artifact `amulet` works
constexpr size_t longChain = 6;    // the shortest chain that counts as Feat::long_chain
constexpr size_t greatChain = 8;   // the shortest chain that counts as Feat::great_chain

// The client uses different requests for these groups of battles.
enum class BattleGroup { ordinary, hunt, rival };

BattleGroup groupOf(const Battle& battle) {
  if (battle.isAgainstRival()) return BattleGroup::rival;
  return battle.kind == BattleType::hunt ? BattleGroup::hunt : BattleGroup::ordinary;
}

// Throws a Refusal if the open battle doesn't belong to this group.
void checkGroup(const Battle& battle, BattleGroup group) {
  if (groupOf(battle) != group) throw Refusal("party_expired");
}

// Counts the chain for quests and achievements.
void countChain(GameServer& server, const TakenChain& chain) {
  auto length = chain.figures.size();
  count(server, Feat::figure, length);
  if (chain.kind == FigureType::fire) count(server, Feat::fire_figure, length);
  if (length >= longChain) count(server, Feat::long_chain);
  if (length >= greatChain) count(server, Feat::great_chain);
  if (chain.wild != FigureType::none) count(server, Feat::wild);
  if (chain.wild == FigureType::X9) count(server, Feat::wild_x9);
}

// Lets the artifact `amulet` turn one of the new figures into a Wild. It has a chance to do so after a chain of
// five figures.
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

// Plays the turn of a bot or a boss. If the player's chain has knocked him out, the next opponent comes instead.
void playOpponentTurn(Fight& fight, const TakenChain& chain) {
  // Each of these three checks for itself whether the opponent still stands, and spares the hero if not.
  applyBossBuffs(fight, chain);
  anomalyHurtsHero(fight, chain);
  bool wasHeroAttacked = attackByOpponent(fight);

  updateAnomaly(fight);
  breakBlocksAfterTurn(fight);
  endBoosters(fight.battle);

  bool isKnockout = fight.handleKnockout();
  if (isKnockout) return;

  // The client plays a healing for a second, and would not show a hit during that time. So this comes last. If the
  // opponent has missed his turn, the hero keeps his potion for later.
  if (wasHeroAttacked) fight.usePotionIfHeroNeedsIt();
  healBetweenTurns(fight, chain);
}

void beginNextRound(Battle& battle) {
  endBoosters(battle);
  battle.move = 0;
  battle.allowNewBoosters();
  ++battle.cycle;
}

// Ends a move of the player against a rival. After two moves, the rival has his turn.
void finishMoveAgainstRival(Fight& fight) {
  int& move = fight.battle.move;
  ++move;
  if (fight.isLossOrderedByTest()) move = movesInRound;  // so that the rival attacks at once
  fight.answer.turn = move;

  fight.handleKnockout();
  if (!fight.isRunning()) return;

  bool isRivalsTurn = move >= movesInRound;
  if (!isRivalsTurn) return;

  playRivalMoves(fight);
  fight.usePotionIfHeroNeedsIt();
  beginNextRound(fight.battle);
}

// Plays the player's chain, and then the opponent's turn. `cells` lists the cells of the chain, for example
// "0:0,1:1".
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

// Shoots with the hero's gadget of this colour. This doesn't end the player's turn.
BattleStepPack playGadget(GameServer& server, BattleGroup group, const Text& colourName) {
  Fight fight(server);
  checkGroup(fight.battle, group);

  auto colour = chargedColour(fight.hero, colourName);
  fight.answer.valid = true;
  fight.attackWithGadget(fight.hero, fight.opponent(), colour);
  count(server, Feat::gadget);
  if (fight.battle.kind == BattleType::pvp) count(server, Feat::arena_gadget);

  if (group == BattleGroup::hunt) letBossStrikeBack(fight);  // some bosses of the hunt do so after a number of hits
  fight.handleKnockout();
  return fight.finish();
}
}  // namespace

ENDPOINT("/battle/turn", GameServer& server, const BattleStepPost& post, BattleStepPack& answer) {
  answer = playChain(server, BattleGroup::ordinary, post.path);
}
ENDPOINT("/battle/hunt_turn", GameServer& server, const BattleStepPost& post, BattleStepPack& answer) {
  answer = playChain(server, BattleGroup::hunt, post.path);
}
ENDPOINT("/battle/pvp_turn", GameServer& server, const BattleStepPost& post, BattleStepPack& answer) {
  answer = playChain(server, BattleGroup::rival, post.path);
}

ENDPOINT("/battle/use_gadget", GameServer& server, const BattleGadgetPost& post, BattleStepPack& answer) {
  answer = playGadget(server, BattleGroup::ordinary, post.slot);
}
ENDPOINT("/battle/hunt_use_gadget", GameServer& server, const BattleGadgetPost& post, BattleStepPack& answer) {
  answer = playGadget(server, BattleGroup::hunt, post.slot);
}
ENDPOINT("/battle/pvp_use_gadget", GameServer& server, const BattleGadgetPost& post, BattleStepPack& answer) {
  answer = playGadget(server, BattleGroup::rival, post.slot);
}

// Shuffles the board when the player can't draw a chain. The server doesn't check this, because only the client
// knows which cells an anomaly covers.
ENDPOINT("/battle/auto_vortex", GameServer& server, const BattleAutoVortexPost& post, BattleStepPack& answer) {
  Fight fight(server);
  fight.grid.shuffle(fight.dice);
  fight.answer.valid = true;
  answer = fight.finish();
}

ENDPOINT("/battle/exit", GameServer& server, const BattleExitPost& post, ReceiveData& answer) { leaveBattle(server); }
