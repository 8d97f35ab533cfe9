// MainHeroPage shows all about a hero in tabs: what he wears, his skins, achievements and talents, and an
// overview of his perks. The main menu contains it for the player's own hero, and HeroPopup for the heroes of
// other players.
//
// The page of a tab is created when the player selects the tab for the first time. It is kept until MainHeroPage
// closes.
//
//   page->Init(main);
//   page->SetClickGadget([this](FigureType type, auto) { … });      // all actions are in HeroSheetActions
//
// The actions can be set before Init() or after it.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/hero/sheet/hero_sheet_actions.h"
#include "game/ui/popups/popup_page.h"
#include "game/ui/widgets/tabs.h"

class HeroPage;
class IndicatorComponent;
class Label;
class OverviewPage;
class SkinCharacterItem;
class SkinPage;
struct MainPack;

class MainHeroPage : public PopupPage, public HeroSheetActions {
 public:
  MEMBER_ENUM(MenuType, none, hero, skins, achievement, talent, overview);
  // The icons of the tabs.
  struct Settings {
    RECORD(Settings);
    FIELD(hero, Sprite);
    FIELD(skins, Sprite);
    FIELD(achievement, Sprite);
    FIELD(talent, Sprite);
    FIELD(overview, Sprite);
    Sprite Get(MenuType type) const;
  };
  COMPONENT(MainHeroPage, PopupPage);

  // Creates the tabs. If the page is visible already, this also selects the first tab. Otherwise that happens
  // when the page opens.
  void Init(const Ptr<MainPack>& main);
  // Opens the page of a tab, and creates the page first if necessary.
  void OnClickSelectMenu(MenuType type);
  void StartPage();                                        // opens the first tab
  // Shows a page that exists already. To open a tab, call OnClickSelectMenu() instead, which calls this function.
  void ShowSelectedMenu(MenuType type);
  // Shows the duel emblems. Call this when they have arrived, because Init() may run before that.
  void InitEmblem();
  void Dispose();                                          // removes all tabs and pages

  // Returns the page of a tab, or null if the player hasn't selected this tab yet.
  Ref<PopupPage> GetPage(MenuType type) const;
  Ref<IndicatorComponent> GetIndicatorFromMenu(MenuType type) const;

  void OnOpen() override { StartPage(); }
  void OnFront() override;
  void OnRefresh() override;
  void OnClose() override { Dispose(); }

 private:
  void InitMenu();
  void AddRedDots();
  void InitOwner();
  template <class Page>
  Ref<Page> GetOrCreatePage(MenuType type, const TemplateOf<Page>& prefab);
  void InitHeroPage();
  void InitSkinPage();
  void OpenAchievements();
  void OpenTalents();
  void OpenOverview();
  template <class Page>
  void OpenPageWithData(MenuType type, Page& page, const std::function<void(Page&, Done)>& loadData);
  void ShowLoadedPage(MenuType type);

  REQUIRED_FIELD(_heroPagePrefab, TemplateOf<HeroPage>);
  REQUIRED_FIELD(_skinPagePrefab, TemplateOf<SkinPage>);
  REQUIRED_FIELD(_achievementsPagePrefab, TemplateOf<AchievementsPage>);
  REQUIRED_FIELD(_talentPagePrefab, TemplateOf<TalentPage>);
  REQUIRED_FIELD(_overviewPagePrefab, TemplateOf<OverviewPage>);
  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  REQUIRED_FIELD(_pageContainer, Ref<SceneObject>);
  FIELD(_menuSettings, Settings);
  // The name, face and level of another player. They are hidden while the page `hero` is open, which shows them
  // itself.
  REQUIRED_FIELD(_ownerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_ownerSkin, Ref<SkinCharacterItem>);
  REQUIRED_FIELD(_ownerNameText, Ref<Label>);
  REQUIRED_FIELD(_ownerLevelText, Ref<Label>);

  Ptr<MainPack> _main;
  List<MenuType> _menuTypes;
  Tabs<MenuType> _tabs;
  List<MenuType> _loadedPages;                             // see OpenPageWithData()
};
