#include "game/map/tower/tower_popup.h"

#include "game/map/tower/tower_battle_page.h"
#include "game/map/tower/tower_master_page.h"
#include "game/map/tower/tower_perks_page.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/indicators/indicator_signals.h"
#include "game/pvp/tops/tower_tops_page.h"
#include "game/ui/widgets/select_box.h"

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
  OnFront();
}

void TowerPopup::InitMenu(const Settings& settings) {
  using enum TowerMenuType;
  _pages = {{battle, _battlePage}, {perks, _perksPage}, {tops, _topsPage}, {master, _masterPage}};
  for (const auto& [type, page] : _pages) page->Show(false);
  for (auto type : _menuTypes) {
    auto tab = _menu[type] = _selectBox->CreateItem();
    tab->object().name = nameOf(type) + "Tab";
    tab->SetIcon(settings.Get(type));
    tab->SelectAction.set([this, type] { SelectMenu(type); });
    if (!tab->Indicator()) continue;
    if (type == battle) tab->Indicator()->Add<TowerFreeKeySignal>();
    if (type == master) tab->Indicator()->Add<TowerAwardPathSignal, TowerNewPathSignal>();
  }
  if (!_menuTypes.empty()) SelectMenu(_menuTypes.front());
}

void TowerPopup::SelectMenu(MenuType type) {
  _currentSelect = type;
  _selectBox->ShowItem(_menu[type]);
  for (const auto& [each, page] : _pages) page->Show(each == type);
  _openPageAction(type);
}

void TowerPopup::OnFront() {
  if (auto current = _pages.find(_currentSelect); current != _pages.end()) current->second->OnFront();
}
