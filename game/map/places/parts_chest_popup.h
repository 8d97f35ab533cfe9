// The popup in which the player opens boxes after a victory in a workshop on the map. It lists what the boxes
// contain. Only the first box is free.
#pragma once
#include "game/map/boxes_popup.h"

class GlovesProgressBlock;
class ResourceSlot;
class SlotContainer;

class PartsChestPopup : public BoxesPopup {
 public:
  COMPONENT(PartsChestPopup, BoxesPopup);

  // `openChest` requests the content of a box when the player opens it; see BoxesPopup. `adsOpenedToday` is how
  // many boxes the player has opened today by watching a video.
  void Init(int adsOpenedToday, OpenChest openChest);

 private:
  void CreateAwards();
  void ShowGlovesMaterial();
  static uint64_t GetCountResource(AwardType type);
  bool HasFreeOpening() const override { return !HasOpened(); }
  void ShowPrizes(const Prizes* prizes) override;
  void MarkWon(AwardType type);

  REQUIRED_FIELD(_rewardContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_glovesProgress, Ref<GlovesProgressBlock>);
  FIELD(_awardTypes, List<AwardType>) = { AwardType::coins, AwardType::booster_random, AwardType::common_resource };
  List<Ref<ResourceSlot>> _slots;                          // the awards that the player hasn't won yet
};
