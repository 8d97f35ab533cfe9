// The six boxes of a workshop that the player has won, under a strip of what they hold. Only the first is free.
#pragma once
#include "game/map/boxes_popup.h"

class GlovesProgressBlock;
class ResourceSlot;
class SlotContainer;

class PartsChestPopup : public BoxesPopup {
 public:
  COMPONENT(PartsChestPopup, BoxesPopup);

  void Init(int adsOpenedToday, OpenChest openChest);

 private:
  void CreateAwards();
  static uint64_t GetCountResource(AwardType type);
  bool HasFree() const override { return !HasOpened(); }
  void ShowPrizes(const Prizes* prizes) override;
  void MarkWon(AwardType type);

  REQUIRED_FIELD(_rewardContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_glovesProgress, Ref<GlovesProgressBlock>);
  FIELD(_awardTypes, List<AwardType>) = { AwardType::coins, AwardType::booster_random, AwardType::common_resource };
  List<Ref<ResourceSlot>> _slots;                          // not won yet
};
