// ClanUsers is the list of a clan's members, sorted by their scores. The player chooses the score by tabs: the
// tokens that a member has bought or won for the clan, or his wins in the arena. Two more tabs choose the week:
// this one or the last one.
//
//   clanUsers->Init(data, main);                    // sorts by the tokens of this week
//   clanUsers->SelectFilter(ClanUsers::MenuType::wins, ClanUsers::SubMenuType::last);
#pragma once
#include "engine/core/color.h"
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class Button;
class ClanBlock;
class ClanReviewPopup;
class Image;
class Label;
class ResourcePad;
class SelectBox;
class SkinCharacterItem;
class TimerChat;
struct ClanUser;
struct LiveClan;
struct MainPack;

class ClanUserRow : public Component {
 public:
  COMPONENT(ClanUserRow, Component);

  // If `isMyClan` is true, the row also shows when the member was last online.
  void Init(const Ptr<ClanUser>& user, bool isMyClan);
  void SetIsMy();  // marks the row of the player himself
  const ClanUser& User() const { return *_user; }
  // These functions show a score. Both use the same label, so a row shows either tokens or wins.
  void SetTokens(uint64_t value);
  void SetWins(uint64_t value);
  void SetPlace(int place);  // counts from 1; the first three places have a medal
  void SetClick(std::function<void()> action);
  void DeInit() { object().destroy(); }

 private:
  void SetRank();
  void ShowLastVisit();
  void SetTime(int64_t seconds);

  REQUIRED_FIELD(_nickname, Ref<Label>);
  REQUIRED_FIELD(_level, Ref<Label>);
  REQUIRED_FIELD(_rank, Ref<Label>);
  FIELD(_rankPlate, Ref<Image>);
  REQUIRED_FIELD(_pointsResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_button, Ref<Button>);
  REQUIRED_FIELD(_timer, Ref<TimerChat>);
  REQUIRED_FIELD(_skinItem, Ref<SkinCharacterItem>);
  FIELD(_ownSwitch, Ref<SceneObject>);  // marks the player's own row
  FIELD(_medal, Ref<Image>);
  FIELD(_myNickColor, Color) = Color { 1, 235 / 255.f, 4 / 255.f, 1 };

  Ptr<ClanUser> _user;
  Color _rankTextColor;
};

class ClanUsers : public Component {
 public:
  MEMBER_ENUM(MenuType, points, wins);  // "points" are the tokens that a member has bought or won for the clan
  MEMBER_ENUM(SubMenuType, current, last);
  COMPONENT(ClanUsers, Component);

  void Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main);
  // Selects the score that the rows show, for example the wins of last week, and sorts the members by it.
  void SelectFilter(MenuType menu, SubMenuType subMenu);
  // Sorts the members again by the selected score. Call this when the scores may have changed.
  void SortUsers() { SelectFilter(_selectedMenu, _selectedSubMenu); }
  void SetClickUser(std::function<void(Text userId)> action) { _clickUserAction.set(std::move(action)); }

 private:
  void ShowTeamScore();
  void InitTabs();
  void AddUser(const Ptr<ClanUser>& user);
  void DeleteUser(const Ptr<ClanUser>& user);
  List<Ref<ClanUserRow>> SortedRows() const;
  uint64_t ScoreOf(const ClanUser& user) const;
  void ShowScore(ClanUserRow& row) const;

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  FIELD(_teamText, Ref<Label>);  // the selected score of all members together
  FIELD(_rowPrefab, TemplateOf<ClanUserRow>);
  REQUIRED_FIELD(_selectBoxMenu, Ref<SelectBox>);
  REQUIRED_FIELD(_selectBoxSubMenu, Ref<SelectBox>);

  Ptr<LiveClan> _data;
  Map<Text, Ref<ClanUserRow>> _rows;  // by the member's id
  MenuType _selectedMenu = MenuType::points;
  SubMenuType _selectedSubMenu = SubMenuType::current;
  Action<Text> _clickUserAction;
};

// The members of any clan, opened from the popup about that clan.
class ClanMembersPopup : public Popup {
 public:
  COMPONENT(ClanMembersPopup, Popup);

  void Init(const Ptr<MainPack>& main, const Ptr<LiveClan>& data);
  void SetClickProfile(std::function<void(Text userId)> action) { _clanUsers->SetClickUser(std::move(action)); }
  // Shows a button to join the clan, if `review` has one. `review` is the popup about the same clan.
  void ShowJoin(const ClanReviewPopup& review, std::function<void()> action);

 private:
  REQUIRED_FIELD(_clanUsers, Ref<ClanUsers>);
  REQUIRED_FIELD(_clanBlock, Ref<ClanBlock>);
  REQUIRED_FIELD(_joinSwitch, List<Ref<SceneObject>>);  // shown to a player who may join
  REQUIRED_FIELD(_joinButton, Ref<Button>);
  REQUIRED_FIELD(_requestButton, Ref<Button>);
};

// The background of a ClanUserRow. Every second row has another colour, which SetEven(true) shows. The templates
// refer to the class by this name; "Li" stands for "list item".
class ClanPlayers__Li : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(ClanPlayers__Li, Component);

  void SetEven(bool state);
  void started() override { SetEven(isEven); }

 private:
  FIELD(isEven, bool) = false;
  FIELD(evenBgColor, Color);
  REQUIRED_FIELD(bg, Ref<Image>);
};
