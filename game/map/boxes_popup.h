// Shut boxes to choose from after a won fight, under the loot that they hold: the workshop's and the tower's. When the
// free openings are used, one more box may be had for a video and the others for rubies.
#pragma once
#include "engine/template/template.h"
#include "game/awards/part_chest_item.h"
#include "game/core/item_data.h"
#include "game/ui/popups/popup.h"

class BoxesPopup : public Popup {
 public:
  using Prizes = List<Ptr<AwardItem>>;
  using Opened = std::function<void(const Prizes*)>;       // null when the box has stayed shut
  using OpenChest = std::function<void(ChestOpenType, Opened)>;

  COMPONENT(BoxesPopup, Popup);

  void SetClick(OpenChest action) { _clickChestAction = std::move(action); }

 protected:
  struct Terms {
    AdsManager::PlacementType placement{};
    bool hasAds = false;                   // today's videos aren't used up
    int rubyPrice = 0;
  };

  void CreateChests(const Terms& terms);
  void ShowCounters(List<ResourceType> types);

  virtual bool HasFree() const = 0;
  bool HasOpened() const;
  // After every try, also one that has failed. What the box held isn't told before its lid has flown off.
  virtual void ShowPrizes(const Prizes* prizes) = 0;

 private:
  void Offer(PartChestItem& chest, ChestOpenType type);
  void OnClickChestButton(const Ref<PartChestItem>& chest);
  void UpdateAfterBuy(const Prizes* prizes);
  void AskForPayment();

  FIELD(_chestCount, int) = 6;
  FIELD(_chestPrefab, TemplateOf<PartChestItem>);
  REQUIRED_FIELD(_chestContainer, Ref<SceneObject>);
  Terms _terms;
  List<Ref<PartChestItem>> _chests;
  Ref<PartChestItem> _openChest;           // while the server is asked
  OpenChest _clickChestAction;
};
