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

// Shows what the battle's anomaly does before the first turn.
Task<> BattleAnomalies::InitAnomaly() {
  for (const auto& action : _scene.pack->battle_arr) {
    const auto& start = Anomaly::Of(*action).atStart;
    if (start.Takes(*action)) co_await start.show(_scene, action);
  }
}

// Prepares the board for the artifacts that work in this battle.
void BattleAnomalies::InitArtifacts() {
  for (const auto& action : _scene.pack->battle_arr) {
    if (action->ActionType() != ActionType::artifact) continue;
    _scene.board->SetArtifact(*_scene.pack->battle_data, action->ArtifactType());

    bool changesBoard = action->ArtifactType() == ArtifactType::cornucopia;
    if (changesBoard) {
      _scene.playback->SetMaps(*action);  // takes the new map from the action
      _scene.board->ChangeBlock();        // shows it
    }
  }
}

Task<> BattleAnomalies::StartArtifactsTask() {
  for (const auto& action : _scene.pack->battle_arr) {
    bool isHammer = action->ActionType() == ActionType::artifact && action->ArtifactType() == ArtifactType::hammer;
    if (isHammer) co_await _scene.playback->BreakSoftBlocks(action);
  }
}

// Lets the opponent use the anomaly's mutant for this hit, as if it were a gadget. Does nothing for hits that aren't
// the mutant's. A bar has shown how near his attack is, so it is emptied now.
void BattleAnomalies::SetMutantAnomaly(HitStep& hit) {
  bool isMutantsHit =
      _scene.pack->AnomalyType() == AnomalyType::super_mutant && hit.attackType == HitAttackType::supermutant;
  if (!isMutantsHit) return;

  _scene.popup->SetMutantBarValue(0);
  hit.gadget = _scene.gadgets->GetMutant();
  if (hit.gadget) _scene.match->GadgetOvverideEnemy(hit.gadget);
}

// Creates the hit for an action "turret", so that the opponent can play it with his turret.
void BattleAnomalies::SetTurretAnomaly(BattleArr& action) {
  // The server sends only the player's health after the shots. The damage is the difference to his present health.
  uint64_t health = _scene.pack->battle_data->Player->Hitpoint();
  uint64_t damage = health - std::min(health, action.HealthMy());
  action.hitStep = make<HitStep>(damage, /*overkill=*/0, /*coins=*/0);
  action.hitStep->isKill = action.HealthMy() == 0;

  auto gadget = _scene.gadgets->GetTurret();
  action.hitStep->gadget = gadget;
  if (!gadget) return;

  int volleys = action.hits;  // in spite of its name, the field counts volleys
  gadget->CountAttack = volleys;
  gadget->CountHit = volleys * hitsPerVolley;
}

// Shows what the anomaly does after a turn. Before each change of the board, waits until the figures have landed.
Task<> BattleAnomalies::EndStepAnomalyTask(Ptr<BattleStepPack> answer) {
  const auto& playback = _scene.playback;
  co_await playback->EndUpdateBoardAsync();
  co_await playback->ExplodeBlockage(answer);

  // Remove the actions from the answer, because BattleController can call this function twice for the same answer.
  auto actions = std::exchange(answer->AnomalyEndTurnBattleArr, {});
  for (const auto& action : actions) {
    co_await playback->EndUpdateBoardAsync();
    auto show = Anomaly::Of(*action).afterTurn.show;  // the list only contains actions that have this function
    co_await show(_scene, action);
  }
  co_await playback->EndUpdateBoardAsync();
}
