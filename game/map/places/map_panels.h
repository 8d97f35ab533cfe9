// The panels in the popups of the global map. Each panel has an Init function, and actions for its buttons. You can
// set the actions before or after Init:
//
//   panel->Init(*activity, preview);
//   panel->ClickBattleAction = [] { … };
//
// MapUpgradePanel is for a place that the player has won. It contains a MapStore. The other panels are for
// battles, and derive from MapFightPanel: MapBattlePanel, MapWorkshopPanel and MapPawnshopPanel.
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

// Returns how much energy a battle on the map costs. A battle of the kind `none` is free.
uint64_t BattlePrice(MapIconType kind);

// Shows how full a mine is, and a button to claim its content: coins, or the rubies of the ruby mine.
class MapStore : public Component {
 public:
  COMPONENT(MapStore, Component);

  void Init(ResourceType type, uint64_t amount, uint64_t capacity);
  void SetAmount(uint64_t amount);
  void SetSecondsToFull(int seconds);                  // shows the time until the mine is full
  void FlyToBar(uint64_t gain) const;                  // lets the claimed coins or rubies fly to their counter
  const Ref<Button>& ClaimButton() const { return _claimButton; }
  const Ref<IndicatorComponent>& ClaimIndicator() const { return _claimIndicator; }

 private:
  REQUIRED_FIELD(_claimButton, Ref<Button>);
  REQUIRED_FIELD(_claimIndicator, Ref<IndicatorComponent>);
  FIELD(_claimSwitch, Ref<SceneObject>);               // the word on the button
  FIELD(_emptySwitch, Ref<SceneObject>);               // the word on the button while there is nothing to claim
  REQUIRED_FIELD(_maxText, Ref<Label>);
  FIELD(_fullTimeText, Ref<Label>);
  REQUIRED_FIELD(_resourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_switchIsFull, Ref<SceneObject>);     // visible only if the mine is full
  REQUIRED_FIELD(_switchOffIsFull, Ref<SceneObject>);  // hidden if the mine is full

  uint64_t _maxCap = 0;                                // the capacity
};

// Lets the player claim the coins of a mine, and upgrade the mine so that it produces coins faster. The mine of the
// main base can also be upgraded so that it stores more coins.
class MapUpgradePanel : public Component {
 public:
  COMPONENT(MapUpgradePanel, Component);

  std::function<void()> ClaimAction, UpgradeMiningAction, UpgradeStorageAction;

  void Init(const Ptr<GmDatum>& mine, const Globalmap& place);
  void FlyCoins(uint64_t coins) const { _store->FlyToBar(coins); }

  void activated() override { RestartCounting(); }

 private:
  struct Upgrade;                                // the texts and the price of one upgrade
  void OnClickClaim();
  void ShowMiningRow();
  void ShowStorageRow();
  void ShowClaimIndicator(bool isMainBase);
  static void ShowRow(UpgradeInventoryRow& row, const Upgrade& upgrade, std::function<void()> action);
  void RestartCounting();                        // shows how the mine fills with coins
  void StopCounting() { stopRoutines(); }
  Task<> MiningPanel();

  REQUIRED_FIELD(_store, Ref<MapStore>);
  REQUIRED_FIELD(_upgradeMining, Ref<UpgradeInventoryRow>);
  REQUIRED_FIELD(_upgradeStorage, Ref<UpgradeInventoryRow>);

  Ptr<GmDatum> _serverData;
};

// The base of the panels with a button that starts a battle.
class MapFightPanel : public Component {
 public:
  COMPONENT(MapFightPanel, Component);

  std::function<void()> ClickBattleAction;

 protected:
  // Shows the price of a battle in energy. Some kinds of battle are free.
  void ShowEnergyPrice(MapIconType kind);
  // Shows the price, and sets what the battle button does.
  void SetPlayButton(MapIconType kind);

  FIELD(_battleButton, Ref<Button>);             // null if the player taps the whole panel instead
  FIELD(_battleResourecPad, Ref<ResourcePad>);   // the price in energy
  FIELD(_freeSwitch, Ref<SceneObject>);          // shown instead of a price of 0
};

// The panel for a place or an activity whose prize is a chest. It lists what the chest contains.
class MapBattlePanel : public MapFightPanel {
 public:
  COMPONENT(MapBattlePanel, MapFightPanel);

  void Init(const Globalmap& place, const Ptr<ChestPreviewPack>& preview);
  void Init(const TimeActivity& activity, const Ptr<ChestPreviewPack>& preview);

 private:
  void ShowAwards(ChestType type, const Ptr<ChestPreviewPack>& preview);
  void PutRubiesFirst();

  REQUIRED_FIELD(_headerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_battleLabel, Ref<SceneObject>);  // a text that is only shown for a base
  REQUIRED_FIELD(_awardContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_plusSwitch, Ref<SceneObject>);   // between the sure award of a boss and the others
};

// The panel for the activity `enemy_workshop`, in which the player wins material for gloves. It shows how much
// material he has for the next gloves.
class MapWorkshopPanel : public MapFightPanel {
 public:
  COMPONENT(MapWorkshopPanel, MapFightPanel);
  void Init(const TimeActivity& activity);

 private:
  REQUIRED_FIELD(_progressBlock, Ref<GlovesProgressBlock>);
};

// The panel for the jeweller, the activity `jewelry`. It shows the player's progress towards the next legendary
// jewel.
class MapPawnshopPanel : public MapFightPanel {
 public:
  COMPONENT(MapPawnshopPanel, MapFightPanel);
  void Init();

 private:
  REQUIRED_FIELD(_progressBlock, Ref<JewelryProgressBlock>);
};
