#include "game/pvp/duels/duels_stats_popup.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/core/call.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/player/main_pack.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/ui/widgets/insets.h"
#include "game/ui/widgets/select_box.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(DuelsStatsMenuItem);
DESCRIBE_COMPONENT(DuelsStatsPlaceItem);
DESCRIBE_COMPONENT(DuelsStatsPopup);

namespace {
constexpr int firstPinnedPlace = 9;
}

void DuelsStatsMenuItem::Init(const Ptr<Clan>& clan) {
  if (!clan) return _clanEmblem->Init(nullptr);
  setText(_clanName, clan->name);
  _clanEmblem->InitClan(clan);
  setText(_wins, std::to_string(clan->victories));
  setText(_attackFreeCount, std::to_string(clan->AttackFreeCount));
}

void DuelsStatsMenuItem::SetWinner(bool state) { show(_winnerSwitch, state); }
void DuelsStatsMenuItem::SetLeader(bool state) { show(_leaderSwitch, state); }

void DuelsStatsPlaceItem::Init(const ClanUser& user, const Ptr<Clan>& clan,
                               const std::function<void(Text)>& infoAction) {
  setText(_place, std::to_string(user.Place));
  setText(_level, std::to_string(user.level));
  setText(_nickname, user.nick);
  setText(_playCount,
          fmt::format("{}/{}", user.play_cnt, clan ? clan->attack_cnt : AppSettings::Global()->duels_attacks_count));
  setText(_winCount, std::to_string(user.wins_cnt));
  setText(_loseCount, std::to_string(user.play_cnt - user.wins_cnt));
  _skinItem->Init(user.skin);
  _infoButton->ClickDown([infoAction, id = user.id] { infoAction(id); });
}

void DuelsStatsPopup::Init(const Ptr<MainPack>& main, const Ptr<DuelsStatsPack>& data, StatType type) {
  _main = main;
  _data = data;
  auto lead = LeadOf(data->my_clan, data->opp_clan);
  _selectBox->RemoveItems();
  for (auto menu : {MenuType::ally_clan, MenuType::enemy_clan}) {
    auto item = _menuItems[menu] = _selectBox->CreateItem<DuelsStatsMenuItem>();
    item->object().name = nameOf(menu) + "_tab";
    item->SelectAction.set(this, [this, menu] { OnSelectMenu(menu); });
    item->Init(GetClanByType(menu));
    bool leads = lead == (menu == MenuType::ally_clan ? DuelLead::ally : DuelLead::enemy);
    item->SetLeader(leads && type == StatType::current);
    item->SetWinner(leads && type == StatType::prevous);
  }
  OnSelectMenu(MenuType::ally_clan);
  if (!data->my_clan || !data->opp_clan) return;
  setText(_titleText, upperCase(JsonLocalization::Localize(type == StatType::current ? "Popup.Stats.current_header"
                                                                                     : "Popup.Stats.prev_header")));
}

void DuelsStatsPopup::OnSelectMenu(MenuType type) {
  _selectBox->ShowItem(_menuItems[type]);
  show(_placeItems, false);
  _placeItemMy->Show(false);
  _placeItemFooter->Show(false);
  auto draw = [&](DuelsStatsPlaceItem& row, const ClanUser& user) {
    row.Show(true);
    row.Init(user, GetClanByType(type), [this](const Text& id) { CallIfSet(_clickProfileAction, id); });
  };
  for (int place = 0; const auto& user : GetUsersByType(type)) {
    user->Place = ++place;
    auto row = RowOf(*user);
    if (!row) continue;
    draw(*row, *user);
    row->object().moveLast();
    if (IsMyUser(*user) && place >= firstPinnedPlace) draw(*_placeItemFooter, *user);
  }
  SetScrollMargin(isShown(_placeItemFooter));
  _scrollViewRect->jumpTo(0);
}

Ref<DuelsStatsPlaceItem> DuelsStatsPopup::RowOf(const ClanUser& user) {
  if (IsMyUser(user)) return _placeItemMy;
  if (user.Place > AppSettings::Global()->clans_users_max_limit) return nullptr;
  while (std::ssize(_placeItems) < user.Place)
    _placeItems.emplace_back(_placeItemPrefab.instantiate(*_placeItemContainer))->Show(false);
  return _placeItems[static_cast<size_t>(user.Place - 1)];
}

bool DuelsStatsPopup::IsMyUser(const ClanUser& user) const { return user.id == _main->profile->id; }

const List<Ptr<ClanUser>>& DuelsStatsPopup::GetUsersByType(MenuType type) const {
  return type == MenuType::ally_clan ? _data->my_clan_users : _data->opp_clan_users;
}

const Ptr<Clan>& DuelsStatsPopup::GetClanByType(MenuType type) const {
  return type == MenuType::ally_clan ? _data->my_clan : _data->opp_clan;
}

void DuelsStatsPopup::SetScrollMargin(bool state) {
  SetInsets(_scrollViewRect->object(), {}, state ? _offsetMinScroll : 0);
}
