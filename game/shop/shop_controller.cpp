// The ways into the shop; its purchases are in shop_purchases.cpp.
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

template <class View, class Buy>
void OpenList(Buy buy) {
  auto popup = PopupManager::Open<View>(true);
  if (!popup) return;
  popup->Init();
  popup->SetClickBuy(buy);
}

void OpenEnergy() {
  auto popup = PopupManager::Open<BuyEnergyPopup>(true);
  if (!popup) return;
  popup->Init(MainServerData::Own());
  popup->SetClickBuy([](ResourceType currency) { run(ShopController::Instance().OnClickBuyEnergy(currency)); });
}

void OpenEventTickets() {
  auto popup = PopupManager::Open<BuyResourcePopup>(true);
  if (!popup) return;
  popup->InitForRuby(ResourceType::event_tickets, GameEventController::ResourceEventBuyCount(),
                     GameEventController::ResourceEventBuyPrice(),
                     [] { run(MoonController::Instance().OnClickBuyResEvent(true)); });
}

void OpenTowerKeys() {
  auto popup = PopupManager::Open<ShopPopup>();
  if (!popup) return;
  popup->InitBuyResource(ResourceType::tower_keys,
                         [] { run(TowerController::Instance().ClickBuyTowerKey(ChestOpenType::ruby, {}, true)); });
}

void BuyJewelryTokens(const Text& key) { run(ShopController::Instance().OnClickBuyJewelryTokens(key)); }
}  // namespace

// Its red dots: until it has been opened the server tells whether something waits.
ShopController::ShopController() {
  auto& dots = IndicatorController::Instance();
  auto shop = [](bool (*rule)(const ShopPack& shop)) {
    return [rule](const MainPack& main) {
      bool isOpen = main.profile->level >= AppSettings::Global()->shop_open_level;
      return isOpen && Instance()._isKnown && rule(*ShopServerData::Own());
    };
  };
  dots.SetRule<ShopClaimStarIndicatorSignal>(shop([](const ShopPack& shop) { return shop.rb_stars != 0; }));
  dots.SetRule<ShopDailyChestIndicatorSignal>(shop([](const ShopPack& shop) { return shop.HasChestDaily(); }));
  dots.SetRule<ShopAdsChestIndicatorSignal>(shop([](const ShopPack& shop) {
    return shop.ads_chest_i >= ShopPack::adsForChest &&
           shop.ads_chest_day_cnt < AppSettings::Global()->shop_advert_chest_day_limit();
  }));
}

void ShopController::Initialization() {
  MainController::Instance().ChangeMainData.add(&Instance(), [](const Ptr<MainPack>&) { Instance()._isKnown = false; });
  OfferController::Initialization();
  ResourceButton::OpenShopAction.set(Init);
  ResourceBar::IsShopBarred = [](ResourceType type) {
    // What is being handed over comes first.
    if (auto top = PopupManager::GetLastPopup(); top && top->get<AwardScreen>()) return true;
    auto popup = PopupManager::Get<ShopPopup>();
    return popup && popup->ResorceShopType == type;
  };
}

void ShopController::Clear() { MainServerData::Own()->IsUpdateShopData = true; }

Task<Ptr<ShopPack>> ShopController::LoadData(bool isSilent) {
  bool isOld = MainServerData::Own()->IsUpdateShopData || IndicatorController::IsExists(IndicatorMainType::shop);
  if (_isKnown && !isOld) co_return ShopServerData::Own();
  auto answer = co_await ShopServerData::Request(isSilent);
  if (!answer) co_return nullptr;
  _isKnown = true;
  IndicatorController::RemoveSave(IndicatorMainType::shop);
  SetFromShop(*MainServerData::Own(), *answer);
  MainServerData::Own()->IsUpdateShopData = false;
  co_return answer;
}

void ShopController::InitPage(const Ref<MainPopup>& mainPopup, const Done& complete) {
  _page = mainPopup->InitShopPage();
  _popup = nullptr;
  run(FillPage(_page, complete));
}

Task<> ShopController::FillPage(Ref<ShopPopupPage> page, Done complete) {
  Loading loading;
  const auto& main = MainServerData::Own();
  if (auto shop = co_await LoadData(false); shop && page && page->IsShow()) {
    page->Init(shop, main);
    page->SetClickBuyCoins([this](const Text& key) { run(OnClickBuyCoins(key, true)); });
    page->SetClickBuyChest([this](ChestType type, bool isPack) { run(OnClickBuyChest(type, isPack, true)); });
    page->SetClickBuyBooster(
        [this](BoosterType type, uint64_t price, const Done& done) { run(OnClickBuyBooster(type, price, done)); });
    page->SetClickClaimStar([this] { run(OnClickClaimStar()); });
    page->SetClickBuyToken(
        [this](const Text& key, ResourceType currency) { run(OnClickBuyTokens(key, currency, true)); });
    page->SetClickChestJewelryOpen(
        [this](const Text& type, const Done& done) { run(OnClickChestJewelry(type, done, false)); });
    page->SetClickBuyJewelryToken(BuyJewelryTokens);
    page->SetClickCollectionInfo([] { InventoryController::OpenJewelryCollection(MainServerData::Own()); });
    auto refill = [](ShopPopupPage& page, const Ptr<ShopPack>& shop) {
      if (page.IsShow()) page.Refill(shop);
    };
    KeepFresh(page, [this](bool isSilent) { return LoadData(isSilent); }, refill);
  }
  if (complete) complete();
}

void ShopController::InitPopup(ResourceType type) {
  switch (type) {
    case ResourceType::energy: return OpenEnergy();
    case ResourceType::tickets:
      return OpenList<BuyTicketsPopup>([this] { run(OnClickBuyTickets(ResourceType::ruby, {}, true)); });
    case ResourceType::valor_marks: return Hint::Show(LocalizeKey::GetHintNotValorMarks());
    case ResourceType::trophies: return Hint::Show(LocalizeKey::GetHintNotDuelsTrophies());
    case ResourceType::clan_tokens:
      return OpenList<BuyClanTokensPopup>([](const Text& key) { ClanController::Instance->OnClickBuyClanTokens(key); });
    case ResourceType::hunt_tokens:
      return OpenList<BuyHuntTokensPopup>([] { run(HuntController::Instance().OnClickBuyHuntTokens()); });
    case ResourceType::hunt_trophy:
      return OpenList<BuyHuntTrophyPopup>(
          [](const Text& key) { run(HuntController::Instance().OnClickBuyHuntTrophy(key)); });
    case ResourceType::event_tickets: return OpenEventTickets();
    case ResourceType::tower_keys: return OpenTowerKeys();
    case ResourceType::jewelry_tokens:
      if (auto popup = PopupManager::Open<ShopPopup>(true)) popup->InitJewelryToken(BuyJewelryTokens);
      return;
    default: run(OpenShopPopup(type));
  }
}

Task<> ShopController::OpenShopPopup(ResourceType type) {
  auto shop = co_await LoadData(false);
  auto popup = shop ? PopupManager::Open<ShopPopup>() : nullptr;
  if (!popup) co_return;
  auto fill = [this, type](ShopPopup& popup, const Ptr<ShopPack>& shop) {
    popup.Init(shop, type);
    popup.SetClickBuyCoins([this](const Text& key) { run(OnClickBuyCoins(key, false)); });
    popup.SetClickBuyToken(
        [this](const Text& key, ResourceType currency) { run(OnClickBuyTokens(key, currency, false)); });
  };
  fill(*popup, shop);
  KeepFresh(popup, [this](bool isSilent) { return LoadData(isSilent); }, fill);

  // The one below, whose price led here, is the one to refresh again afterwards.
  auto below = std::exchange(_popup, popup);
  popup->CloseAction.add([this, below](Ref<Popup>) { _popup = below; });
}

void ShopController::OpenJewelryChestPopupFromBattle(const Ptr<BattleStepPack>& answer, const Done& complete) {
  SetFromJewelryEndBattle(*MainServerData::Own(), *answer);
  auto popup = PopupManager::Open<JewelryChestPopup>();
  if (!popup) return CallIfSet(complete);
  popup->Init(MainServerData::Own());
  popup->SetClickChestOpen([this](const Text& type, const Done& done) { run(OnClickChestJewelry(type, done, true)); });
  popup->CloseAction.add([complete](Ref<Popup>) { CallIfSet(complete); });
}
