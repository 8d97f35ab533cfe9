// More pages for the window of a hunt (HuntPopup): a shop with one chest, which costs the resource `hunt_trophy`,
// and pages for quests and trophies. The present hunts don't have these pages. To show a page, add its template
// from "Prefabs/Events/Hunt" to the template of HuntPopup.
#pragma once
#include "game/shop/chests/chest_banners.h"
#include "game/ui/popups/popup_page.h"

class QuestPopup;

// One of the shop's special chests, and the gloves that it can contain.
class HuntChestBanner : public ChestBanner {
 public:
  COMPONENT(HuntChestBanner, ChestBanner);
  void Init(const Ptr<ShopSpecialChest>& entry);

 private:
  ResourceType Currency(const ShopChest&) const override { return ResourceType::hunt_trophy; }
  bool SellsPacks(const ShopChest&) const override { return false; }

  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
};

// The page with HuntChestBanner.
class HuntShopPage : public PopupPage {
 public:
  COMPONENT(HuntShopPage, PopupPage);

  void Init(const Ptr<ShopSpecialChest>& entry) { _chestBanner->Init(entry); }
  // The action buys a chest. Its second parameter is for a callback after the purchase. The page needs
  // none and passes null.
  void SetClickBuyChest(std::function<void(ChestType, std::function<void()> done)> action);
  void SetClickChestInfo(ShopAction::ChestInfo action) { _chestBanner->SetClickChestInfo(std::move(action)); }

 private:
  REQUIRED_FIELD(_chestBanner, Ref<HuntChestBanner>);
};

// The quests of a hunt. At present, it shows none.
class HuntQuestPage : public PopupPage {
 public:
  COMPONENT(HuntQuestPage, PopupPage);

  void Init();

 private:
  REQUIRED_FIELD(_popup, Ref<QuestPopup>);
};

// An empty page.
class HuntTrophyPage : public PopupPage {
 public:
  COMPONENT(HuntTrophyPage, PopupPage);
};
