#include "game/hero/sheet/main_hero_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/field_named.h"
#include "game/core/hero_slots.h"
#include "game/hero/items/slot_signals.h"
#include "game/hero/sheet/hero_page.h"
#include "game/hero/sheet/overview_page.h"
#include "game/hero/skins/select_character_block.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/hero/talents/talent_page.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/progress/achievements/achievements_page.h"

DESCRIBE(MainHeroPage::Settings);
DESCRIBE_COMPONENT(MainHeroPage);

namespace {
using enum MainHeroPage::MenuType;

// Returns a function that calls `action`. It stores a reference instead of a copy, because `action` may be set
// after the page has been created.
template <class... Args>
auto Forward(const std::function<void(Args...)>& action) {
  return [&action](Args... args) { CallIfSet(action, args...); };
}

// Returns a function for a button, which calls `action` without a callback. It stores a reference instead of a
// copy, because `action` may be set later.
auto ForwardClick(const std::function<void(HeroSheetActions::Done)>& action) {
  return [&action] { CallIfSet(action, /*callback=*/nullptr); };
}
}  // namespace

// Returns the icon of a tab: the field `skins` for MenuType::skins, for example.
Sprite MainHeroPage::Settings::Get(MenuType type) const { return ValueOf<Sprite>(*this, type); }

void MainHeroPage::Init(const Ptr<MainPack>& main) {
  _main = main;
  InitMenu();
  InitOwner();
  if (IsShow()) StartPage();
}

// Creates the tabs. The tab for skins exists only for the player's own hero.
void MainHeroPage::InitMenu() {
  Dispose();      // removes the tabs and pages of an earlier Init()
  _menuTypes = {hero, skins, achievement, talent, overview};
  if (!_main->IsMy) std::erase(_menuTypes, skins);

  for (auto type : _menuTypes) {
    auto& tab = _tabs.Add(*_selectBox, type, nameOf(type) + "_tab", [this, type] { OnClickSelectMenu(type); });
    tab.SetIcon(_menuSettings.Get(type));
  }
  if (_main->IsMy) AddRedDots();
}

void MainHeroPage::AddRedDots() {
  GetIndicatorFromMenu(talent)->Add<TalentsIndicatorSignal>();
  GetIndicatorFromMenu(skins)->Add<HeroNewSkinSignal>();
  GetIndicatorFromMenu(achievement)->InitType(IndicatorMainType::achievements);      // a whole group of signals

  auto heroDot = GetIndicatorFromMenu(hero);
  heroDot->Add<GlovesIndicatorSignal, GlovesNewSignal, BannerNewSignal>();
  for (auto type : HeroSlots::equipment) ListenToSlot(*heroDot, type);
  for (auto type : HeroSlots::gadgets) ListenToSlot(*heroDot, type);
  for (auto type : HeroSlots::jewelry) ListenToSlot(*heroDot, type);
}

// Fills the header with the name, face and level of another player. ShowSelectedMenu() shows this header.
void MainHeroPage::InitOwner() {
  show(_ownerSwitch, false);
  if (_main->IsMy) return;

  const auto& profile = *_main->profile;
  _ownerSkin->Init(profile.Skin());
  setText(_ownerNameText, profile.nick);
  setText(_ownerLevelText, LocalizeKey::GetLevel(profile.level));
}

Ref<PopupPage> MainHeroPage::GetPage(MenuType type) const { return _tabs.PageOf(type); }

Ref<IndicatorComponent> MainHeroPage::GetIndicatorFromMenu(MenuType type) const { return _tabs.IndicatorOf(type); }

void MainHeroPage::StartPage() {
  if (_tabs.Has(hero)) OnClickSelectMenu(hero);
}

// Returns the page of a tab, and creates it first if necessary. A new page stays hidden until ShowSelectedMenu() is
// called.
template <class Page>
Ref<Page> MainHeroPage::GetOrCreatePage(MenuType type, const TemplateOf<Page>& prefab) {
  auto existingPage = GetPage(type);
  if (existingPage) return static_cast<Page*>(existingPage.get());

  auto page = prefab.instantiate(_pageContainer);
  page->Show(false);
  _tabs.pages[type] = page;
  return page;
}

// Opens a page whose data comes from the server. The first time, the page stays hidden until `loadData` has filled
// it.
template <class Page>
void MainHeroPage::OpenPageWithData(MenuType type, Page& page, const std::function<void(Page&, Done)>& loadData) {
  bool hasData = _loadedPages.has(type);
  if (hasData) {
    ShowSelectedMenu(type);
    page.OnRefresh();      // shows what has changed since then
    return;
  }

  if (!loadData) return;
  auto showPage = [this, type, page = Ref(&page)] {
    if (page) ShowLoadedPage(type);
  };
  loadData(page, showPage);
}

void MainHeroPage::ShowLoadedPage(MenuType type) {
  _loadedPages.push_back(type);
  ShowSelectedMenu(type);
}

// Opens the page of a tab, and creates it the first time.
void MainHeroPage::OnClickSelectMenu(MenuType type) {
  switch (type) {
    case hero:
      if (!GetPage(hero)) InitHeroPage();
      return ShowSelectedMenu(hero);
    case skins:
      if (!GetPage(skins)) InitSkinPage();
      return ShowSelectedMenu(skins);
    case achievement: return OpenAchievements();
    case talent: return OpenTalents();
    case overview: return OpenOverview();
    default: return;
  }
}

void MainHeroPage::OpenAchievements() {
  auto page = GetOrCreatePage(achievement, _achievementsPagePrefab);
  page->SetClickTalents([this] { OnClickSelectMenu(talent); });
  OpenPageWithData(achievement, *page, /*loadData=*/_clickAchievementsPage);
}

void MainHeroPage::OpenTalents() {
  auto page = GetOrCreatePage(talent, _talentPagePrefab);
  OpenPageWithData(talent, *page, /*loadData=*/_clickTalentPage);
}

void MainHeroPage::OpenOverview() {
  auto page = GetOrCreatePage(overview, _overviewPagePrefab);
  page->Init(_main);
  ShowSelectedMenu(overview);
}

// Creates the page with the hero, and connects its buttons to the actions that MainController sets.
void MainHeroPage::InitHeroPage() {
  auto page = GetOrCreatePage(hero, _heroPagePrefab);
  page->Init(_main);

  page->SetClickEquipment(Forward(_clickEquipmentAction));
  page->SetClickGadget(Forward(_clickGadgetAction));
  page->SetClickJewelry(Forward(_clickJewelryAction));
  page->SetClickJewelry(ForwardClick(_clickCollectionJewelryAction));
  page->SetClickGloves(ForwardClick(_clickGlovesAction));
  page->SetClickBattleBanner(ForwardClick(_clickBattleBannerAction));
  page->SetClickArtifact(ForwardClick(_clickArtifactAction));
  page->SetClickVisibility(Forward(_clickEquipmentVisibility));
  page->SeClickBannerVisibility(Forward(_clickBannerVisibility));
  page->SetClickInvite(Forward(_clickInviteAction));
  page->SetClickUpRank(Forward(_clickUpRankAction));
  page->SetClickDownRank(Forward(_clickDownRankAction));
}

void MainHeroPage::InitSkinPage() {
  auto page = GetOrCreatePage(skins, _skinPagePrefab);
  page->Init(Forward(_clickChangeSkinAction), /*isGuide=*/false);
}

void MainHeroPage::ShowSelectedMenu(MenuType type) {
  if (!GetPage(type)) return;
  _tabs.Select(type);

  // The page `hero` has its own header. The other pages only need one if they belong to another player.
  bool needsOwner = !_main->IsMy && type != hero;
  show(_ownerSwitch, needsOwner);
}

void MainHeroPage::InitEmblem() {
  auto page = GetPage(hero);
  if (page) static_cast<HeroPage&>(*page).InitDuelsEmblem();
}

void MainHeroPage::OnFront() { _tabs.OnFront(); }

// Updates the pages `hero` and `skins`, even if another tab is open. All other pages are updated each time the
// player selects their tab, so only the open one must be updated now.
void MainHeroPage::OnRefresh() {
  for (auto type : {hero, skins}) {
    auto page = GetPage(type);
    if (page) page->OnRefresh();
  }

  auto openType = _tabs.Current();
  bool isRefreshed = openType == hero || openType == skins;
  if (!isRefreshed) OnClickSelectMenu(openType);  // selecting a tab updates its page
}

void MainHeroPage::Dispose() {
  _tabs.RemoveAll();
  _pageContainer->destroyChildren();
  _tabs.pages.clear();
  _loadedPages.clear();
}
