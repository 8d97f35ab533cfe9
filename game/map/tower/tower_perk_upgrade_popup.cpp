/*
 * Shows a perk at its present level, and below the last level offers the next one for rubies. The
 * clicks only run the callbacks, so the popup shows a bought level only when Init is called again.
 */
#include "game/map/tower/tower_perk_upgrade_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/map/tower/tower_rules.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(TowerPerkUpgradePopup);

void TowerPerkUpgradePopup::Init(BonusesType type, int32_t level) {
  _perkRow->Set(type);
  _perkRow->SetPercent(TowerRules().PerkPercent(level));

  bool canUpgrade = level < lastPerkLevel;
  ShowRubies(canUpgrade);
  if (canUpgrade) ShowOffer(type, level);
  else ShowLastLevel(type);
}

void TowerPerkUpgradePopup::ShowOffer(BonusesType type, int32_t level) {
  setText(_upgrageText, JsonLocalization::Localize("Popup.TowerPerkUpgrade.upgrade_label"));
  // The price is that of the next level: at level 2, the pad shows PerkPrice(3).
  _upgradeResPad->Init(ResourceType::ruby, TowerRules().PerkPrice(level + 1));
  ResourceButton::Create(_upgradeButton, _upgradeResPad, [this] { _clickUpgradeAction(); });
  setClick(_skipButton, this, [this] { _clickSkipAction(); });
  _currentBlock->Init(type, level);
  _nextBlock->InitOffer(type, level + 1);
}

void TowerPerkUpgradePopup::ShowLastLevel(BonusesType type) {
  setText(_upgrageText, JsonLocalization::Localize("Popup.TowerPerkUpgrade.max_upgrade_label"));
  show(_hideMaxUpgradeSwitches, false);
  show(_showMaxUpgradeEndSwitches, true);
  // The player already owns this level, so the block uses Init and not InitOffer, which draws a
  // hollow star.
  _nextBlock->Init(type, lastPerkLevel);
  _tapScreen->ClickDown([this] { _clickCloseAction(); });
}

void TowerPerkUpgradePopup::ShowRubies(bool state) {
  // Init and OnFront both get here, so without this line rubies would be listed twice.
  resources.clear();
  if (state) resources.push_back(ResourceType::ruby);
}
