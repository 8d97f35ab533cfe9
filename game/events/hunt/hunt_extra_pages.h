// Pages that a hunt's window may hold beside those of its tabs: a chest for ring bells, its own quests, its trophies.
#pragma once
#include "game/shop/chests/chest_banners.h"
#include "game/ui/popups/popup_page.h"

class QuestPopup;

// A special chest of the shop, with its gloves, for ring bells.
class HuntChestBanner : public ChestBanner {
 public:
  COMPONENT(HuntChestBanner, ChestBanner);
  void Init(const Ptr<ShopSpecialChest>& entry);

 private:
  ResourceType Currency(const ShopChest&) const override { return ResourceType::hunt_trophy; }
  bool SellsPacks(const ShopChest&) const override { return false; }

  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
};

class HuntShopPage : public PopupPage {
 public:
  COMPONENT(HuntShopPage, PopupPage);

  void Init(const Ptr<ShopSpecialChest>& entry) { _chestBanner->Init(entry); }
  // The action runs its second argument once the chest is paid for.
  void SetClickBuyChest(std::function<void(ChestType, std::function<void()>)> action);
  void SetClickChestInfo(ShopAction::ChestInfo action) { _chestBanner->SetClickChestInfo(std::move(action)); }

 private:
  REQUIRED_FIELD(_chestBanner, Ref<HuntChestBanner>);
};

class HuntQuestPage : public PopupPage {
 public:
  COMPONENT(HuntQuestPage, PopupPage);

  void Init();

 private:
  REQUIRED_FIELD(_popup, Ref<QuestPopup>);
};

class HuntTrophyPage : public PopupPage {
 public:
  COMPONENT(HuntTrophyPage, PopupPage);
};
