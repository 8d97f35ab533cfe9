// Clans ("crews"): a clan with its fort, its members, and its chat.
//
// The server sends times relative to its answer: `build_exp` = 60 means that a room is built one minute later.
// Call Init or InitTimer once when a record has arrived. After that, the getters count from now: ten seconds
// later, GetBuildExpTime() returns 50.
//
//   const Clan& clan = *MainServerData::Own()->clan;                  // the player's own clan
//   if (clan.CanBuild()) …
#pragma once
#include "engine/core/action.h"
#include "engine/core/color.h"
#include "game/core/enums.h"
#include "game/player/timed_data.h"

struct ClansBuildCheckPack;
struct ClansBuildSpeedupPack;
struct ClansBuildStartPack;

// The emblem of a clan: a symbol and a pattern in two colours, within a form. The indices choose pictures.
struct Emblem {
  int32_t FormIndex = 0;
  int32_t SymbolIndex = 0;
  int32_t PatternIndex = 0;
  int32_t ColorsIndex = 0;  // the pair of colours that is selected in the editor; the server doesn't know it
  Color FirstColor;
  Color SecondColor;
  Action<> ChangeAction;    // runs after SetData

  Emblem() = default;
  // Copies only the form, the symbol, the pattern and the colours. The assignment also copies ColorsIndex.
  Emblem(const Emblem& other);
  Emblem& operator=(const Emblem&) = default;

  // These functions read and write the emblem as "form,symbol,pattern,colour,colour", for example
  // "2,5,1,#ff8800,#ffffff". An empty text changes nothing.
  void SetData(const Text& text);
  Text GetString() const;
};

// A clan: the player's own, or one in a list of clans. If the player is in no clan, the id is empty.
struct Clan {
  static constexpr size_t shortestName = 3, longestName = 16;  // letters

  RECORD(Clan);
  FIELD(id, Text);
  FIELD(id_base, Text);                       // the id that players see
  FIELD(name, Text);
  FIELD(descr, Text);
  FIELD(level, int32_t) = 0;                  // the level of the fort
  FIELD(emblem, Text);                        // see Emblem::SetData
  FIELD(users, int32_t) = 0;                  // how many members the clan has
  FIELD(users_max, int32_t) = 1;
  FIELD(type_, Text);                         // the name of a ClanType
  FIELD(min_level, int32_t) = 0;              // the campaign level that new members need
  FIELD(emblem_exp, int64_t) = 0;             // seconds until the clan loses its emblem
  FIELD(prestige_marks, uint64_t) = 0;
  FIELD(no_join, bool) = false;               // the player has asked to join already
  FIELD(priv_lvl, int32_t) = 0;               // the player's rank in the clan, a ClanRankType
  FIELD(clan_tokens, uint64_t) = 0;
  FIELD(build_key, Text);                     // the room that is being built, for example "lab_2"; may be empty
  FIELD(build_exp, int32_t) = 0;              // seconds until it is built
  FIELD(rooms, Text);                         // the built rooms with their levels: "lab_2,gym_1"
  FIELD(top_tokens_week_place, int32_t) = 0;  // places in last week's leaderboards; 0 without one
  FIELD(top_arenawins_week_place, int32_t) = 0;
  FIELD(top_tower_stones_week_place, int32_t) = 0;
  FIELD(clan_tokens_all, uint64_t) = 0;       // all tokens that the clan has ever had
  FIELD(rating, int32_t) = 0;                 // duels
  FIELD(victories, int32_t) = 0;
  FIELD(last_stamp, int64_t) = 0;             // when the clan won its last battle of the duel
  FIELD(name_chg_stamp, int32_t) = 0;         // seconds until the clan can change its name again
  FIELD(attack_cnt, int32_t) = 0;             // how many duel battles each member may fight
  FIELD(cms_id, Text);                        // in a list of requests and invitations: the id of the message
  FIELD(cms_flag, Text) = "0";                // in the same list: "1" if the request has been rejected

  bool IsMy = true;             // this is the clan of the player on this device
  int32_t AttackFreeCount = 0;  // duel battles that the members can still fight
  ::Emblem Emblem;              // read from the text `emblem`
  double ExpireEmblem = 0;      // when the clan loses its emblem, in seconds since 1970

  // Callbacks. Each runs after the change that its name says.
  Action<> ChangeTokensAction;
  Action<> ChangeUsersAction;
  Action<> ChangeRankAction;
  Action<> StartBuildAction;
  Action<> SpeedupAction;
  Action<> EndBuildAction;
  Action<> KickAction;  // the player has been thrown out of the clan

  void Init(bool isMy);
  int32_t Id() const;  // -1 if the player is in no clan
  ::ClanType ClanType() const { return enumOf(type_, ::ClanType::none); }
  bool IsFull() const { return users >= users_max; }
  bool IsDefault() const { return cms_flag == "0"; }  // the request or invitation is still open
  bool IsReject() const { return cms_flag == "1"; }
  bool HasEmblem() const { return emblem_exp >= 1; }
  void ExtendEmblem(int32_t days);

  // --- The player's rank ---
  ClanRankType RankType() const { return static_cast<ClanRankType>(priv_lvl); }
  bool MayManage() const { return RankType() >= ClanRankType::SUPERVISOR; }  // build, edit the clan, change ranks
  void SetRank(int32_t rank);

  // --- Members and tokens ---
  void AddUser();
  void SubUser();
  void SetMaxUser() { users = users_max; }  // marks the clan as full
  void SetTokens(uint64_t count);

  // --- Changing the name ---
  bool CanChangeName() const { return GetChangeNameExpTime() < 1; }
  int32_t GetChangeNameExpTime() const { return SecondsLeft(name_chg_stamp, _initTime); }
  void SetChangeNameExpTime(int32_t secondsFromNow) { name_chg_stamp += secondsFromNow - GetChangeNameExpTime(); }

  // Returns the level of each built room. The result doesn't always contain the fort, whose level is in the field
  // `level`.
  const Map<ClanBuildType, int32_t>& Rooms() const { return _roomIndex; }
  int32_t GetRoomIndex(ClanBuildType type) const;  // the level of a room; 0 if it isn't built
  bool HasBuilt(ClanBuildType type, int32_t index) const { return index <= BuiltLevel(type); }
  bool HasRooms() const;                           // whether any room is built besides the fort
  void AddRoom(const Text& entry);                 // takes an entry of `rooms`: "lab_2"

  // Returns whether the player can start to build a room now: the player's rank allows it, no other room is being
  // built, and the clan has enough tokens.
  bool CanBuild() const;
  // These functions say which room is being built now, and which level it will have. The clan builds only one room
  // at a time.
  bool IsBuilding() const { return !build_key.empty(); }
  ClanBuildType BuildingType() const;
  int32_t BuildingIndex() const;
  int32_t GetBuildExpTime() const { return SecondsLeft(build_exp, _initTime); }
  void SetBuildExpTime(int32_t secondsFromNow) { build_exp += secondsFromNow - GetBuildExpTime(); }
  // These functions store news from the server about the room that is being built. They are defined in
  // game/clans/chat/clan_news.cpp.
  void SetFromBuildRoom(const Text& key, const ClansBuildStartPack& pack);  // the clan has started to build a room
  void SetFromBuildSpeedup(const ClansBuildSpeedupPack& pack);              // the room will be built earlier
  void SetFromBuildCheck(const ClansBuildCheckPack& pack);                  // calls FinishBuild if the room is built
  void FinishBuild(ClanBuildType type, int32_t newLevel);                   // stores the new level of the room

 private:
  int32_t BuiltLevel(ClanBuildType type) const { return type == ClanBuildType::fort ? level : GetRoomIndex(type); }

  Map<ClanBuildType, int32_t> _roomIndex;  // the rooms of `rooms`, by type
  double _initTime = 0;                    // when the record arrived, by gameClock.real
};

// A member of a clan.
struct ClanUser {
  RECORD(ClanUser);
  FIELD(id, Text);
  FIELD(nick, Text);
  FIELD(level, int32_t) = 0;
  FIELD(priv_lvl, int32_t) = -1;     // a ClanRankType
  FIELD(points, int32_t) = 0;        // not read
  FIELD(uptime, int64_t) = 0;        // seconds since the member was last online
  FIELD(tokens_week, uint64_t) = 0;  // tokens that the member has brought in this week and the week before
  FIELD(tokens_week_prev, uint64_t) = 0;
  FIELD(arenawins_week, int32_t) = 0;
  FIELD(arenawins_week_prev, int32_t) = 0;
  FIELD(skin, Text) = "male";
  FIELD(equipment, Text);
  FIELD(banner_vis, int32_t) = 0;
  FIELD(gloves_id, int32_t) = 0;
  FIELD(banner_id, int32_t) = 0;
  FIELD(play_cnt, int32_t) = 0;      // battles that the member has fought in the duel
  FIELD(wins_cnt, int32_t) = 0;

  int32_t Place = 0;                    // in a list of members that is sorted by their results
  Action<uint64_t> ChangeTokensAction;  // runs with the new number of tokens of this week
  Action<int64_t> ChangeUptameAction;   // runs with the new GetUptime()
  Action<> ChangeRankAction;

  void InitTimer();
  ClanRankType RankType() const { return static_cast<ClanRankType>(priv_lvl); }
  int64_t GetUptime() const;  // seconds since the member was last online, until now
  void SetRank(int32_t rank);
  void AddTokens(uint64_t count);
  void SetOnline();

 private:
  double _initTime = 0;
};

// The details of a notice in the clan's chat, for example that a room has been built. Each kind of notice uses
// only some of the fields.
struct ClanTextData {
  MEMBER_ENUM(TextType, none, duels, clans);
  RECORD(ClanTextData);
  FIELD(priv_lvl, int32_t) = 0;  // a ClanRankType
  FIELD(tokens, uint64_t) = 0;
  FIELD(build_key, Text);        // a room with its level: "lab_2"
  FIELD(prestige_marks, uint64_t) = 0;
  FIELD(days, int32_t) = 0;      // by which the emblem has been extended
  FIELD(topkey, Text);           // the leaderboard in which the clan has reached `place`
  FIELD(place, int32_t) = 0;
  FIELD(prf_nick, Text);
  FIELD(level, int32_t) = 0;
  FIELD(keyword, Text);
  FIELD(value, Text);
  FIELD(opp_cln_id, Text);       // the opponent in a duel
  FIELD(opp_cln_name, Text);
  FIELD(type_, Text);            // the name of a TextType
  FIELD(rating, int32_t) = 0;
  FIELD(season_id, int32_t) = 0;

  ClanBuildType BuildingType() const;
  int32_t BuildingIndex() const;
  Text OppClanName() const;  // a general name if the opponent has none
  ClanRankType RankType() const { return static_cast<ClanRankType>(priv_lvl); }
  TextType Type() const { return enumOf(type_, TextType::none); }
};

// An entry of the clan's chat: a message that a member has written, or a notice that something has happened. If a
// notice says "Ann has promoted Ben", the fields `prf_…` describe Ann, and the fields `prf_…_to` describe Ben.
struct ClanMessage {
  using TextData = ClanTextData;
  RECORD(ClanMessage);
  FIELD(cms_id, int32_t) = 0;     // newer messages have higher ids
  FIELD(cln_id, Text);
  FIELD(type_, Text);             // the name of a ChatMessageType
  FIELD(prf_id, Text);
  FIELD(prf_nick, Text);
  FIELD(prf_level, int32_t) = 0;
  FIELD(prf_id_to, Text);
  FIELD(prf_nick_to, Text);
  FIELD(prf_level_to, int32_t) = 0;
  FIELD(text, Text);              // what the member has written, or a ClanTextData as JSON
  FIELD(uptime, int32_t) = 0;     // the age of the message in seconds when the server sent it
  FIELD(flag, int32_t) = 0;       // 1 if the message is a request that has been answered
  FIELD(priv_lvl, int32_t) = -1;  // a ClanRankType
  FIELD(prf_skin, Text) = "male";

  Ptr<ClanTextData> Data;  // the details of a notice; null in a written message

  void InitTimer();
  int64_t GetUptime() const;  // the age of the message now
  ChatMessageType MessageType() const { return enumOf(type_, ChatMessageType::none); }
  ClanRankType RankType() const { return static_cast<ClanRankType>(priv_lvl); }
  // Reads the details of a notice from `text` into Data. If the message lacks the sender's name, level or rank,
  // takes them from `user`, who is the sender. `user` may be null.
  void SetData(const Ptr<ClanUser>& user);
  // If the message lacks the name or the level of the player whom it is about, takes them from `user`, who is this
  // player. `user` may be null.
  void SetFromData(const Ptr<ClanUser>& user);

 private:
  void ReadNotice();

  double _initTime = 0;
};
