#include "game/pvp/arena/arena_shop_page.h"

#include "engine/ui/parts.h"
#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/player/main_pack.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/shop/chests/shop_chest_slot.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ArenaShopBoosterRating);
DESCRIBE_COMPONENT(ArenaShopPage);

void ArenaShopBoosterRating::Init(const Ptr<MainPack>& main) {
  const auto& global = *AppSettings::Global();
  _main = main;
  SetCountBooster();
  setText(_addRatingText, "+" + std::to_string(global.arena_rating_booster_value));
  _countBuyResourcePad->Init(ResourceType::none, global.arena_rating_booster_buy_cnt);
  _priceResourcePad->Init(ResourceType::ruby, global.arena_rating_booster_buy_price);
  ResourceButton::Create(_buyButton, _priceResourcePad, [this] { ShopAction::Call(_clickBuyBoosterAction); });
}

void ArenaShopBoosterRating::SetCountBooster() {
  setText(_countBoosterText, std::to_string(_main->GetResource(ResourceType::rating_booster)));
}

void ArenaShopPage::Init(const Ptr<ArenaPack>& data, const Ptr<MainPack>& main) {
  _seasonTimer->Init(data->GetSeasonExpTime());
  _boosterRating->Init(main);
  InitGoods(*data);
}

void ArenaShopPage::InitGoods(const ArenaPack& data) {
  _slotContainer->RemoveAll();
  for (const auto& goods : data.shop_data) AddGoods(goods);
}

// None for goods that the arena doesn't show.
Template ArenaShopPage::PrefabOf(AwardType type) const {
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

void ArenaShopPage::AddGoods(const Ptr<ShopDatum>& goods) {
  auto prefab = PrefabOf(goods->AwardType());
  if (!prefab) return;
  auto slot = _slotContainer->Create<IDuelShopSlot>(prefab);
  slot->object().name = goods->keyword;
  slot->InitBuyValorMarks(
      goods, [this](AwardType type, const ShopAction::Done& complete) { ShopAction::Call(_clickBuyResource, type, complete); });
  if (auto chest = slot->get<ShopChestSlot>()) chest->SetClickChestInfo(AwardControler::ShowInfoChest);
}

void ArenaShopPage::SetClickBuyRatinBooster(std::function<void(bool, ShopAction::Done)> action) {
  _boosterRating->SetClickBuy([action, offer = _boosterRating] {
    ShopAction::Call(action, false, [offer] {
      if (!offer) return;
      offer->SetCountBooster();
      ResourceBar::Set(ResourceType::ruby);
    });
  });
}

void ArenaShopPage::SetResourceBar() { PopupManager::ShowResources({ResourceType::valor_marks, ResourceType::ruby}); }
