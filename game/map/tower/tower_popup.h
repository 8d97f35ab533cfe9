// The tower's window. It has four tabs: the battle, the perks, the leaderboards and the tower path. Each tab
// shows a page, and TowerMenuType lists the tabs.
//
// Set the callbacks of the pages before you call Init. It opens the first tab, which may run one of them.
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
  void SetClickOpenPage(std::function<void(MenuType)> action) { _openPageAction.set(std::move(action)); }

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
