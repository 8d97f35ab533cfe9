#include "game/map/tower/tower_award_screens.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/map/tower/stone_progress_block.h"
#include "game/map/tower/tower_perk_parts.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/resource_slot.h"

DESCRIBE_COMPONENT(ScreenTowerKeyPopup);
DESCRIBE_COMPONENT(ScreenTowerChestPopup);
DESCRIBE_COMPONENT(TowerStair);
DESCRIBE_COMPONENT(TowerPathAwardScreen);
DESCRIBE_COMPONENT(ScreenTowerNewPathPopup);
DESCRIBE_COMPONENT(ScreenPathMasterPopup);
DESCRIBE_COMPONENT(ScreenTowerPerksPopup);
DESCRIBE(StoneSwitch);
DESCRIBE_COMPONENT(ScreenStonePopup);
DESCRIBE_COMPONENT(ScreenTowerLineDamagePopup);

// Shows the reward that the step has in `line`, which is adeptLine or masterLine. If it has several, shows the first.
void TowerStair::Init(const TowerPathData& step, int32_t line) {
  _winsText->SetValue(step.level * GlobalSettingData::Instance()->tower_path_battle_limit);
  show(_climbedSwitch, step.level <= MainServerData::Own()->tower_data->path_level);

  const auto& awards = line == adeptLine ? step.AdeptAwards : step.MasterAwards;
  if (awards.empty()) return;

  auto prize = awards.front()->AwardType;
  ResourceSlot::Create(_prizePlace, prize, awards.front()->Value());
  _prizeText->setText(JsonLocalization::Localize("Resource." + nameOf(prize) + "_name"));
}

void TowerPathAwardScreen::Fill(const Ptr<AwardItem>& award) {
  setText(_resourceName, LocalizeKey::GetResourceName(award->AwardType));
  _reviewText->SetValue(GlobalSettingData::Instance()->tower_path_battle_limit);

  const auto& steps = GlobalSettingData::Instance()->tower_path_list;
  for (size_t i = 0; i < _stairs.size() && i < steps.size(); ++i) _stairs[i]->Init(*steps[i], _line);
}

void ScreenTowerPerksPopup::Fill(const Ptr<AwardItem>& award) {
  _perkRow->Set(award->BonusesType());
  _perkRow->SetPercent(TowerRules().PerkPercent(award->level));
  setText(_nameText, LocalizeKey::GetBonusName(award->BonusesType()));
}

// Shows the stones that the player has won for today's amp (amplifier), and how they fill its progress bar. When
// the bar is full, the amp reaches its next level.
void ScreenStonePopup::Fill(const Ptr<AwardItem>& award) {
  const auto& main = *MainServerData::Own();
  auto stoneType = main.tower_data->TowerType();  // stands for the amp and for its stones
  uint64_t stones = award->Value();

  for (const auto& stoneSwitch : _stoneSwitches) show(stoneSwitch.switches, stoneSwitch.type_ == stoneType);
  showSprite(_stoneImage, IconSetting::Icons().tower.GetStone(stoneType));
  setText(_stoneCount, std::to_string(stones));
  setText(_resourceName, LocalizeKey::GetResourceName(stoneType));

  bool isBarFull = award->IsCompleteProgress;
  _progressBlock->Init(main, stoneType, stones, isBarFull);
  if (isBarFull) {
    SetHeader("Popup.Tower.full_header");
    if (_prizeText) _prizeText->Init("Popup.Tower.bar_filled_label", /*uppercase=*/false);
  }
}

// Shows how much damage the new level of today's amp adds.
void ScreenTowerLineDamagePopup::Fill(const Ptr<AwardItem>& award) {
  auto bonus = award->BonusesType();
  showSprite(_perkImage, IconSetting::Icons().bonusInfo.Get(bonus));
  setText(_resourceName, LocalizeKey::GetBonusName(bonus));
  showSprite(_figureImage, FigureOf(bonus));

  const auto& main = *MainServerData::Own();
  auto todaysAmp = main.tower_data->TowerType();
  showSprite(_lensImage, IconSetting::Icons().tower.GetStone(todaysAmp));

  auto ampProgress = main.tower_data->GetStoneProgress(todaysAmp);
  if (!ampProgress) return;

  auto newLevel = TowerRules().Level(ampProgress->lvl);
  setText(_addValueText, AmpDamageText(main, newLevel));
}

// Returns the picture of the figures on the board whose damage this bonus raises.
const Sprite& ScreenTowerLineDamagePopup::FigureOf(BonusesType bonus) const {
  switch (bonus) {
    case BonusesType::line_damage_ice: return _ice;
    case BonusesType::line_damage_poison: return _poison;
    case BonusesType::line_damage_electro: return _electro;
    case BonusesType::line_damage_beast: return _beast;
    case BonusesType::megaline_damage:
    case BonusesType::pvp_damage: return _onix;
    default: return _fire;
  }
}
