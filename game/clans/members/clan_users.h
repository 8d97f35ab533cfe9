// The members of a clan, by the tokens that they brought or by their arena wins, this week or the last.
#pragma once
#include "engine/core/color.h"
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class Button;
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

  void Init(const Ptr<ClanUser>& user, bool isMyClan);     // only members are told when he was last here
  const ClanUser& User() const { return *_user; }
  void SetTokens(uint64_t value);
  void SetWins(uint64_t value);
  void SetClick(std::function<void()> action);
  void SetIsMy();
  void DeInit() { object().destroy(); }

 private:
  void SetRank();
  void SetTime(int64_t seconds);

  REQUIRED_FIELD(_nickname, Ref<Label>);
  REQUIRED_FIELD(_level, Ref<Label>);
  REQUIRED_FIELD(_rank, Ref<Label>);
  REQUIRED_FIELD(_pointsResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_button, Ref<Button>);
  REQUIRED_FIELD(_timer, Ref<TimerChat>);
  REQUIRED_FIELD(_skinItem, Ref<SkinCharacterItem>);
  FIELD(_myNickColor, Color) = Color { 1, 235 / 255.f, 4 / 255.f, 1 };

  Ptr<ClanUser> _user;
  Color _rankTextColor;
};

// Every second row of a list is a shade apart.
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

class ClanUsers : public Component {
 public:
  MEMBER_ENUM(MenuType, points, wins);
  MEMBER_ENUM(SubMenuType, current, last);
  COMPONENT(ClanUsers, Component);

  void Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main);
  void SelectFilter(MenuType menu, SubMenuType subMenu);
  void SortUsers() { SelectFilter(_selectedMenu, _selectedSubMenu); }
  void SetClickUser(std::function<void(Text)> action) { _clickUserAction.set(std::move(action)); }

 private:
  void InitStrips();
  void AddUser(const Ptr<ClanUser>& user);
  void DeleteUser(const Ptr<ClanUser>& user);
  uint64_t ScoreOf(const ClanUser& user) const;
  void ShowScore(ClanUserRow& row) const;

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  FIELD(_rowPrefab, TemplateOf<ClanUserRow>);
  REQUIRED_FIELD(_selectBoxMenu, Ref<SelectBox>);
  REQUIRED_FIELD(_selectBoxSubMenu, Ref<SelectBox>);

  Ptr<LiveClan> _data;
  Map<Text, Ref<ClanUserRow>> _rows;                       // by the member's id
  MenuType _selectedMenu = MenuType::points;
  SubMenuType _selectedSubMenu = SubMenuType::current;
  Action<Text> _clickUserAction;
};

// The same for any clan, from its card.
class ClanMembersPopup : public Popup {
 public:
  COMPONENT(ClanMembersPopup, Popup);

  void Init(const Ptr<MainPack>& main, const Ptr<LiveClan>& data);
  void SetClickProfile(std::function<void(Text)> action) { _clanUsers->SetClickUser(std::move(action)); }

 private:
  REQUIRED_FIELD(_clanUsers, Ref<ClanUsers>);
  REQUIRED_FIELD(_playersCount, Ref<Label>);
};
