// A turn: the player's chain or gadget, and all that follows from it.
#include "server/battle/fight.h"

namespace {
constexpr size_t compassChain = 5, longChain = 6, greatChain = 8;
constexpr int movesOfRound = 2;

// Ordinary battles, the hunt and rivals have requests of their own.
enum class Family { ordinary, hunt, rival };

void checkFamily(const Battle& battle, Family family) {
  auto own = battle.isAgainstRival()           ? Family::rival
             : battle.kind == BattleType::hunt ? Family::hunt
                                               : Family::ordinary;
  if (own != family) throw Refusal("party_expired");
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

// The board's part of a turn, up to `ret_map`.
TakenChain takeChain(Fight& fight, const Cells& path) {
  auto chain = fight.grid.take(path);
  chainMeetsAnomaly(fight, chain);
  chainMeetsTricks(fight, path);
  auto fresh = fight.grid.settle(fight.chance);
  if (path.size() == compassChain && !fresh.empty() && fight.dice.chance(fight.hero.artifact(ArtifactType::amulet)))
    fight.grid[fight.dice.pick(fresh)] = {FigureType::X3};
  fight.answer.ret_map = fight.grid.map();
  fight.answer.ret_map_ext = fight.grid.marks();
  fight.payFor(chain.broken);
  countChain(fight.server, chain);
  ++fight.battle.turns;
  return chain;
}

// A spark that waits for its gadget stays.
void endBoosters(Battle& battle) {
  std::erase_if(battle.boosters_on, [](const Text& name) { return name != nameOf(BoosterType::battery); });
}

// Heals come last: one runs on for a second and would swallow a blow.
void opponentAnswers(Fight& fight, const TakenChain& chain, int barBefore) {
  int blowsBefore = fight.opponent().blows_struck;
  bossMoves(fight, chain);
  anomalyStings(fight, chain, barBefore);
  strikeBlows(fight, true);
  anomalyMoves(fight);
  tidyRing(fight);
  endBoosters(fight.battle);
  bool wasStruck = fight.opponent().blows_struck > blowsBefore;
  if (fight.settleFall()) return;
  if (wasStruck) fight.drinkBroth();
  healAfterTurn(fight, chain);
}

void rivalAnswers(Fight& fight) {
  auto& battle = fight.battle;
  battle.move = fight.rigged() == BattleResult::lose ? movesOfRound : battle.move + 1;
  fight.answer.turn = battle.move;
  fight.settleFall();
  if (!fight.isRunning() || battle.move < movesOfRound) return;
  rivalMoves(fight);
  endBoosters(battle);
  battle.move = battle.boosters_used = 0;
  ++battle.cycle;
}

BattleStepPack playChain(GameServer& server, Family family, const Text& text) {
  Fight fight(server);
  checkFamily(fight.battle, family);
  auto path = cellsOf(text);
  fight.answer.valid = fight.grid.isChain(path);
  if (!fight.answer.valid) {
    fight.answer.invalid = fight.grid.map();
    return fight.finish();
  }
  int barBefore = fight.battle.bar;
  auto chain = takeChain(fight, path);
  fight.strikeChain(fight.hero, fight.opponent(), chain);
  if (family == Family::rival) rivalAnswers(fight);
  else opponentAnswers(fight, chain, barBefore);
  return fight.finish();
}

// It takes no turn.
BattleStepPack playGadget(GameServer& server, Family family, const Text& slot) {
  Fight fight(server);
  checkFamily(fight.battle, family);
  auto colour = enumOf(slot, FigureType::none);
  auto index = static_cast<size_t>(colour);
  const auto& hero = fight.hero;
  if (!FigureKind::IsColor(colour) || hero.gadgets[index] == 0 || hero.charges[index] < hero.needs[index])
    throw Refusal("not_charged", slot);
  fight.answer.valid = true;
  fight.fireGadget(fight.hero, fight.opponent(), colour);
  count(server, Feat::gadget);
  if (fight.battle.kind == BattleType::pvp) count(server, Feat::arena_gadget);
  if (family == Family::hunt) strikeBlows(fight, false);
  fight.settleFall();
  return fight.finish();
}
}  // namespace

ENDPOINT("/battle/turn", BattleStepPost, BattleStepPack) { answer = playChain(server, Family::ordinary, post.path); }
ENDPOINT("/battle/hunt_turn", BattleStepPost, BattleStepPack) { answer = playChain(server, Family::hunt, post.path); }
ENDPOINT("/battle/pvp_turn", BattleStepPost, BattleStepPack) { answer = playChain(server, Family::rival, post.path); }

ENDPOINT("/battle/use_gadget", BattleGadgetPost, BattleStepPack) {
  answer = playGadget(server, Family::ordinary, post.slot);
}
ENDPOINT("/battle/hunt_use_gadget", BattleGadgetPost, BattleStepPack) {
  answer = playGadget(server, Family::hunt, post.slot);
}
ENDPOINT("/battle/pvp_use_gadget", BattleGadgetPost, BattleStepPack) {
  answer = playGadget(server, Family::rival, post.slot);
}

// Whether there is no chain only the client knows: nets, sails and darkness are its secret.
ENDPOINT("/battle/auto_vortex", BattleAutoVortexPost, BattleStepPack) {
  Fight fight(server);
  fight.grid.shuffle(fight.chance);
  fight.answer.valid = true;
  answer = fight.finish();
}

ENDPOINT("/battle/exit", BattleExitPost, ReceiveData) { leaveBattle(server); }
