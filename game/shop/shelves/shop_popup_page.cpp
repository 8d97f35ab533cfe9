#include "game/shop/shelves/shop_popup_page.h"

#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/events/game_event_controller.h"
#include "game/player/indicators/indicator_component.h"
#include "game/shop/chests/chest_banners.h"
#include "game/shop/chests/shop_chest_jewelry.h"
#include "game/shop/chests/shop_chest_premium.h"
#include "game/shop/chests/shop_chest_slot.h"
#include "game/shop/offers/offer_card.h"
#include "game/shop/offers/offer_controller.h"
#include "game/shop/offers/offer_skin.h"
#include "game/shop/shelves/resource_slots.h"
#include "game/shop/shelves/shop_booster_slot.h"
#include "game/shop/shelves/shop_progress_block.h"
#include "game/shop/shop_answers.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/select_box.h"

DESCRIBE_COMPONENT(ShopPopupPage);

namespace {
List<Ptr<OfferData>> OffersForSale() {
  List<Ptr<OfferData>> offers;
  if (GameEventController::IsAvailable) offers = OfferController::GetForEvent();
  for (const auto& offer : OfferController::GetForShop()) offers.push_back(offer);
  return offers;
}

void ReportShown(const Text& category) {
  EventController::ShopAction.report(ShopStatData::ActionType::show, category, "", "", 0);
}

// Reports to analytics that the player sees the tab, and then each section that he sees without scrolling. Most
// tabs are a single section with the same name. For these, analytics expects the name twice.
void ReportTabShown(ShopMenuType tab) {
  ReportShown(nameOf(tab));
  if (tab == ShopMenuType::resoureces) {
    ReportShown("coins");
    ReportShown("jewelry_tokens");
  } else {
    ReportShown(nameOf(tab));
  }
}
}  // namespace

void ShopPopupPage::Open() {
  _pack = nullptr;
  _currentMenuType = ShopMenuType::none;
  ShowSections(ShopMenuType::none);
  show(_progressBlock, false);
  InitMenu();
}

void ShopPopupPage::InitMenu() {
  _selectBox->RemoveItems();
  _shopMenu.clear();
  for (auto tab : _menuTypes) AddTab(tab);
}

void ShopPopupPage::AddTab(ShopMenuType tab) {
  auto item = _selectBox->CreateItem();
  _shopMenu[tab] = item;
  item->object().name = nameOf(tab) + "Shelf";
  item->SetIcon(IconSetting::Icons().shopIcon.menu.Get(tab));
  item->SetName("Tab." + nameOf(tab));
  item->SelectAction.set(this, [this, tab] { SelectMenu(tab); });

  auto indicator = item->Indicator();
  if (tab == ShopMenuType::chests && indicator)
    indicator->Add<ShopAdsChestIndicatorSignal, ShopPremiumChestIndicatorSignal, ShopDailyChestIndicatorSignal>();
}

void ShopPopupPage::Init(const Ptr<ShopPack>& pack, const Ptr<MainPack>& main) {
  _pack = pack;
  _main = main;
  _createdMenus.clear();
  show(_progressBlock, true);
  _progressBlock->Init(*pack);

  bool hasOffers = !OfferController::GetForShop().empty();
  SelectMenu(hasOffers ? ShopMenuType::offers : ShopMenuType::chests);
  _scrollBar->onScroll.add(this, &ShopPopupPage::OnChangeScrollRect);
}

void ShopPopupPage::Refill(const Ptr<ShopPack>& pack) {
  _pack = pack;
  _createdMenus.clear();
  _progressBlock->Init(*pack);
  CreateContent(_currentMenuType);
}

// Opens a tab, and creates its content if the player opens it for the first time.
void ShopPopupPage::SelectMenu(ShopMenuType tab) {
  bool isLoaded = _pack != nullptr;
  bool isOpenAlready = tab == _currentMenuType;
  if (!isLoaded || isOpenAlready) return;

  _currentMenuType = tab;
  ShowSections(tab);
  _selectBox->ShowItem(_shopMenu[tab]);
  ReportTabShown(tab);

  // Each time that the tab is opened, OnChangeScrollRect() can report once that the player has seen the tokens.
  _isSendTokenStat = false;

  if (!_createdMenus.has(tab)) CreateContent(tab);
  if (tab == ShopMenuType::chests) _shopChestGloves->UpdateAfterBuy();  // shows the present progress of the gloves
  if (tab == ShopMenuType::offers) run(ShowMessageNoOffers());
  _scrollBar->jumpTo(0);
}

// All tabs share one page. Shows those sections of the page that belong to this tab, and hides the others.
void ShopPopupPage::ShowSections(ShopMenuType tab) {
  show(_offerContainer, tab == ShopMenuType::offers);

  // The header and the message stay hidden until the offers are known. ShowMessageNoOffers() then shows one of
  // them.
  show(_offerHeaderSwitch, false);
  show(_offerMessageSwitch, false);

  bool isChests = tab == ShopMenuType::chests;
  bool isResources = tab == ShopMenuType::resoureces;
  ShowChestSections(isChests);
  ShowResourceSections(isResources);
  show(_jewelrySlotContainer, tab == ShopMenuType::jewelry);
  show(_unfilledSwitch, tab == ShopMenuType::none);
  show(_footerSwitch, isChests || isResources);
}

void ShopPopupPage::ShowChestSections(bool state) {
  show(_chestHeaderSwitch, state);
  show(_chestSlotContainer, state);
  show(_shopChestGloves, state);
  show(_shopChestPremium, state);
}

void ShopPopupPage::ShowResourceSections(bool state) {
  show(_coinHeaderSwitch, state);
  show(_coinSlotContainer, state);
  show(_boosterHeaderSwitch, state);
  show(_boosterSlotContainer, state);
  show(_tokenHeaderSwitch, state);
  show(_tokenSlotContainer, state);
  show(_jewelryTokenHeaderSwitch, state);
  show(_jewelryTokenSlotContainer, state);
}

void ShopPopupPage::CreateContent(ShopMenuType tab) {
  _createdMenus.push_back(tab);
  switch (tab) {
    case ShopMenuType::chests:
      InitChests();
      InitLargeChests();
      break;
    case ShopMenuType::resoureces:
      InitCoins();
      InitBoosters();
      InitTokens();
      InitJewelryTokens();
      break;
    case ShopMenuType::jewelry:
      _chestJewelry->Init(_main);
      _chestJewelry->ShowButtonCollection(true);
      break;
    default: run(InitOffers());  // ShopMenuType::offers
  }
}

// Reports that the player has scrolled to the end of the resources, where the tokens and the boosters are. Does
// this only once each time that he opens the tab.
void ShopPopupPage::OnChangeScrollRect(Vec2 position) {
  bool isAtEnd = position.y <= 0;  // 1 is the top of the page
  bool seesTokens = isAtEnd && _currentMenuType == ShopMenuType::resoureces;
  if (!seesTokens || _isSendTokenStat) return;

  _isSendTokenStat = true;
  ReportShown(nameOf(AwardType::tokens));
  ReportShown(nameOf(AwardType::booster));
}

void ShopPopupPage::OnFront() {
  if (_pack) _progressBlock->UpdateProgress(*_pack);
}

void ShopPopupPage::OnClose() {
  _chestSlotContainer->RemoveAll();
  _coinSlotContainer->RemoveAll();
  _boosterSlotContainer->RemoveAll();
  _tokenSlotContainer->RemoveAll();
}

void ShopPopupPage::SetClickClaimStar(ShopAction::Click action) {
  _progressBlock->SetClickCliamStar(std::move(action));
}
void ShopPopupPage::SetClickChestJewelryOpen(ShopAction::Box action) {
  _chestJewelry->SetClickChestOpen(std::move(action));
}
void ShopPopupPage::SetClickCollectionInfo(ShopAction::Click action) {
  _chestJewelry->SetClickCollectionInfo(std::move(action));
}

void ShopPopupPage::UpdateBuyTokens() {
  if (!IsFilled()) return;
  SetAlowBuyTokens();
  UpdateChestAds();
}

void ShopPopupPage::UpdateBuyChest() {
  if (!IsFilled()) return;
  _shopChestGloves->UpdateAfterBuy();
  _shopChestPremium->Init(_main);
  SetAlowBuyTokens();
  InitChests();
}

void ShopPopupPage::UpdateBuyBooster() {
  if (!IsFilled()) return;
  SetAlowBuyTokens();
  UpdateChestAds();
}

void ShopPopupPage::UpdateClaimStars() {
  if (IsFilled()) _progressBlock->UpdateFromClaimProgress(*_pack);
}

// Returns a callback that calls `_clickBuyChestAction`, which may be set after the cards have got the callback.
ShopAction::Chest ShopPopupPage::BuyChestAction() {
  return [this](ChestType type, bool isPack) { CallIfSet(_clickBuyChestAction, type, isPack); };
}

void ShopPopupPage::InitLargeChests() {
  _shopChestGloves->Init(_pack->chests_special, _main);
  _shopChestGloves->SetClickBuy(BuyChestAction());
  _shopChestGloves->SetClickInfo(AwardControler::ShowInfoChest);

  _shopChestPremium->Init(_main);
  _shopChestPremium->SetClickOpenChest(BuyChestAction());
  _shopChestPremium->SetClickInfo(AwardControler::ShowInfoChest);
}

// Creates the cards of the small chests. The premium chest and the special chests have larger views, which
// InitLargeChests() fills.
void ShopPopupPage::InitChests() {
  _chestSlotContainer->RemoveAll();
  for (auto type : {ChestType::ruby_gadget, ChestType::ruby_equipment, ChestType::advert, ChestType::daily}) {
    auto entry = AppSettings::Global()->GetChestByType(type);
    if (!entry) continue;

    bool isFree = entry->BuyType() == ResourceType::daily;
    auto slot = _chestSlotContainer->Create<ShopChestSlot>(isFree ? _freeChestPrefab : _chestPrefab);
    slot->object().name = entry->keyword;

    bool isEarnedWithVideos = entry->BuyType() == ResourceType::ads;
    if (isEarnedWithVideos) slot->InitAds(entry, *_pack);
    else slot->Init(entry);
    slot->SetClickBuyButton(BuyChestAction());
    slot->SetClickChestInfo(AwardControler::ShowInfoChest);
  }
}

// Updates the card of the chest that the player earns with videos. Call this also when he has bought other goods,
// because a video that pays for them counts towards this chest, too.
void ShopPopupPage::UpdateChestAds() {
  for (const auto& entry : AppSettings::Global()->ShopChests()) {
    bool isEarnedWithVideos = entry->BuyType() == ResourceType::ads;
    if (!isEarnedWithVideos) continue;

    for (const auto& slot : _chestSlotContainer->GetSlots<ShopChestSlot>()) {
      if (slot->Keyword() == entry->keyword) slot->InitAds(entry, *_pack);
    }
  }
}

void ShopPopupPage::InitCoins() {
  _coinSlotContainer->RemoveAll();
  for (const auto& offer : _pack->shop_coins) {
    auto slot = _coinSlotContainer->Create<ShopCoinSlot>();
    slot->Init(*offer);
    slot->SetClickBuyButton([this](const Text& key) { CallIfSet(_clickBuyCoinsAction, key); });
  }
}

void ShopPopupPage::InitBoosters() {
  _boosterSlotContainer->RemoveAll();
  auto buy = [this](BoosterType type, uint64_t price, const ShopAction::Done& complete) {
    CallIfSet(_clickBuyBoosterAction, type, price, complete);
  };
  for (const auto& entry : AppSettings::Global()->boosters_config) {
    auto slot = _boosterSlotContainer->Create<ShopBoosterSlot>();
    slot->object().name = entry->keyword;
    slot->Init(entry);
    slot->SetClickBuyButton(buy);
  }
}

void ShopPopupPage::InitTokens() {
  _tokenSlotContainer->RemoveAll();
  auto buy = [this](const Text& key, ResourceType currency) { CallIfSet(_clickBuyTokensAction, key, currency); };
  for (const auto& offer : _pack->shop_tokens) {
    auto slot = _tokenSlotContainer->Create<ShopTokenSlot>();
    slot->object().name = offer->key;
    slot->Init(offer);
    slot->SetClickBuyButton(buy);
  }
  SetAlowBuyTokens();
}

void ShopPopupPage::InitJewelryTokens() {
  _jewelryTokenSlotContainer->RemoveAll();
  auto buy = [this](const Text& key) { CallIfSet(_clickBuyJewelryTokenAction, key); };
  for (const auto& entry : AppSettings::Global()->jewelry_tokens_buy_list) {
    auto slot = _jewelryTokenSlotContainer->Create<ShopTokenSlot>();
    slot->InitBuyJewelryTokens(*entry, buy);
  }
}

void ShopPopupPage::SetAlowBuyTokens() {
  for (const auto& slot : _tokenSlotContainer->GetSlots<ShopTokenSlot>()) slot->SetAllowBuy(*_pack);
}

// Shows a card for each offer. Keeps the cards that exist already, but removes those whose offers have ended.
Task<> ShopPopupPage::InitOffers() {
  int call = ++_initOffersCalls;
  List<Ref<OfferSingleTemplate>> cards;
  for (const auto& offer : OffersForSale()) {
    auto card = co_await ShowOffer(offer);
    if (!isAlive()) co_return;

    // A newer call shows all offers itself, and also uses the cards that this call has created.
    bool hasNewerCall = call != _initOffersCalls;
    if (hasNewerCall) co_return;

    if (card) cards.push_back(card);
  }
  ReplaceCards(cards);
}

// Removes the cards of all other offers, and puts these cards into this order.
void ShopPopupPage::ReplaceCards(const List<Ref<OfferSingleTemplate>>& cards) {
  auto earlierCards = std::exchange(_offerTemplates, cards);
  for (const auto& card : earlierCards) {
    if (card && !cards.has(card)) card->DeInit();
  }
  for (int index = 0; index < std::ssize(cards); ++index) {
    if (!cards[index]) continue;
    cards[index]->Index = index;
    cards[index]->object().moveLast();
  }
}

// Returns the card of an offer: the one that shows it already, or a new one.
Task<Ref<OfferSingleTemplate>> ShopPopupPage::ShowOffer(Ptr<OfferData> offer) {
  for (const auto& card : _offerTemplates) {
    bool isCardOfOffer = card && card->Shows(*offer);
    if (!isCardOfOffer) continue;

    card->Update(offer);
    co_return card;
  }

  auto newCard = OfferSingleTemplate::Create(_offerContainer);
  _offerTemplates.push_back(newCard);
  newCard->DeleteAction = [page = Ref(this)] {
    if (page) run(page->ShowMessageNoOffers());
  };
  co_await newCard->InitTask(offer);  // if this fails, the card destroys itself, and `newCard` becomes null
  co_return newCard;
}

// Shows a message if there are no offers, and the header if there are some.
Task<> ShopPopupPage::ShowMessageNoOffers() {
  co_await nextFrame();  // other cards may be added or removed in this frame
  if (!isAlive() || _currentMenuType != ShopMenuType::offers) co_return;

  bool hasOffers = !_offerContainer->children().empty();
  show(_offerHeaderSwitch, hasOffers);
  show(_offerMessageSwitch, !hasOffers);
}
