// The six lamp boxes at the top of a floor that was won, under the loot that they hold. The player opens as many for nothing as he
// has earned; then one may be had for a video, the others for rubies.
#pragma once
#include "engine/template/template.h"
#include "game/awards/part_chest_item.h"
#include "game/core/item_data.h"
#include "game/ui/popups/popup.h"

class ResourceSlot;
class StoneProgressBlock;
class TowerSelect;
struct BattleStepPack;
struct MainPack;

class TowerChestPopup : public Popup {
 public:
  using Prizes = List<Ptr<AwardItem>>;
  using Opened = std::function<void(const Prizes*)>;       // null when the box has stayed shut
  COMPONENT(TowerChestPopup, Popup);

  void Init(const BattleStepPack& battle);
  void SetClick(std::function<void(ChestOpenType, Opened)> action) { _clickChestAction.set(std::move(action)); }

 private:
  void CreateAwards(const Prizes& awards);
  void Offer(PartChestItem& chest, ChestOpenType type);
  void OnClickChestButton(const Ref<PartChestItem>& chest);
  void UpdateAfterBuy(const Prizes* prizes);
  void MarkWon(const AwardItem& prize);
  void AskForPayment();
  bool HasFree() const;
  void ShowCounters(List<ResourceType> types);
  void ShowBackButton();

  FIELD(_chestCount, int) = 6;
  FIELD(_chestPrefab, TemplateOf<PartChestItem>);
  REQUIRED_FIELD(_chestContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_towerSelect, Ref<TowerSelect>);
  REQUIRED_FIELD(_stoneProgress, Ref<StoneProgressBlock>);

  Ptr<MainPack> _main;
  List<Ref<PartChestItem>> _chests;
  Ref<PartChestItem> _openChest;                           // while the server is asked
  List<Ref<ResourceSlot>> _slots;                          // not won yet
  bool _hasAds = false;
  Action<ChestOpenType, Opened> _clickChestAction;
};
