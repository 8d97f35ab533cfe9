// The base of the popups in which the player opens chests after a won battle: PartsChestPopup for the workshop, and
// TowerChestPopup for the tower. The screen calls these chests boxes. Some of them are free. Then the player can
// open one more if he watches a video, and the others for rubies.
//
// The owner of the popup sends the request when the player opens a chest, and then passes the prizes to the popup:
//
//   popup->SetClick([](ChestOpenType type, BoxesPopup::ShowResult show) { run(OpenBox(type, show)); });
#pragma once
#include "engine/template/template.h"
#include "game/awards/part_chest_item.h"
#include "game/core/item_data.h"
#include "game/ui/popups/popup.h"

class BoxesPopup : public Popup {
 public:
  using Prizes = List<Ptr<AwardItem>>;
  using ShowResult = std::function<void(const Prizes* prizes)>;  // `prizes` is null if the request has failed
  using OpenChest = std::function<void(ChestOpenType type, ShowResult show)>;

  COMPONENT(BoxesPopup, Popup);

  void SetClick(OpenChest action) { _clickChestAction = std::move(action); }

 protected:
  // How the player can pay for a chest when he has opened all free ones.
  struct PaymentOptions {
    AdsManager::PlacementType placement{};
    bool hasAds = false;                                         // the player may watch another video today
    int rubyPrice = 0;
  };

  // Creates the chests that the player can open. Call this once, when the popup opens.
  void CreateChests(const PaymentOptions& payment);
  // Shows the counters of these resources at the top of the screen.
  void ShowCounters(List<ResourceType> types);

  // Returns true if the player may open another chest for free.
  virtual bool HasFreeOpening() const = 0;
  // Returns true if the player has opened a chest since the popup was created.
  bool HasOpened() const;
  // Shows the prizes from a chest. Called after each attempt to open a chest, when the animation of the lid has
  // ended. `prizes` is null if the request has failed.
  virtual void ShowPrizes(const Prizes* prizes) = 0;

 private:
  void Offer(PartChestItem& chest, ChestOpenType type);
  void OnClickChestButton(const Ref<PartChestItem>& chest);
  void UpdateAfterBuy(const Prizes* prizes);
  void ShowOpened(PartChestItem& chest, const Prizes& prizes);
  void OfferRestForPayment();

  FIELD(_chestCount, int) = 6;
  FIELD(_chestPrefab, TemplateOf<PartChestItem>);
  REQUIRED_FIELD(_chestContainer, Ref<SceneObject>);
  PaymentOptions _payment;
  List<Ref<PartChestItem>> _chests;
  Ref<PartChestItem> _openChest;                                 // the chest that the current request opens
  OpenChest _clickChestAction;
};
