// What the shops of the arena and the duels share: cards of goods, so many of each in a season.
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
  void SetClickBuyShop(ShopAction::Goods action) { _clickBuyResource = std::move(action); }

 protected:
  virtual Template PrefabOf(AwardType type) const;         // none for goods that this shop doesn't show
  virtual void InitSlot(IDuelShopSlot& slot, const Ptr<ShopDatum>& goods, const ShopAction::Goods& buy) = 0;

  REQUIRED_FIELD(_seasonTimer, Ref<TimerItem>);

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
