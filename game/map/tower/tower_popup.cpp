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

// Creates the tabs of the window with their icons and red dots, and opens one of them.
void TowerPopup::InitMenu(const Settings& settings) {
  using enum TowerMenuType;
  _tabs.pages = {{battle, _battlePage}, {perks, _perksPage}, {tops, _topsPage}, {master, _masterPage}};

  _tabs.RemoveAll();
  for (auto type : _menuTypes) {
    auto& tab = _tabs.Add(*_selectBox, type, nameOf(type) + "Tab", [this, type] { SelectMenu(type); });
    tab.SetIcon(settings.Get(type));
  }

  AddSignals();
  if (_menuTypes.empty()) return;

  _tabs.Reopen(/*first=*/_menuTypes.front());  // opens the first tab, unless the player already sees another one
  _openPageAction(_tabs.Current());
}

// Sets when the tabs show a red dot.
void TowerPopup::AddSignals() {
  auto battleIndicator = _tabs.IndicatorOf(MenuType::battle);
  if (battleIndicator) battleIndicator->Add<TowerFreeKeySignal>();

  auto pathIndicator = _tabs.IndicatorOf(MenuType::master);
  if (pathIndicator) pathIndicator->Add<TowerAwardPathSignal, TowerNewPathSignal>();
}

void TowerPopup::SelectMenu(MenuType type) {
  _tabs.Select(type);
  _openPageAction(type);
}
