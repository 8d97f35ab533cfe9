#include "game/pvp/duels/duels_stats_popup.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/player/main_pack.h"
#include "game/player/main_server_data.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/ui/widgets/insets.h"
#include "game/ui/widgets/select_box.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(DuelsStatsMenuItem);
DESCRIBE_COMPONENT(DuelsStatsPlaceItem);
DESCRIBE_COMPONENT(DuelsStatsPopup);

namespace {
// If the player is at this place or further down, his row is also shown below the list.
constexpr int firstFooterPlace = 9;

// Shows a count of battles. A zero is pale, so that the others stand out.
void ShowCount(const Ref<Label>& label, int count) {
  setText(label, std::to_string(count));
  setAlpha(label, count > 0 ? 1 : 0.4F);
}
}  // namespace

void DuelsStatsMenuItem::Init(const Ptr<Clan>& clan) {
  if (!clan) {
    _clanEmblem->Init(nullptr);
    return;
  }

  _clanEmblem->InitClan(clan);
  setText(_clanName, clan->name);
  setText(_wins, std::to_string(clan->victories));
  setText(_attackFreeCount, std::to_string(clan->AttackFreeCount));

  const auto& ownClan = MainServerData::Own()->clan;
  show(_ownSwitch, ownClan && ownClan->id == clan->id);
}

void DuelsStatsMenuItem::SetWinner(bool state) { show(_winnerSwitch, state); }
void DuelsStatsMenuItem::SetLeader(bool state) { show(_leaderSwitch, state); }

void DuelsStatsPlaceItem::Init(const ClanUser& user, const Ptr<Clan>& clan,
                               const std::function<void(Text)>& infoAction) {
  setText(_place, std::to_string(user.Place));
  setText(_level, std::to_string(user.level));
  setText(_nickname, user.nick);
  _skinItem->Init(user.skin);

  int battleLimit = clan ? clan->attack_cnt : AppSettings::Global()->duels_attacks_count;
  setText(_playCount, fmt::format("{}/{}", user.play_cnt, battleLimit));
  ShowCount(_winCount, user.wins_cnt);
  ShowCount(_loseCount, user.play_cnt - user.wins_cnt);

  _infoButton->ClickDown([infoAction, id = user.id] { infoAction(id); });
}

void DuelsStatsPlaceItem::ShowBattlesLeft(int count) {
  show(_leftText, count > 0);
  if (_leftText) _leftText->SetValue(count);
}

// Creates a tab for each clan, and opens the one of the player's clan.
void DuelsStatsPopup::Init(const Ptr<MainPack>& main, const Ptr<DuelsStatsPack>& data, StatType type) {
  _main = main;
  _data = data;

  auto lead = LeadOf(data->my_clan, data->opp_clan);
  _selectBox->RemoveItems();
  AddTab(MenuType::ally_clan, type, /*isAhead=*/lead == DuelLead::ally);
  AddTab(MenuType::enemy_clan, type, /*isAhead=*/lead == DuelLead::enemy);
  OnSelectMenu(MenuType::ally_clan);
  _prizeText->SetValue(AppSettings::Global()->duels_end_activity_win.tokens);

  bool hasDuel = data->my_clan && data->opp_clan;
  if (hasDuel) ShowTitle(type);  // without a duel, the template's title stays
}

void DuelsStatsPopup::ShowTimeLeft(int seconds) {
  show(_timerSwitch, seconds > 0);
  _timerItem->SetEndTimeAction([this] {
    show(_timerSwitch, false);
    ShowBattlesLeft(0);  // the duel is over, so the player can't fight any more
  });
  _timerItem->Init(seconds);
}

void DuelsStatsPopup::ShowBattlesLeft(int count) {
  for (const auto& ownRow : {_placeItemMy, _placeItemFooter}) ownRow->ShowBattlesLeft(count);
}

void DuelsStatsPopup::ShowTitle(StatType type) {
  Text titleKey = type == StatType::current ? "Popup.Stats.current_header" : "Popup.Stats.prev_header";
  setText(_titleText, upperCase(JsonLocalization::Localize(titleKey)));
}

void DuelsStatsPopup::AddTab(MenuType menu, StatType type, bool isAhead) {
  auto tab = _selectBox->CreateItem<DuelsStatsMenuItem>();
  _menuItems[menu] = tab;
  tab->object().name = nameOf(menu) + "_tab";
  tab->SelectAction.set(this, [this, menu] { OnSelectMenu(menu); });
  tab->Init(GetClanByType(menu));
  tab->SetLeader(isAhead && type == StatType::current);
  tab->SetWinner(isAhead && type == StatType::prevous);
}

// Shows the members of one clan, in the order of their places.
void DuelsStatsPopup::OnSelectMenu(MenuType type) {
  _selectBox->ShowItem(_menuItems[type]);
  const auto& clan = GetClanByType(type);
  setText(_listName, clan ? clan->name : "");

  // Hide all rows. ShowUser() shows those that it fills.
  show(_placeItems, false);
  _placeItemMy->Show(false);
  _placeItemFooter->Show(false);

  int place = 0;
  for (const auto& user : GetUsersByType(type)) {
    ++place;
    user->Place = place;
    ShowUser(*user, type);
  }

  SetScrollMargin(isShown(_placeItemFooter));
  _scrollViewRect->jumpTo(0);
}

// Adds the row of a member below the others.
void DuelsStatsPopup::ShowUser(const ClanUser& user, MenuType type) {
  auto row = RowOf(user);
  if (!row) return;  // the list is longer than a clan can be

  DrawRow(*row, user, type);
  row->object().moveLast();

  // If the player's own row is so far down that he must scroll to see it, a copy of it is fixed below the list.
  bool isFarDown = user.Place >= firstFooterPlace;
  if (IsMyUser(user) && isFarDown) DrawRow(*_placeItemFooter, user, type);
}

void DuelsStatsPopup::DrawRow(DuelsStatsPlaceItem& row, const ClanUser& user, MenuType type) {
  row.Show(true);
  row.Init(user, GetClanByType(type), [this](const Text& id) { CallIfSet(_clickProfileAction, id); });
}

// Returns the row for the member's place, and creates it if necessary. Places count from 1. Returns null if the
// place is higher than the number of members that a clan can have.
Ref<DuelsStatsPlaceItem> DuelsStatsPopup::RowOf(const ClanUser& user) {
  if (IsMyUser(user)) return _placeItemMy;
  if (user.Place > AppSettings::Global()->clans_users_max_limit) return nullptr;

  CreateRowsUpTo(user.Place);
  return _placeItems[static_cast<size_t>(user.Place - 1)];
}

// Creates the missing rows, which are hidden at first. The row for the player's own place stays hidden, because
// `_placeItemMy` is shown there.
void DuelsStatsPopup::CreateRowsUpTo(int place) {
  while (std::ssize(_placeItems) < place) {
    auto row = _placeItemPrefab.instantiate(*_placeItemContainer);
    row->Show(false);
    _placeItems.push_back(row);
  }
}

bool DuelsStatsPopup::IsMyUser(const ClanUser& user) const { return user.id == _main->profile->id; }

const List<Ptr<ClanUser>>& DuelsStatsPopup::GetUsersByType(MenuType type) const {
  return type == MenuType::ally_clan ? _data->my_clan_users : _data->opp_clan_users;
}

const Ptr<Clan>& DuelsStatsPopup::GetClanByType(MenuType type) const {
  return type == MenuType::ally_clan ? _data->my_clan : _data->opp_clan;
}

// Leaves space below the list if the player's row is shown there.
void DuelsStatsPopup::SetScrollMargin(bool state) {
  float margin = state ? _offsetMinScroll : 0;
  SetInsets(_scrollViewRect->object(), /*top=*/{}, margin);
}
