// Shows developers how the game rewards ("do rewards" in a journey): chests in all their states, which open and let coins fly
// into the resource bar, and a list of awards of many kinds.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class PartChestItem;

class RewardGallery : public Popup {
 public:
  COMPONENT(RewardGallery, Popup);
  // "coins:1500,skin": as configuration files write them.
  static void ShowAwards(const Text& list);
  void started() override;

 private:
  static void Open(const Ref<PartChestItem>& chest);

  FIELD(_chests, List<Ref<PartChestItem>>);
  FIELD(_packChest, Ref<PartChestItem>);
  FIELD(_awardsButton, Ref<Button>);
};
