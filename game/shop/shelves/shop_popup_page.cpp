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
void ReportShown(std::initializer_list<Text> categories) {
  for (const auto& category : categories)
    EventController::ShopAction.report(ShopStatData::ActionType::show, category, "", "", 0);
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
  for (auto tab : _menuTypes) {
    auto button = _shopMenu[tab] = _selectBox->CreateItem();
    button->object().name = nameOf(tab) + "Shelf";
    button->SetIcon(IconSetting::Icons().shopIcon.menu.Get(tab));
    button->SetName("Tab." + nameOf(tab));
    button->SelectAction.set(this, [this, tab] { SelectMenu(tab); });
    if (tab == ShopMenuType::chests && button->Indicator())
      button->Indicator()
          ->Add<ShopAdsChestIndicatorSignal, ShopPremiumChestIndicatorSignal, ShopDailyChestIndicatorSignal>();
  }
}

void ShopPopupPage::Init(const Ptr<ShopPack>& pack, const Ptr<MainPack>& main) {
  _pack = pack;
  _main = main;
  _built.clear();
  show(_progressBlock, true);
  _progressBlock->Init(*pack);
  SelectMenu(OfferController::GetForShop().empty() ? ShopMenuType::chests : ShopMenuType::offers);
  _scrollBar->onScroll.add(this, &ShopPopupPage::OnChangeScrollRect);
}

void ShopPopupPage::Refill(const Ptr<ShopPack>& pack) {
  _pack = pack;
  _built.clear();
  _progressBlock->Init(*pack);
  Build(_currentMenuType);
}

void ShopPopupPage::SelectMenu(ShopMenuType tab) {
  if (!_pack || tab == _currentMenuType) return;
  _currentMenuType = tab;
  ShowSections(tab);
  _selectBox->ShowItem(_shopMenu[tab]);
  ReportShown({nameOf(tab)});
  if (!_built.has(tab)) Build(tab);
  ReportShown(tab == ShopMenuType::resoureces ? std::initializer_list<Text>{"coins", "jewelry_tokens"}
                                              : std::initializer_list<Text>{nameOf(tab)});
  if (tab == ShopMenuType::chests) _shopChestGloves->ForceUpdateChest();
  if (tab == ShopMenuType::offers) run(ShowMessageNoOffers());
  _isSendTokenStat = false;
  _scrollBar->jumpTo(0);
}

void ShopPopupPage::ShowSections(ShopMenuType tab) {
  bool isChests = tab == ShopMenuType::chests, isResources = tab == ShopMenuType::resoureces;
  show(_offerContainer, tab == ShopMenuType::offers);
  show(_offerHeaderSwitch, false);
  show(_offerMessageSwitch, false);
  show(_chestHeaderSwitch, isChests);
  show(_chestSlotContainer, isChests);
  show(_shopChestGloves, isChests);
  show(_shopChestPremium, isChests);
  for (const auto& header : {_coinHeaderSwitch, _boosterHeaderSwitch, _tokenHeaderSwitch, _jewelryTokenHeaderSwitch})
    show(header, isResources);
  for (const auto& shelf : {_coinSlotContainer, _boosterSlotContainer, _tokenSlotContainer, _jewelryTokenSlotContainer})
    show(shelf, isResources);
  show(_jewelrySlotContainer, tab == ShopMenuType::jewelry);
  show(_unfilledSwitch, tab == ShopMenuType::none);
  show(_footerSwitch, isChests || isResources);
}

void ShopPopupPage::Build(ShopMenuType tab) {
  _built.push_back(tab);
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
    default: run(InitOffers());
  }
}

void ShopPopupPage::OnChangeScrollRect(Vec2 position) {
  if (_currentMenuType != ShopMenuType::resoureces || _isSendTokenStat || position.y > 0) return;
  _isSendTokenStat = true;
  ReportShown({nameOf(AwardType::tokens), nameOf(AwardType::booster)});
}

void ShopPopupPage::OnFront() {
  if (_pack) _progressBlock->UpdateProgress(*_pack);
}

void ShopPopupPage::OnClose() {
  for (const auto& shelf : {_chestSlotContainer, _coinSlotContainer, _boosterSlotContainer, _tokenSlotContainer})
    shelf->RemoveAll();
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

ShopAction::Chest ShopPopupPage::BuyChest() {
  return [this](ChestType type, bool isPack) { CallIfSet(_clickBuyChestAction, type, isPack); };
}

void ShopPopupPage::InitLargeChests() {
  _shopChestGloves->Init(_pack->chests_special, _main);
  _shopChestGloves->SetClickBuy(BuyChest());
  _shopChestGloves->SetClickInfo(AwardControler::ShowInfoChest);
  _shopChestPremium->Init(_main);
  _shopChestPremium->SetClickOpenChest(BuyChest());
  _shopChestPremium->SetClickInfo(AwardControler::ShowInfoChest);
}

void ShopPopupPage::InitChests() {
  _chestSlotContainer->RemoveAll();
  for (auto type : {ChestType::ruby_gadget, ChestType::ruby_equipment, ChestType::advert, ChestType::daily}) {
    auto entry = AppSettings::Global()->GetChestByType(type);
    if (!entry) continue;
    auto slot = _chestSlotContainer->Create<ShopChestSlot>();
    slot->object().name = entry->keyword;
    if (entry->BuyType() == ResourceType::ads) slot->InitAds(entry, *_pack);
    else slot->Init(entry);
    slot->SetClickBuyButton(BuyChest());
    slot->SetClickChestInfo(AwardControler::ShowInfoChest);
  }
}

void ShopPopupPage::UpdateChestAds() {
  for (const auto& entry : AppSettings::Global()->ShopChests())
    for (const auto& slot : _chestSlotContainer->GetSlots<ShopChestSlot>())
      if (entry->BuyType() == ResourceType::ads && slot->Keyword() == entry->keyword) slot->InitAds(entry, *_pack);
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
  for (const auto& entry : AppSettings::Global()->boosters_config) {
    auto slot = _boosterSlotContainer->Create<ShopBoosterSlot>();
    slot->object().name = entry->keyword;
    slot->Init(entry);
    slot->SetClickBuyButton(
        [this](auto type, auto price, const auto& done) { CallIfSet(_clickBuyBoosterAction, type, price, done); });
  }
}

void ShopPopupPage::InitTokens() {
  _tokenSlotContainer->RemoveAll();
  for (const auto& offer : _pack->shop_tokens) {
    auto slot = _tokenSlotContainer->Create<ShopTokenSlot>();
    slot->object().name = offer->key;
    slot->Init(offer);
    slot->SetClickBuyButton(
        [this](const Text& key, ResourceType currency) { CallIfSet(_clickBuyTokensAction, key, currency); });
  }
  SetAlowBuyTokens();
}

void ShopPopupPage::InitJewelryTokens() {
  _jewelryTokenSlotContainer->RemoveAll();
  auto buy = [this](const Text& key) { CallIfSet(_clickBuyJewelryTokenAction, key); };
  for (const auto& entry : AppSettings::Global()->jewelry_tokens_buy_list)
    _jewelryTokenSlotContainer->Create<ShopTokenSlot>()->InitBuyJewelryTokens(*entry, buy);
}

void ShopPopupPage::SetAlowBuyTokens() {
  for (const auto& slot : _tokenSlotContainer->GetSlots<ShopTokenSlot>()) slot->SetAllowBuy(*_pack);
}

// Cards of offers that are still made stay; the others are taken down.
Task<> ShopPopupPage::InitOffers() {
  int build = ++_offerBuilds;
  auto offers = GameEventController::IsAvailable ? OfferController::GetForEvent() : List<Ptr<OfferData>>();
  for (const auto& offer : OfferController::GetForShop()) offers.push_back(offer);
  List<Ref<OfferSingleTemplate>> shown;
  for (const auto& offer : offers) {
    auto card = co_await ShowOffer(offer);
    if (!isAlive() || build != _offerBuilds) co_return;
    if (!card) continue;
    card->Index = static_cast<int>(shown.size());
    shown.push_back(card);
  }
  for (const auto& card : std::exchange(_offerTemplates, shown))
    if (card && !shown.has(card)) card->DeInit();
  for (const auto& card : shown)
    if (card) card->object().moveLast();
}

Task<Ref<OfferSingleTemplate>> ShopPopupPage::ShowOffer(Ptr<OfferData> offer) {
  for (const auto& kept : _offerTemplates) {
    if (!kept || !kept->Shows(*offer)) continue;
    kept->Update(offer);
    co_return kept;
  }
  auto card = _offerTemplates.emplace_back(OfferSingleTemplate::Create(_offerContainer));
  card->DeleteAction = [self = Ref(this)] {
    if (self) run(self->ShowMessageNoOffers());
  };
  co_await card->InitTask(offer);
  co_return card;
}

Task<> ShopPopupPage::ShowMessageNoOffers() {
  co_await nextFrame();
  if (!isAlive() || _currentMenuType != ShopMenuType::offers) co_return;
  bool isEmpty = _offerContainer->children().empty();
  show(_offerHeaderSwitch, !isEmpty);
  show(_offerMessageSwitch, isEmpty);
}
