#include "game/shell/menu/main_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/character.h"
#include "game/clans/main_clan_page.h"
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"
#include "game/events/game_event_controller.h"
#include "game/hero/sheet/main_hero_page.h"
#include "game/map/main_map_page.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/shop/shelves/shop_popup_page.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(MainPopup);

namespace {
constexpr int upgradeNumbersInAdvance = 2;  // floating numbers that are created with the menu

void InitRedDot(const Ref<MenuItem_Anim>& tab, IndicatorMainType type) {
  if (!tab) return;
  auto dot = tab->Indicator();
  if (dot) dot->InitType(type);
}

// Tells the banner of the current event that no popup covers the menu any more. Only then the guide may point at
// the banner.
void UncoverEventBanner() {
  GameEventController::IsFrontBanner = true;
  auto& showBanner = GameEventController::FrontBannerAction;
  if (showBanner) showBanner();
}
}  // namespace

// Prepares the tabs and the red dots. No page is open yet.
void MainPopup::Init(const Keep<Character>& character, const Ptr<MainPack>& main, const Template& prefabLocation) {
  _isFirstOpen = false;
  _main = main;
  _prefabLocation = prefabLocation;
  _character = character;
  menuSelect->Init([this](const Ref<PopupPage>& page) { SelectPage(page); });
  _heroUpgradePool = makeObject<HeroUpgradeText_Anim::Pool>();
  _heroUpgradePool->Spawn(_heroUpgradePrefab, _heroUpgradeContainer).WithInitialSize(upgradeNumbersInAdvance);
  InitRedDots();

  _mainHeroPage = GetPage<MainHeroPage>();
  bool canOpenMap = main->profile->level >= AppSettings::Global()->globalmap_open_level;
  if (canOpenMap) start(GetPage<MainMapPage>()->Preload());
}

void MainPopup::InitRedDots() {
  InitRedDot(GetMenuItem<MainHeroPage>(), IndicatorMainType::hero);
  InitRedDot(GetMenuItem<MainMapPage>(), IndicatorMainType::map);
  InitRedDot(GetMenuItem<MainHomePage>(), IndicatorMainType::home);
  InitRedDot(GetMenuItem<ShopPopupPage>(), IndicatorMainType::shop);
  InitRedDot(GetMenuItem<MainClanPage>(), IndicatorMainType::clans);
}

// Returns the action that MainController has set for the tab of this page.
MainPopup::Select MainPopup::ActionOf(const Ref<PopupPage>& page) const {
  if (page == GetPage<MainHeroPage>()) return _heroSelectPageAction;
  if (page == GetPage<MainMapPage>()) return _mapSelectPageAction;
  if (page == GetPage<ShopPopupPage>()) return _shopSelectPageAction;
  if (page == GetPage<MainHomePage>()) return _homeSelectPageAction;
  if (page == GetPage<MainClanPage>()) return _clanSelectPageAction;
  return nullptr;
}

// Runs the action that MainController has set for the tab of this page. The action decides whether the page
// opens. For example, the map may still be locked.
void MainPopup::SelectPage(const Ref<PopupPage>& page) {
  if (!page || page == _selectedPage) return;

  Select action = ActionOf(page);  // a copy, because the action may replace the stored one
  if (action) action();
}

void MainPopup::Show(const Ref<PopupPage>& page) {
  menuSelect->ShowPage(page);
  _selectedPage = page;
  show(_heroUpgradeContainer, HomePage() != nullptr);
}

// Reports an opened page to analytics. The first page opens together with the menu, the later ones because the
// player has pressed a tab.
void MainPopup::Report(OpenMenuStatData::MenuType menu) {
  using Reason = OpenMenuStatData::ReasonType;
  bool isFirstPage = !_isFirstOpen;
  EventController::OpenMenuAction.report(menu, isFirstPage ? Reason::start : Reason::tap);
  _isFirstOpen = true;
}

// Shows the hero page.
void MainPopup::Open() {
  if (!_mainHeroPage) return;
  _mainHeroPage->Init(_main);
  Show(_mainHeroPage);
  Report(OpenMenuStatData::MenuType::hero);
}

void MainPopup::InitHeroPage() {
  if (_mainHeroPage) _mainHeroPage->InitEmblem();
}

void MainPopup::InitHomePage(const MainHomePage::Actions& actions) {
  auto page = GetPage<MainHomePage>();
  if (!page) return;
  page->Init(_character, _prefabLocation, actions);
  Show(page);
  page->CompleteInitAction();
  Report(OpenMenuStatData::MenuType::home);
}

Ref<ShopPopupPage> MainPopup::InitShopPage() {
  auto page = GetPage<ShopPopupPage>();
  if (!page) return page;
  page->Open();
  Show(page);
  Report(OpenMenuStatData::MenuType::shop);
  return page;
}

Ref<MainClanPage> MainPopup::InitClanPage() {
  auto page = GetPage<MainClanPage>();
  if (!page) return page;
  Show(page);
  page->Open();
  Report(OpenMenuStatData::MenuType::clan);
  return page;
}

Ref<MainMapPage> MainPopup::InitMapPage(const Ptr<MainPack>& main, int lastId) {
  auto page = GetPage<MainMapPage>();
  if (!page) return page;
  Show(page);
  page->Init(main, lastId);
  Report(OpenMenuStatData::MenuType::map);
  return page;
}

Ref<MainHomePage> MainPopup::HomePage() const { return dynamic_cast<MainHomePage*>(_selectedPage.get()); }

void MainPopup::SetRowUpgrageHitpoint() {
  if (auto page = HomePage()) page->InitHitpointUpgrage();
}
void MainPopup::SetRowUpgrageDamage() {
  if (auto page = HomePage()) page->InitDamageUpgrage();
}

void MainPopup::ShowHintHeroUpgrade(uint64_t count, const Sprite& icon) {
  if (!_character || !_character->Body()) return;

  auto floatingText = _heroUpgradePool->Single();
  if (!floatingText) return;

  floatingText->SetIcon(icon);
  floatingText->Init(_character->Chest(), count, [floatingText] { floatingText->Despawn(); });
}

void MainPopup::UpdateLanguage() {
  if (auto page = GetPage<MainHomePage>()) page->ChangedLanguage();
}

// Starts the guide, if the player sees the home page.
void MainPopup::EndOpenAfterStart() {
  auto page = HomePage();  // null while another page is open
  bool isCovered = PopupManager::GetLastPopup() != this;
  if (!page || isCovered) return;

  GameEventController::IsMainStarted = true;  // stays true until the menu closes
  UncoverEventBanner();
  page->OnGuideTrigger();
}

void MainPopup::OnFront() {
  UncoverEventBanner();
  if (_selectedPage) _selectedPage->OnFront();
}

void MainPopup::OnRefresh() {
  if (_selectedPage) _selectedPage->OnRefresh();
}

void MainPopup::OnHide() { GameEventController::IsFrontBanner = false; }
void MainPopup::OnBack() { GameEventController::IsFrontBanner = false; }
void MainPopup::OnClose() {
  GameEventController::IsFrontBanner = false;
  GameEventController::IsMainStarted = false;
}
