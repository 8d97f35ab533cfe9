// The tower's window. It has four pages: the battle, the perks, the leaderboards ("tops") and the tower path
// (TowerMasterPage). The player opens a page by its tab. TowerMenuType lists the tabs.
//
// First set the callbacks of the pages. Then call Init, which opens the first page, and may run a callback.
#pragma once
#include "game/map/tower/tower_resource.h"
#include "game/ui/widgets/tabs.h"

class TowerBattlePage;
class TowerMasterPage;
class TowerPerksPage;
class TowerTopsPage;
struct TowerPack;

class TowerPopup : public Popup {
 public:
  using MenuType = TowerMenuType;
  using Settings = TowerMenuSettings;
  COMPONENT(TowerPopup, Popup);

  void Init(const Ptr<MainPack>& main, const TowerPack& answer, const Ptr<TowerResource>& resource);
  void SelectMenu(MenuType type);                // opens this tab
  // `action` runs each time a tab opens, also without a click.
  void SetClickOpenPage(std::function<void(MenuType tab)> action) { _openPageAction.set(std::move(action)); }

  TowerBattlePage& BattlePage() const;
  TowerTopsPage& TopsPage() const;
  TowerMasterPage& MasterPage() const;

 private:
  void InitMenu(const Settings& settings);
  void AddSignals();

  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  FIELD(_menuTypes, List<TowerMenuType>);
  REQUIRED_FIELD(_battlePage, Ref<TowerBattlePage>);
  REQUIRED_FIELD(_perksPage, Ref<TowerPerksPage>);
  REQUIRED_FIELD(_topsPage, Ref<TowerTopsPage>);
  REQUIRED_FIELD(_masterPage, Ref<TowerMasterPage>);

  Tabs<MenuType> _tabs;
  Action<MenuType> _openPageAction;
};
