#include "game/map/tower/tower_popup.h"

#include "game/map/tower/tower_battle_page.h"
#include "game/map/tower/tower_master_page.h"
#include "game/map/tower/tower_perks_page.h"
#include "game/player/indicators/indicator_component.h"
#include "game/pvp/tops/tower_tops_page.h"

DESCRIBE_COMPONENT(TowerPopup);

TowerBattlePage& TowerPopup::BattlePage() const { return *_battlePage; }
TowerTopsPage& TowerPopup::TopsPage() const { return *_topsPage; }
TowerMasterPage& TowerPopup::MasterPage() const { return *_masterPage; }

void TowerPopup::Init(const Ptr<MainPack>& main, const TowerPack& answer, const Ptr<TowerResource>& resource) {
  _battlePage->Init(main, resource);
  _perksPage->Init(*main);
  _topsPage->Init(main);
  _masterPage->Init(main, answer);
  InitMenu(resource->Settings());
}

// Creates the tabs of the window with their icons and red dots, and opens the first one.
void TowerPopup::InitMenu(const Settings& settings) {
  using enum TowerMenuType;
  _tabs.pages = {{battle, _battlePage}, {perks, _perksPage}, {tops, _topsPage}, {master, _masterPage}};

  _tabs.RemoveAll();
  for (auto type : _menuTypes) {
    auto& tab = _tabs.Add(*_selectBox, type, nameOf(type) + "Tab", [this, type] { SelectMenu(type); });
    tab.SetIcon(settings.Get(type));
  }

  auto battleIndicator = _tabs.IndicatorOf(battle);
  if (battleIndicator) battleIndicator->Add<TowerFreeKeySignal>();
  auto pathIndicator = _tabs.IndicatorOf(master);
  if (pathIndicator) pathIndicator->Add<TowerAwardPathSignal, TowerNewPathSignal>();

  if (_menuTypes.empty()) return;

  // Open the first tab. If the window has been filled again, its present tab stays open. A click on a tab also
  // calls _openPageAction, but Reopen doesn't, so call it here.
  _tabs.Reopen(_menuTypes.front());
  _openPageAction(_tabs.Current());
}

void TowerPopup::SelectMenu(MenuType type) {
  _tabs.Select(type);
  _openPageAction(type);
}
