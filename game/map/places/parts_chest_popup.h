// The six boxes of a workshop that the player has won, under a strip of what they hold. The first is free, one more may be had for
// a video, the others cost rubies.
#pragma once
#include "engine/template/template.h"
#include "game/awards/part_chest_item.h"
#include "game/core/item_data.h"
#include "game/ui/popups/popup.h"

class GlovesProgressBlock;
class ResourceSlot;
class SlotContainer;

class PartsChestPopup : public Popup {
 public:
  using Opened = std::function<void(const List<Ptr<AwardItem>>& prizes)>;      // none when it has stayed shut
  using OpenChest = std::function<void(ChestOpenType, Opened)>;
  COMPONENT(PartsChestPopup, Popup);

  void Init(int adsOpenedToday, OpenChest openChest);

 private:
  void CreateAwards();
  static uint64_t GetCountResource(AwardType type);
  void Offer(PartChestItem& chest, ChestOpenType type);
  void OnClickChestButton(const Ref<PartChestItem>& chest);
  void UpdateAfterBuy(const List<Ptr<AwardItem>>& prizes);
  void MarkWon(AwardType type);
  void PriceTheRest();
  void AllowClosing();

  REQUIRED_FIELD(_rewardContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_glovesProgress, Ref<GlovesProgressBlock>);
  REQUIRED_FIELD(_chestContainer, Ref<SceneObject>);
  FIELD(_chestPrefab, TemplateOf<PartChestItem>);
  FIELD(_chestCount, int) = 6;
  FIELD(_awardTypes, List<AwardType>) = { AwardType::coins, AwardType::booster_random, AwardType::common_resource };

  List<Ref<PartChestItem>> _chests;
  Ref<PartChestItem> _openChest;
  List<Ref<ResourceSlot>> _slots;                          // not won yet
  bool _isAds = false;
  OpenChest _clickChestAction;
};
