// The lower halves of the map's popups: what a place holds and how it can grow, or what a fight there costs and brings.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class GlovesProgressBlock;
class IndicatorComponent;
class JewelryProgressBlock;
class Label;
class ProgressBar;
class ResourcePad;
class SlotContainer;
class UpgradeInventoryRow;
struct ChestPreviewPack;
struct GmDatum;
struct Globalmap;
struct TimeActivity;

// A store that fills up, and the button that empties it: a windmill's coins, the grotto's rubies.
class MapStore : public Component {
 public:
  COMPONENT(MapStore, Component);

  void Init(ResourceType type, uint64_t amount, uint64_t capacity);
  void SetAmount(uint64_t amount);
  void FlyToBar(uint64_t gain) const;
  const Ref<Button>& ClaimButton() const { return _claimButton; }
  const Ref<IndicatorComponent>& ClaimIndicator() const { return _claimIndicator; }

 private:
  REQUIRED_FIELD(_claimButton, Ref<Button>);
  REQUIRED_FIELD(_claimIndicator, Ref<IndicatorComponent>);
  REQUIRED_FIELD(_maxText, Ref<Label>);
  REQUIRED_FIELD(_resourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_switchIsFull, Ref<SceneObject>);
  REQUIRED_FIELD(_switchOffIsFull, Ref<SceneObject>);

  uint64_t _maxCap = 0;
};

// A place that the player holds.
class MapUpgradePanel : public Component {
 public:
  COMPONENT(MapUpgradePanel, Component);

  std::function<void()> ClaimAction, UpgradeMiningAction, UpgradeStorageAction;

  void Init(const Ptr<GmDatum>& mine, const Globalmap& place);
  void FlyCoins(uint64_t coins) const { _store->FlyToBar(coins); }

  void activated() override;

 private:
  struct Upgrade;
  static void ShowRow(UpgradeInventoryRow& row, const Upgrade& upgrade, std::function<void()> action);
  Task<> MiningPanel();

  REQUIRED_FIELD(_store, Ref<MapStore>);
  REQUIRED_FIELD(_upgradeMining, Ref<UpgradeInventoryRow>);
  REQUIRED_FIELD(_upgradeStorage, Ref<UpgradeInventoryRow>);

  Ptr<GmDatum> _serverData;
};

// Whatever has a button that starts a fight in the map.
class MapFightPanel : public Component {
 public:
  COMPONENT(MapFightPanel, Component);

  std::function<void()> ClickBattleAction;

 protected:
  // With the energy that this kind of fight costs, if any.
  void SetPlayButton(MapIconType kind);

  FIELD(_battleButton, Ref<Button>);  // the rows of the page's strip have none
  FIELD(_battleResourecPad, Ref<ResourcePad>);
};

class MapBattlePanel : public MapFightPanel {
 public:
  COMPONENT(MapBattlePanel, MapFightPanel);

  void Init(const Globalmap& place, const Ptr<ChestPreviewPack>& preview);
  void Init(const TimeActivity& activity, const Ptr<ChestPreviewPack>& preview);

 private:
  void ShowAwards(ChestType type, const Ptr<ChestPreviewPack>& preview);

  REQUIRED_FIELD(_headerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_battleLabel, Ref<SceneObject>);
  REQUIRED_FIELD(_awardContainer, Ref<SlotContainer>);
};

class MapWorkshopPanel : public MapFightPanel {
 public:
  COMPONENT(MapWorkshopPanel, MapFightPanel);
  void Init(const TimeActivity& activity);

 private:
  REQUIRED_FIELD(_progressBlock, Ref<GlovesProgressBlock>);
};

class MapPawnshopPanel : public MapFightPanel {
 public:
  COMPONENT(MapPawnshopPanel, MapFightPanel);
  void Init();

 private:
  REQUIRED_FIELD(_progressBlock, Ref<JewelryProgressBlock>);
};
