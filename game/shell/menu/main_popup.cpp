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
constexpr int upgradeNumbersInAdvance = 2;

void ShowDot(const Ref<MenuItem_Anim>& tab, IndicatorMainType type) {
  if (auto dot = tab ? tab->Indicator() : nullptr) dot->InitType(type);
}
}  // namespace

void MainPopup::Init(const Keep<Character>& character, const Ptr<MainPack>& main, const Template& prefabLocation) {
  _isFirstOpen = false;
  _main = main;
  _prefabLocation = prefabLocation;
  _character = character;
  menuSelect->Init([this](const Ref<PopupPage>& page) { SelectPage(page); });
  _heroUpgradePool = makeObject<HeroUpgradeText_Anim::Pool>();
  _heroUpgradePool->Spawn(_heroUpgradePrefab, _heroUpgradeContainer).WithInitialSize(upgradeNumbersInAdvance);

  ShowDot(GetMenuItem<MainHeroPage>(), IndicatorMainType::hero);
  ShowDot(GetMenuItem<MainMapPage>(), IndicatorMainType::map);
  ShowDot(GetMenuItem<MainHomePage>(), IndicatorMainType::home);
  ShowDot(GetMenuItem<ShopPopupPage>(), IndicatorMainType::shop);
  ShowDot(GetMenuItem<MainClanPage>(), IndicatorMainType::clans);
  _mainHeroPage = GetPage<MainHeroPage>();
  if (main->profile->level >= AppSettings::Global()->globalmap_open_level) start(GetPage<MainMapPage>()->Preload());
}

// Neither the tab nor the page changes here: whether the page opens is the action's decision.
void MainPopup::SelectPage(const Ref<PopupPage>& page) {
  if (!page || page == _selectedPage) return;
  Select action = page == GetPage<MainHeroPage>()    ? _heroSelectPageAction
                  : page == GetPage<MainMapPage>()   ? _mapSelectPageAction
                  : page == GetPage<ShopPopupPage>() ? _shopSelectPageAction
                  : page == GetPage<MainHomePage>()  ? _homeSelectPageAction
                  : page == GetPage<MainClanPage>()  ? _clanSelectPageAction
                                                     : nullptr;
  if (action) action();
}

void MainPopup::Show(const Ref<PopupPage>& page) {
  menuSelect->ShowPage(page);
  _selectedPage = page;
  show(_heroUpgradeContainer, HomePage() != nullptr);
}

void MainPopup::Report(OpenMenuStatData::MenuType menu) {
  EventController::OpenMenuAction.report(
      menu, _isFirstOpen ? OpenMenuStatData::ReasonType::tap : OpenMenuStatData::ReasonType::start);
  _isFirstOpen = true;
}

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
  page->object().setActive(true);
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

void MainPopup::ShowHintHeroUpgrade(uint64_t count) {
  if (!_character || !_character->Body()) return;
  auto number = _heroUpgradePool->Single();
  if (number) number->Init(_character->Chest(), count, [number] { number->Despawn(); });
}

void MainPopup::UpdateLanguage() {
  if (auto page = GetPage<MainHomePage>()) page->ChangedLanguage();
}

void MainPopup::EndOpenAfterStart() {
  auto page = HomePage();
  if (!page || PopupManager::GetLastPopup() != this) return;
  GameEventController::IsMainStarted = GameEventController::IsFrontBanner = true;
  if (auto& action = GameEventController::FrontBannerAction) action();
  page->OnGuideTrigger();
}

void MainPopup::OnFront() {
  GameEventController::IsFrontBanner = true;
  if (auto& action = GameEventController::FrontBannerAction) action();
  if (_selectedPage) _selectedPage->OnFront();
}

void MainPopup::OnRefresh() {
  if (_selectedPage) _selectedPage->OnRefresh();
}

void MainPopup::OnHide() { GameEventController::IsFrontBanner = false; }
void MainPopup::OnBack() { GameEventController::IsFrontBanner = false; }
void MainPopup::OnClose() { GameEventController::IsFrontBanner = GameEventController::IsMainStarted = false; }
