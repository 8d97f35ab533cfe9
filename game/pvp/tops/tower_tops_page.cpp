#include "game/pvp/tops/tower_tops_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/ui/widgets/dropdown.h"

DESCRIBE_COMPONENT(TowerTopsPage);

namespace {
using enum TopType;
constexpr auto lastTower = TowerType::onix_stone;
constexpr int shownPlaces = 50;  // how many places of a leaderboard the page lists

// If the player or his clan is at this place or further down, their row is also pinned below the list.
constexpr int playerPinnedFrom = 11;
constexpr int clanPinnedFrom = 10;

// Each group belongs to an upper tab. The lower tabs select a leaderboard of the group. The first leaderboard of
// each group is the one of this week, and only this one has rewards.
const List<List<TopType>> menuGroups{{lvl_week, lvl_all}, {stones_week, stones_all}, {tower_stones_week}};

bool IsOfThisWeek(TopType type) {
  return std::ranges::any_of(menuGroups, [type](const auto& group) { return group.front() == type; });
}
}  // namespace

// Prepares the upper and the lower tabs, and the list from which the player chooses a tower. The leaderboard
// itself is requested later.
void TowerTopsPage::Init(const Ptr<MainPack>& main) {
  if (ShowsValidTop()) return;  // keeps the leaderboard that the player is reading

  InitPage(main);

  // Each upper tab stands for a group of leaderboards, and opens the first one of the group.
  List<TopType> tabs;
  for (const auto& group : menuGroups) tabs.push_back(group.front());
  InitMenu(_topMenu, tabs, "main_menu");
  ShowMenus(_startTop);
  InitDropdown();
}

void TowerTopsPage::SetClickTop(std::function<void(TopType, TowerType, TopReceiver)> action) {
  TopsPage::SetClickTop(
      [this, action](TopType type, TopReceiver receiver) { action(type, _selectedDropdownType, receiver); });
}

// Fills the list from which the player chooses a tower. The page only shows this list for `lvl_all`, the
// leaderboard of all time, which ranks the players of one tower.
void TowerTopsPage::InitDropdown() {
  List<Dropdown::Option> options;
  for (int index = 0; index <= DropdownByType(lastTower); ++index) {
    auto tower = TypeByDropdown(index);
    options.push_back({.text = LocalizeKey::GetTowerName(tower), .icon = IconSetting::Icons().tower.GetStone(tower)});
  }

  _dropdown->Init(options, DropdownByType(_selectedDropdownType));
  _dropdown->ChangeAction.set([this](int index) {
    _selectedDropdownType = TypeByDropdown(index);
    RequestTop(lvl_all);
  });
  show(_dropdown, false);
}

// Selects the tabs of this leaderboard. If it is the only one of its group, the lower tabs are hidden.
void TowerTopsPage::ShowMenus(TopType type) {
  auto group = std::ranges::find_if(menuGroups, [type](const auto& types) { return types.has(type); });
  if (group == menuGroups.end()) return;

  _topMenu->SetMenu(group->front());
  show(_subMenu, group->size() > 1);
  InitMenu(_subMenu, *group, "sub_menu");
  _subMenu->SetMenu(type);
}

void TowerTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  auto type = pack->TopType();
  ShowTimer(pack->GetExpTime());
  show(_awardsButton, IsOfThisWeek(type));  // only the leaderboards of this week have rewards
  show(_dropdown, type == lvl_all);
  ShowMenus(type);

  bool ranksClans = type == tower_stones_week;
  if (ranksClans) DrawClans(pack);
  else DrawPlayers(pack);
}

void TowerTopsPage::DrawClans(const Ptr<TopPack>& pack) {
  // For clans, the description has another place on the page.
  show(_reviewText, false);
  show(_clanReviewText, true);
  setText(_clanReviewText, LocalizeKey::GetTowerTopReview(pack->TopType()));

  const auto& settings = *GlobalSettingData::Instance();
  int rankedPlaces = settings.tower_top_place_limit;
  ShowClans(pack, {.shownPlaces = shownPlaces,
                   .rankedPlaces = rankedPlaces,
                   .ownRowPinnedFrom = clanPinnedFrom,
                   .prizeOf = [](int place) { return PrestigeMarksFor(place, tower_stones_week); }});
  if (_ownPrize) ShowRewardOf(OwnPlace(), settings.clans_week_top_tower_stones_awards, *_ownPrize);
}

// Shows a leaderboard that ranks players. The leaderboards of this week also show the rewards.
void TowerTopsPage::DrawPlayers(const Ptr<TopPack>& pack) {
  show(_clanReviewText, false);
  ShowDescription(LocalizeKey::GetTowerTopReview(pack->TopType()));

  const auto& settings = *GlobalSettingData::Instance();
  const auto& awards = settings.tower_week_top_awards;
  bool hasRewards = IsOfThisWeek(pack->TopType());
  int rankedPlaces = settings.tower_top_place_limit;
  ListOptions options{.shownPlaces = shownPlaces, .rankedPlaces = rankedPlaces, .ownRowPinnedFrom = playerPinnedFrom};
  if (hasRewards) {
    options.prizeOf = [&awards](int place) { return PrizeFor(place, awards, &ArenaWeekTopAward::tickets); };
    options.goalKey = "Popup.Top.tickets_goal_label";
  }
  ShowPlayers(pack, options);

  if (hasRewards && _ownPrize) ShowRewardOf(OwnPlace(), awards, *_ownPrize);
}
