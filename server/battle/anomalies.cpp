// The weather on an event's map: what lies on the board, what comes every so many turns, and what stings.
#include "server/battle/fight.h"

namespace {
using Token = FigureType;
using Mark = ExtBlockType;
using Mode = SecSysMode;

constexpr int glowPerTurn = 2, remedy = 3;         // what salt, cork and camomile take off their bar, each
constexpr int burnPercent = 2, potatoPercent = 2, mildewPercent = 2, fireworkPercent = 10;
constexpr int dents = 3;

struct Anomaly {
  AnomalyType type;
  Square piece;
  int atStart = 0;
  Token drop = Token::none;
  int every = 0;                           // turns; 0: nothing comes
  int comes = 0;                           // so many pieces
  int upTo = boardSide * boardSide;
  bool isAnew = false;                     // the old marks go first
  Mode mode = Mode::none;
  void (*move)(Fight&, const Anomaly&) = nullptr;          // in place of putting pieces
};

BattleArr& tell(Fight& fight, Mode mode, const Cells& cells = {}) {
  auto& action = fight.withBoard(fight.act(ActionType::anomaly), cells);
  action.anomaly = static_cast<int32_t>(fight.battle.anomaly);
  action.mode = nameOf(mode);
  return action;
}

void putPieces(Fight& fight, const Anomaly& row) {
  if (row.isAnew) fight.grid.unmark(row.piece.mark);
  auto cells = fight.put(row.piece, row.comes, row.upTo);
  if (row.isAnew || !cells.empty()) tell(fight, row.mode, cells);
}

// The new holes come while the old ones are still there, so that none lies beside one.
void dropLanterns(Fight& fight, const Anomaly& row) {
  auto old = fight.grid.with(row.piece.token), cells = fight.put(row.piece, row.comes);
  fight.clear(old);
  cells.insert(cells.end(), old.begin(), old.end());
  tell(fight, Mode::none, cells);
}

void ringAlarm(Fight& fight, const Anomaly&) {
  if (auto old = fight.grid.with(Token::crater_drone); !old.empty()) {
    fight.clear(old);
    tell(fight, Mode::scan, old);
  }
  if (fight.battle.bar < global().anomaly_secsys_noise_limit) return;
  fight.battle.bar = 0;
  tell(fight, Mode::kill, fight.put({Token::crater_drone}, dents));
}

void turnWind(Fight& fight, const Anomaly&) {
  constexpr int directions = 4;
  auto& action = tell(fight, Mode::none);
  action.action = nameOf(ActionType::antigravity);
  action.direction = fight.grid.direction = (fight.grid.direction + 1) % directions;
}

// Lanterns burn again, soft blocks are whole again.
void mend(Fight& fight, const Anomaly& row) {
  auto cells = row.piece.mark == Mark::none ? fight.grid.with(Token::flash_light_0) : fight.grid.with(row.piece.mark);
  for (auto at : cells) fight.grid[at] = row.piece;
  if (!cells.empty()) tell(fight, row.mode, cells);
}

void healByJars(Fight& fight, const Anomaly& row) {
  auto* action = fight.healOpponent(ActionType::anomaly,
                                    static_cast<double>(mildewPercent * fight.grid.with(row.piece.mark).size()));
  if (!action) return;
  action->anomaly = static_cast<int32_t>(row.type);
  action->mode = nameOf(Mode::heal);
}

void burnFuses(Fight& fight, const Anomaly& row) {
  auto& grid = fight.grid;
  auto fireworks = grid.where([](const Square& square) { return FigureKind::IsDynamite(square.token); });
  auto due = grid.with(Token::dynamit_1);
  for (auto at : fireworks) grid[at].token = grid[at].token == Token::dynamit_3 ? Token::dynamit_2 : Token::dynamit_1;
  for (auto at : due) fight.clear(BattleGrid::around(at));
  if (!fireworks.empty()) tell(fight, Mode::tick_and_deton, due);
  if (auto* action = fight.sting(ActionType::anomaly, due.empty() ? 0 : fireworkPercent)) {
    action->anomaly = static_cast<int32_t>(row.type);
    action->mode = nameOf(Mode::dynamit_hp);
  }
  if (fireworks.size() == due.size()) tell(fight, Mode::spawn, fight.put(row.piece, 1));
}

using enum AnomalyType;
const Anomaly anomalies[] = {
    {.type = none},
    {.type = meteorite, .piece = {Token::crater}, .every = 3, .comes = 3, .move = dropLanterns},
    {.type = freeze, .piece = {.mark = Mark::freeze}, .atStart = 4, .every = 1, .comes = 4, .isAnew = true},
    {.type = radiation,
     .piece = {.mark = Mark::radiation},
     .drop = Token::rad_tablet,
     .every = 1,
     .comes = 3,
     .upTo = 3},
    {.type = security_system,
     .piece = {Token::soft_block_2},
     .atStart = 3,
     .drop = Token::keyboard,
     .every = 1,
     .move = ringAlarm},
    {.type = force_field},
    {.type = antigravity, .every = 2, .move = turnWind},
    {.type = rockfall, .piece = {Token::stone}, .atStart = 4, .drop = Token::stone},
    {.type = flashlight,
     .piece = {Token::flash_light_1},
     .atStart = 2,
     .every = 3,
     .mode = Mode::refresh,
     .move = mend},
    {.type = blockage},
    {.type = zombie_hand,
     .piece = {Token::soft_block_1, Mark::zombie_hand},
     .atStart = 4,
     .every = 2,
     .comes = 1,
     .upTo = 4,
     .mode = Mode::recovery},
    {.type = virus,
     .piece = {Token::soft_block_2, Mark::virus},
     .atStart = 3,
     .drop = Token::flask_rage,
     .every = 1,
     .move = healByJars},
    {.type = super_mutant,
     .piece = {.mark = Mark::zombie_crystal},
     .atStart = 3,
     .drop = Token::mut_tablet,
     .every = 1,
     .comes = 3,
     .isAnew = true},
    {.type = volcano, .piece = {.mark = Mark::fire}, .every = 2, .comes = 6},
    {.type = lava, .piece = {.mark = Mark::lava_crater}, .every = 1, .comes = 4},
    {.type = ashes, .piece = {Token::soft_block_1, Mark::ashes}, .atStart = 3, .every = 2, .comes = 1, .upTo = 6},
    {.type = repair_block, .piece = {Token::soft_block_3, Mark::repair}, .atStart = 4, .every = 2, .move = mend},
    {.type = turret, .piece = {.mark = Mark::ammo}, .atStart = 3, .every = 2, .comes = 3, .isAnew = true},
    {.type = dynamite, .piece = {Token::dynamit_3}, .atStart = 1, .every = 1, .move = burnFuses},
};

const Anomaly& rowOf(const Battle& battle) { return *std::ranges::find(anomalies, battle.anomaly, &Anomaly::type); }
bool isDue(const Battle& battle) { return rowOf(battle).every > 0 && battle.turns % rowOf(battle).every == 0; }

int chained(const TakenChain& chain, Mark mark) {
  return static_cast<int>(std::ranges::count(chain.figures, mark, &Square::mark));
}
int chained(const TakenChain& chain, Token token) {
  return static_cast<int>(std::ranges::count(chain.figures, token, &Square::token));
}

int moveBar(Fight& fight, int by, int limit) { return fight.battle.bar = std::clamp(fight.battle.bar + by, 0, limit); }

// Every step that the glow has passed stings; at the top it begins again.
void glowStings(Fight& fight, int before) {
  const auto& steps = global().anomaly_radiation_bar_steps;
  int percent = 0;
  for (size_t i = 0; i < steps.size(); ++i)
    if (before < steps[i] && fight.battle.bar >= steps[i]) percent += global().anomaly_radiation_bar_vals[i];
  fight.sting(ActionType::radiation, percent);
  if (fight.battle.bar < global().anomaly_radiation_limit) return;
  fight.battle.bar = 0;
  if (fight.bothStand()) fight.act(ActionType::radia_bar);
}
}  // namespace

void layAnomaly(Fight& fight) {
  constexpr int hotBlocks = 3;
  const auto& row = rowOf(fight.battle);
  fight.grid.drop = row.drop;
  fight.put(row.piece, row.atStart);
  if (row.type == volcano) fight.grid[{2, boardSide - 1}] = fight.grid[{3, boardSide - 1}] = {Token::volcano};
  if (row.type == lava) fight.put({Token::soft_block_2, Mark::lava_block}, hotBlocks);
}

void chainMeetsAnomaly(Fight& fight, const TakenChain& chain) {
  const auto& row = rowOf(fight.battle);
  int remedies = chained(chain, row.drop), marked = chained(chain, row.piece.mark);
  switch (row.type) {
    case radiation:
      fight.act(ActionType::radia_bar).radiation =
          moveBar(fight, glowPerTurn + marked - remedy * remedies, global().anomaly_radiation_limit);
      break;
    case security_system: {
      int noise = remedies ? -remedy * remedies : static_cast<int>(chain.figures.size());
      fight.act(ActionType::secsys_bar).noise = moveBar(fight, noise, global().anomaly_secsys_noise_limit);
      break;
    }
    case super_mutant: {
      auto left = static_cast<int>(fight.grid.with(row.piece.mark).size());
      fight.act(ActionType::supermutant_bar).mutants =
          moveBar(fight, left - remedy * remedies, global().anomaly_supermutant_limit);
      break;
    }
    case volcano:
    case lava: fight.grid.unmark(row.piece.mark); break;     // any chain puts out all fire
    default: break;
  }
}

void anomalyStings(Fight& fight, const TakenChain& chain, int barBefore) {
  const auto& row = rowOf(fight.battle);
  if (row.type == radiation) glowStings(fight, barBefore);
  if (row.type == volcano || row.type == lava)
    fight.sting(ActionType::lava_damage, burnPercent * chained(chain, row.piece.mark));
  if (row.type != turret || !isDue(fight.battle)) return;
  auto potatoes = static_cast<int32_t>(fight.grid.with(row.piece.mark).size());
  if (auto* shot = fight.sting(ActionType::turret, potatoPercent * potatoes)) shot->hits = potatoes;
}

bool crabStrikes(Fight& fight) {
  if (fight.battle.anomaly != super_mutant || fight.battle.bar < global().anomaly_supermutant_limit) return false;
  fight.battle.bar = 0;
  return true;
}

void anomalyMoves(Fight& fight) {
  const auto& row = rowOf(fight.battle);
  if (isDue(fight.battle)) (row.move ? row.move : putPieces)(fight, row);
}

// anomaly NAME: in all ordinary battles from now on; `anomaly none` ends that.
ORDER("anomaly") { server.player.state<Rigging>().anomaly = words.choice<AnomalyType>(); }
