// Two more pages for the window of a hunt (HuntPopup): a shop and the quests. The present hunts don't have them. To
// show a page, add its template from "Prefabs/Events/Hunt" to the template of HuntPopup.
#pragma once
#include "game/shop/shop_actions.h"
#include "game/ui/popups/popup_page.h"

class HuntChestBanner;
class QuestPopup;
struct ShopSpecialChest;

// Sells one of the shop's special chests for the resource `hunt_trophy`.
class HuntShopPage : public PopupPage {
 public:
  COMPONENT(HuntShopPage, PopupPage);

  void Init(const Ptr<ShopSpecialChest>& entry);
  void SetClickBuyChest(std::function<void(ChestType type)> action);
  void SetClickChestInfo(ShopAction::ChestInfo action);  // shows what the chest can contain

 private:
  REQUIRED_FIELD(_chestBanner, Ref<HuntChestBanner>);
};

// The page for the quests of a hunt. There are no such quests at present, so the page is empty.
class HuntQuestPage : public PopupPage {
 public:
  COMPONENT(HuntQuestPage, PopupPage);

  void Init();

 private:
  REQUIRED_FIELD(_popup, Ref<QuestPopup>);
};
