#include "game/battle/boosters/battle_banners.h"

#include "engine/ui/ref_helpers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/board/blocks/anomaly_views.h"
#include "game/config/app_settings.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(BattleAnnouncement);
DESCRIBE_COMPONENT(HintBattleRageMode);
DESCRIBE_COMPONENT(HintBattlePVPTurn);
DESCRIBE_COMPONENT(MatchPVPTurn);

void ShowNews(SceneObject& plate, const Text& words) {
  plate.find("word")->get<Label>()->setText(words);
  PlayFromStart(plate);  // also if the plate is still visible
}

void BattleAnnouncement::Announce(std::function<void()> completeAction) {
  object().setActive(false);  // ends an earlier announcement that is still visible, and runs its action
  _completeAction = std::move(completeAction);
  object().setActive(true);

  // If the whole screen is hidden, the animation of the banner doesn't run, and would never end. So end the
  // announcement at once.
  if (!isActive()) Complete();
}

void BattleAnnouncement::Complete() {
  // Clear `_completeAction` before the call, because the action may start the next announcement, which sets it
  // again.
  auto action = std::exchange(_completeAction, nullptr);
  if (action) action();
}

// Announces how much additional damage all hits do in this round. Does nothing if there is none yet, or if this round
// has been announced already.
void HintBattleRageMode::Show(int cycle, Rage rage, std::function<void()> completeAction) {
  bool hasNews = cycle >= rage.startCycle && cycle != showedCycle;
  if (!hasNews) {
    if (completeAction) completeAction();
    return;
  }

  showedCycle = cycle;
  int percent = rage.startPercent + (cycle - rage.startCycle) * rage.perCycle;
  _percentText->setText(fmt::format("+{}%", percent));
  Announce(std::move(completeAction));
}

void HintBattleRageMode::ShowArena(int cycle, std::function<void()> completeAction) {
  const auto& global = *AppSettings::Global();
  Rage rage{.startCycle = global.pvp_battle_rage_cycles,
            .startPercent = global.pvp_battle_rage_start_damage,
            .perCycle = global.pvp_battle_rage_add_damage};
  Show(cycle, rage, std::move(completeAction));
}

void HintBattleRageMode::InitHunt(const Ptr<BattlePack>& data) {
  bool beginsAtOnce = data->GetCountBossBuff(BossBuffType::boss_rage_at_start) > 0;
  _startCycle = beginsAtOnce ? 0 : AppSettings::Global()->hunt_battle_rage_cycles;

  auto buff = AppSettings::Events()->GetPlayerBuff(PlayerBuffType::rage_damage_start);
  bool hasBuff = buff && data->HasPlayerBuff(PlayerBuffType::rage_damage_start);
  _addPercent = hasBuff ? buff->value : 0;
}

void HintBattleRageMode::ShowHunt(int cycle, std::function<void()> completeAction) {
  const auto& global = *AppSettings::Global();
  Rage rage{.startCycle = _startCycle,
            .startPercent = global.hunt_battle_rage_start_damage + _addPercent,
            .perCycle = global.hunt_battle_rage_add_damage};
  Show(cycle, rage, std::move(completeAction));
}

void HintBattlePVPTurn::Init(int turn, std::function<void()> completeAction) {
  _turnText->setText(std::to_string(turn));
  Announce(std::move(completeAction));
}

void MatchPVPTurn::Init(const Ptr<BattleCharacterData>& enemy) {
  show(_fistIndicatorsSwitch, true);
  object().setActive(enemy != nullptr);
  SetTurn(/*isPlayer=*/true, /*turn=*/1);
}

// Shows whose move it is in a battle against another player. `turn` is 1 for the first move of this side, and 2 for
// the second.
void MatchPVPTurn::SetTurn(bool isPlayer, int turn) {
  show(_playerSwitch, isPlayer);
  show(_enemySwitch, !isPlayer);
  _turnText->setText(isPlayer ? LocalizeKey::GetHintPVPTurnPlayer() : LocalizeKey::GetHintPVPTurnEnemy());

  // The plate "Move 1 of 2" covers the plate "Move 2 of 2", so the second one needn't be hidden.
  bool isFirstMove = turn != 2;
  show(_playerTurnFirstSwitch, isPlayer && isFirstMove);
  show(_playerTurnSecondSwitch, isPlayer);
  show(_enemyTurnFirstSwitch, !isPlayer && isFirstMove);
  show(_enemyTurnSecondSwitch, !isPlayer);

  _isPlayer = isPlayer;
  ReplaceTextDuringAttack();
}

void MatchPVPTurn::SetWaiting(bool isWaiting) {
  _isWaiting = isWaiting;
  ReplaceTextDuringAttack();
}

// Shows "Your attack" instead of "Your turn" while the player's fighter attacks, because the player can't draw a
// chain then.
void MatchPVPTurn::ReplaceTextDuringAttack() {
  bool isAttacking = _isPlayer && _isWaiting;
  show(_waitSwitch, isAttacking);
  show(_turnText, !isAttacking);
}
