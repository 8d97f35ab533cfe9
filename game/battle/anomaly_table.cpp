#include "game/battle/anomaly_table.h"

#include "game/battle/battle_send_server_data.h"
#include "game/battle/board_playback.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/gadgets/gadget_model.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/board/grid/board.h"

namespace {
using Scene = AnomalyScene;
using Action = Ptr<BattleArr>;
constexpr int changePause = 500;   // milliseconds for which the player can look at a change of the board
constexpr double sparksFly = 0.9;  // seconds until the last spark of the volcano has landed
constexpr int turretModel = 1;     // the number of the turret's model, because a gadget can have several

using Mode = SecSysMode;  // all anomalies have these modes, not only the security system

// ---- Each of these functions shows one action of an anomaly. The table `anomalies` below tells which one.

// Stores the board's new map, which `action` contains. Then calls the function of Board that is passed as the
// template parameter `show`, so that the player sees the new map.
template <auto show>
Task<> Show(Scene scene, Action action) {
  scene.playback->SetMaps(*action);
  (scene.board.get()->*show)();
  co_return;
}
constexpr auto ChangeBlocks = Show<&Board::ChangeBlock>;
constexpr auto ChangeMarks = Show<&Board::ChangeFigureExtType>;
constexpr auto Freeze = Show<&Board::ShowFreze>;
constexpr auto Repair = Show<&Board::RepairBlock>;
constexpr auto SetOnFire = Show<&Board::ShowFireBlock>;
constexpr auto RelightLanterns = Show<&Board::RefreshFlashlight>;

Task<> ChangeMarksAndBlocks(Scene scene, Action action) {
  co_await ChangeMarks(scene, action);
  co_await scene.board->ChangeBlockTask(changePause);
}

Task<> Erupt(Scene scene, Action action) {
  scene.board->Eruption();
  co_await seconds(sparksFly);
  co_await SetOnFire(scene, action);
}

Task<> ThrowStones(Scene scene, Action action) {
  scene.playback->SetMaps(*action);
  co_await scene.board->MeteoritesTask(action->GetPositionMap());
  scene.playback->Redraw();
}

// Changes the direction in which the figures fall.
Task<> TurnWind(Scene scene, Action action) {
  if (action->ActionType() == ActionType::antigravity) scene.board->SetAntigravity(action->direction);
  co_return;
}

Task<> HealOpponent(Scene scene, Action action) {
  scene.match->HealEnemy(action->HealthOpp());
  co_return;
}

// Lets the turret follow the player's fighter.
void AimAtPlayer(const Scene& scene, const Ptr<Gadget>& turret) {
  auto model = turret->GetModelByKey(turretModel);
  if (model) model->SetTarget(scene.match->Player()->Character()->Body());
}

// Starts the anomaly "turret": shows the changed board and the opponent's turret, which aims at the player's fighter.
Task<> SetUpTurret(Scene scene, Action action) {
  co_await ChangeBlocks(scene, action);

  auto turret = scene.gadgets->GetTurret();
  if (!turret) co_return;  // its data couldn't be loaded

  scene.match->GadgetOvverideEnemy(turret);  // gives the opponent the clips with which he fires the turret
  turret->ShowGadget(true);
  AimAtPlayer(scene, turret);
}

// Shows how a drone attacks the board and leaves craters in it.
Task<> MakeCraters(Scene scene, Action action) {
  scene.popup->SetSecurity(0);
  scene.playback->SetMaps(*action);
  co_await scene.board->DroneTask(action->GetPositionMap());
  scene.playback->Redraw();
}

// Repairs the board after the attack of a drone.
Task<> RemoveCraters(Scene scene, Action action) {
  scene.playback->SetMaps(*action);
  bool wereCratersRemoved = scene.board->RemoveTE();  // "TE" is a crater in the server's map of the board
  if (wereCratersRemoved) co_await scene.playback->RedrawAndWait();
  co_await scene.board->ChangeBlockTask(changePause);
}

// Shows what the anomaly "security system" does after a turn. If the player's moves have made too much noise, a drone
// makes craters in the board. After the next turn, these are removed.
Task<> RingAlarm(Scene scene, Action action) {
  if (action->SecSysMode() == SecSysMode::kill) co_await MakeCraters(scene, action);
  if (action->SecSysMode() == SecSysMode::scan) co_await RemoveCraters(scene, action);
}

// Explodes the dynamite whose countdown has ended, and shows the new countdown of the rest.
void ExplodeDynamite(const Scene& scene, const Action& action) {
  scene.board->DynamiteDeton();
  scene.playback->SetMaps(*action);
  scene.board->DynamiteTick();
  scene.playback->Redraw();
}

// Shows what the anomaly "dynamite" does after a turn: dynamite explodes, hurts the player, or appears on the board.
Task<> ShowDynamite(Scene scene, Action action) {
  Mode whatHappens = action->SecSysMode();
  switch (whatHappens) {
    case Mode::tick_and_deton: ExplodeDynamite(scene, action); break;  // doesn't wait for the explosions
    case Mode::dynamit_hp: co_await scene.match->AnomalyHitPlayer(action->HealthMy(), AnomalyType::dynamite); break;
    case Mode::spawn: co_await ChangeBlocks(scene, action); break;
    default: break;
  }
}

using enum AnomalyType;
using Prefabs = BoardSettings;
// ---- The table. The first row is for actions without an anomaly.
const Anomaly anomalies[] = {
    {.type = none},
    {.type = meteorite, .afterTurn = {ThrowStones}},
    {.type = freeze, .atStart = {Freeze}, .afterTurn = {Freeze}},
    {.type = radiation, .atStart = {ChangeBlocks}, .afterTurn = {ChangeMarksAndBlocks}},
    {.type = security_system, .afterTurn = {RingAlarm}},
    {.type = force_field},                                // shown by BattleController::ShowForceField
    {.type = antigravity, .afterTurn = {TurnWind}},
    {.type = rockfall, .effects = {{&Prefabs::destroyStonePrefab, 2}}},
    {.type = flashlight, .atStart = {ChangeBlocks, Mode::init}, .afterTurn = {RelightLanterns, Mode::refresh}},
    {.type = blockage,
     .atStart = {ChangeBlocks},
     .effects = {{&Prefabs::explotionBlockPrefab, 12}}},  // BoardPlayback::ExplodeBlockage shows its end
    {.type = zombie_hand,
     .atStart = {ChangeBlocks, Mode::init},
     .afterTurn = {ChangeBlocks, Mode::recovery},
     .effects = {{&Prefabs::destroyHandPrefab, 4}}},
    {.type = virus,
     .atStart = {ChangeBlocks, Mode::init},
     .afterTurn = {HealOpponent, Mode::heal},
     .effects = {{&Prefabs::destroyColbPrefab, 4}}},
    {.type = super_mutant, .atStart = {ChangeBlocks}, .afterTurn = {ChangeMarksAndBlocks}},
    {.type = volcano, .atStart = {ChangeBlocks}, .afterTurn = {Erupt}},
    {.type = lava, .atStart = {ChangeBlocks}, .afterTurn = {SetOnFire}},
    {.type = ashes,
     .atStart = {ChangeBlocks},
     .afterTurn = {ChangeBlocks},
     .effects = {{&Prefabs::destroyAshesPrefab, 5}}},
    {.type = repair_block, .atStart = {Repair}, .afterTurn = {Repair}, .effects = {{&Prefabs::repairBlockPrefab, 5}}},
    {.type = turret, .atStart = {SetUpTurret}, .afterTurn = {ChangeMarks}},
    {.type = dynamite,
     .atStart = {ChangeBlocks},
     .afterTurn = {ShowDynamite},
     .effects = {{&Prefabs::explotionDynamitePrefab, 2}, {&Prefabs::destroyDynamitePrefab, 3}}},
};
}  // namespace

const Anomaly& Anomaly::Of(AnomalyType type) {
  auto row = std::ranges::find(anomalies, type, &Anomaly::type);
  if (row != std::end(anomalies)) return *row;

  logError("The battle knows no anomaly " + nameOf(type));
  return anomalies[0];
}

const Anomaly& Anomaly::Of(const BattleArr& action) {
  switch (action.ActionType()) {
    case ActionType::anomaly: return Of(action.AnomalyType());
    case ActionType::antigravity: return Of(antigravity);
    default: return Of(none);
  }
}
