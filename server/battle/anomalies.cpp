// The rules of anomalies. An anomaly is the special weather of a place on an event's map: it puts pieces on the
// board, changes them after some turns, or hurts the hero. To add an anomaly, add a row to the table `anomalies`
// here, and one to the client's table in game/battle/anomaly_table.cpp.
//
// The player reads these rules, with their numbers, in content/locale/English.txt (all sections that begin with
// "Anomaly", and anomaly_radiation_info in [Tooltip]), and on signs such as "-2%" in the templates of
// Prefabs/Board. So change the rules and the texts together.
#include "server/battle/fight.h"

namespace {
using Token = FigureType;
using Mark = ExtBlockType;
using Mode = SecSysMode;

constexpr int radiationPerTurn = 2;
constexpr int remedyValue = 3;  // each remedy in a chain lowers the anomaly's bar by so much
constexpr int dentsPerAlarm = 3;  // in the board, by the anomaly `security_system`
constexpr int lavaBlocksAtStart = 3;

// How much health these pieces take or give, in per cent of the full health.
constexpr int burnPercent = 2;    // for each burning figure in a chain
constexpr int turretPercent = 2;  // for each piece of ammunition
constexpr int virusPercent = 2;   // heals the opponent, for each block with a virus
constexpr int dynamitePercent = 10;

// What one kind of special weather does in a battle. The table `anomalies` has a row for each kind.
struct Anomaly {
  AnomalyType type;
  Square piece;                                      // what the anomaly puts on the board
  int countAtStart = 0;
  Token drop = Token::none;                          // falls among the new figures; the remedy if there is a bar
  int interval = 0;                                  // the anomaly acts every so many turns; 0 if it never acts
  int countAdded = 0;                                // how many pieces it puts on the board each time
  int limit = boardSide * boardSide;                 // the greatest number of pieces on the board
  bool replacesOld = false;                          // removes the old marks before new ones come
  Mode mode = Mode::none;                            // the animation by which the client shows this
  void (*update)(Fight&, const Anomaly&) = nullptr;  // what the anomaly does; by default it adds pieces
};

// Adds an action that tells the client what the anomaly has done. `mode` chooses the animation, and `cells` are
// the cells that have changed.
BattleArr& addAnomalyAction(Fight& fight, Mode mode, const Cells& cells = {}) {
  auto& action = fight.addAction(ActionType::anomaly);
  fight.writeBoard(action, cells);
  action.anomaly = static_cast<int32_t>(fight.battle.anomaly);
  action.mode = nameOf(mode);
  return action;
}

void addPieces(Fight& fight, const Anomaly& anomaly) {
  if (anomaly.replacesOld) fight.grid.unmark(anomaly.piece.mark);
  auto cells = fight.put(anomaly.piece, anomaly.countAdded, anomaly.limit);

  bool hasChanged = anomaly.replacesOld || !cells.empty();
  if (hasChanged) addAnomalyAction(fight, anomaly.mode, cells);
}

// Replaces the old craters by new ones in other cells. The old craters are cleared last, because put() can't choose
// their cells as long as they are on the board.
void dropMeteorites(Fight& fight, const Anomaly& anomaly) {
  auto oldCraters = fight.grid.with(anomaly.piece.token);
  auto changedCells = fight.put(anomaly.piece, anomaly.countAdded);
  fight.clear(oldCraters);

  changedCells.insert(changedCells.end(), oldCraters.begin(), oldCraters.end());
  addAnomalyAction(fight, Mode::none, changedCells);
}

// Repairs the dents in the board, which come from an alarm of the anomaly `security_system`.
void repairDents(Fight& fight) {
  auto dents = fight.grid.with(Token::crater_drone);
  if (dents.empty()) return;

  fight.clear(dents);
  addAnomalyAction(fight, Mode::scan, dents);
}

// Gives the alarm of the anomaly `security_system` if the noise of the player's chains has filled the anomaly's
// bar. The alarm makes dents in the board, which stay for one turn.
void updateSecuritySystem(Fight& fight, const Anomaly&) {
  repairDents(fight);

  int& noise = fight.battle.bar;
  bool isAlarm = noise >= global().anomaly_secsys_noise_limit;
  if (!isAlarm) return;

  noise = 0;
  auto newDents = fight.put({Token::crater_drone}, dentsPerAlarm);
  addAnomalyAction(fight, Mode::kill, newDents);  // `kill` is the animation of the alarm
}

// Turns the direction in which the figures fall by 90 degrees.
void turnGravity(Fight& fight, const Anomaly&) {
  constexpr int directions = 4;
  auto& action = addAnomalyAction(fight, Mode::none);
  action.action = nameOf(ActionType::antigravity);

  fight.grid.direction = (fight.grid.direction + 1) % directions;
  action.direction = fight.grid.direction;
}

// Repairs the anomaly's pieces: lights its lanterns again, or makes its damaged soft blocks whole.
void restorePieces(Fight& fight, const Anomaly& anomaly) {
  bool isLantern = anomaly.piece.token == Token::flash_light_1;
  auto cells = isLantern ? fight.grid.with(Token::flash_light_0) : fight.grid.with(anomaly.piece.mark);
  if (cells.empty()) return;

  for (auto at : cells) fight.grid[at] = anomaly.piece;
  addAnomalyAction(fight, anomaly.mode, cells);
}

void healByVirus(Fight& fight, const Anomaly& anomaly) {
  auto blocks = fight.grid.with(anomaly.piece.mark).size();
  auto* action = fight.healOpponent(ActionType::anomaly, static_cast<double>(virusPercent * blocks));
  if (!action) return;

  action->anomaly = static_cast<int32_t>(anomaly.type);
  action->mode = nameOf(Mode::heal);
}

// Lets each dynamite count down by one: from `dynamit_3` to `dynamit_2`, and then to `dynamit_1`.
void tickDynamite(BattleGrid& grid) {
  auto dynamit2 = grid.with(Token::dynamit_2);
  auto dynamit3 = grid.with(Token::dynamit_3);
  for (auto at : dynamit2) grid[at].token = Token::dynamit_1;
  for (auto at : dynamit3) grid[at].token = Token::dynamit_2;
}

void hurtByDynamite(Fight& fight) {
  auto* action = fight.hurtHero(ActionType::anomaly, dynamitePercent);
  if (!action) return;

  action->anomaly = static_cast<int32_t>(AnomalyType::dynamite);
  action->mode = nameOf(Mode::dynamit_hp);
}

bool hasDynamite(const BattleGrid& grid) {
  return !grid.where([](const Square& square) { return FigureKind::IsDynamite(square.token); }).empty();
}

// Each dynamite counts down. A `dynamit_1` explodes: it clears its own cell and those around it, and hurts the
// hero.
void tickAndExplode(Fight& fight) {
  auto exploding = fight.grid.with(Token::dynamit_1);
  for (auto at : exploding) fight.clear(BattleGrid::around(at));
  tickDynamite(fight.grid);

  addAnomalyAction(fight, Mode::tick_and_deton, exploding);
  if (!exploding.empty()) hurtByDynamite(fight);
}

// Lets the dynamite on the board burn down. If none is left, because it has exploded or the player has broken it,
// puts a new one on the board.
void burnDynamite(Fight& fight, const Anomaly& anomaly) {
  if (hasDynamite(fight.grid)) tickAndExplode(fight);
  if (!hasDynamite(fight.grid)) addAnomalyAction(fight, Mode::spawn, fight.put(anomaly.piece, 1));
}

using enum AnomalyType;
const Anomaly anomalies[] = {
    {.type = none},
    {.type = meteorite, .piece = {Token::crater}, .interval = 3, .countAdded = 3, .update = dropMeteorites},
    {.type = freeze,
     .piece = {.mark = Mark::freeze},
     .countAtStart = 4,
     .interval = 1,
     .countAdded = 4,
     .replacesOld = true},
    {.type = radiation,
     .piece = {.mark = Mark::radiation},
     .drop = Token::rad_tablet,
     .interval = 1,
     .countAdded = 3,
     .limit = 3},
    {.type = security_system,
     .piece = {Token::soft_block_2},
     .countAtStart = 3,
     .drop = Token::keyboard,
     .interval = 1,
     .update = updateSecuritySystem},
    {.type = force_field},
    {.type = antigravity, .interval = 2, .update = turnGravity},
    {.type = rockfall, .piece = {Token::stone}, .countAtStart = 4, .drop = Token::stone},
    {.type = flashlight,
     .piece = {Token::flash_light_1},
     .countAtStart = 2,
     .interval = 3,
     .mode = Mode::refresh,
     .update = restorePieces},
    {.type = blockage},
    {.type = zombie_hand,
     .piece = {Token::soft_block_1, Mark::zombie_hand},
     .countAtStart = 4,
     .interval = 2,
     .countAdded = 1,
     .limit = 4,
     .mode = Mode::recovery},
    {.type = virus,
     .piece = {Token::soft_block_2, Mark::virus},
     .countAtStart = 3,
     .drop = Token::flask_rage,
     .interval = 1,
     .update = healByVirus},
    {.type = super_mutant,
     .piece = {.mark = Mark::zombie_crystal},
     .countAtStart = 3,
     .drop = Token::mut_tablet,
     .interval = 1,
     .countAdded = 3,
     .replacesOld = true},
    {.type = volcano, .piece = {.mark = Mark::fire}, .interval = 2, .countAdded = 6},
    {.type = lava, .piece = {.mark = Mark::lava_crater}, .interval = 1, .countAdded = 4},
    {.type = ashes,
     .piece = {Token::soft_block_1, Mark::ashes},
     .countAtStart = 3,
     .interval = 2,
     .countAdded = 1,
     .limit = 6},
    {.type = repair_block,
     .piece = {Token::soft_block_3, Mark::repair},
     .countAtStart = 4,
     .interval = 2,
     .update = restorePieces},
    {.type = turret,
     .piece = {.mark = Mark::ammo},
     .countAtStart = 3,
     .interval = 2,
     .countAdded = 3,
     .replacesOld = true},
    {.type = dynamite, .piece = {Token::dynamit_3}, .countAtStart = 1, .interval = 1, .update = burnDynamite},
};

const Anomaly& anomalyOf(const Battle& battle) { return *std::ranges::find(anomalies, battle.anomaly, &Anomaly::type); }

// Returns whether the anomaly acts in this turn.
bool isDue(const Battle& battle) {
  int interval = anomalyOf(battle).interval;
  return interval > 0 && battle.turns % interval == 0;
}

int countInChain(const TakenChain& chain, Mark mark) {
  return static_cast<int>(std::ranges::count(chain.figures, mark, &Square::mark));
}
int countInChain(const TakenChain& chain, Token token) {
  return static_cast<int>(std::ranges::count(chain.figures, token, &Square::token));
}

// Changes the anomaly's bar, but keeps it between 0 and the limit. Returns the new value.
int changeBar(Fight& fight, int change, int limit) {
  fight.battle.bar = std::clamp(fight.battle.bar + change, 0, limit);
  return fight.battle.bar;
}

// Changes the bar of the anomaly `radiation`. The bar rises each turn, and by one more for each irradiated figure
// in the chain.
void changeRadiation(Fight& fight, const TakenChain& chain, int barReduction) {
  int change = radiationPerTurn + countInChain(chain, Mark::radiation) - barReduction;
  int bar = changeBar(fight, change, global().anomaly_radiation_limit);
  fight.addAction(ActionType::radia_bar).radiation = bar;
}

// Changes the bar of the anomaly `security_system`. Each figure of a chain makes noise, which raises the bar. But
// if the chain contains a keyboard, the remedy for this anomaly, the bar only falls.
void changeNoise(Fight& fight, const TakenChain& chain, int barReduction) {
  int noiseOfChain = static_cast<int>(chain.figures.size());
  int change = barReduction > 0 ? -barReduction : noiseOfChain;
  int bar = changeBar(fight, change, global().anomaly_secsys_noise_limit);
  fight.addAction(ActionType::secsys_bar).noise = bar;
}

// Changes the bar of the anomaly `super_mutant`. Each crystal that the player leaves on the board raises the bar.
void changeMutants(Fight& fight, int barReduction) {
  int crystalsLeft = static_cast<int>(fight.grid.with(Mark::zombie_crystal).size());
  int bar = changeBar(fight, crystalsLeft - barReduction, global().anomaly_supermutant_limit);
  fight.addAction(ActionType::supermutant_bar).mutants = bar;
}

// Returns how many per cent of his health the hero loses when the radiation rises from `oldBar` to `newBar`. The
// bar has steps, and each step that it passes takes some health.
int damageOfRadiationSteps(int oldBar, int newBar) {
  const auto& steps = global().anomaly_radiation_bar_steps;
  int percent = 0;
  for (size_t i = 0; i < steps.size(); ++i) {
    bool isPassed = oldBar < steps[i] && newBar >= steps[i];
    if (isPassed) percent += global().anomaly_radiation_bar_vals[i];
  }
  return percent;
}

// Hurts the hero if this turn has raised the radiation enough. A full bar begins again at 0.
void hurtByRadiation(Fight& fight, int barBeforeChain) {
  int percent = damageOfRadiationSteps(barBeforeChain, fight.battle.bar);
  fight.hurtHero(ActionType::radiation, percent);

  bool isBarFull = fight.battle.bar >= global().anomaly_radiation_limit;
  if (!isBarFull) return;

  // Empties the bar. The client does the same when the action `radia_bar` has no value.
  fight.battle.bar = 0;
  fight.addAction(ActionType::radia_bar);
}

void hurtByTurret(Fight& fight, const Anomaly& anomaly) {
  auto shots = static_cast<int32_t>(fight.grid.with(anomaly.piece.mark).size());
  auto* action = fight.hurtHero(ActionType::turret, turretPercent * shots);
  if (action) action->hits = shots;
}
}  // namespace

// Puts the volcano into the two cells in the middle of the lowest row.
static void putVolcano(BattleGrid& grid) {
  constexpr int lowestRow = boardSide - 1;
  grid[{2, lowestRow}] = {Token::volcano};
  grid[{3, lowestRow}] = {Token::volcano};
}

// Puts the anomaly's first pieces on the board.
void setUpAnomaly(Fight& fight) {
  const auto& anomaly = anomalyOf(fight.battle);
  fight.grid.drop = anomaly.drop;  // this figure falls among the new ones
  fight.put(anomaly.piece, anomaly.countAtStart);

  if (anomaly.type == volcano) putVolcano(fight.grid);
  if (anomaly.type == lava) fight.put({Token::soft_block_2, Mark::lava_block}, lavaBlocksAtStart);
}

// Changes the anomaly after the player has drawn a chain. Three anomalies have a bar that rises from turn to turn,
// and harms the hero or the board when it is full. If the chain contains the anomaly's remedy (`drop`), the bar
// falls.
void applyChainToAnomaly(Fight& fight, const TakenChain& chain) {
  const auto& anomaly = anomalyOf(fight.battle);
  int barReduction = remedyValue * countInChain(chain, anomaly.drop);

  switch (anomaly.type) {
    case radiation: changeRadiation(fight, chain, barReduction); break;
    case security_system: changeNoise(fight, chain, barReduction); break;
    case super_mutant: changeMutants(fight, barReduction); break;
    case volcano:
    case lava: fight.grid.unmark(anomaly.piece.mark); break;  // any chain puts out all fires
    default: break;
  }
}

void anomalyHurtsHero(Fight& fight, const TakenChain& chain) {
  const auto& anomaly = anomalyOf(fight.battle);
  if (anomaly.type == radiation) hurtByRadiation(fight, chain.barBefore);
  if (anomaly.type == volcano || anomaly.type == lava)
    fight.hurtHero(ActionType::lava_damage, burnPercent * countInChain(chain, anomaly.piece.mark));
  if (anomaly.type == turret && isDue(fight.battle)) hurtByTurret(fight, anomaly);
}

bool takeCrabAttack(Fight& fight) {
  if (fight.battle.anomaly != super_mutant) return false;
  if (fight.battle.bar < global().anomaly_supermutant_limit) return false;

  fight.battle.bar = 0;
  return true;
}

void updateAnomaly(Fight& fight) {
  if (!isDue(fight.battle)) return;

  const auto& anomaly = anomalyOf(fight.battle);
  auto update = anomaly.update ? anomaly.update : addPieces;
  update(fight, anomaly);
}

// The test order `anomaly NAME` gives all ordinary battles this anomaly from now on. `anomaly none` cancels this
// order.
ORDER("anomaly", GameServer& server, OrderWords& words) {
  server.player.state<BattleOrders>().anomaly = words.choice<AnomalyType>();
}
