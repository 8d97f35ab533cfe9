// The popup in which the player can upgrade a perk for rubies. It opens when he has found
// the perk in a box of the tower.
#pragma once
#include "game/map/tower/tower_perk_parts.h"
#include "game/ui/popups/popup.h"

class Button;
class ResourcePad;
class SquareButtons;

class TowerPerkUpgradePopup : public Popup {
 public:
  COMPONENT(TowerPerkUpgradePopup, Popup);

  // Call this when the popup opens, and again after each upgrade. `level` is the level that the perk has now.
  void Init(BonusesType type, int32_t level);
  void SetClickUpgrade(std::function<void()> action) { _clickUpgradeAction.set(std::move(action)); }
  // `action` runs when the player declines the upgrade. It must ask him before it closes the popup, because he
  // can't get the upgrade later.
  void SetClickSkip(std::function<void()> action) { _clickSkipAction.set(std::move(action)); }
  // `action` runs when the perk has reached its last level, and the player taps the screen to close the popup.
  void SetClickClose(std::function<void()> action) { _clickCloseAction.set(std::move(action)); }

  void OnFront() override { ShowRubies(true); }

 private:
  void ShowOffer(BonusesType type, int32_t level);
  void ShowLastLevel(BonusesType type);              // there is no further upgrade
  void ShowRubies(bool state);                       // the counter of rubies at the top of the screen

  REQUIRED_FIELD(_perkRow, Ref<TowerPerkOverviewRow>);
  REQUIRED_FIELD(_currentBlock, Ref<TowerPerkBlock>);
  REQUIRED_FIELD(_nextBlock, Ref<TowerPerkBlock>);
  REQUIRED_FIELD(_upgradeButton, Ref<Button>);
  REQUIRED_FIELD(_upgradeResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_skipButton, Ref<Button>);
  REQUIRED_FIELD(_hideMaxUpgradeSwitches, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_showMaxUpgradeEndSwitches, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_tapScreen, Ref<SquareButtons>);
  REQUIRED_FIELD(_upgrageText, Ref<Label>);

  Action<> _clickUpgradeAction, _clickSkipAction, _clickCloseAction;
};
