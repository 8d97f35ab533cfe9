// Clans, their members and their chat, as the server tells of them. Times are seconds, counted from the moment at which
// the record was received.
#pragma once
#include "engine/core/action.h"
#include "engine/core/color.h"
#include "game/core/enums.h"
#include "game/player/timed_data.h"

struct ClansBuildCheckPack;
struct ClansBuildSpeedupPack;
struct ClansBuildStartPack;

// "2,5,1,#ff8800,#ffffff": form, symbol, pattern and two colours.
struct Emblem {
  int32_t FormIndex = 0, SymbolIndex = 0, PatternIndex = 0;
  int32_t ColorsIndex = 0;  // the pair chosen in the editor; not part of the text
  Color FirstColor, SecondColor;
  Action<> ChangeAction;

  Emblem() = default;
  Emblem(const Emblem& other);  // what its text holds
  Emblem& operator=(const Emblem&) = default;
  void SetData(const Text& text);
  Text GetString() const;
};

struct Clan {
  static constexpr size_t shortestName = 3, longestName = 16;  // letters
  RECORD(Clan);
  FIELD(id, Text);  // empty: no clan
  FIELD(id_base, Text);  // the public id
  FIELD(name, Text);
  FIELD(descr, Text);
  FIELD(level, int32_t) = 0;  // of its fort
  FIELD(emblem, Text);
  FIELD(users, int32_t) = 0;
  FIELD(users_max, int32_t) = 1;
  FIELD(type_, Text);  // a ClanType name
  FIELD(min_level, int32_t) = 0;
  FIELD(emblem_exp, int64_t) = 0;
  FIELD(prestige_marks, uint64_t) = 0;
  FIELD(no_join, bool) = false;  // a request to join is under way
  FIELD(priv_lvl, int32_t) = 0;  // the player's ClanRankType
  FIELD(clan_tokens, uint64_t) = 0;
  FIELD(build_key, Text);  // what is being built: "lab_2"
  FIELD(build_exp, int32_t) = 0;
  FIELD(rooms, Text);  // "lab_2,gym_1"
  FIELD(top_tokens_week_place, int32_t) = 0;
  FIELD(top_arenawins_week_place, int32_t) = 0;
  FIELD(top_tower_stones_week_place, int32_t) = 0;
  FIELD(clan_tokens_all, uint64_t) = 0;
  FIELD(rating, int32_t) = 0;
  FIELD(victories, int32_t) = 0;
  FIELD(last_stamp, int64_t) = 0;  // of the last duel victory
  FIELD(name_chg_stamp, int32_t) = 0;
  FIELD(attack_cnt, int32_t) = 0;
  FIELD(cms_id, Text);  // of a request, invitation or notice: its message
  FIELD(cms_flag, Text) = "0";  // "1": rejected

  bool IsMy = true;
  int32_t AttackFreeCount = 0;
  ::Emblem Emblem;
  double ExpireEmblem = 0;  // seconds since 1970
  Action<> ChangeTokensAction, EndBuildAction, StartBuildAction, SpeedupAction, ChangeUsersAction, ChangeRankAction,
      KickAction;

  void Init(bool isMy);
  int32_t Id() const;  // -1: no clan
  ClanRankType RankType() const { return static_cast<ClanRankType>(priv_lvl); }
  ::ClanType ClanType() const { return enumOf(type_, ::ClanType::none); }
  bool MayManage() const { return RankType() >= ClanRankType::SUPERVISOR; }  // build, edit, change ranks
  bool IsFull() const { return users >= users_max; }
  bool IsDefault() const { return cms_flag == "0"; }
  bool IsReject() const { return cms_flag == "1"; }
  bool HasEmblem() const { return emblem_exp >= 1; }

  bool IsBuilding() const { return !build_key.empty(); }
  ClanBuildType BuildingType() const;
  int32_t BuildingIndex() const;
  int32_t GetBuildExpTime() const { return SecondsLeft(build_exp, _initTime); }
  int32_t GetChangeNameExpTime() const { return SecondsLeft(name_chg_stamp, _initTime); }
  bool CanChangeName() const { return GetChangeNameExpTime() < 1; }
  void SetBuildExpTime(int32_t secondsFromNow) { build_exp += secondsFromNow - GetBuildExpTime(); }
  void SetChangeNameExpTime(int32_t secondsFromNow) { name_chg_stamp += secondsFromNow - GetChangeNameExpTime(); }
  void SetFromBuildRoom(const Text& key, const ClansBuildStartPack& pack);
  void SetFromBuildSpeedup(const ClansBuildSpeedupPack& pack);
  void SetFromBuildCheck(const ClansBuildCheckPack& pack);
  void FinishBuild(ClanBuildType type, int32_t index);

  const Map<ClanBuildType, int32_t>& Rooms() const { return _roomIndex; }
  int32_t GetRoomIndex(ClanBuildType type) const;  // 0: not built
  bool HasBuilt(ClanBuildType type, int32_t index) const {
    return index <= (type == ClanBuildType::fort ? level : GetRoomIndex(type));
  }
  bool HasRooms() const;  // the fort itself is none
  void AddRoom(const Text& entry);

  void AddUser();
  void SubUser();
  void SetMaxUser() { users = users_max; }
  void SetRank(int32_t rank);
  void SetTokens(uint64_t count);
  bool CanBuild() const;  // the player may, and there is something for its tokens
  void ExtendEmblem(int32_t days);

 private:
  Map<ClanBuildType, int32_t> _roomIndex;
  double _initTime = 0;
};

// A member.
struct ClanUser {
  RECORD(ClanUser);
  FIELD(id, Text);
  FIELD(nick, Text);
  FIELD(level, int32_t) = 0;
  FIELD(priv_lvl, int32_t) = -1;
  FIELD(points, int32_t) = 0;
  FIELD(uptime, int64_t) = 0;  // seconds since he was last online
  FIELD(tokens_week, uint64_t) = 0;
  FIELD(tokens_week_prev, uint64_t) = 0;
  FIELD(arenawins_week, int32_t) = 0;
  FIELD(arenawins_week_prev, int32_t) = 0;
  FIELD(skin, Text) = "male";
  FIELD(equipment, Text);
  FIELD(banner_vis, int32_t) = 0;
  FIELD(gloves_id, int32_t) = 0;
  FIELD(banner_id, int32_t) = 0;
  FIELD(play_cnt, int32_t) = 0;  // duel battles
  FIELD(wins_cnt, int32_t) = 0;

  int32_t Place = 0;
  Action<uint64_t> ChangeTokensAction;  // (new total of the week)
  Action<int64_t> ChangeUptameAction;
  Action<> ChangeRankAction;

  void InitTimer();
  ClanRankType RankType() const { return static_cast<ClanRankType>(priv_lvl); }
  int64_t GetUptime() const;
  void SetRank(int32_t rank);
  void AddTokens(uint64_t count);
  void SetOnline();

 private:
  double _initTime = 0;
};

// What a chat notice tells beyond its kind.
struct ClanTextData {
  MEMBER_ENUM(TextType, none, duels, clans);
  RECORD(ClanTextData);
  FIELD(priv_lvl, int32_t) = 0;
  FIELD(tokens, uint64_t) = 0;
  FIELD(build_key, Text);
  FIELD(prestige_marks, uint64_t) = 0;
  FIELD(days, int32_t) = 0;
  FIELD(topkey, Text);
  FIELD(place, int32_t) = 0;
  FIELD(prf_nick, Text);
  FIELD(level, int32_t) = 0;
  FIELD(keyword, Text);
  FIELD(value, Text);
  FIELD(opp_cln_id, Text);
  FIELD(opp_cln_name, Text);
  FIELD(type_, Text);
  FIELD(rating, int32_t) = 0;
  FIELD(season_id, int32_t) = 0;

  ClanBuildType BuildingType() const;
  int32_t BuildingIndex() const;
  Text OppClanName() const;
  ClanRankType RankType() const { return static_cast<ClanRankType>(priv_lvl); }
  TextType Type() const { return enumOf(type_, TextType::none); }
};

// An entry of the chat: what somebody wrote, or a notice.
struct ClanMessage {
  using TextData = ClanTextData;
  RECORD(ClanMessage);
  FIELD(cms_id, int32_t) = 0;  // grows with time
  FIELD(cln_id, Text);
  FIELD(type_, Text);  // a ChatMessageType name
  FIELD(prf_id, Text);  // who acts
  FIELD(prf_nick, Text);
  FIELD(prf_level, int32_t) = 0;
  FIELD(prf_id_to, Text);  // upon whom
  FIELD(prf_nick_to, Text);
  FIELD(prf_level_to, int32_t) = 0;
  FIELD(text, Text);  // what was written, or ClanTextData as JSON
  FIELD(uptime, int32_t) = 0;  // seconds since it was sent
  FIELD(flag, int32_t) = 0;
  FIELD(priv_lvl, int32_t) = -1;
  FIELD(prf_skin, Text) = "male";

  Ptr<ClanTextData> Data;

  void InitTimer();
  int64_t GetUptime() const;
  ChatMessageType MessageType() const { return enumOf(type_, ChatMessageType::none); }
  ClanRankType RankType() const { return static_cast<ClanRankType>(priv_lvl); }
  void SetData(const Ptr<ClanUser>& user);  // completes it by what the clan knows of who acts
  void SetFromData(const Ptr<ClanUser>& user);  // and of whom it concerns

 private:
  double _initTime = 0;
};
