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

using enum AnomalyType;

namespace {
constexpr int changePause = 500;                           // milliseconds to see what has changed on the board
constexpr int turretModel = 1, hitsPerTurretShot = 5;

bool BeginsOnBoard(const BattleArr& action) {
  switch (action.AnomalyType()) {
    case flashlight:
    case zombie_hand:
    case virus: return action.SecSysMode() == SecSysMode::init;
    case freeze:
    case radiation:
    case blockage:
    case super_mutant:
    case volcano:
    case lava:
    case ashes:
    case repair_block:
    case turret:
    case dynamite: return true;
    default: return false;
  }
}
}  // namespace

void BattleAnomalies::InitAnomaly() {
  const auto& board = _scene.board;
  for (const auto& action : _scene.pack->battle_arr) {
    if (action->ActionType() != ActionType::anomaly || !BeginsOnBoard(*action)) continue;
    _scene.playback->SetMaps(*action);
    auto type = action->AnomalyType();
    if (type == freeze) board->ShowFreze();
    else if (type == repair_block) board->RepairBlock();
    else board->ChangeBlock();
    if (type == radiation) board->ChangeFigureExtType();
    if (type == turret) InitTurretAnomaly();
  }
}

void BattleAnomalies::InitTurretAnomaly() {
  auto gadget = _scene.gadgets->GetTurret();
  if (!gadget) return;
  _scene.match->GadgetOvverideEnemy(gadget);
  gadget->ShowGadget(true);
  if (auto* model = dynamic_cast<AnomalyGadgetModel*>(gadget->GetModelByKey(turretModel).get()))
    model->SetTarget(_scene.match->Player()->Character()->Body());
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
      co_await _scene.playback->BreakCrates(action);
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
    co_await Play(action);
    if (action->ActionType() == ActionType::antigravity) _scene.board->SetAntigravity(action->direction);
  }
  co_await playback->EndUpdateBoardAsync();
}

Task<> BattleAnomalies::Play(Ptr<BattleArr> action) {
  const auto& board = _scene.board;
  auto type = action->AnomalyType();
  if (type == security_system) co_return co_await PlaySecuritySystem(action);
  if (type == dynamite) co_return co_await PlayDynamite(action);
  if (type == virus) co_return _scene.match->HealEnemy(action->HealthOpp());
  if (action->ActionType() != ActionType::anomaly) co_return;

  _scene.playback->SetMaps(*action);
  switch (type) {
    case meteorite:
      co_await board->MeteoritesTask(action->GetPositionMap());
      _scene.playback->Redraw();
      break;
    case radiation:
    case super_mutant:
      board->ChangeFigureExtType();
      co_await board->ChangeBlockTask(changePause);
      break;
    case volcano: board->Eruption(); [[fallthrough]];
    case lava: board->ShowFireBlock(); break;
    case freeze: board->ShowFreze(); break;
    case flashlight: board->RefreshFlashlight(); break;
    case zombie_hand:
    case ashes: board->ChangeBlock(); break;
    case repair_block: board->RepairBlock(); break;
    case turret: board->ChangeFigureExtType(); break;
    default: break;
  }
}

Task<> BattleAnomalies::PlaySecuritySystem(Ptr<BattleArr> action) {
  const auto& board = _scene.board;
  if (action->SecSysMode() == SecSysMode::kill) {
    _scene.popup->SetSecurity(0);
    _scene.playback->SetMaps(*action);
    co_await board->DroneTask(action->GetPositionMap());
    _scene.playback->Redraw();
  } else if (action->SecSysMode() == SecSysMode::scan) {
    _scene.playback->SetMaps(*action);
    if (board->RemoveTE()) co_await _scene.playback->RedrawAndWait();
    co_await board->ChangeBlockTask(changePause);
  }
}

Task<> BattleAnomalies::PlayDynamite(Ptr<BattleArr> action) {
  const auto& board = _scene.board;
  switch (action->SecSysMode()) {
    case SecSysMode::tick_and_deton:
      board->DynamiteDeton();
      _scene.playback->SetMaps(*action);
      board->DynamiteTick();
      _scene.playback->Redraw();
      break;
    case SecSysMode::dynamit_hp: co_await _scene.match->AnomalyHitPlayer(action->HealthMy(), dynamite); break;
    case SecSysMode::spawn:
      _scene.playback->SetMaps(*action);
      board->ChangeBlock();
      break;
    default: break;
  }
}
