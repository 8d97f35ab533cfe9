// The leaderboards of the tower. They rank the players by the floors that they have won, or by the stones that they
// have found there, and the clans by stones. Each player climbs the tower separately for each TowerType. So for the
// floors of all time there is a separate leaderboard for each type, which the player chooses from a list.
#pragma once
#include "game/pvp/tops/tops_page.h"

class Dropdown;

class TowerTopsPage : public TopsPage {
 public:
  COMPONENT(TowerTopsPage, TopsPage);

  void Init(const Ptr<MainPack>& main);
  // Call this instead of TopsPage::SetClickTop. The action also gets the chosen TowerType.
  void SetClickTop(std::function<void(TopType type, TowerType tower, TopReceiver receiver)> action);

 private:
  // These functions convert between a tower and its index in the list of towers. The indices start with 0, the
  // types with 1.
  static int DropdownByType(TowerType tower) { return static_cast<int>(tower) - 1; }
  static TowerType TypeByDropdown(int index) { return static_cast<TowerType>(index + 1); }

  void InitDropdown();
  void ShowMenus(TopType type);
  void DrawTop(const Ptr<TopPack>& pack) override;
  void DrawClans(const Ptr<TopPack>& pack);
  void DrawPlayers(const Ptr<TopPack>& pack);

  REQUIRED_FIELD(_dropdown, Ref<Dropdown>);
  FIELD(_clanReviewText, Ref<Label>);  // replaces `_reviewText` in the leaderboard of clans
  TowerType _selectedDropdownType = TowerType::red_stone;  // the tower that the player has chosen from the list
};
