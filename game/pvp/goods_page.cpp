#include "game/pvp/goods_page.h"

#include "game/awards/award_controler.h"
#include "game/core/call.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/shop/chests/shop_chest_slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(GoodsPage);

// Creates a card for each product that this shop shows.
void GoodsPage::ShowGoods(const List<Ptr<ShopDatum>>& goods) {
  _slotContainer->RemoveAll();

  // SetClickBuyShop() may be called after this function, so `buy` reads the action only when the player buys.
  auto buy = [this](AwardType type, const ShopAction::Done& complete) { CallIfSet(_clickBuyResource, type, complete); };

  for (const auto& item : goods) {
    auto prefab = PrefabOf(item->AwardType());
    if (!prefab) continue;

    auto slot = _slotContainer->Create<IDuelShopSlot>(prefab);
    slot->object().name = item->keyword;
    slot->ShopData = item;  // the card's red dot reads this later
    InitSlot(*slot, item, buy);

    auto chestSlot = slot->get<ShopChestSlot>();
    if (chestSlot) chestSlot->SetClickChestInfo(AwardControler::ShowInfoChest);
  }
}

Template GoodsPage::PrefabOf(AwardType type) const {
  switch (type) {
    case AwardType::chest: return _shopChestSlotPrefab;
    case AwardType::coins: return _shopCoinSlotPrefab;
    case AwardType::ruby: return _shopRubySlotPrefab;
    case AwardType::gadget_tokens:
    case AwardType::equipment_tokens:
    case AwardType::gadget_tokens_gold:
    case AwardType::equipment_tokens_gold: return _shopTokenSlotPrefab;
    case AwardType::tickets: return _shopTicketSlotPrefab;
    case AwardType::booster_random: return _shopBoosterSlotPrefab;
    default: return {};
  }
}
