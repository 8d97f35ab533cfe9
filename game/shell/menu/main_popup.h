// The main menu: five pages, and the tabs below them. A tab doesn't open its page by itself, because the page may
// be locked, or may need data from the server. It calls an action that MainController has set, and the action
// opens the page:
//
//   popup->Init(character, main, prefabLocation);
//   popup->SetHomeSelectPage([…] { popup->InitHomePage(actions); });    // the action of this page's tab
//   popup->ShowPage<MainHomePage>();                                    // runs it, like a press on the tab
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/analytics/stat_data.h"
#include "game/shell/menu/main_home_page.h"
#include "game/shell/menu/menu_select_box.h"
#include "game/ui/anims/hero_upgrade_text_anim.h"
#include "game/ui/popups/popup.h"

class Character;
class MainClanPage;
class MainHeroPage;
class MainMapPage;
class ShopPopupPage;
struct MainPack;

class MainPopup : public Popup {
 public:
  using Select = std::function<void()>;
  COMPONENT(MainPopup, Popup);

  // ---- Preparing the menu

  // Prepares the tabs, but opens no page. `prefabLocation` is the template of the home page's background, which
  // shows the place that the player has reached in the campaign.
  void Init(const Keep<Character>& character, const Ptr<MainPack>& main, const Template& prefabLocation);
  // Set the actions of the tabs. An action opens its page by InitHomePage(), OpenHeroPage(), InitMapPage(),
  // InitShopPage() or InitClanPage().
  void SetHomeSelectPage(Select action) { _homeSelectPageAction = std::move(action); }
  void SetHeroSelectPage(Select action) { _heroSelectPageAction = std::move(action); }
  void SetMapSelectPage(Select action) { _mapSelectPageAction = std::move(action); }
  void SetShopSelectPage(Select action) { _shopSelectPageAction = std::move(action); }
  void SetClanSelectPage(Select action) { _clanSelectPageAction = std::move(action); }
  // Makes the tab of this page look locked. If the player presses it, the tab's action tells him the reason.
  template <class T>
  void SetLock(bool state) {
    if (auto item = GetMenuItem<T>()) item->SetBlock(state);
  }
  // Shows on the locked tab from which level on the player can open the page.
  template <class T>
  void ShowOpenLevel(int level) {
    if (auto item = GetMenuItem<T>()) item->ShowOpenLevel(level);
  }

  // ---- Opening a page

  // Runs the action of the page's tab, as if the player had pressed the tab.
  template <class T>
  void ShowPage() {
    menuSelect->OnClickSelectPage(GetPage<T>());
  }
  // Only the actions of the tabs call these functions. Each function shows one page and fills it. If the menu
  // doesn't have this page, the function does nothing, or returns null.
  void InitHomePage(const MainHomePage::Actions& actions);
  void OpenHeroPage() { Open(); }  // with the data that is loaded already
  void Open();  // also opens the hero page, in spite of its name; call OpenHeroPage() instead
  // `lastId` is the id of the place that the map shows in the middle, such as the place of the last battle.
  Ref<MainMapPage> InitMapPage(const Ptr<MainPack>& main, int lastId);
  Ref<ShopPopupPage> InitShopPage();
  Ref<MainClanPage> InitClanPage();

  // ---- Using the open menu

  template <class T>
  Ref<T> GetPage() const {
    return menuSelect->GetPage<T>();
  }
  const Ref<PopupPage>& SelectedPage() const { return _selectedPage; }

  // Updates the hero page. Unlike InitHomePage() and the others above, this function doesn't open its page. Call it
  // after OpenHeroPage(), when the server has sent newer data.
  void InitHeroPage();
  // Update the row of the home page that upgrades the hero's health, or his damage. They do nothing if another
  // page is shown.
  void SetRowUpgrageHitpoint();
  void SetRowUpgrageDamage();
  // Lets "+count" float over the hero. The icon beside it says what has grown.
  void ShowHintHeroUpgrade(uint64_t count, const Sprite& icon = {});
  void UpdateLanguage();  // updates the texts of the home page
  // Call this when the popups that appear at the start have been closed. It starts the guide and the event
  // banner, if the home page is open.
  void EndOpenAfterStart();

 private:
  void OnFront() override;
  void OnRefresh() override;
  void OnHide() override;
  void OnBack() override;
  void OnClose() override;

  template <class T>
  Ref<MenuItem_Anim> GetMenuItem() const {
    return menuSelect->GetMenuItem<T>();
  }
  void InitRedDots();
  void SelectPage(const Ref<PopupPage>& page);
  Select ActionOf(const Ref<PopupPage>& page) const;
  void Show(const Ref<PopupPage>& page);
  void Report(OpenMenuStatData::MenuType menu);
  Ref<MainHomePage> HomePage() const;  // null while another page is shown

  Ref<MainHeroPage> _mainHeroPage;
  REQUIRED_FIELD(menuSelect, Ref<MenuSelectBox>);
  FIELD(_heroUpgradePrefab, Template);
  FIELD(_heroUpgradeContainer, Ref<SceneObject>);
  Select _heroSelectPageAction;
  Select _mapSelectPageAction;
  Select _shopSelectPageAction;
  Select _homeSelectPageAction;
  Select _clanSelectPageAction;
  Ref<PopupPage> _selectedPage;
  Keep<HeroUpgradeText_Anim::Pool> _heroUpgradePool;
  Keep<Character> _character;
  Template _prefabLocation;  // the background of the home page
  Ptr<MainPack> _main;
  bool _isFirstOpen = false;  // becomes true when the menu has opened its first page
};
