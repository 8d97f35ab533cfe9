#include "game/pvp/tops/tower_tops_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"
#include "game/ui/widgets/dropdown.h"

DESCRIBE_COMPONENT(TowerTopsPage);

namespace {
using enum TopType;
constexpr int shownRows = 50, playerPinnedFrom = 11, clanPinnedFrom = 10;

// A tab for each group. Its first board is the week's, which is rewarded.
const List<List<TopType>> menuTypes{{lvl_week, lvl_all}, {stones_week, stones_all}, {tower_stones_week}};
}  // namespace

void TowerTopsPage::Init(const Ptr<MainPack>& main) {
  if (IsRead()) return;
  InitPage(main);
  List<TopType> tabs;
  for (const auto& group : menuTypes) tabs.push_back(group.front());
  InitMenu(_topMenu, tabs, "main_menu");
  ShowMenus(_startTop);
  InitDropdown();
}

void TowerTopsPage::SetClickTop(std::function<void(TopType, TowerType, TopReceiver)> action) {
  TopsPage::SetClickTop(
      [this, action](TopType type, TopReceiver receiver) { action(type, _selectedDropdownType, receiver); });
}

void TowerTopsPage::InitDropdown() {
  List<Dropdown::Option> amps;
  for (int index = 0; index <= DropdownByType(TowerType::onix_stone); ++index) {
    auto amp = TypeByDropdown(index);
    amps.push_back({.text = LocalizeKey::GetTowerName(amp), .icon = IconSetting::Icons().tower.GetStone(amp)});
  }
  _dropdown->Init(amps, DropdownByType(_selectedDropdownType));
  _dropdown->ChangeAction.set([this](int index) {
    _selectedDropdownType = TypeByDropdown(index);
    Ask(lvl_all);
  });
  show(_dropdown, false);
}

void TowerTopsPage::ShowMenus(TopType type) {
  auto group = std::ranges::find_if(menuTypes, [type](const auto& types) { return types.has(type); });
  if (group == menuTypes.end()) return;
  _topMenu->SetMenu(group->front());
  show(_subMenu, group->size() > 1);
  InitMenu(_subMenu, *group, "sub_menu");
  _subMenu->SetMenu(type);
}

void TowerTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  auto type = pack->TopType();
  ShowTimer(pack->GetExpTime());
  show(_awardsButton, std::ranges::any_of(menuTypes, [type](const auto& group) { return group.front() == type; }));
  show(_dropdown, type == lvl_all);
  ShowReview(LocalizeKey::GetTowerTopReview(type));
  ShowMenus(type);
  int limit = GlobalSettingData::Instance()->tower_top_place_limit;
  if (type == tower_stones_week) ShowClans(pack, {.rows = shownRows, .limit = limit, .pinnedFrom = clanPinnedFrom});
  else ShowPlayers(pack, {.rows = shownRows, .limit = limit, .pinnedFrom = playerPinnedFrom});
}
