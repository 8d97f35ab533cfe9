// One of the hero's values with its next upgrade: health and damage on the home page, a slot of the inventory.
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

  std::function<void()> UpgradeAction;           // the player wants the upgrade
  bool IsAvailableUpgradeForCoins = false;

  void InitHitpointUpgrage(const Ptr<MainPack>& main);
  void InitDamageUpgrage(const Ptr<MainPack>& main);
  // The slot of a gadget, a piece of equipment or a jewel.
  struct SlotUpgrade {
    Text level, value, gain;
    ResourceType currency;
    uint64_t price;
  };
  void InitSlotUpgrade(const SlotUpgrade& slot, bool isWorn);
  void SetClickUpgrade(std::function<void()> action) { UpgradeAction = std::move(action); }
  void OnClickUpgrade();

  void SetIcon(const Sprite& sprite);
  void Level(const Text& text);
  void Value(const Text& text);
  void AddValue(const Text& text);
  void SetCost(ResourceType type, uint64_t count);
  void ShowPlayerUpgrade(bool state);
  void ShowAdsButton(bool state);
  void ShowAddValue(bool state);
  void ShowLevel(bool state);
  void ShowCompleteSwitch(bool state);
  void ShowIndicator(bool state);
  const Ref<IndicatorComponent>& Indicator() const { return _indicatorUpgrade; }
  const Ref<Button>& UpgrageButton() const { return upgrageButton; }
  const Ref<Button>& GetAdsButton() const { return _adsButton; }
  const Ref<::ResourcePad>& ResourcePad() const { return resourcePad; }

 private:
  struct Stat;
  void Init(const Ptr<MainPack>& main, const Stat& stat);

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
