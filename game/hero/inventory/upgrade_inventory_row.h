// UpgradeInventoryRow shows a value that the player can upgrade: its level, what the next upgrade adds, and the
// price. It is used for the hero's health and damage, for the slots of the inventory, and on the map.
//
//   row->InitDamageUpgrage(main);                                 // fills the whole row
//   row->SetClickUpgrade([this] { run(UpgradeDamage()); });
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class Image;
class IndicatorComponent;
class Label;
class ResourcePad;
class Sprite;
struct MainPack;

class UpgradeInventoryRow : public Component {
 public:
  COMPONENT(UpgradeInventoryRow, Component);

  // These functions fill the row for an upgrade of the hero's health or damage.
  void InitHitpointUpgrage(const Ptr<MainPack>& main);
  void InitDamageUpgrage(const Ptr<MainPack>& main);
  bool IsAvailableUpgradeForCoins = false;       // the player can pay for this upgrade now

  // The next upgrade of a slot for gadgets, equipment or jewelry.
  struct SlotUpgrade {
    Text level;
    Text value;                                  // "+1.2K"
    Text gain;                                   // "+35"
    ResourceType currency;
    uint64_t price;
  };
  // Fills the row for the upgrade of a slot. `isWorn` says whether the hero wears an item in this slot.
  void InitSlotUpgrade(const SlotUpgrade& slot, bool isWorn);

  // Sets what an upgrade does. The row calls `action` when the player has pressed the button and can pay the price,
  // or when he has watched a video.
  void SetClickUpgrade(std::function<void()> action) { UpgradeAction = std::move(action); }
  void OnClickUpgrade();                         // calls the action
  std::function<void()> UpgradeAction;

  // These functions set or show a single part of the row, for example for the upgrade of a mine. They do nothing if
  // the template lacks this part.
  void SetIcon(const Sprite& sprite);
  void Level(const Text& text);
  void Value(const Text& text);
  void AddValue(const Text& text);               // shows what the upgrade adds, beside the value: "+35"
  void SetCost(ResourceType type, uint64_t count);
  void ShowAddValue(bool state);
  void ShowLevel(bool state);
  void ShowIndicator(bool state);                // the red dot

  // While an upgrade is possible, the row shows one of two buttons: one has the price, and the other one starts a
  // video. After the last upgrade, the row shows a mark instead.
  void ShowPlayerUpgrade(bool state);            // the place of both buttons
  void ShowAdsButton(bool state);                // true: the button for a video; false: the one with the price
  void ShowCompleteSwitch(bool state);           // the mark

  const Ref<IndicatorComponent>& Indicator() const { return _indicatorUpgrade; }
  const Ref<Button>& UpgrageButton() const { return upgrageButton; }
  const Ref<Button>& GetAdsButton() const { return _adsButton; }
  const Ref<::ResourcePad>& ResourcePad() const { return resourcePad; }

 private:
  struct Stat;                                   // the hero's health or damage
  void Init(const Ptr<MainPack>& main, const Stat& stat);
  void InitStatButton(const Ptr<MainPack>& main, const Stat& stat);
  void InitPaidUpgrade(const Ptr<MainPack>& main, const Stat& stat);

  FIELD(iconImage, Ref<Image>);
  FIELD(levelText, Ref<Label>);
  FIELD(valueText, Ref<Label>);
  FIELD(addValueText, Ref<Label>);
  FIELD(upgrageButton, Ref<Button>);
  FIELD(resourcePad, Ref<::ResourcePad>);
  FIELD(_adsButton, Ref<Button>);
  FIELD(_upgradeSwitch, Ref<SceneObject>);
  FIELD(_completeSwitch, Ref<SceneObject>);
  FIELD(_indicatorUpgrade, Ref<IndicatorComponent>);
};
