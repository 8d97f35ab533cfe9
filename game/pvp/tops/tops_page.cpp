#include "game/pvp/tops/tops_page.h"

#include "engine/motion/changes.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/config/assets/game_setting.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"
#include "game/pvp/tops/top_place_block.h"
#include "game/ui/widgets/insets.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(TopsPage);

namespace {
constexpr int rowsThatRise = 12;                 // as many as a screen holds

void Rise(SceneObject& row, int index) {
  tween::completeAll(row);
  shiftFrom(row, {0, -styleNumber("row_rise")}, styleNumber("row_seconds"))
      .ease(Ease::cubic_out)
      .delay(index * styleNumber("row_delay"));
}

Ptr<TopData> UnlistedPlayer(const MainPack& main, uint64_t value, int place) {
  const auto& hero = *main.profile;
  return make<TopData>(TopData{.id = hero.id,
                               .nick = hero.nick,
                               .level = hero.level,
                               .value = value,
                               .skin = hero.Skin(),
                               .cln_name = main.HasClan() ? main.clan->name : "",
                               .Place = place});
}

Ptr<TopData> UnlistedClan(const Clan& clan, uint64_t value, int place) {
  return make<TopData>(TopData{.id = clan.id,
                               .level = clan.level,
                               .value = value,
                               .name = clan.name,
                               .emblem_exp = clan.emblem_exp,
                               .Emblem = make<Emblem>(clan.Emblem),
                               .Place = place});
}
}  // namespace

void TopsPage::InitPage(const Ptr<MainPack>& main) {
  _main = main;
  _rowContainer->destroyChildren();
  _players = {.prefab = _placeRowPrefab,
              .myPrefab = _placeMyRowPrefab,
              .pinned = _playerPlaceRowinfo,
              .action = &_clickProfileAction};
  _clans = {.prefab = _topClanRowPrefab,
            .myPrefab = _myTopClanRowPrefab,
            .pinned = _myTopClanRow,
            .action = &_clickClanAction};
  Clear();
  show(_awardsButton, false);
  show(_timerSwitch, false);
  show(_reviewText, false);
  setClick(_awardsButton, this, [this] { CallIfSet(_clickAwardAction, _pack ? _pack->TopType() : _startTop); });
}

void TopsPage::OnOpen() {
  show(_pinnedSwitch, false);
  Ask(_startTop);
}

void TopsPage::Ask(TopType type) {
  _askedTop = type;
  if (_clickTopAction) _clickTopAction(type, Receiver());
}

bool TopsPage::IsRead() const { return IsShow() && _pack && !_pack->IsOver(); }

void TopsPage::OnRefresh() {
  if (_askedTop != TopType::none && !IsRead()) Ask(_askedTop);
}

TopReceiver TopsPage::Receiver() { return WhileAlive(this, &TopsPage::ShowTop); }

void TopsPage::InitMenu(const Ref<TopMenu>& menu, const List<TopType>& types, const Text& localizeMenuType) {
  menu->Init(types, [this](TopType type) { Ask(type); }, localizeMenuType);
}

void TopsPage::ShowTop(const Ptr<TopPack>& pack) {
  Clear();
  _pack = pack;
  if (pack) DrawTop(pack);
}

void TopsPage::Clear() {
  for (auto* rows : {&_players, &_clans}) {
    show(rows->items, false);
    show(rows->myItem, false);
    show(rows->pinned, false);
  }
  _pack = nullptr;
  _nextEntry = _endEntry = _usedRows = 0;
  _shownRows = 0;
  SetScrollMargin(false);
  show(_emptyText, false);
  if (_topPlaceBlock) _topPlaceBlock->Clear();
}

void TopsPage::ShowTimer(int64_t seconds) {
  show(_timerSwitch, seconds > 0);
  _timerItem->Init(static_cast<double>(seconds));
}

void TopsPage::ShowReview(const Text& text) {
  show(_reviewText, true);
  setText(_reviewText, text);
}

void TopsPage::SetScrollMargin(bool state) {
  show(_pinnedSwitch, state);
  SetInsets(_scrollViewRect->object(), {}, state ? _offsetMinScroll : 0);
}

void TopsPage::ShowPodium(bool state) {
  show(_topPlaceBlock, state);
  SetInsets(*_board, state ? _boardTop : _boardTopWithoutPodium, {});
}

void TopsPage::ShowPlayers(const Ptr<TopPack>& pack, Extent extent) {
  ShowPodium(static_cast<bool>(_topPlaceBlock));
  size_t onPodium = 0;
  if (_topPlaceBlock) {
    onPodium = std::min<size_t>(pack->list.size(), TopPlaceBlock::Places);
    _topPlaceBlock->SetTop(pack->TopType());
    for (size_t i = 0; i < onPodium; ++i) _topPlaceBlock->SetPlayer(pack->list[i], _clickProfileAction);
  }
  auto own = pack->GetById(_main->profile->id);
  ShowList(_players, own ? own : UnlistedPlayer(*_main, pack->my_value, extent.limit), extent, onPodium);
}

void TopsPage::ShowClans(const Ptr<TopPack>& pack, Extent extent) {
  ShowPodium(false);
  if (!_main->HasClan()) return ShowList(_clans, nullptr, extent, 0);
  auto own = pack->GetById(_main->clan->id);
  ShowList(_clans, own ? own : UnlistedClan(*_main->clan, pack->my_value, extent.limit), extent, 0);
}

void TopsPage::ShowList(Rows& rows, const Ptr<TopData>& own, Extent extent, size_t first) {
  _rows = &rows;
  _ownId = own ? own->id : "";
  _nextEntry = first;
  _endEntry = std::min<size_t>(_pack->list.size(), std::max(extent.rows, 0));
  show(_emptyText, _nextEntry >= _endEntry);
  _scrollViewRect->jumpTo(0);
  if (!own || own->Place < extent.pinnedFrom) return;
  SetScrollMargin(true);
  rows.pinned->Show(true);
  rows.pinned->Init(*own, _pack->TopType(), *rows.action);
  rows.pinned->SetText(std::to_string(own->Place) + (own->Place >= extent.limit ? "+" : ""));
}

void TopsPage::DrawRows(int count) {
  for (; count > 0 && _nextEntry < _endEntry; --count) {
    const auto& entry = *_pack->list[_nextEntry++];
    auto row = NextRow(!_ownId.empty() && entry.id == _ownId);
    row->object().moveLast();
    row->Show(true);
    row->Init(entry, _pack->TopType(), *_rows->action);
    row->SetColor(GameSetting::Colors().topsPlace.GetPlaceColor(entry.Place));
    if (_shownRows < rowsThatRise) Rise(row->object(), _shownRows++);
  }
}

Ref<TopRow> TopsPage::NextRow(bool isMine) {
  auto& rows = *_rows;
  if (isMine) {
    if (!rows.myItem) rows.myItem = rows.myPrefab.instantiate(*_rowContainer);
    return rows.myItem;
  }
  if (_usedRows == rows.items.size()) rows.items.push_back(rows.prefab.instantiate(*_rowContainer));
  return rows.items[_usedRows++];
}
