// The tower's leaderboards: floors, stones, and the stones of the clans. The floors of all time are ranked amp by amp.
#pragma once
#include "game/pvp/tops/tops_page.h"

class Dropdown;

class TowerTopsPage : public TopsPage {
 public:
  COMPONENT(TowerTopsPage, TopsPage);

  void Init(const Ptr<MainPack>& main);
  // The action also gets the amp that is chosen.
  void SetClickTop(std::function<void(TopType, TowerType, TopReceiver)> action);

  static int DropdownByType(TowerType type) { return static_cast<int>(type) - 1; }
  static TowerType TypeByDropdown(int index) { return static_cast<TowerType>(index + 1); }

 private:
  void InitDropdown();
  void ShowMenus(TopType type);
  void DrawTop(const Ptr<TopPack>& pack) override;

  REQUIRED_FIELD(_dropdown, Ref<Dropdown>);
  TowerType _selectedDropdownType = TowerType::red_stone;
};
