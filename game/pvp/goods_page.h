// The base class of the shop pages in the arena and in the duels. It shows a card for each kind of goods. The
// player can buy only a limited number of each kind in a season.
//
// A derived page calls ShowGoods, and overrides InitSlot to show the price in its own currency. It also overrides
// PrefabOf if it sells goods that the other shop doesn't have.
#pragma once
#include "engine/template/template.h"
#include "game/shop/shop_actions.h"
#include "game/ui/popups/popup_page.h"

class IDuelShopSlot;
class SlotContainer;
class TimerItem;
struct ShopDatum;

class GoodsPage : public PopupPage {
 public:
  COMPONENT(GoodsPage, PopupPage);

  void ShowGoods(const List<Ptr<ShopDatum>>& goods);
  // Sets the action that buys a product. It gets the product's type, and a callback that it must call after the
  // purchase.
  void SetClickBuyShop(ShopAction::Goods action) { _clickBuyResource = std::move(action); }

 protected:
  // Returns the template of the card for these goods, or an empty one if this shop doesn't show them.
  virtual Template PrefabOf(AwardType type) const;
  // Fills the card `slot`. The button of the card must call `buy`.
  virtual void InitSlot(IDuelShopSlot& slot, const Ptr<ShopDatum>& goods, const ShopAction::Goods& buy) = 0;

  REQUIRED_FIELD(_seasonTimer, Ref<TimerItem>);  // the derived page starts this countdown

 private:
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);
  FIELD(_shopTicketSlotPrefab, Template);
  FIELD(_shopCoinSlotPrefab, Template);
  FIELD(_shopBoosterSlotPrefab, Template);
  FIELD(_shopTokenSlotPrefab, Template);
  FIELD(_shopChestSlotPrefab, Template);
  FIELD(_shopRubySlotPrefab, Template);
  ShopAction::Goods _clickBuyResource;
};
