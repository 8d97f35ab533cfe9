// The shop's page and popups. The purchases are in shop_purchases.cpp.
#include "game/shop/shop_controller.h"

#include "game/awards/award_screen.h"
#include "game/battle/battle_merges.h"
#include "game/clans/clan_controller.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/events/game_event_controller.h"
#include "game/events/hunt/hunt_controller.h"
#include "game/events/moon/moon_controller.h"
#include "game/hero/inventory/inventory_controller.h"
#include "game/map/tower/tower_controller.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/shop/chests/chest_popups.h"
#include "game/shop/offers/offer_controller.h"
#include "game/shop/resources/buy_energy_popup.h"
#include "game/shop/resources/buy_popups.h"
#include "game/shop/resources/shop_popup.h"
#include "game/shop/shelves/shop_popup_page.h"
#include "game/shop/shop_merges.h"
#include "game/shop/shop_requests.h"
#include "game/ui/popups/open_window.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/widgets/hint.h"

namespace {
using ShopAction::Done;

ShopPack& Shop() { return *ShopServerData::Own(); }

// Opens a popup that has a list of offers for one resource. `buy` runs when the player taps one of them.
template <class ListPopup, class Action>
void OpenList(Action buy) {
  auto popup = PopupManager::Open<ListPopup>(/*isOnce=*/true);
  if (!popup) return;

  popup->Init();
  popup->SetClickBuy(buy);
}

void OpenEnergy() {
  auto popup = PopupManager::Open<BuyEnergyPopup>(/*isOnce=*/true);
  if (!popup) return;

  popup->Init(MainServerData::Own());
  popup->SetClickBuy([](ResourceType currency) { run(ShopController::Instance().OnClickBuyEnergy(currency)); });
}

void OpenEventTickets() {
  auto popup = PopupManager::Open<BuyResourcePopup>(/*isOnce=*/true);
  if (!popup) return;

  int count = GameEventController::ResourceEventBuyCount();
  int price = GameEventController::ResourceEventBuyPrice();

  // MoonController is the controller of all map events, whose battles cost these tickets.
  auto buy = [] { run(MoonController::Instance().OnClickBuyResEvent(/*isShop=*/true)); };
  popup->InitForRuby(ResourceType::event_tickets, count, price, buy);
}

void OpenTowerKeys() {
  auto popup = PopupManager::Open<ShopPopup>();
  if (!popup) return;

  auto buy = [] {
    run(TowerController::Instance().ClickBuyTowerKey(ChestOpenType::ruby, /*complete=*/{}, /*fromShop=*/true));
  };
  popup->InitBuyResource(ResourceType::tower_keys, buy);
}

void BuyJewelryTokens(const Text& key) { run(ShopController::Instance().OnClickBuyJewelryTokens(key)); }

void OpenJewelryTokens() {
  auto popup = PopupManager::Open<ShopPopup>(/*isOnce=*/true);
  if (popup) popup->InitJewelryToken(BuyJewelryTokens);
}

bool CanOpenVideoChest(const ShopPack& shop) {
  bool hasEnoughVideos = shop.ads_chest_i >= ShopPack::adsForChest;
  bool isLimitReached = shop.ads_chest_day_cnt >= AppSettings::Global()->shop_advert_chest_day_limit();
  return hasEnoughVideos && !isLimitReached;
}

// Returns whether the popup on top sells this resource. Such a popup also shows a counter for rubies, with which the
// player pays.
bool IsSoldOnTop(ResourceType type) {
  auto topPopup = PopupManager::GetLastPopup();
  bool isForSale = topPopup && (topPopup->get<BuyPopup>() || topPopup->get<BuyEnergyPopup>());
  return isForSale && type != ResourceType::ruby && topPopup->resources.has(type);
}

// Returns whether the buttons that open the shop for this resource must do nothing now.
bool IsShopButtonDisabled(ResourceType type) {
  auto topPopup = PopupManager::GetLastPopup();
  bool isShowingAward = topPopup && topPopup->get<AwardScreen>();

  auto shopPopup = PopupManager::Get<ShopPopup>();
  bool isOpenAlready = shopPopup && shopPopup->ResorceShopType == type;

  return isShowingAward || isOpenAlready || IsSoldOnTop(type);
}

// The server puts a red dot on the shop when it has something new for the player.
bool HasRedDot() { return IndicatorController::IsExists(IndicatorMainType::shop); }
void RemoveRedDot() { IndicatorController::RemoveSave(IndicatorMainType::shop); }
}  // namespace

// Sets the rules for the shop's red dots.
ShopController::ShopController() {
  auto& indicators = IndicatorController::Instance();
  indicators.SetRule<ShopClaimStarIndicatorSignal>(
      [](const MainPack& main) { return CanShowDots(main) && Shop().rb_stars != 0; });
  indicators.SetRule<ShopDailyChestIndicatorSignal>(
      [](const MainPack& main) { return CanShowDots(main) && Shop().HasChestDaily(); });
  indicators.SetRule<ShopAdsChestIndicatorSignal>(
      [](const MainPack& main) { return CanShowDots(main) && CanOpenVideoChest(Shop()); });
}

// Returns whether the shop can have red dots. There are none while the player's level is too low for the shop, or
// while the shop's data is missing.
bool ShopController::CanShowDots(const MainPack& main) {
  bool isOpen = main.profile->level >= AppSettings::Global()->shop_open_level;
  return isOpen && Instance()._isLoaded;
}

void ShopController::Initialization() {
  // When a new state of the player has arrived, the shop's data must be loaded again, too.
  auto forgetData = [](const Ptr<MainPack>&) { Instance()._isLoaded = false; };
  MainController::Instance().ChangeMainData.add(&Instance(), forgetData);

  OfferController::Initialization();
  ResourceButton::OpenShopAction.set(Init);
  ResourceBar::IsShopBarred = IsShopButtonDisabled;
}

// Marks the shop's data as out of date, so that LoadData() requests it again.
void ShopController::Clear() { MainServerData::Own()->IsUpdateShopData = true; }

// Returns the shop's data, and requests it only if it is missing or out of date. Returns null if the request
// fails.
Task<Ptr<ShopPack>> ShopController::LoadData(bool isSilent) {
  bool hasNewGoods = HasRedDot();
  bool isOutdated = hasNewGoods || MainServerData::Own()->IsUpdateShopData;
  bool isUpToDate = _isLoaded && !isOutdated;
  if (isUpToDate) co_return ShopServerData::Own();

  auto answer = co_await ShopServerData::Request(isSilent);
  if (!answer) co_return nullptr;

  _isLoaded = true;
  RemoveRedDot();  // the answer contains the new goods
  SetFromShop(*MainServerData::Own(), *answer);
  MainServerData::Own()->IsUpdateShopData = false;
  co_return answer;
}

void ShopController::InitPage(const Ref<MainPopup>& mainPopup, const Done& complete) {
  _page = mainPopup->InitShopPage();
  _popup = nullptr;
  run(FillPage(_page, complete));
}

// Loads the shop's data and shows it on the page. `complete` also runs if that fails.
Task<> ShopController::FillPage(Ref<ShopPopupPage> page, Done complete) {
  Loading loadingScreen;
  auto shop = co_await LoadData(/*isSilent=*/false);

  bool isStillOpen = page && page->IsShow();
  if (shop && isStillOpen) {
    page->Init(shop, MainServerData::Own());
    ConnectButtons(*page);
    KeepPageFresh(page);
  }
  if (complete) complete();
}

// Whenever the player's state is fetched again while the page is open, fills the page with new data.
void ShopController::KeepPageFresh(const Ref<ShopPopupPage>& page) {
  auto refill = [](ShopPopupPage& page, const Ptr<ShopPack>& shop) {
    if (page.IsShow()) page.Refill(shop);
  };
  KeepFresh(page, [this](bool isSilent) { return LoadData(isSilent); }, refill);
}

void ShopController::ConnectButtons(ShopPopupPage& page) {
  page.SetClickBuyCoins([this](const Text& key) { run(OnClickBuyCoins(key, /*fromShop=*/true)); });
  page.SetClickBuyChest([this](ChestType type, bool isPack) { run(OnClickBuyChest(type, isPack, /*fromShop=*/true)); });
  page.SetClickBuyBooster(
      [this](BoosterType type, uint64_t price, const Done& done) { run(OnClickBuyBooster(type, price, done)); });
  page.SetClickClaimStar([this] { run(OnClickClaimStar()); });
  page.SetClickBuyToken(
      [this](const Text& key, ResourceType currency) { run(OnClickBuyTokens(key, currency, /*fromShop=*/true)); });
  page.SetClickChestJewelryOpen(
      [this](const Text& type, const Done& done) { run(OnClickChestJewelry(type, done, /*fromBattle=*/false)); });
  page.SetClickBuyJewelryToken(BuyJewelryTokens);
  page.SetClickCollectionInfo([] { InventoryController::OpenJewelryCollection(MainServerData::Own()); });
}

void ShopController::InitPopup(ResourceType type) {
  switch (type) {
    case ResourceType::energy: return OpenEnergy();
    case ResourceType::event_tickets: return OpenEventTickets();
    case ResourceType::tower_keys: return OpenTowerKeys();
    case ResourceType::jewelry_tokens: return OpenJewelryTokens();

    case ResourceType::tickets:
      return OpenList<BuyTicketsPopup>(
          [this] { run(OnClickBuyTickets(ResourceType::ruby, /*complete=*/{}, /*isShop=*/true)); });
    case ResourceType::clan_tokens:
      return OpenList<BuyClanTokensPopup>([](const Text& key) { ClanController::Instance->OnClickBuyClanTokens(key); });
    case ResourceType::hunt_tokens:
      return OpenList<BuyHuntTokensPopup>([] { run(HuntController::Instance().OnClickBuyHuntTokens()); });
    case ResourceType::hunt_trophy:
      return OpenList<BuyHuntTrophyPopup>(
          [](const Text& key) { run(HuntController::Instance().OnClickBuyHuntTrophy(key)); });

    // The player can't buy these resources. A hint tells how he wins them.
    case ResourceType::valor_marks: return Hint::Show(LocalizeKey::GetHintNotValorMarks());
    case ResourceType::trophies: return Hint::Show(LocalizeKey::GetHintNotDuelsTrophies());

    default: run(OpenShopPopup(type, /*unpaidPrice=*/ResourceButton::UnpaidPrice));
  }
}

// Opens the popup that sells coins or tokens. `unpaidPrice` is the price that the player has just failed to pay. It
// is 0 if he has opened the popup for another reason.
Task<> ShopController::OpenShopPopup(ResourceType type, uint64_t unpaidPrice) {
  auto shop = co_await LoadData(/*isSilent=*/false);
  if (!shop) co_return;
  auto popup = PopupManager::Open<ShopPopup>();
  if (!popup) co_return;

  popup->UnpaidPrice = unpaidPrice;
  FillPopup(*popup, shop, type);
  RememberPopup(popup);
  KeepPopupFresh(popup, type);
}

// Whenever the player's state is fetched again while the popup is open, fills the popup with new data.
void ShopController::KeepPopupFresh(const Ref<ShopPopup>& popup, ResourceType type) {
  auto refill = [this, type](ShopPopup& popup, const Ptr<ShopPack>& shop) { FillPopup(popup, shop, type); };
  KeepFresh(popup, [this](bool isSilent) { return LoadData(isSilent); }, refill);
}

void ShopController::FillPopup(ShopPopup& popup, const Ptr<ShopPack>& shop, ResourceType type) {
  popup.Init(shop, type);
  popup.SetClickBuyCoins([this](const Text& key) { run(OnClickBuyCoins(key, /*fromShop=*/false)); });
  popup.SetClickBuyToken(
      [this](const Text& key, ResourceType currency) { run(OnClickBuyTokens(key, currency, /*fromShop=*/false)); });
}

// Stores the popup, because purchases must update it. The player can open a second popup from the first one, for
// example because he needs coins to buy tokens. When the second one closes, `_popup` is the first one again.
void ShopController::RememberPopup(const Ref<ShopPopup>& popup) {
  auto previousPopup = _popup;
  _popup = popup;
  popup->CloseAction.add([this, previousPopup](Ref<Popup>) { _popup = previousPopup; });
}

void ShopController::OpenJewelryChestPopupFromBattle(const Ptr<BattleStepPack>& answer, const Done& complete) {
  SetFromJewelryEndBattle(*MainServerData::Own(), *answer);

  auto popup = PopupManager::Open<JewelryChestPopup>();
  if (!popup) return CallIfSet(complete);

  popup->Init(MainServerData::Own());
  popup->SetClickChestOpen(
      [this](const Text& type, const Done& done) { run(OnClickChestJewelry(type, done, /*fromBattle=*/true)); });
  popup->CloseAction.add([complete](Ref<Popup>) { CallIfSet(complete); });
}
