// The shop's purchases: ask, merge, report, show.
#include "game/awards/award_controler.h"
#include "game/awards/chest_opening.h"
#include "game/config/app_settings.h"
#include "game/config/files/achievements_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/hero/items/item_controller.h"
#include "game/player/energy_update_time.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"
#include "game/player/spent.h"
#include "game/shop/chests/chest_popups.h"
#include "game/shop/resources/shop_popup.h"
#include "game/shop/shelves/shop_popup_page.h"
#include "game/shop/shop_controller.h"
#include "game/shop/shop_merges.h"
#include "game/shop/shop_requests.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/popups/popup_manager.h"

namespace {
using Awards = List<Ptr<AwardItem>>;
using EventController::VirtualCurrencyPayment;

constexpr int usualPack = 10;

MainPack& Main() { return *MainServerData::Own(); }
ShopPack& Shop() { return *ShopServerData::Own(); }

// No answer tells the coins that are left.
void PayCoins(uint64_t price, ReasonType reason) {
  auto had = Main().GetResource(ResourceType::coins);
  Main().SetResource(ResourceType::coins, had - std::min(had, price), CategoryType::buy, reason);
}

// The kept state has heard of this purchase, so its rubies are no reason to ask for it again.
void Settle(bool isAchieved) {
  Main().IsUpdateShopData = false;
  if (isAchieved) IndicatorController::AddSave(IndicatorMainType::achievements);
}

void ReportBuy(ShopMenuType tab, const Text& item, ResourceType currency, uint64_t rubies) {
  EventController::ShopAction.report(ShopStatData::ActionType::buy, nameOf(tab), item, nameOf(currency), rubies);
}

ChestOpening OpeningOf(ChestType type, int64_t rubiesLeft) {
  if (type == ChestType::premium || type == ChestType::daily) return ChestOpening::Of(ChestOpenType::free);
  if (type == ChestType::advert) return ChestOpening::Of(ChestOpenType::ads);
  return ChestOpening::Bought(ResourceType::ruby, Spent(ResourceType::ruby, rubiesLeft));
}

ReasonType ReasonOf(ChestType type) {
  if (type == ChestType::premium) return ReasonType::premium_chest;
  return type == ChestType::daily ? ReasonType::daily_chest : ReasonType::shop_chest;
}

int ChestsInPack(ChestType type) {
  auto chest = AppSettings::Global()->GetChestByType(type);
  return chest && chest->HasPack() ? chest->pack : usualPack;
}

void ReportChestPayment(ChestType type, int count, uint64_t price) {
  auto report = [type](int amount, ResourceType currency, uint64_t paid) {
    VirtualCurrencyPayment.report("Chest", nameOf(type), amount, currency, paid);
  };
  switch (type) {
    case ChestType::premium: return report(1, ResourceType::premium, 1);
    case ChestType::advert: return report(1, ResourceType::ads, 1);
    case ChestType::daily: return report(1, ResourceType::daily, 1);
    default: return report(count, ResourceType::ruby, price);
  }
}

// What an answer has added, for tokens whose offer isn't known any more.
std::pair<AwardType, uint64_t> TokensAdded(const BuyTokenPack& answer) {
  if (answer.gadget_tokens_gold_add) return {AwardType::gadget_tokens_gold, answer.gadget_tokens_gold_add};
  if (answer.equipment_tokens_add) return {AwardType::equipment_tokens, answer.equipment_tokens_add};
  if (answer.equipment_tokens_gold_add) return {AwardType::equipment_tokens_gold, answer.equipment_tokens_gold_add};
  return {AwardType::gadget_tokens, answer.gadget_tokens_add};
}
}  // namespace

Task<> ShopController::OnClickBuyChest(ChestType type, bool isPack, bool fromShop) {
  auto answer = co_await BuyChestSendServerData::Request(
      make<BuyChestPost>(BuyChestPost{.keyword = nameOf(type), .pack = isPack}));
  if (!answer) co_return;
  auto opening = OpeningOf(type, answer->ruby);
  int count = isPack ? ChestsInPack(type) : 1;
  ReportChestPayment(type, count, opening.price);
  SetFromBuyChest(Main(), *answer, type);
  Shop().SetFromBuyChest(*answer, type);
  Settle(AppSettings::AchievementSave()->ProgressByChest(type));
  for (const auto& award : answer->items)
    if (award->AwardType == AwardType::gadget || award->AwardType == AwardType::equipment ||
        award->AwardType == AwardType::gloves)
      award->RubyPrice = -static_cast<int64_t>(opening.price) / count;
  opening.Report(nameOf(type), "shop", answer->items);
  if (fromShop) ReportBuy(ShopMenuType::chests, nameOf(type), opening.currency, opening.price);
  co_await TakeAwards(answer->items, opening.category, ReasonOf(type), ItemController::AddAwardsTask(answer->items));
  if (_page) _page->UpdateBuyChest();
}

Task<> ShopController::OnClickBuyBooster(BoosterType type, uint64_t price, Done complete) {
  Text keyword = nameOf(type);
  auto answer = co_await BuyBoosterSendServerData::Request(make<BuyBoosterPost>(BuyBoosterPost{.keyword = keyword}));
  if (!answer) co_return;
  auto config = AppSettings::Global()->GetBoostersConfigByType(type);
  auto currency = config ? config->BuyType() : ResourceType::none;
  SetFromBuyBooster(Main(), *answer, type);
  if (currency == ResourceType::coins) PayCoins(price, ReasonType::booster);
  Shop().SetFromBuyBooster(*answer, keyword);
  VirtualCurrencyPayment.report("Boosters", keyword, 1, currency, price);
  ReportBuy(ShopMenuType::resoureces, keyword, currency, currency == ResourceType::ruby ? price : 0);
  Settle(AppSettings::AchievementSave()->ProgressByBooster(keyword));
  co_await ShowBooster(type, 1);
  if (!_page) co_return;
  _page->UpdateBuyBooster();
  if (complete) complete();
}

Task<> ShopController::OnClickBuyCoins(Text key, bool fromShop) {
  auto answer = co_await BuyCoinsSendServerData::Request(make<BuyCoinsPost>(BuyCoinsPost{.key = key}));
  if (!answer) co_return;
  auto price = Spent(ResourceType::ruby, static_cast<int64_t>(answer->ruby));
  VirtualCurrencyPayment.report("Coins", key, 1, ResourceType::ruby, price);
  if (fromShop) ReportBuy(ShopMenuType::resoureces, "coins_" + key, ResourceType::ruby, price);
  SetFromBuyCoins(Main(), *answer);
  Shop().SetFromBuyCoins(*answer);
  Settle(AppSettings::AchievementSave()->ProgressByCoins(key));
  co_await ShowResource(AwardType::coins, answer->coins_add);
}

Task<> ShopController::OnClickBuyTokens(Text key, ResourceType buyType, bool fromShop) {
  auto offer = Shop().GetShopTokenByKey(key);
  auto answer = co_await BuyTokenSendServerData::Request(make<BuyTokenPost>(BuyTokenPost{.key = key}));
  if (!answer) co_return;
  auto price = buyType == ResourceType::ruby ? Spent(ResourceType::ruby, answer->ruby) : 0;
  if (buyType == ResourceType::ads) VirtualCurrencyPayment.report("", key, 1, buyType, 1);
  if (buyType == ResourceType::ruby) VirtualCurrencyPayment.report("", key, 1, buyType, price);
  SetFromBuyToken(Main(), *answer);
  auto [tokens, amount] = offer ? std::pair(offer->AwardType(), offer->amount) : TokensAdded(*answer);
  if (offer && buyType == ResourceType::coins) PayCoins(offer->Price(), enumOf<ReasonType>(offer->type_));
  Shop().SetFromBuyToken(*answer, key);
  Settle(AppSettings::AchievementSave()->ProgressByTokens(key));
  if (fromShop) ReportBuy(ShopMenuType::resoureces, nameOf(tokens), buyType, price);
  co_await ShowResource(tokens, amount);
  if (_page) _page->UpdateBuyTokens();
  if (_popup) _popup->UpdateBuyTokens();
}

Task<> ShopController::OnClickBuyJewelryTokens(Text key) {
  auto answer =
      co_await BuyJewelryTokenSendServerData::Request(make<BuyJewelryTokenPost>(BuyJewelryTokenPost{.key = key}));
  if (!answer) co_return;
  SetFromBuyJewelryToken(Main(), *answer);
  Shop().SetFromBuyJewelryToken(*answer);
  Awards tokens{make<AwardItem>(AwardType::jewelry_tokens, answer->jewelry_tokens_add)};
  co_await TakeAwards(tokens, CategoryType::buy, ReasonType::jewelry_tokens);
}

Task<> ShopController::OnClickBuyEnergy(ResourceType currency) {
  auto answer =
      co_await BuyEnergySendServerData::Request(make<BuyEnergyPost>(BuyEnergyPost{.currency = nameOf(currency)}));
  if (!answer) co_return;
  SetFromBuyEnergy(Main(), *answer);
  Shop().SetFromBuyEnergy(*answer);
  const auto& global = *AppSettings::Global();
  VirtualCurrencyPayment.report("", "energy", global.energy_buy_value(), currency, global.energy_ruby_price());
  EnergyUpdateTime::Instance().Init(MainServerData::Own());
}

Task<> ShopController::OnClickBuyTickets(ResourceType currency, Done complete, bool isShop) {
  auto answer =
      co_await BuyTicketsSendServerData::Request(make<BuyTicketsPost>(BuyTicketsPost{.currency = nameOf(currency)}));
  if (!answer) co_return CallIfSet(complete);
  bool isFree = currency == ResourceType::free;
  auto price = currency == ResourceType::ruby ? Spent(ResourceType::ruby, answer->ruby) : 0;
  if (isFree || currency == ResourceType::ruby)
    VirtualCurrencyPayment.report("tickets", "", answer->tickets_add, currency, price);
  auto reason = isFree ? BattleCurrencyReason::free : BattleCurrencyReason::buy;
  ReportBattleCurrency(ResourceType::tickets, answer->tickets_add, reason, isShop ? "shop_popup" : "arena", price);
  SetFromBuyTickets(Main(), *answer);
  co_await ShowResource(AwardType::tickets, answer->tickets_add);
  if (complete) complete();
}

Task<> ShopController::OnClickClaimStar() {
  auto claimed = Shop().rb_stars;
  auto answer = co_await ShopClaimStarServerData::Request();
  if (!answer) co_return;
  Shop().SetFromClaimStars(*answer);
  if (answer->info) *Main().ach_info = *answer->info;
  co_await ShowResource(AwardType::star, claimed);
  if (_page) _page->UpdateClaimStars();
}

Task<> ShopController::OnClickChestJewelry(Text type, Done complete, bool fromBattle) {
  auto answer =
      co_await JewelryBoxOpenServerData::Request(make<JewelryBoxOpenPost>(JewelryBoxOpenPost{.method = type}));
  auto box = PopupManager::Get<JewelryChestPopup>();
  if (box && (!answer || answer->prize_ret.empty())) box->AllowClosing();
  if (!answer) co_return;
  auto openType = enumOf(type, ChestOpenType::opened);
  {
    ScreenLock lock;
    Shop().SetFromOpenJewelryChest(*answer);
    SetFromEventOpenJewelryChest(Main(), *answer, openType);
  }
  if (answer->prize_ret.empty()) co_return CallIfSet(complete);

  const auto& global = *AppSettings::Global();
  auto opening = ChestOpening::Of(openType, global.jewelry_box_ruby_price, global.jewelry_box_pack_count);
  opening.Report("jewelry", fromBattle ? "jewelry_chest" : "shop", answer->prize_ret);
  co_await TakeAwards(answer->prize_ret, opening.category, ReasonType::jewelry_chest);
  if (complete) complete();
}
