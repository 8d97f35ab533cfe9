#include "game/pvp/tops/tops_page.h"

#include "engine/motion/changes.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/config/assets/game_setting.h"
#include "game/config/text/json_localization.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"
#include "game/pvp/tops/top_place_block.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/ui/widgets/insets.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(TopsPage);

namespace {
constexpr int maxAnimatedRows = 12;  // the number of rows that fit on the screen

// Animates a new row, which moves up to its place. `index` counts the rows from the top. Each row starts a little
// later than the row above it.
void AnimateRow(SceneObject& row, int index) {
  tween::completeAll(row);
  shiftFrom(row, {0, -styleNumber("row_rise")}, styleNumber("row_seconds"))
      .ease(Ease::cubic_out)
      .delay(index * styleNumber("row_delay"));
}

// Returns an entry for a player whom the leaderboard doesn't list. The row below the list shows it with the last
// place of the leaderboard and a plus: "100+".
Ptr<TopData> UnlistedPlayer(const MainPack& main, uint64_t value, int lastPlace) {
  const auto& hero = *main.profile;
  return make<TopData>(TopData{.id = hero.id,
                               .nick = hero.nick,
                               .level = hero.level,
                               .value = value,
                               .skin = hero.Skin(),
                               .cln_name = main.HasClan() ? main.clan->name : "",
                               .Place = lastPlace});
}

// Returns an entry for a clan that the leaderboard doesn't list.
Ptr<TopData> UnlistedClan(const Clan& clan, uint64_t value, int lastPlace) {
  return make<TopData>(TopData{.id = clan.id,
                               .level = clan.level,
                               .value = value,
                               .name = clan.name,
                               .emblem_exp = clan.emblem_exp,
                               .Emblem = make<Emblem>(clan.Emblem),
                               .Place = lastPlace});
}

// Returns the entry of the player's clan, or null if he isn't in a clan.
Ptr<TopData> EntryOfOwnClan(const MainPack& main, const TopPack& pack, int lastPlace) {
  if (!main.HasClan()) return nullptr;

  auto listed = pack.GetById(main.clan->id);
  return listed ? listed : UnlistedClan(*main.clan, pack.my_value, lastPlace);
}

// Returns how many points somebody lacks to overtake a rival with a better place.
uint64_t PointsToOvertake(uint64_t rivalScore, uint64_t ownScore) {
  // The own score can be newer than the list, and then even be higher than the rival's.
  if (ownScore > rivalScore) return 1;
  return rivalScore - ownScore + 1;
}

bool IsOfWholeEvent(TopType type) { return type == TopType::boxop_all || type == TopType::spins_all; }
}  // namespace

// Prepares the page for its first leaderboard.
void TopsPage::InitPage(const Ptr<MainPack>& main) {
  _main = main;
  InitRows();
  Clear();

  show(_awardsButton, false);
  show(_timerSwitch, false);
  show(_reviewText, false);
  setClick(_awardsButton, this, [this] { OpenRewards(); });
}

// Opens the popup with the list of rewards. Marks the reward for the player's place there, and shows how long the
// leaderboard still runs.
void TopsPage::OpenRewards() {
  auto type = _pack ? _pack->TopType() : _startTop;
  CallIfSet(_clickAwardAction, type);  // opens the popup

  // An event rewards the best players of each day. Places in the leaderboard of the whole event bring nothing.
  if (IsOfWholeEvent(type)) return;

  ShowOwnReward(_ownPlace);
  bool hasCountdown = _timerSwitch->isActive();
  double secondsLeft = _timerItem->GetOnTimer();
  if (hasCountdown) ShowRewardTime(secondsLeft);
}

// Removes all rows, and sets the templates of the new ones.
void TopsPage::InitRows() {
  _rowContainer->destroyChildren();
  _players = {.prefab = _placeRowPrefab,
              .myPrefab = _placeMyRowPrefab,
              .ownRowBelowList = _playerPlaceRowinfo,
              .action = &_clickProfileAction};
  _clans = {.prefab = _topClanRowPrefab,
            .myPrefab = _myTopClanRowPrefab,
            .ownRowBelowList = _myTopClanRow,
            .action = &_clickClanAction};
}

void TopsPage::OnOpen() {
  show(_pinnedSwitch, false);
  RequestTop(_startTop);
}

void TopsPage::RequestTop(TopType type) {
  _askedTop = type;
  if (_clickTopAction) _clickTopAction(type, WhileAlive(this, &TopsPage::ShowTop));
}

bool TopsPage::ShowsValidTop() const { return IsShow() && _pack && !_pack->IsOver(); }

void TopsPage::OnRefresh() {
  bool wasOpened = _askedTop != TopType::none;
  if (wasOpened && !ShowsValidTop()) RequestTop(_askedTop);
}

void TopsPage::InitMenu(const Ref<TopMenu>& menu, const List<TopType>& types, const Text& localizeMenuType) {
  menu->Init(types, [this](TopType type) { RequestTop(type); }, localizeMenuType);
}

void TopsPage::ShowTop(const Ptr<TopPack>& pack) {
  Clear();
  _pack = pack;
  if (pack) DrawTop(pack);
}

// Hides all entries. The rows are kept and used again for the next leaderboard.
void TopsPage::Clear() {
  _pack = nullptr;
  _ownId = "";
  _ownPlace = 0;
  _ownGoal = "";
  _nextEntry = 0;
  _endEntry = 0;
  _usedRows = 0;
  _animatedRows = 0;

  for (auto* rows : {&_players, &_clans}) {
    show(rows->items, false);
    show(rows->ownRowInList, false);
    show(rows->ownRowBelowList, false);
  }
  SetScrollMargin(false);  // without space for the row below the list
  show(_emptyText, false);
  show(_ownPrize, false);

  // Remove the players from their podium, and the clans from theirs.
  if (_topPlaceBlock) _topPlaceBlock->Clear();
  show(_podiumClans, false);
}

void TopsPage::ShowTimer(int64_t seconds) {
  show(_timerSwitch, seconds > 0);
  _timerItem->Init(static_cast<double>(seconds));
}

void TopsPage::ShowDescription(const Text& text) {
  show(_reviewText, true);
  setText(_reviewText, text);
}

void TopsPage::SetScrollMargin(bool state) {
  show(_pinnedSwitch, state);
  float margin = state ? _offsetMinScroll : 0;
  SetInsets(_scrollViewRect->object(), /*top=*/{}, margin);
}

// Shows the podium for players or the one for clans, if the page has podiums. Moves the list below the podium.
void TopsPage::ChoosePodium(bool isForClans) {
  show(_topPlaceBlock, !isForClans);
  show(_clanPodium, isForClans);
  SetInsets(*_board, isForClans ? _boardTopBelowClans : _boardTop, /*bottom=*/{});
}

// Shows the first players on the podium. Returns how many they are.
size_t TopsPage::FillPodium(const TopPack& pack) {
  _topPlaceBlock->SetTop(pack.TopType());

  size_t count = std::min<size_t>(pack.list.size(), TopPlaceBlock::Places);
  for (size_t i = 0; i < count; ++i) _topPlaceBlock->SetPlayer(pack.list[i], _clickProfileAction);
  return count;
}

// Shows the first clans on their podium, which Clear() has emptied. Returns how many they are.
size_t TopsPage::FillClanPodium(const TopPack& pack) {
  Text ownId = _main->HasClan() ? _main->clan->id : "";
  size_t count = std::min(pack.list.size(), _podiumClans.size());

  for (size_t i = 0; i < count; ++i) {
    const auto& clan = *pack.list[i];
    _podiumClans[i]->Init(clan, pack.TopType(), _clickClanAction);
    _podiumClans[i]->ShowOwn(clan.id == ownId);
    _podiumClans[i]->Show(true);
  }
  return count;
}

// Shows a leaderboard of players. If the page has a podium, the first players are shown there, and the list
// begins with the next one.
void TopsPage::ShowPlayers(const Ptr<TopPack>& pack, const ListOptions& options) {
  ChoosePodium(/*isForClans=*/false);
  bool hasPodium = static_cast<bool>(_topPlaceBlock);
  size_t playersOnPodium = hasPodium ? FillPodium(*pack) : 0;

  auto own = pack->GetById(_main->profile->id);
  if (!own) own = UnlistedPlayer(*_main, pack->my_value, options.rankedPlaces);
  ShowList(_players, own, options, /*firstEntry=*/playersOnPodium);
}

// Shows a leaderboard of clans. The first ones are shown on the podium, and the list begins with the next one.
void TopsPage::ShowClans(const Ptr<TopPack>& pack, const ListOptions& options) {
  ChoosePodium(/*isForClans=*/true);
  size_t clansOnPodium = FillClanPodium(*pack);

  auto own = EntryOfOwnClan(*_main, *pack, options.rankedPlaces);
  ShowList(_clans, own, options, /*firstEntry=*/clansOnPodium);
}

// Prepares the list for `_pack`. Its rows are then created by DrawRows(). `own` is the entry of the player or of
// his clan, and may be null. `firstEntry` is the index of the leaderboard's entry with which the list begins.
void TopsPage::ShowList(Rows& rows, const Ptr<TopData>& own, const ListOptions& options, size_t firstEntry) {
  _rows = &rows;
  _nextEntry = firstEntry;
  _endEntry = std::min<size_t>(_pack->list.size(), std::max(options.shownPlaces, 0));

  bool isEmpty = _nextEntry >= _endEntry;
  show(_emptyText, isEmpty);
  _scrollViewRect->jumpTo(0);

  if (own) SetOwn(*own, options);
}

// Stores what DrawRow() needs to mark the player or his clan in the list. If the place is far down, also shows a
// row that is pinned below the list.
void TopsPage::SetOwn(const TopData& own, const ListOptions& options) {
  constexpr int notListed = 0;
  bool isListed = _pack->GetById(own.id) != nullptr;
  _ownPlace = isListed ? own.Place : notListed;
  _ownId = own.id;
  _ownGoal = WayToBetterPrize(own, options);

  // For a player who isn't listed, `own.Place` is the last place.
  bool isFarDown = own.Place >= options.ownRowPinnedFrom;
  if (isFarDown) ShowPinnedRow(own, options);
}

// Returns a text that says how many points are missing for the next better prize, for example "12 more for place
// 3's prize". Returns an empty text if no higher place wins more.
Text TopsPage::WayToBetterPrize(const TopData& own, const ListOptions& options) const {
  if (!options.prizeOf) return "";

  bool isListed = _ownPlace > 0;
  uint64_t ownPrize = isListed ? options.prizeOf(_ownPlace) : 0;

  // Search upwards from the place above the player's. If the leaderboard doesn't list him, begin with the last
  // place that somebody has.
  int lastTakenPlace = std::min(static_cast<int>(_pack->list.size()), options.rankedPlaces);
  int placeAbove = isListed ? _ownPlace - 1 : lastTakenPlace;

  for (int place = placeAbove; place >= 1; --place) {
    uint64_t prize = options.prizeOf(place);
    if (prize <= ownPrize) continue;

    uint64_t rivalScore = _pack->list[static_cast<size_t>(place - 1)]->value;
    uint64_t missing = PointsToOvertake(rivalScore, own.value);
    return JsonLocalization::Localize(options.goalKey, {missing, place, prize});
  }
  return "";
}

// Shows the row of the player or his clan below the list. It doesn't move when the player scrolls.
void TopsPage::ShowPinnedRow(const TopData& own, const ListOptions& options) {
  SetScrollMargin(true);
  const auto& row = _rows->ownRowBelowList;
  row->Show(true);
  row->Init(own, _pack->TopType(), *_rows->action);
  row->SetGoal(_ownGoal);

  // The last place gets a plus, which means "or later": "100+". The reason is that `own.Place` is also the last
  // place if the leaderboard doesn't list the player at all.
  bool isLastPlace = own.Place >= options.rankedPlaces;
  Text place = std::to_string(own.Place);
  if (isLastPlace) place += "+";
  row->SetText(place);
}

// Adds the next rows to the list, up to `count`.
void TopsPage::DrawRows(int count) {
  for (int i = 0; i < count; ++i) {
    bool isComplete = _nextEntry >= _endEntry;
    if (isComplete) return;

    const auto& entry = *_pack->list[_nextEntry];
    ++_nextEntry;
    DrawRow(entry);
  }
}

// Adds the row for the next entry. Only the rows that are visible at first are animated.
void TopsPage::DrawRow(const TopData& entry) {
  bool isMine = !_ownId.empty() && entry.id == _ownId;
  auto row = isMine ? OwnRowInList() : NextRow();
  row->object().moveLast();
  row->Show(true);
  row->Init(entry, _pack->TopType(), *_rows->action);
  row->SetGoal(isMine ? _ownGoal : "");  // tells the player how many points he lacks for a better prize
  row->SetColor(GameSetting::Colors().topsPlace.GetPlaceColor(entry.Place));

  if (_animatedRows < maxAnimatedRows) {
    AnimateRow(row->object(), _animatedRows);
    ++_animatedRows;
  }
}

// Returns the list's row for the player or his clan, and creates it if necessary.
Ref<TopRow> TopsPage::OwnRowInList() {
  auto& rows = *_rows;
  if (!rows.ownRowInList) rows.ownRowInList = rows.myPrefab.instantiate(*_rowContainer);
  return rows.ownRowInList;
}

// Returns a row that isn't in use, or creates one.
Ref<TopRow> TopsPage::NextRow() {
  auto& rows = *_rows;
  bool areAllUsed = _usedRows == rows.items.size();
  if (areAllUsed) rows.items.push_back(rows.prefab.instantiate(*_rowContainer));

  auto row = rows.items[_usedRows];
  ++_usedRows;
  return row;
}
