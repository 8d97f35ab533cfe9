// The main menu: five pages and the tab bar below them. It only shows; what a touch leads to is decided by the hub,
// which sets an action for each page and then opens the page with the operations below.
#pragma once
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

  void Init(const Keep<Character>& character, const Ptr<MainPack>& main, const Template& prefabLocation);

  // What the touch of a tab runs.
  void SetHeroSelectPage(Select action) { _heroSelectPageAction = std::move(action); }
  void SetMapSelectPage(Select action) { _mapSelectPageAction = std::move(action); }
  void SetShopSelectPage(Select action) { _shopSelectPageAction = std::move(action); }
  void SetHomeSelectPage(Select action) { _homeSelectPageAction = std::move(action); }
  void SetClanSelectPage(Select action) { _clanSelectPageAction = std::move(action); }

  template <class T>
  Ref<T> GetPage() const {
    return menuSelect->GetPage<T>();
  }
  template <class T>
  Ref<MenuItem_Anim> GetMenuItem() const {
    return menuSelect->GetMenuItem<T>();
  }
  // Does what the touch of that page's tab does.
  template <class T>
  void ShowPage() {
    menuSelect->OnClickSelectPage(GetPage<T>());
  }
  // The tab looks closed; it can still be touched, to say why.
  template <class T>
  void SetLock(bool state) {
    if (auto item = GetMenuItem<T>()) item->SetBlock(state);
  }
  const Ref<PopupPage>& SelectedPage() const { return _selectedPage; }

  // Each opens its page and fills it with what is known.
  void Open();                                                             // the hero's
  void InitHeroPage();                                                     // again, once his data has arrived
  void InitHomePage(const MainHomePage::Actions& actions);
  Ref<ShopPopupPage> InitShopPage();
  Ref<MainClanPage> InitClanPage();
  Ref<MainMapPage> InitMapPage(const Ptr<MainPack>& main, int lastId);

  // The home page follows the player's state, while it is shown.
  void SetRowUpgrageHitpoint();
  void SetRowUpgrageDamage();
  void ShowHintHeroUpgrade(uint64_t count);                                // the gain floats over the hero
  void UpdateLanguage();
  // Nothing comes up by itself any more.
  void EndOpenAfterStart();

  void OnFront() override;
  void OnRefresh() override;
  void OnHide() override;
  void OnBack() override;
  void OnClose() override;

 private:
  void SelectPage(const Ref<PopupPage>& page);
  void Show(const Ref<PopupPage>& page);
  void Report(OpenMenuStatData::MenuType menu);
  Ref<MainHomePage> HomePage() const;                                      // none while another page is shown

  Ref<MainHeroPage> _mainHeroPage;
  REQUIRED_FIELD(menuSelect, Ref<MenuSelectBox>);
  FIELD(_heroUpgradePrefab, Template);
  FIELD(_heroUpgradeContainer, Ref<SceneObject>);
  Select _heroSelectPageAction, _mapSelectPageAction, _shopSelectPageAction, _homeSelectPageAction,
      _clanSelectPageAction;
  Ref<PopupPage> _selectedPage;
  Keep<HeroUpgradeText_Anim::Pool> _heroUpgradePool;
  Keep<Character> _character;
  Template _prefabLocation;
  Ptr<MainPack> _main;
  bool _isFirstOpen = false;                                               // a page has been opened
};
