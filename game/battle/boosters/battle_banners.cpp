#include "game/battle/boosters/battle_banners.h"

#include "engine/ui/ref_helpers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/battle/gadgets/gadget.h"
#include "game/config/app_settings.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(BattleAnnouncement);
DESCRIBE_COMPONENT(HintBattleRageMode);
DESCRIBE_COMPONENT(HintBattlePVPTurn);
DESCRIBE_COMPONENT(MatchPVPTurn);
DESCRIBE_COMPONENT(BattleGadgetScreen);

void BattleAnnouncement::Announce(std::function<void()> completeAction) {
  object().setActive(false);                     // the one before is over
  _completeAction = std::move(completeAction);
  object().setActive(true);
  if (!isActive()) Complete();                   // on a hidden screen it would never end
}

void BattleAnnouncement::Complete() {
  if (auto action = std::exchange(_completeAction, nullptr)) action();
}

void HintBattleRageMode::Show(int cycle, Rage rage, std::function<void()> completeAction) {
  if (cycle < rage.startCycle || cycle == showedCycle) {
    if (completeAction) completeAction();
    return;
  }
  showedCycle = cycle;
  _percentText->setText(fmt::format("+{}%", rage.startPercent + (cycle - rage.startCycle) * rage.perCycle));
  Announce(std::move(completeAction));
}

void HintBattleRageMode::ShowArena(int cycle, std::function<void()> completeAction) {
  const auto& global = *AppSettings::Global();
  Show(cycle, {global.pvp_battle_rage_cycles, global.pvp_battle_rage_start_damage, global.pvp_battle_rage_add_damage},
       std::move(completeAction));
}

void HintBattleRageMode::InitHunt(const Ptr<BattlePack>& data) {
  _startCycle =
      data->GetCountBossBuff(BossBuffType::boss_rage_at_start) > 0 ? 0 : AppSettings::Global()->hunt_battle_rage_cycles;
  auto buff = AppSettings::Events()->GetPlayerBuff(PlayerBuffType::rage_damage_start);
  _addPercent = buff && data->HasPlayerBuff(PlayerBuffType::rage_damage_start) ? buff->value : 0;
}

void HintBattleRageMode::ShowHunt(int cycle, std::function<void()> completeAction) {
  const auto& global = *AppSettings::Global();
  Show(cycle, {_startCycle, global.hunt_battle_rage_start_damage + _addPercent, global.hunt_battle_rage_add_damage},
       std::move(completeAction));
}

void HintBattlePVPTurn::Init(int turn, std::function<void()> completeAction) {
  _turnText->setText(std::to_string(turn));
  Announce(std::move(completeAction));
}

void MatchPVPTurn::Init(const Ptr<BattleCharacterData>& enemy) {
  show(_fistIndicatorsSwitch, true);
  object().setActive(enemy != nullptr);
  SetTurn(true, 1);
}

void MatchPVPTurn::SetTurn(bool isPlayer, int turn) {
  show(_playerSwitch, isPlayer);
  show(_enemySwitch, !isPlayer);
  _turnText->setText(isPlayer ? LocalizeKey::GetHintPVPTurnPlayer() : LocalizeKey::GetHintPVPTurnEnemy());
  show(_playerTurnFirstSwitch, isPlayer && turn != 2);
  show(_playerTurnSecondSwitch, isPlayer);
  show(_enemyTurnFirstSwitch, !isPlayer && turn != 2);
  show(_enemyTurnSecondSwitch, !isPlayer);
}

void BattleGadgetScreen::ShowBack(const Gadget& gadget) {
  auto element = gadget.ChargeFigureType();
  show(_fireBack, element == FigureType::fire);
  show(_poisonBack, element == FigureType::poison);
  show(_iceBack, element == FigureType::ice);
  show(_electroBack, element == FigureType::electro);
  show(_beastBack, element == FigureType::beast);
  if (!FigureKind::IsColor(element)) return;
  showSprite(_gadgetIcon, gadget.info->Icon);
  show(_screenSwitch, true);
  SoundManager::PlaySound(_soundGadgetPopup);
}
