#include "game/map/tower/tower_perk_parts.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/map/tower/tower_rules.h"
#include "game/ui/slots/stars_level_pad.h"

DESCRIBE_COMPONENT(TowerPerkSlot);
DESCRIBE_COMPONENT(TowerPerkOverviewRow);
DESCRIBE_COMPONENT(TowerPerkBlock);

namespace {
// Returns whether the perk lowers a value of the opponent, as BonusesType::boss_reduction does.
bool LowersValue(BonusesType type) { return nameOf(type).find("reduction") != Text::npos; }

// Returns a text such as "2.5%". The format `g` writes no zeros at the end, and seven digits are as many as
// a float has.
Text PerkPercentText(float percent) { return fmt::format("{:.7g}%", percent); }
}  // namespace

void TowerPerkSlot::Set(BonusesType type) {
  for (const auto& icon : _icons) showSprite(icon, IconSetting::Icons().bonusInfo.GetForTower(type));
}

void TowerPerkOverviewRow::Set(BonusesType type) {
  _type = type;
  SetText(JsonLocalization::Localize("Bonus." + nameOf(type) + "_name"));
  _perkSlot->Set(type);
}

void TowerPerkOverviewRow::SetText(const Text& text) { setText(_infoText, text); }

void TowerPerkOverviewRow::SetPercent(float percent) {
  Text sign = LowersValue(_type) ? "" : "+";
  setText(_valueText, sign + PerkPercentText(percent));
}

void TowerPerkOverviewRow::ShowValue(bool state) { show(_valueText, state); }
void TowerPerkOverviewRow::ShowTransparent(bool state) { show(_transparentSwitcher, state); }

void TowerPerkBlock::Init(BonusesType type, int32_t level) {
  _perkSlot->Set(type);
  _levelPad->SetLevel(level);
  showSprite(_perkImage, IconSetting::Icons().bonusInfo.Get(type));
  SetPercent(TowerRules().PerkPercent(level));
}

void TowerPerkBlock::InitOffer(BonusesType type, int32_t level) {
  Init(type, level);
  _levelPad->SetNextLevel(level);
}

void TowerPerkBlock::SetPercent(float percent) { setText(_percentText, PerkPercentText(percent)); }
