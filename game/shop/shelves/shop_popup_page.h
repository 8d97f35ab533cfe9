// The shop's page in the main menu. It has four tabs: offers, chests, resources and jewelry. The content of a tab
// is created when the player opens the tab for the first time after Init().
//
//   page->Open();                      // shows an empty page
//   page->Init(shop, main);            // when the shop's data has been loaded
//   page->SetClickBuyCoins(…);         // and the other SetClick functions
//   page->UpdateBuyChest();            // after each purchase, the Update function that fits
//   page->Refill(shop);                // when newer data of the shop has been loaded
#pragma once
#include "engine/template/template.h"
#include "game/shop/shop_actions.h"
#include "game/ui/popups/popup_page.h"

class OfferSingleTemplate;
class ScrollView;
class SelectBox;
class SelectItem;
class ShopChestJewelry;
class ShopChestPremium;
class ShopChestSpecial;
class ShopProgressBlock;
class SlotContainer;
struct MainPack;
struct OfferData;
struct ShopMenuIcons;
struct ShopPack;

class ShopPopupPage : public PopupPage {
 public:
  using ShopMenuType = ::ShopMenuType;
  using Settings = ShopMenuIcons;
  COMPONENT(ShopPopupPage, PopupPage);

  void Open();
  void Init(const Ptr<ShopPack>& pack, const Ptr<MainPack>& main);
  void Refill(const Ptr<ShopPack>& pack);  // shows new data, but keeps the open tab
  void SelectMenu(ShopMenuType tab);
  void ScrollToGlovesBanner() { SelectMenu(ShopMenuType::chests); }  // the banner is at the top of this tab

  void OnFront() override;
  void OnClose() override;

  void SetClickBuyCoins(ShopAction::Key action) { _clickBuyCoinsAction = std::move(action); }
  void SetClickBuyChest(ShopAction::Chest action) { _clickBuyChestAction = std::move(action); }
  void SetClickBuyBooster(ShopAction::Booster action) { _clickBuyBoosterAction = std::move(action); }
  void SetClickBuyToken(ShopAction::Token action) { _clickBuyTokensAction = std::move(action); }
  void SetClickBuyJewelryToken(ShopAction::Key action) { _clickBuyJewelryTokenAction = std::move(action); }
  void SetClickClaimStar(ShopAction::Click action);  // claims stars, which the player gets for spending rubies
  void SetClickChestJewelryOpen(ShopAction::Box action);
  void SetClickCollectionInfo(ShopAction::Click action);  // the button that leads to the jewelry collections

  // Call these after a purchase. They do nothing while the page isn't shown.
  void UpdateBuyTokens();
  void UpdateBuyChest();
  void UpdateBuyBooster();
  void UpdateClaimStars();

 private:
  bool IsFilled() const { return _pack && IsShow(); }

  // ---- Tabs
  void InitMenu();
  void AddTab(ShopMenuType tab);
  void ShowSections(ShopMenuType tab);
  void ShowChestSections(bool state);
  void ShowResourceSections(bool state);
  void CreateContent(ShopMenuType tab);
  void OnChangeScrollRect(Vec2 position);

  // ---- Content of the tabs
  void InitChests();
  void InitLargeChests();
  void UpdateChestAds();
  ShopAction::Chest BuyChestAction();
  void InitCoins();
  void InitBoosters();
  void InitTokens();
  void SetAlowBuyTokens();
  void InitJewelryTokens();
  Task<> InitOffers();
  void ReplaceCards(const List<Ref<OfferSingleTemplate>>& cards);
  Task<Ref<OfferSingleTemplate>> ShowOffer(Ptr<OfferData> offer);
  Task<> ShowMessageNoOffers();

  // ---- Parts for all tabs
  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);  // the row of tabs
  FIELD(_menuTypes, List<ShopMenuType>);       // the tabs in this row
  REQUIRED_FIELD(_scrollBar, Ref<ScrollView>);
  REQUIRED_FIELD(_progressBlock, Ref<ShopProgressBlock>);
  REQUIRED_FIELD(_unfilledSwitch, Ref<SceneObject>);  // shown until the shop's data has been loaded
  REQUIRED_FIELD(_footerSwitch, Ref<SceneObject>);
  Map<ShopMenuType, Ref<SelectItem>> _shopMenu;
  ShopMenuType _currentMenuType = ShopMenuType::none;
  List<ShopMenuType> _createdMenus;  // the tabs whose content has been created

  // ---- The tab `offers`
  REQUIRED_FIELD(_offerHeaderSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_offerMessageSwitch, Ref<SceneObject>);  // shown if there are no offers
  REQUIRED_FIELD(_offerContainer, Ref<SceneObject>);
  List<Ref<OfferSingleTemplate>> _offerTemplates;  // the cards
  int _initOffersCalls = 0;  // counts the calls of InitOffers(), because a new call ends the one that still runs

  // ---- The tab `chests`
  REQUIRED_FIELD(_chestHeaderSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_chestSlotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_chestPrefab, Template);
  REQUIRED_FIELD(_freeChestPrefab, Template);  // stands on a counter above the other chests
  REQUIRED_FIELD(_shopChestGloves, Ref<ShopChestSpecial>);
  REQUIRED_FIELD(_shopChestPremium, Ref<ShopChestPremium>);

  // ---- The tab `resoureces`: coins, boosters, tokens and jewelry tokens
  REQUIRED_FIELD(_coinHeaderSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_coinSlotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_boosterHeaderSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_boosterSlotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_tokenHeaderSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_tokenSlotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_jewelryTokenHeaderSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_jewelryTokenSlotContainer, Ref<SlotContainer>);
  bool _isSendTokenStat = false;  // whether OnChangeScrollRect() has sent its report since the tab was opened

  // ---- The tab `jewelry`
  REQUIRED_FIELD(_jewelrySlotContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_chestJewelry, Ref<ShopChestJewelry>);

  Ptr<ShopPack> _pack;
  Ptr<MainPack> _main;
  ShopAction::Key _clickBuyCoinsAction;
  ShopAction::Chest _clickBuyChestAction;
  ShopAction::Booster _clickBuyBoosterAction;
  ShopAction::Token _clickBuyTokensAction;
  ShopAction::Key _clickBuyJewelryTokenAction;
};
