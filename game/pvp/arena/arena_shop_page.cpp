/*
 * Fills the booster card and the season countdown, and hands the goods to ShowGoods(). A click on
 * the card's buy button runs the stored action, which receives a callback that updates the booster
 * count after the purchase.
 */
#include "game/pvp/arena/arena_shop_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/player/main_pack.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/shop/shelves/shop_slot.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ArenaShopBoosterRating);
DESCRIBE_COMPONENT(ArenaShopPage);

void ArenaShopBoosterRating::Init(const Ptr<MainPack>& main) {
  // Must come before SetCountBooster(), which reads the count from `_main`.
  _main = main;
  SetCountBooster();

  const auto& settings = *AppSettings::Global();
  setText(_addRatingText, "+" + std::to_string(settings.arena_rating_booster_value));
  _countBuyResourcePad->Init(ResourceType::none, settings.arena_rating_booster_buy_cnt);
  _priceResourcePad->Init(ResourceType::ruby, settings.arena_rating_booster_buy_price);
  // The lambda reads the action at the time of the click, so SetClickBuy() can set or replace it
  // after Init().
  ResourceButton::Create(_buyButton, _priceResourcePad, [this] { CallIfSet(_clickBuyBoosterAction); });
}

// Reads the count afresh from `_main`, so a purchase must have changed that pack before this runs.
void ArenaShopBoosterRating::SetCountBooster() {
  setText(_countBoosterText, std::to_string(_main->GetResource(ResourceType::rating_booster)));
}

void ArenaShopPage::Init(const Ptr<ArenaPack>& data, const Ptr<MainPack>& main) {
  _seasonTimer->Init(data->GetSeasonExpTime());
  _boosterRating->Init(main);
  ShowGoods(data->shop_data);
}

void ArenaShopPage::InitSlot(IDuelShopSlot& slot, const Ptr<ShopDatum>& goods, const ShopAction::Goods& buy) {
  slot.InitBuyValorMarks(goods, buy);
}

void ArenaShopPage::SetClickBuyRatinBooster(std::function<void(bool, ShopAction::Done)> action) {
  // The purchase may finish after the card is gone, so the callback is tied to the card's
  // lifetime.
  auto showNewCount = WhileAlive(_boosterRating.get(), &ArenaShopBoosterRating::SetCountBooster);
  _boosterRating->SetClickBuy([action, showNewCount] { CallIfSet(action, /*inBattle=*/false, showNewCount); });
}
