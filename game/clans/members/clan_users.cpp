#include "game/clans/members/clan_users.h"

#include "engine/ui/ref_helpers.h"
#include "game/clans/clan_texts.h"
#include "game/clans/live_clan.h"
#include "game/clans/search/clan_block.h"
#include "game/clans/search/clan_review.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/player/main_pack.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/select_box.h"
#include "game/ui/widgets/timer_chat.h"

DESCRIBE_COMPONENT(ClanUserRow);
DESCRIBE_COMPONENT(ClanPlayers__Li);
DESCRIBE_COMPONENT(ClanUsers);
DESCRIBE_COMPONENT(ClanMembersPopup);

// Shows a member, and updates the row when his rank or his last visit changes.
void ClanUserRow::Init(const Ptr<ClanUser>& user, bool isMyClan) {
  _user = user;
  _rankTextColor = _rank->color();  // the colour in the template, which SetRank() may change
  _nickname->setText(ClanTexts::OneLine(user->nick));
  _level->setText(std::to_string(user->level));
  _skinItem->Init(user->skin);
  SetRank();
  user->ChangeRankAction.add(this, &ClanUserRow::SetRank);

  show(_timer, isMyClan);
  if (isMyClan) ShowLastVisit();
}

// Shows how long ago the member was online, and updates this time when he comes back.
void ClanUserRow::ShowLastVisit() {
  int64_t secondsSinceVisit = _user->GetUptime();
  SetTime(secondsSinceVisit);
  _user->ChangeUptameAction.add(this, &ClanUserRow::SetTime);
}

void ClanUserRow::SetRank() { ClanTexts::ShowRank(*_rank, _rankPlate, _user->RankType(), _rankTextColor); }
void ClanUserRow::SetTime(int64_t seconds) { _timer->ShowTime(seconds); }
void ClanUserRow::SetTokens(uint64_t value) { _pointsResPad->Init(ResourceType::clan_tokens, value); }
void ClanUserRow::SetClick(std::function<void()> action) { setClick(_button, this, std::move(action)); }

void ClanUserRow::SetWins(uint64_t value) {
  _pointsResPad->SetIcon(IconSetting::Icons().clans.winsIcon);
  _pointsResPad->Set(value);
}

void ClanUserRow::SetPlace(int place) {
  constexpr int medals = 3;
  showSprite(_medal, place <= medals ? Sprite(fmt::format("clan/top_{}", place)) : Sprite());
}

// Marks the row as the player's own. He is always shown as online.
void ClanUserRow::SetIsMy() {
  _nickname->setColor(_myNickColor);
  show(_ownSwitch, true);
  _user->ChangeUptameAction.remove(this);
  SetTime(0);
  _timer->SetTimerActive(false);
}

void ClanPlayers__Li::SetEven(bool state) {
  isEven = state;
  bg->setColor(isEven ? evenBgColor : Color{});
}

// Lists the members of the clan, and updates the list when somebody joins or leaves.
void ClanUsers::Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main) {
  _data = data;
  data->AddUserAction.set(this, [this](Ptr<ClanUser> user) {
    AddUser(user);
    SortUsers();
  });
  data->DeleteUserAction.set(this, [this](Ptr<ClanUser> user) {
    DeleteUser(user);
    SortUsers();
  });

  _container->destroyChildren();
  _rows.clear();
  for (const auto& user : data->users) AddUser(user);
  auto ownRow = _rows.find(main->profile->id);
  if (ownRow != _rows.end()) ownRow->second->SetIsMy();

  InitTabs();
  SortUsers();  // also shows the score of the whole clan
}

// Shows the sum of all scores in the list.
void ClanUsers::ShowTeamScore() {
  uint64_t sum = 0;
  for (const auto& [id, row] : _rows) sum += ScoreOf(row->User());

  bool showsTokens = _selectedMenu == MenuType::points;  // the "points" of a member are his clan tokens
  Text key = showsTokens ? "Clans.Members.team_tokens" : "Clans.Members.team_wins";
  setText(_teamText, JsonLocalization::Localize(key, {sum}));
}

// Connects the tabs of both select boxes. The templates contain the tabs in the order of the enums.
void ClanUsers::InitTabs() {
  for (auto menu : {MenuType::points, MenuType::wins}) {
    const auto& tab = _selectBoxMenu->Items()[static_cast<size_t>(menu)];
    tab->SelectAction.set(this, [this, menu] { SelectFilter(menu, _selectedSubMenu); });
  }
  for (auto week : {SubMenuType::current, SubMenuType::last}) {
    const auto& tab = _selectBoxSubMenu->Items()[static_cast<size_t>(week)];
    tab->SelectAction.set(this, [this, week] { SelectFilter(_selectedMenu, week); });
  }
}

void ClanUsers::AddUser(const Ptr<ClanUser>& user) {
  if (_rows.contains(user->id)) return;

  auto row = _rowPrefab.instantiate(_container);
  _rows[user->id] = row;
  row->Init(user, _data->clan->IsMy);
  row->SetClick([this, id = user->id] { _clickUserAction(id); });
  ShowScore(*row);

  // The row owns this handler, so the handler is removed when the row is destroyed.
  user->ChangeTokensAction.add(row.get(), [this, row](uint64_t) {
    ShowScore(*row);
    ShowTeamScore();
  });
}

void ClanUsers::DeleteUser(const Ptr<ClanUser>& user) {
  auto entry = _rows.extract(user->id);
  if (entry) entry.mapped()->DeInit();
}

uint64_t ClanUsers::ScoreOf(const ClanUser& user) const {
  bool isCurrentWeek = _selectedSubMenu == SubMenuType::current;
  if (_selectedMenu == MenuType::points) return isCurrentWeek ? user.tokens_week : user.tokens_week_prev;

  int32_t wins = isCurrentWeek ? user.arenawins_week : user.arenawins_week_prev;
  return static_cast<uint64_t>(std::max(wins, 0));
}

void ClanUsers::ShowScore(ClanUserRow& row) const {
  uint64_t score = ScoreOf(row.User());
  bool showsTokens = _selectedMenu == MenuType::points;
  if (showsTokens) row.SetTokens(score);
  else row.SetWins(score);
}

// Sorts the members by the score that the player has selected in the two menus.
void ClanUsers::SelectFilter(MenuType menu, SubMenuType subMenu) {
  _selectedMenu = menu;
  _selectedSubMenu = subMenu;
  _selectBoxMenu->ShowItem(_selectBoxMenu->Items()[static_cast<size_t>(menu)]);
  _selectBoxSubMenu->ShowItem(_selectBoxSubMenu->Items()[static_cast<size_t>(subMenu)]);

  bool isEven = false;
  int place = 0;
  for (const auto& row : SortedRows()) {
    ++place;
    row->SetPlace(place);
    ShowScore(*row);
    row->object().moveLast();
    row->get<ClanPlayers__Li>()->SetEven(isEven);
    isEven = !isEven;
  }
  ShowTeamScore();
}

// Returns the rows with the highest score first. Of two members with the same score, the one with the
// higher level comes first.
List<Ref<ClanUserRow>> ClanUsers::SortedRows() const {
  List<Ref<ClanUserRow>> rows;
  for (const auto& [id, row] : _rows) rows.push_back(row);

  auto scoreAndLevel = [this](const auto& row) { return std::pair(ScoreOf(row->User()), row->User().level); };
  std::ranges::sort(rows, std::greater{}, scoreAndLevel);
  return rows;
}

void ClanMembersPopup::Init(const Ptr<MainPack>& main, const Ptr<LiveClan>& data) {
  _clanUsers->Init(data, main);
  _clanBlock->Init(data->clan);
}

void ClanMembersPopup::ShowJoin(const ClanReviewPopup& review, std::function<void()> action) {
  bool mayJoin = review.InitJoinButtons(_joinButton, _requestButton, std::move(action));
  show(_joinSwitch, mayJoin);
}
