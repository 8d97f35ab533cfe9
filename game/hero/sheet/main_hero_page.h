// A hero's screen: tabs over his sheet, his looks, achievements, talents and the overview of his perks. It is a page of
// the main menu for the player's own hero, and stands in a popup for anybody else's. A tab's page is made when it is
// first chosen, and lasts for the visit.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/hero/sheet/hero_sheet_actions.h"
#include "game/ui/popups/popup_page.h"
#include "game/ui/widgets/tabs.h"

class HeroPage;
class IndicatorComponent;
class OverviewPage;
class SkinPage;
struct MainPack;

class MainHeroPage : public PopupPage, public HeroSheetActions {
 public:
  MEMBER_ENUM(MenuType, none, hero, skins, achievement, talent, overview);
  // The pictures of the tabs.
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

  void Init(const Ptr<MainPack>& main);
  void StartPage();  // the first tab
  void OnClickSelectMenu(MenuType type);
  void ShowSelectedMenu(MenuType type);
  // The emblems of the duels, which come with the hero's own data.
  void InitEmblem();
  void Dispose();

  Ref<PopupPage> GetPage(MenuType type) const;  // none until its tab has been chosen
  Ref<IndicatorComponent> GetIndicatorFromMenu(MenuType type) const;

  void OnOpen() override { StartPage(); }
  void OnFront() override;
  void OnRefresh() override;
  void OnClose() override { Dispose(); }

 private:
  void InitMenu();
  void AddRedDots();
  template <class Page>
  Ref<Page> PageOf(MenuType type, const TemplateOf<Page>& prefab);
  void InitHeroPage();
  void InitSkinPage();
  template <class Page>
  void AskHostToFill(MenuType type, Page& page, const std::function<void(Page&, Done)>& fill);

  REQUIRED_FIELD(_heroPagePrefab, TemplateOf<HeroPage>);
  REQUIRED_FIELD(_skinPagePrefab, TemplateOf<SkinPage>);
  REQUIRED_FIELD(_achievementsPagePrefab, Template);
  REQUIRED_FIELD(_talentPagePrefab, TemplateOf<TalentPage>);
  REQUIRED_FIELD(_overviewPagePrefab, TemplateOf<OverviewPage>);
  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  REQUIRED_FIELD(_pageContainer, Ref<SceneObject>);
  FIELD(_menuSettings, Settings);

  Ptr<MainPack> _main;
  List<MenuType> _menuTypes;
  Tabs<MenuType> _tabs;
  List<MenuType> _filledPages;  // of those that the host fills
};
