#include "game/battle/battle_anomalies.h"

#include "game/battle/battle_send_server_data.h"
#include "game/battle/board_playback.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/fighters/hit_step.h"
#include "game/board/grid/board.h"

namespace {
constexpr int hitsPerVolley = 5;  // the turret's clip fires a volley of 5 shots, and each shot hits once
}  // namespace

// Some anomalies already act before the first turn. Shows what they do.
Task<> BattleAnomalies::InitAnomaly() {
  for (const auto& action : _scene.pack->battle_arr) {
    const auto& start = Anomaly::Of(*action).atStart;
    if (start.AppliesTo(*action)) co_await start.show(_scene, action);
  }
}

// Prepares the board for the artifacts that work in this battle.
void BattleAnomalies::InitArtifacts() {
  for (const auto& action : _scene.pack->battle_arr) {
    if (action->ActionType() != ActionType::artifact) continue;

    auto artifact = action->ArtifactType();
    _scene.board->SetArtifact(*_scene.pack->battle_data, artifact);
    if (artifact == ArtifactType::cornucopia) ShowNewBlocks(*action);
  }
}

// Takes the map of the board from an action, and shows its blocks and figures.
void BattleAnomalies::ShowNewBlocks(const BattleArr& action) {
  _scene.playback->SetMaps(action);
  _scene.board->ChangeBlock();
}

// Plays the artifact "hammer", which breaks blocks of the board before the first turn.
Task<> BattleAnomalies::StartArtifactsTask() {
  for (const auto& action : _scene.pack->battle_arr) {
    bool isHammer = action->ActionType() == ActionType::artifact && action->ArtifactType() == ArtifactType::hammer;
    if (isHammer) co_await _scene.playback->BreakSoftBlocks(action);
  }
}

// Returns true if the opponent doesn't make this hit himself, but lets the mutant of the anomaly "super mutant"
// attack.
bool BattleAnomalies::IsMutantsHit(const HitStep& hit) const {
  bool hasMutant = _scene.pack->AnomalyType() == AnomalyType::super_mutant;
  return hasMutant && hit.attackType == HitAttackType::supermutant;
}

// Lets the opponent use the mutant for this hit, as if it were a gadget. Also empties the bar that has announced
// the mutant's attack.
void BattleAnomalies::SetMutantAnomaly(HitStep& hit) {
  _scene.popup->SetMutantBarValue(0);
  hit.gadget = _scene.gadgets->GetMutant();
  if (hit.gadget) _scene.match->GadgetOvverideEnemy(hit.gadget);
}

// Creates the hit for an action "turret", so that the opponent can play it with his turret.
void BattleAnomalies::SetTurretAnomaly(BattleArr& action) {
  // The server sends the player's health after the attack, and not the damage.
  uint64_t healthBefore = _scene.pack->battle_data->Player->Hitpoint();
  uint64_t healthAfter = action.HealthMy();
  uint64_t damage = healthBefore - std::min(healthBefore, healthAfter);

  auto turret = _scene.gadgets->GetTurret();
  action.hitStep = make<HitStep>(damage, /*overkill=*/0, /*coins=*/0);
  action.hitStep->isKill = healthAfter == 0;
  action.hitStep->gadget = turret;
  if (!turret) return;

  int volleys = action.hits;
  turret->CountAttack = volleys;
  turret->CountHit = volleys * hitsPerVolley;
}

// Shows what the anomaly does after a turn. Before each change of the board, waits until the figures have landed.
Task<> BattleAnomalies::EndStepAnomalyTask(Ptr<BattleStepPack> answer) {
  const auto& playback = _scene.playback;
  co_await playback->UntilFiguresLand();
  co_await playback->ExplodeBlockage(answer);

  // Take the actions out of the answer, so that a second call doesn't show them again.
  auto actions = std::exchange(answer->AnomalyEndTurnBattleArr, {});
  for (const auto& action : actions) {
    co_await playback->UntilFiguresLand();
    const auto& anomaly = Anomaly::Of(*action);
    co_await anomaly.afterTurn.show(_scene, action);
  }
  co_await playback->UntilFiguresLand();
}
