#include "game/battle/battle_anomalies.h"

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
constexpr int changePause = 500;                           // milliseconds to see what has changed on the board
constexpr double sparksFly = 0.9;                          // until the last one has fallen on the figures
constexpr int turretModel = 1, hitsPerTurretShot = 5;

// The board takes the action's maps, and shows them with one of its operations.
template <auto operation>
Task<> Show(Scene scene, Action action) {
  scene.playback->SetMaps(*action);
  (scene.board.get()->*operation)();
  co_return;
}
constexpr auto ChangeBlocks = Show<&Board::ChangeBlock>, ChangeMarks = Show<&Board::ChangeFigureExtType>;
constexpr auto Freeze = Show<&Board::ShowFreze>, Repair = Show<&Board::RepairBlock>,
               SetOnFire = Show<&Board::ShowFireBlock>;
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

Task<> TurnWind(Scene scene, Action action) {
  if (action->ActionType() == ActionType::antigravity) scene.board->SetAntigravity(action->direction);
  co_return;
}

Task<> HealOpponent(Scene scene, Action action) {
  scene.match->HealEnemy(action->HealthOpp());
  co_return;
}

Task<> SetUpCannon(Scene scene, Action action) {
  co_await ChangeBlocks(scene, action);
  auto cannon = scene.gadgets->GetTurret();
  if (!cannon) co_return;
  scene.match->GadgetOvverideEnemy(cannon);
  cannon->ShowGadget(true);
  if (auto* model = dynamic_cast<AnomalyGadgetModel*>(cannon->GetModelByKey(turretModel).get()))
    model->SetTarget(scene.match->Player()->Character()->Body());
}

// Noise at its limit drops dents on the board; the next turn takes them away.
Task<> RingAlarm(Scene scene, Action action) {
  if (action->SecSysMode() == SecSysMode::kill) {
    scene.popup->SetSecurity(0);
    scene.playback->SetMaps(*action);
    co_await scene.board->DroneTask(action->GetPositionMap());
    scene.playback->Redraw();
  } else if (action->SecSysMode() == SecSysMode::scan) {
    scene.playback->SetMaps(*action);
    if (scene.board->RemoveTE()) co_await scene.playback->RedrawAndWait();
    co_await scene.board->ChangeBlockTask(changePause);
  }
}

Task<> BurnFuses(Scene scene, Action action) {
  if (action->SecSysMode() == SecSysMode::tick_and_deton) {
    scene.board->DynamiteDeton();
    scene.playback->SetMaps(*action);
    scene.board->DynamiteTick();
    scene.playback->Redraw();
  } else if (action->SecSysMode() == SecSysMode::dynamit_hp) {
    co_await scene.match->AnomalyHitPlayer(action->HealthMy(), AnomalyType::dynamite);
  } else if (action->SecSysMode() == SecSysMode::spawn) {
    co_await ChangeBlocks(scene, action);
  }
}

using enum AnomalyType;
using Mode = SecSysMode;
using Prefabs = BoardSettings;
const Anomaly anomalies[] = {
    {.type = none},
    {.type = meteorite, .afterTurn = {ThrowStones}},
    {.type = freeze, .atStart = {Freeze}, .afterTurn = {Freeze}},
    {.type = radiation, .atStart = {ChangeBlocks}, .afterTurn = {ChangeMarksAndBlocks}},
    {.type = security_system, .afterTurn = {RingAlarm}},
    {.type = force_field},  // the net hangs while the move is the player's: ShowForceField
    {.type = antigravity, .afterTurn = {TurnWind}},
    {.type = rockfall, .effects = {{&Prefabs::destroyStonePrefab, 2}}},
    {.type = flashlight, .atStart = {ChangeBlocks, Mode::init}, .afterTurn = {RelightLanterns, Mode::refresh}},
    {.type = blockage,
     .atStart = {ChangeBlocks},
     .effects = {{&Prefabs::explotionBlockPrefab, 12}}},  // the sail is the board's own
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
    {.type = turret, .atStart = {SetUpCannon}, .afterTurn = {ChangeMarks}},
    {.type = dynamite,
     .atStart = {ChangeBlocks},
     .afterTurn = {BurnFuses},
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
  if (action.ActionType() == ActionType::antigravity) return Of(antigravity);
  return Of(action.ActionType() == ActionType::anomaly ? action.AnomalyType() : none);
}

Task<> BattleAnomalies::InitAnomaly() {
  for (const auto& action : _scene.pack->battle_arr)
    if (const auto& start = Anomaly::Of(*action).atStart; start.Takes(*action)) co_await start.show(_scene, action);
}

void BattleAnomalies::InitArtifacts() {
  for (const auto& action : _scene.pack->battle_arr) {
    if (action->ActionType() != ActionType::artifact) continue;
    _scene.board->SetArtifact(*_scene.pack->battle_data, action->ArtifactType());
    if (action->ArtifactType() != ArtifactType::cornucopia) continue;
    _scene.playback->SetMaps(*action);
    _scene.board->ChangeBlock();
  }
}

Task<> BattleAnomalies::StartArtifactsTask() {
  for (const auto& action : _scene.pack->battle_arr)
    if (action->ActionType() == ActionType::artifact && action->ArtifactType() == ArtifactType::hammer)
      co_await _scene.playback->BreakSoftBlocks(action);
}

void BattleAnomalies::SetMutantAnomaly(HitStep& hit) {
  if (_scene.pack->AnomalyType() != super_mutant || hit.attackType != HitAttackType::supermutant) return;
  _scene.popup->SetMutantBarValue(0);
  hit.gadget = _scene.gadgets->GetMutant();
  if (hit.gadget) _scene.match->GadgetOvverideEnemy(hit.gadget);
}

void BattleAnomalies::SetTurretAnomaly(BattleArr& action) {
  uint64_t health = _scene.pack->battle_data->Player->Hitpoint();
  action.hitStep = make<HitStep>(health - std::min(health, action.HealthMy()), 0, 0);
  action.hitStep->isKill = action.HealthMy() == 0;
  auto gadget = action.hitStep->gadget = _scene.gadgets->GetTurret();
  if (!gadget) return;
  gadget->CountHit = action.hits * hitsPerTurretShot;
  gadget->CountAttack = action.hits;
}

Task<> BattleAnomalies::EndStepAnomalyTask(Ptr<BattleStepPack> answer) {
  const auto& playback = _scene.playback;
  co_await playback->EndUpdateBoardAsync();
  co_await playback->ExplodeBlockage(answer);
  for (auto actions = std::exchange(answer->AnomalyEndTurnBattleArr, {}); const auto& action : actions) {
    co_await playback->EndUpdateBoardAsync();
    co_await Anomaly::Of(*action).afterTurn.show(_scene, action);
  }
  co_await playback->EndUpdateBoardAsync();
}
