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

// Prepares a hit by the anomaly's mutant. A bar has filled up until this attack, so it is emptied. The opponent
// then uses the mutant like a gadget.
void BattleAnomalies::SetMutantAnomaly(HitStep& hit) {
  bool isMutantsHit =
      _scene.pack->AnomalyType() == AnomalyType::super_mutant && hit.attackType == HitAttackType::supermutant;
  if (!isMutantsHit) return;

  _scene.popup->SetMutantBarValue(0);
  hit.gadget = _scene.gadgets->GetMutant();
  if (hit.gadget) _scene.match->GadgetOvverideEnemy(hit.gadget);
}

// Converts the action "turret" into a hit that the opponent's turret can play.
void BattleAnomalies::SetTurretAnomaly(BattleArr& action) {
  // The server sends no damage, only the player's health after the shots. The difference is the damage.
  uint64_t health = _scene.pack->battle_data->Player->Hitpoint();
  uint64_t damage = health - std::min(health, action.HealthMy());
  action.hitStep = make<HitStep>(damage, /*overkill=*/0, /*coins=*/0);
  action.hitStep->isKill = action.HealthMy() == 0;

  auto gadget = _scene.gadgets->GetTurret();
  action.hitStep->gadget = gadget;
  if (!gadget) return;

  int volleys = action.hits;  // in spite of its name
  gadget->CountAttack = volleys;
  gadget->CountHit = volleys * hitsPerVolley;
}

// Shows what the anomaly does after a turn. Before each change of the board, it waits
// until the figures have landed.
Task<> BattleAnomalies::EndStepAnomalyTask(Ptr<BattleStepPack> answer) {
  const auto& playback = _scene.playback;
  co_await playback->EndUpdateBoardAsync();
  co_await playback->ExplodeBlockage(answer);

  // The actions are removed from the answer, because BattleController calls this again after the last action.
  auto actions = std::exchange(answer->AnomalyEndTurnBattleArr, {});
  for (const auto& action : actions) {
    co_await playback->EndUpdateBoardAsync();
    auto show = Anomaly::Of(*action).afterTurn.show;  // the list only contains actions that have this function
    co_await show(_scene, action);
  }
  co_await playback->EndUpdateBoardAsync();
}
