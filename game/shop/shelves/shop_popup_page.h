// The shop's page of the main menu.
#pragma once
#include "game/shop/shop_actions.h"
#include "game/ui/popups/popup_page.h"

struct MainPack;
struct ShopPack;

// LATER: its shelves.
class ShopPopupPage : public PopupPage {
 public:
  COMPONENT(ShopPopupPage, PopupPage);

  void Open() {}
  void Init(const Ptr<ShopPack>&, const Ptr<MainPack>&) {}
  void SelectMenu(ShopMenuType /*menu*/) {}
  void OnOpen() override { SetResourceBar(); }
  void OnClose() override {}
  Ptr<ShopPack> Pack() const { return {}; }
  void SetClickBuyCoins(ShopAction::Key) {}
  void SetClickBuyChest(ShopAction::Chest) {}
  void SetClickBuyBooster(ShopAction::Booster) {}
  void SetClickClaimStar(ShopAction::Done) {}
  void SetClickBuyToken(ShopAction::Token) {}
  void SetClickChestJewelryOpen(ShopAction::Box) {}
  void SetClickBuyJewelryToken(ShopAction::Bundle) {}
  void SetClickCollectionInfo(ShopAction::Done) {}
  void UpdateBuyChest() {}
  void UpdateBuyBooster() {}
  void UpdateBuyCoins() {}
  void UpdateBuyTokens() {}
  void UpdateClaimStars() {}
};
