// DuelsStatsPopup lists the members of both clans and how they have fought in the duel. There is a tab for each
// clan.
//
//   popup->Init(main, stats, DuelsStatsPopup::StatType::current);
//   popup->ShowTimeLeft(secondsLeft);
//   popup->SetClickProfile(…);
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"
#include "game/ui/widgets/select_item.h"

class ClanEmblem;
class Label;
class LocalizedText;
class ScrollView;
class SelectBox;
class SkinCharacterItem;
class SquareButtons;
class TimerItem;
struct Clan;
struct ClanUser;
struct DuelsStatsPack;
struct MainPack;

// The tab of a clan, with its score.
class DuelsStatsMenuItem : public SelectItem {
 public:
  COMPONENT(DuelsStatsMenuItem, SelectItem);

  using SelectItem::Init;
  void Init(const Ptr<Clan>& clan);
  void SetWinner(bool state);  // marks the winner of a duel that is over
  void SetLeader(bool state);  // marks the leading clan of a running duel

 private:
  REQUIRED_FIELD(_clanEmblem, Ref<ClanEmblem>);
  REQUIRED_FIELD(_clanName, Ref<Label>);
  REQUIRED_FIELD(_wins, Ref<Label>);
  REQUIRED_FIELD(_attackFreeCount, Ref<Label>);
  REQUIRED_FIELD(_winnerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_leaderSwitch, Ref<SceneObject>);
  FIELD(_ownSwitch, Ref<SceneObject>);  // marks the player's own clan
};

// The row of a clan's member.
class DuelsStatsPlaceItem : public Component {
 public:
  COMPONENT(DuelsStatsPlaceItem, Component);

  void Init(const ClanUser& user, const Ptr<Clan>& clan, const std::function<void(Text playerId)>& infoAction);
  void ShowBattlesLeft(int count);  // in the player's own row; 0 hides it
  void Show(bool state) { object().setActive(state); }

 private:
  REQUIRED_FIELD(_place, Ref<Label>);
  REQUIRED_FIELD(_level, Ref<Label>);
  REQUIRED_FIELD(_nickname, Ref<Label>);
  REQUIRED_FIELD(_playCount, Ref<Label>);
  REQUIRED_FIELD(_winCount, Ref<Label>);
  REQUIRED_FIELD(_loseCount, Ref<Label>);
  REQUIRED_FIELD(_skinItem, Ref<SkinCharacterItem>);
  REQUIRED_FIELD(_infoButton, Ref<SquareButtons>);
  FIELD(_leftText, Ref<LocalizedText>);  // shown only in the player's own row
};

class DuelsStatsPopup : public Popup {
 public:
  MEMBER_ENUM(MenuType, ally_clan, enemy_clan);
  MEMBER_ENUM(StatType, current, prevous);  // the running duel, or the previous one
  COMPONENT(DuelsStatsPopup, Popup);

  void Init(const Ptr<MainPack>& main, const Ptr<DuelsStatsPack>& data, StatType type);
  void SetClickProfile(std::function<void(Text playerId)> action) { _clickProfileAction = std::move(action); }
  void ShowTimeLeft(int seconds);   // until the duel ends; 0 hides the countdown
  void ShowBattlesLeft(int count);  // how often the player can still fight in this duel

 private:
  void AddTab(MenuType menu, StatType type, bool isAhead);
  void ShowTitle(StatType type);
  void OnSelectMenu(MenuType type);
  void DrawRow(DuelsStatsPlaceItem& row, const ClanUser& user, MenuType type);
  void ShowUser(const ClanUser& user, MenuType type);
  bool IsMyUser(const ClanUser& user) const;
  const List<Ptr<ClanUser>>& GetUsersByType(MenuType type) const;
  const Ptr<Clan>& GetClanByType(MenuType type) const;
  Ref<DuelsStatsPlaceItem> RowOf(const ClanUser& user);
  void CreateRowsUpTo(int place);
  void SetScrollMargin(bool state);

  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  FIELD(_placeItemPrefab, TemplateOf<DuelsStatsPlaceItem>);
  REQUIRED_FIELD(_placeItemMy, Ref<DuelsStatsPlaceItem>);      // the player's own row in the list
  REQUIRED_FIELD(_placeItemFooter, Ref<DuelsStatsPlaceItem>);  // a copy below the list, if his place is far down
  REQUIRED_FIELD(_placeItemContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_titleText, Ref<Label>);
  REQUIRED_FIELD(_listName, Ref<Label>);               // the clan whose members are listed
  REQUIRED_FIELD(_prizeText, Ref<LocalizedText>);      // what the winner gets
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);          // the time until the duel ends
  FIELD(_offsetMinScroll, float) = 130;  // the height of the row below the list
  REQUIRED_FIELD(_scrollViewRect, Ref<ScrollView>);
  Map<MenuType, Ref<DuelsStatsMenuItem>> _menuItems;
  List<Ref<DuelsStatsPlaceItem>> _placeItems;
  Ptr<MainPack> _main;
  Ptr<DuelsStatsPack> _data;
  std::function<void(Text)> _clickProfileAction;
};
