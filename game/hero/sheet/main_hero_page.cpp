#include "game/hero/sheet/main_hero_page.h"

#include "game/core/call.h"
#include "game/core/field_named.h"
#include "game/core/hero_slots.h"
#include "game/hero/items/slot_signals.h"
#include "game/hero/sheet/hero_page.h"
#include "game/hero/sheet/overview_page.h"
#include "game/hero/skins/select_character_block.h"
#include "game/hero/talents/talent_page.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/progress/achievements/achievements_page.h"

DESCRIBE(MainHeroPage::Settings);
DESCRIBE_COMPONENT(MainHeroPage);

namespace {
using enum MainHeroPage::MenuType;

// Calls whatever the host has set by then; nothing when that is nothing.
template <class... Args>
auto Forward(const std::function<void(Args...)>& action) {
  return [&action](Args... args) { CallIfSet(action, args...); };
}

// The same for a button that doesn't wait for the outcome.
auto ForwardClick(const std::function<void(HeroSheetActions::Done)>& action) {
  return [&action] { CallIfSet(action, nullptr); };
}
}  // namespace

Sprite MainHeroPage::Settings::Get(MenuType type) const { return ValueOf<Sprite>(*this, type); }

void MainHeroPage::Init(const Ptr<MainPack>& main) {
  _main = main;
  InitMenu();
  if (IsShow()) StartPage();
}

void MainHeroPage::InitMenu() {
  Dispose();
  _menuTypes = {hero, skins, achievement, talent, overview};
  if (!_main->IsMy) std::erase(_menuTypes, skins);
  for (auto type : _menuTypes)
    _tabs.Add(*_selectBox, type, nameOf(type) + "_tab", [this, type] { OnClickSelectMenu(type); })
        .SetIcon(_menuSettings.Get(type));
  if (_main->IsMy) AddRedDots();
}

void MainHeroPage::AddRedDots() {
  GetIndicatorFromMenu(talent)->Add<TalentsIndicatorSignal>();
  GetIndicatorFromMenu(skins)->Add<HeroNewSkinSignal>();
  GetIndicatorFromMenu(achievement)->InitType(IndicatorMainType::achievements);
  auto sheet = GetIndicatorFromMenu(hero);
  sheet->Add<GlovesIndicatorSignal, GlovesNewSignal, BannerNewSignal>();
  for (auto type : HeroSlots::equipment) ListenToSlot(*sheet, type);
  for (auto type : HeroSlots::gadgets) ListenToSlot(*sheet, type);
  for (auto type : HeroSlots::jewelry) ListenToSlot(*sheet, type);
}

Ref<PopupPage> MainHeroPage::GetPage(MenuType type) const { return _tabs.PageOf(type); }

Ref<IndicatorComponent> MainHeroPage::GetIndicatorFromMenu(MenuType type) const { return _tabs.IndicatorOf(type); }

void MainHeroPage::StartPage() {
  if (_tabs.Has(hero)) OnClickSelectMenu(hero);
}

// The page of a tab; a new one is hidden.
template <class Page>
Ref<Page> MainHeroPage::PageOf(MenuType type, const TemplateOf<Page>& prefab) {
  if (auto page = GetPage(type)) return static_cast<Page*>(page.get());
  auto page = prefab.instantiate(_pageContainer);
  page->Show(false);
  _tabs.pages[type] = page;
  return page;
}

// The tab shows when the host is done, and later as it is, while the page asks for what is new. A page that was never
// filled, for want of an answer, is asked for again.
template <class Page>
void MainHeroPage::AskHostToFill(MenuType type, Page& page, const std::function<void(Page&, Done)>& fill) {
  if (_filledPages.has(type)) {
    ShowSelectedMenu(type);
    return page.OnRefresh();
  }
  if (!fill) return;
  fill(page, [this, type, page = Ref(&page)] {
    if (!page) return;
    _filledPages.push_back(type);
    ShowSelectedMenu(type);
  });
}

void MainHeroPage::OnClickSelectMenu(MenuType type) {
  switch (type) {
    case hero:
      if (!GetPage(hero)) InitHeroPage();
      break;
    case skins:
      if (!GetPage(skins)) InitSkinPage();
      break;
    case achievement: {
      auto page = PageOf(achievement, TemplateOf<AchievementsPage>(_achievementsPagePrefab.path()));
      page->SetClickTalents([this] { OnClickSelectMenu(talent); });
      return AskHostToFill(achievement, *page, _clickAchievementsPage);
    }
    case talent: return AskHostToFill(talent, *PageOf(talent, _talentPagePrefab), _clickTalentPage);
    case overview: PageOf(overview, _overviewPagePrefab)->Init(_main); break;
    default: return;
  }
  ShowSelectedMenu(type);
}

void MainHeroPage::InitHeroPage() {
  auto page = PageOf(hero, _heroPagePrefab);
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

void MainHeroPage::InitSkinPage() { PageOf(skins, _skinPagePrefab)->Init(Forward(_clickChangeSkinAction), false); }

void MainHeroPage::ShowSelectedMenu(MenuType type) {
  if (GetPage(type)) _tabs.Select(type);
}

void MainHeroPage::InitEmblem() {
  if (GetPage(hero)) PageOf(hero, _heroPagePrefab)->InitDuelsEmblem();
}

void MainHeroPage::OnFront() { _tabs.OnFront(); }

// All others are filled when they are selected: what he hasn't opened isn't seen.
void MainHeroPage::OnRefresh() {
  for (auto type : {hero, skins})
    if (auto page = GetPage(type)) page->OnRefresh();
  if (auto open = _tabs.Current(); open != hero && open != skins) OnClickSelectMenu(open);
}

void MainHeroPage::Dispose() {
  _tabs.RemoveAll();
  _pageContainer->destroyChildren();
  _tabs.pages.clear();
  _filledPages.clear();
}
