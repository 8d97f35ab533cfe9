// The purchases of ShopController. Each one sends the request, merges the answer into the player's state and into
// the shop's data, reports to analytics, and shows the player what he has bought.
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
#include "game/ui/popups/popup_manager.h"

namespace {
using Awards = List<Ptr<AwardItem>>;
using EventController::VirtualCurrencyPayment;

constexpr int defaultPackSize = 10;

MainPack& Main() { return *MainServerData::Own(); }
ShopPack& Shop() { return *ShopServerData::Own(); }

// The server's answers contain the rubies that the player has left, but not the coins. So the client subtracts a
// price in coins itself.
void PayCoins(uint64_t price, ReasonType reason) {
  uint64_t coins = Main().GetResource(ResourceType::coins);
  uint64_t coinsLeft = coins - std::min(coins, price);
  Main().SetResource(ResourceType::coins, coinsLeft, CategoryType::buy, reason);
}

// Prevents the shop from loading its data again, which usually happens when the player has spent rubies. Call this
// when the shop has taken the new data from the answer to a purchase.
void MarkShopAsUpToDate() { Main().IsUpdateShopData = false; }

// Shows a red dot at the achievements, because a purchase has completed one of them.
void ShowAchievementDot() { IndicatorController::AddSave(IndicatorMainType::achievements); }

// Reports to analytics that something was sold on the shop's page.
void ReportSaleOnPage(ShopMenuType tab, const Text& item, ResourceType currency, uint64_t rubies) {
  EventController::ShopAction.report(ShopStatData::ActionType::buy, nameOf(tab), item, nameOf(currency), rubies);
}

// Describes the purchase for analytics. `rubiesLeft` is the new amount in the server's answer.
ChestOpening PurchaseOf(ChestType type, int64_t rubiesLeft) {
  if (type == ChestType::premium || type == ChestType::daily) return ChestOpening::Of(ChestOpenType::free);
  if (type == ChestType::advert) return ChestOpening::Of(ChestOpenType::ads);
  return ChestOpening::Bought(ResourceType::ruby, Spent(ResourceType::ruby, rubiesLeft));
}

ReasonType ReasonOf(ChestType type) {
  switch (type) {
    case ChestType::premium: return ReasonType::premium_chest;
    case ChestType::daily: return ReasonType::daily_chest;
    default: return ReasonType::shop_chest;
  }
}

int ChestsInPack(ChestType type) {
  auto chest = AppSettings::Global()->GetChestByType(type);
  bool hasPack = chest && chest->HasPack();
  return hasPack ? chest->pack : defaultPackSize;
}

// Stores in each item what its chest has cost. TakeAwards() reports this price to analytics, which expects a
// negative number.
void SetItemPrices(const Awards& awards, uint64_t price, int chestCount) {
  int64_t priceOfChest = -static_cast<int64_t>(price) / chestCount;
  for (const auto& award : awards) {
    auto type = award->AwardType;
    bool isItem = type == AwardType::gadget || type == AwardType::equipment || type == AwardType::gloves;
    if (isItem) award->RubyPrice = priceOfChest;
  }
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

// Reports to analytics what the player has found in the chests. If he has bought them on the shop's page, also
// reports this sale.
void ReportOpenedChests(ChestType type, const ChestOpening& purchase, const Awards& contents, bool fromShop) {
  constexpr const char* screen = "shop";  // for analytics, the name of all screens that sell these chests
  purchase.Report(nameOf(type), screen, contents);
  if (fromShop) ReportSaleOnPage(ShopMenuType::chests, nameOf(type), purchase.currency, purchase.price);
}

// Updates the player, the shop and the achievements after the purchase of a chest.
void UpdateAfterChest(const BuyChestPack& answer, ChestType type) {
  SetFromBuyChest(Main(), answer, type);
  Shop().SetFromBuyChest(answer, type);
  MarkShopAsUpToDate();

  bool hasCompletedAchievement = AppSettings::AchievementSave()->ProgressByChest(type);
  if (hasCompletedAchievement) ShowAchievementDot();
}

// Updates the player, the shop and the achievements after the purchase of tokens. `offer` may be null.
void UpdateAfterTokens(const BuyTokenPack& answer, const Text& key, const Ptr<ShopTokensOffer>& offer,
                       ResourceType currency) {
  SetFromBuyToken(Main(), answer);

  // The answer contains the rubies that are left, but not the coins.
  bool wasPaidInCoins = offer && currency == ResourceType::coins;
  if (wasPaidInCoins) PayCoins(offer->Price(), enumOf<ReasonType>(offer->type_));

  Shop().SetFromBuyToken(answer, key);
  MarkShopAsUpToDate();

  bool hasCompletedAchievement = AppSettings::AchievementSave()->ProgressByTokens(key);
  if (hasCompletedAchievement) ShowAchievementDot();
}

// Reports to analytics what the player has paid for tokens. Payments in coins aren't reported.
void ReportTokenPayment(const Text& key, ResourceType currency, uint64_t rubies) {
  constexpr uint64_t videos = 1;
  if (currency == ResourceType::ads) VirtualCurrencyPayment.report("", key, 1, currency, videos);
  if (currency == ResourceType::ruby) VirtualCurrencyPayment.report("", key, 1, currency, rubies);
}

ResourceType CurrencyOf(BoosterType type) {
  auto config = AppSettings::Global()->GetBoostersConfigByType(type);
  return config ? config->BuyType() : ResourceType::none;
}

// Reports to analytics that the player has bought a booster on the shop's page.
void ReportBooster(const Text& keyword, ResourceType currency, uint64_t price) {
  VirtualCurrencyPayment.report("Boosters", keyword, 1, currency, price);
  uint64_t rubies = currency == ResourceType::ruby ? price : 0;
  ReportSaleOnPage(ShopMenuType::resoureces, keyword, currency, rubies);
}

// Reports the purchase of arena tickets to analytics: what the player has paid, and where he got the tickets.
void ReportTickets(ResourceType currency, uint64_t count, uint64_t rubies, bool isShop) {
  bool isFree = currency == ResourceType::free;
  bool isForRubies = currency == ResourceType::ruby;
  if (isFree || isForRubies) VirtualCurrencyPayment.report("tickets", "", count, currency, rubies);

  auto reason = isFree ? BattleCurrencyReason::free : BattleCurrencyReason::buy;
  ReportBattleCurrency(ResourceType::tickets, count, reason, isShop ? "shop_popup" : "arena", rubies);
}

// Lets the player close the popup with the jewelry box. After a battle, this popup is locked until he has opened
// his free box. Without this function, a failed request would lock him in.
void AllowClosingJewelryPopup() {
  auto popup = PopupManager::Get<JewelryChestPopup>();
  if (popup) popup->AllowClosing();
}

// Loads the pictures of the items among these awards. In spite of its name, AddAwardsTask() doesn't add the awards.
Task<> LoadItems(const Awards& awards) { return ItemController::AddAwardsTask(awards); }

// Reports the prizes of jewelry boxes to analytics, and shows them.
Task<> ShowJewelry(Awards prizes, ChestOpenType openType, bool fromBattle) {
  const auto& global = *AppSettings::Global();
  auto opening = ChestOpening::Of(openType, global.jewelry_box_ruby_price, global.jewelry_box_pack_count);
  opening.Report("jewelry", fromBattle ? "jewelry_chest" : "shop", prizes);
  co_await TakeAwards(prizes, opening.category, ReasonType::jewelry_chest);
}

// Restarts the timer for the next point of energy.
void RestartEnergyTimer() { EnergyUpdateTime::Instance().Init(MainServerData::Own()); }

// Returns which tokens the player has bought, and how many. `offer` is null if the shop's data doesn't list the
// offer. Then only the answer tells what the player gets.
std::pair<AwardType, uint64_t> TokensBought(const Ptr<ShopTokensOffer>& offer, const BuyTokenPack& answer) {
  if (offer) return {offer->AwardType(), offer->amount};
  if (answer.gadget_tokens_gold_add) return {AwardType::gadget_tokens_gold, answer.gadget_tokens_gold_add};
  if (answer.equipment_tokens_add) return {AwardType::equipment_tokens, answer.equipment_tokens_add};
  if (answer.equipment_tokens_gold_add) return {AwardType::equipment_tokens_gold, answer.equipment_tokens_gold_add};
  return {AwardType::gadget_tokens, answer.gadget_tokens_add};
}
}  // namespace

// Buys one chest or a pack of them, and shows the contents.
Task<> ShopController::OnClickBuyChest(ChestType type, bool isPack, bool fromShop) {
  auto form = make<BuyChestPost>(BuyChestPost{.keyword = nameOf(type), .pack = isPack});
  auto answer = co_await BuyChestSendServerData::Request(form);
  if (!answer) co_return;

  // PurchaseOf() compares the answer with the player's state. So call it before UpdateAfterChest() changes this
  // state.
  auto purchase = PurchaseOf(type, answer->ruby);
  int count = isPack ? ChestsInPack(type) : 1;
  ReportChestPayment(type, count, purchase.price);
  UpdateAfterChest(*answer, type);
  ReportOpenedChests(type, purchase, answer->items, fromShop);

  SetItemPrices(answer->items, purchase.price, count);
  auto loadItems = LoadItems(answer->items);  // the awards are shown when this has ended
  co_await TakeAwards(answer->items, purchase.category, ReasonOf(type), std::move(loadItems));
  if (_page) _page->UpdateBuyChest();
}

// Buys a booster. `complete` updates the booster's card, which is on the shop's page.
Task<> ShopController::OnClickBuyBooster(BoosterType type, uint64_t price, Done complete) {
  Text keyword = nameOf(type);
  auto answer = co_await BuyBoosterSendServerData::Request(make<BuyBoosterPost>(BuyBoosterPost{.keyword = keyword}));
  if (!answer) co_return;

  auto currency = CurrencyOf(type);
  SetFromBuyBooster(Main(), *answer, type);                                   // the answer contains the rubies left
  if (currency == ResourceType::coins) PayCoins(price, ReasonType::booster);  // but not the coins
  Shop().SetFromBuyBooster(*answer, keyword);

  ReportBooster(keyword, currency, price);
  MarkShopAsUpToDate();

  bool hasCompletedAchievement = AppSettings::AchievementSave()->ProgressByBooster(keyword);
  if (hasCompletedAchievement) ShowAchievementDot();

  co_await ShowBooster(type, /*count=*/1);
  if (!_page) co_return;
  _page->UpdateBuyBooster();
  if (complete) complete();
}

// Buys coins for rubies. `key` selects one of the shop's offers.
Task<> ShopController::OnClickBuyCoins(Text key, bool fromShop) {
  auto answer = co_await BuyCoinsSendServerData::Request(make<BuyCoinsPost>(BuyCoinsPost{.key = key}));
  if (!answer) co_return;

  // Spent() compares the answer with the player's state. So call it before SetFromBuyCoins() changes this state.
  uint64_t price = Spent(ResourceType::ruby, static_cast<int64_t>(answer->ruby));
  VirtualCurrencyPayment.report("Coins", key, /*count=*/1, ResourceType::ruby, price);
  if (fromShop) ReportSaleOnPage(ShopMenuType::resoureces, "coins_" + key, ResourceType::ruby, price);

  SetFromBuyCoins(Main(), *answer);
  Shop().SetFromBuyCoins(*answer);
  MarkShopAsUpToDate();

  bool hasCompletedAchievement = AppSettings::AchievementSave()->ProgressByCoins(key);
  if (hasCompletedAchievement) ShowAchievementDot();

  co_await ShowResource(AwardType::coins, answer->coins_add);
}

// Buys tokens for gadgets or equipment. `buyType` says how the player pays: with rubies, coins or a video.
Task<> ShopController::OnClickBuyTokens(Text key, ResourceType buyType, bool fromShop) {
  // The shop's data may be loaded again while the request runs, so find the offer before.
  auto offer = Shop().GetShopTokenByKey(key);
  auto answer = co_await BuyTokenSendServerData::Request(make<BuyTokenPost>(BuyTokenPost{.key = key}));
  if (!answer) co_return;

  // Spent() compares the answer with the player's state. So call it before UpdateAfterTokens() changes this state.
  uint64_t rubies = buyType == ResourceType::ruby ? Spent(ResourceType::ruby, answer->ruby) : 0;
  ReportTokenPayment(key, buyType, rubies);
  UpdateAfterTokens(*answer, key, offer, buyType);

  auto [tokens, amount] = TokensBought(offer, *answer);
  if (fromShop) ReportSaleOnPage(ShopMenuType::resoureces, nameOf(tokens), buyType, rubies);

  co_await ShowResource(tokens, amount);

  // Tokens are sold on the shop's page and in a popup. Update those that are open.
  if (_page) _page->UpdateBuyTokens();
  if (_popup) _popup->UpdateBuyTokens();
}

Task<> ShopController::OnClickBuyJewelryTokens(Text key) {
  auto form = make<BuyJewelryTokenPost>(BuyJewelryTokenPost{.key = key});
  auto answer = co_await BuyJewelryTokenSendServerData::Request(form);
  if (!answer) co_return;

  // These two functions only subtract the price. TakeAwards() adds the tokens.
  SetFromBuyJewelryToken(Main(), *answer);
  Shop().SetFromBuyJewelryToken(*answer);

  Awards tokens{make<AwardItem>(AwardType::jewelry_tokens, answer->jewelry_tokens_add)};
  co_await TakeAwards(tokens, CategoryType::buy, ReasonType::jewelry_tokens);
}

Task<> ShopController::OnClickBuyEnergy(ResourceType currency) {
  auto form = make<BuyEnergyPost>(BuyEnergyPost{.currency = nameOf(currency)});
  auto answer = co_await BuyEnergySendServerData::Request(form);
  if (!answer) co_return;

  SetFromBuyEnergy(Main(), *answer);
  Shop().SetFromBuyEnergy(*answer);

  const auto& global = *AppSettings::Global();
  VirtualCurrencyPayment.report("", "energy", global.energy_buy_value(), currency, global.energy_ruby_price());
  RestartEnergyTimer();
}

// Buys tickets for the arena.
Task<> ShopController::OnClickBuyTickets(ResourceType currency, Done complete, bool isShop) {
  auto form = make<BuyTicketsPost>(BuyTicketsPost{.currency = nameOf(currency)});
  auto answer = co_await BuyTicketsSendServerData::Request(form);
  if (!answer) co_return CallIfSet(complete);

  // Spent() compares the answer with the player's state. So call it before SetFromBuyTickets() changes this state.
  uint64_t rubies = currency == ResourceType::ruby ? Spent(ResourceType::ruby, answer->ruby) : 0;
  ReportTickets(currency, answer->tickets_add, rubies, isShop);
  SetFromBuyTickets(Main(), *answer);

  co_await ShowResource(AwardType::tickets, answer->tickets_add);
  if (complete) complete();
}

// Claims the stars that the player gets for rubies spent in the shop, and adds them to those of his achievements.
Task<> ShopController::OnClickClaimStar() {
  uint64_t claimedStars = Shop().rb_stars;  // read now, because the answer changes `rb_stars`
  auto answer = co_await ShopClaimStarServerData::Request();
  if (!answer) co_return;

  Shop().SetFromClaimStars(*answer);
  if (answer->info) *Main().ach_info = *answer->info;  // contains the new number of stars

  co_await ShowResource(AwardType::star, claimedStars);
  if (_page) _page->UpdateClaimStars();
}

// Opens one or more jewelry boxes and shows the prizes. `type` is the name of a ChestOpenType, which says how the
// player pays. `complete` runs afterwards, but not if the request fails.
Task<> ShopController::OnClickChestJewelry(Text type, Done complete, bool fromBattle) {
  auto form = make<JewelryBoxOpenPost>(JewelryBoxOpenPost{.method = type});
  auto answer = co_await JewelryBoxOpenServerData::Request(form);
  if (!answer) co_return AllowClosingJewelryPopup();

  auto openType = enumOf(type, /*otherwise=*/ChestOpenType::opened);
  Shop().SetFromOpenJewelryChest(*answer);
  SetFromEventOpenJewelryChest(Main(), *answer, openType);

  // When the player has seen the prizes, JewelryChestPopup::OnFront() lets him close the popup. If there are none,
  // he can close it now.
  bool hasPrizes = !answer->prize_ret.empty();
  if (hasPrizes) co_await ShowJewelry(answer->prize_ret, openType, fromBattle);
  else AllowClosingJewelryPopup();
  if (complete) complete();
}
