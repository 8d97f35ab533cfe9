// The requests for quests, and the records in which the server answers. QuestPack is a list of
// quests with its state.
#pragma once
#include "game/config/files/quests_setting_data.h"
#include "game/net/server_data.h"

// The state of a list of quests.
struct QuestInfo {
  RECORD(QuestInfo);
  FIELD(exp_time, int) = 0;                // seconds from the answer until the list ends
  FIELD(keys, int) = 0;                    // the keys for the chest that the player or the clan has collected
  FIELD(chest_collected, int) = 0;         // 1 if the player has claimed the chest
  FIELD(ads_refresh_cnt, int) = 0;         // how often the player has watched a video today to get a new list
  // The server sends the following fields only for the clan's quests.
  FIELD(count, int) = 0;                   // the number of quests that the clan has started this week
  FIELD(chests, int) = 0;                  // the number of chests that the player can claim
  FIELD(collect_coins, uint64_t) = 0;      // the coins for each quest

  void Init();
  int GetExpTime() const;                  // seconds until the list ends, from now

 private:
  double _initTime = 0;
};

struct QuestTypePost {
  RECORD(QuestTypePost);
  FIELD(type_, Text);                      // a QuestType name
};
struct QuestClaimRewardPost {
  RECORD(QuestClaimRewardPost);
  FIELD(qst_id, int) = -1;
};

struct QuestAdsRefreshPack : ReceiveData {
  RECORD(QuestAdsRefreshPack, ReceiveData);
  FIELD(info, Ptr<QuestInfo>);
  FIELD(data, List<Ptr<QuestData>>);
};

// The server sends `chests`, `keys`, `count` and `data_clans` only for quests of the clan. They mean the same as
// in QuestInfo and QuestPack.
struct QuestClaimRewardPack : ReceiveData {
  RECORD(QuestClaimRewardPack, ReceiveData);
  FIELD(chests, int) = -1;
  FIELD(keys_add, int) = 0;                // the keys that the player gets for the quest
  FIELD(items, List<Ptr<AwardItem>>);
  FIELD(coins_add, int64_t) = 0;
  FIELD(tokens_add, uint64_t) = 0;         // clan tokens
  FIELD(keys, int) = -1;
  FIELD(count, int) = -1;
  FIELD(data_clans, std::optional<List<Ptr<QuestData>>>);

  List<Ptr<AwardItem>> GetAwards() const;  // `items`, and the coins and clan tokens as awards
};

struct QuestClaimKeyPack : ReceiveData {
  RECORD(QuestClaimKeyPack, ReceiveData);
  FIELD(chests_collected, int) = 0;        // the new value of QuestInfo::chest_collected
  FIELD(items, List<Ptr<AwardItem>>);
  FIELD(items_arr, List<Ptr<JsonDatum>>);

  List<Ptr<AwardItem>> GetAwards() const;  // the awards of both lists
};

struct QuestChangeClanPack : ReceiveData {
  RECORD(QuestChangeClanPack, ReceiveData);
  FIELD(ruby, uint64_t) = 0;               // the player's rubies after paying
  FIELD(data_clans, List<Ptr<QuestData>>);
  FIELD(rb_spent, int) = 0;                // not read
  FIELD(rb_stars, int) = 0;                // not read
};
struct QuestBuyClanPack : QuestChangeClanPack {
  RECORD(QuestBuyClanPack, QuestChangeClanPack);
  FIELD(count, int) = 0;                   // the number of quests that the clan has started this week
};

// A list of quests. `data` contains the quests, and `info` the keys that the player has collected for them. The
// server sends the clan's quests in `data_clans` and `info_clans` instead.
struct QuestPack : ReceiveData {
  using Info = QuestInfo;
  RECORD(QuestPack, ReceiveData);
  FIELD(info, Ptr<QuestInfo>) = make<QuestInfo>();
  FIELD(data, List<Ptr<QuestData>>);
  FIELD(info_clans, Ptr<QuestInfo>) = make<QuestInfo>();
  FIELD(data_clans, List<Ptr<QuestData>>);

  double LoadData = 0;                     // when the answer arrived, in LocalSeconds

  void Init();
  const List<Ptr<QuestData>>& Line(QuestType type) const { return type == QuestType::clans ? data_clans : data; }
  const Info& InfoOf(QuestType type) const { return type == QuestType::clans ? *info_clans : *info; }
  double EndTime(QuestType type) const;    // in LocalSeconds
  Ptr<QuestData> GetById(int id) const;
  Ptr<QuestData> GetByIdClan(int id) const;
  // Return a QuestData that stands for the chest, so that a QuestRow can show the chest like a quest. The progress
  // is the number of keys that have been collected.
  Ptr<QuestData> ChestOf(QuestType type) const;
  Ptr<QuestData> GetKeyQuest() const;
  Ptr<QuestData> GetKeyQuestClan(int max, int chests) const;

  // These functions update the list after a request.
  void SetFromClaimAward(const QuestClaimRewardPack& answer, int id);
  void SetFromClaimKey(const QuestClaimKeyPack& answer, QuestType type);
  void SetFromAdsRefresh(const QuestAdsRefreshPack& answer);
  void SetFromResetClanQuest(const QuestChangeClanPack& answer) { data_clans = answer.data_clans; }
  void SetFromBuyClanQuest(const QuestBuyClanPack& answer);

 private:
  void MarkOwnQuestAsClaimed(const QuestClaimRewardPack& answer, int id);
  void UpdateClanQuests(const QuestClaimRewardPack& answer);
  void RemoveFullClanChests();
};

template <class Request_>
class QuestListServerData : public Query<Request_, QuestPack> {
 public:
  void PostReceive(QuestPack& answer) override { answer.Init(); }
};
class QuestServerData : public QuestListServerData<QuestServerData> {
 public:
  Text Url() const override { return "/quests"; }
};
class QuestArenaServerData : public QuestListServerData<QuestArenaServerData> {
 public:
  Text Url() const override { return "/quests/arena"; }
};
class QuestClanServerData : public QuestListServerData<QuestClanServerData> {
 public:
  Text Url() const override { return "/quests/clans"; }
};
// The quests of the hunt event. The game doesn't request them, because the hunt has no quests at present.
class QuestHuntServerData : public QuestListServerData<QuestHuntServerData> {
 public:
  Text Url() const override { return "/quests/hunt"; }
};

class QuestAdsRefreshServerData : public Mutation<QuestAdsRefreshServerData, QuestAdsRefreshPack, QuestTypePost> {
 public:
  Text Url() const override { return "/quests/ads_refresh"; }
};

class QuestClaimRewardSendServerData
    : public Mutation<QuestClaimRewardSendServerData, QuestClaimRewardPack, QuestClaimRewardPost> {
 public:
  Text Url() const override { return "/quests/claim_quest_reward"; }
  void PostReceive(QuestClaimRewardPack& answer) override;
};

class QuestClaimKeyServerData : public Mutation<QuestClaimKeyServerData, QuestClaimKeyPack, QuestTypePost> {
 public:
  Text Url() const override { return "/quests/claim_chest_reward"; }
  void PostReceive(QuestClaimKeyPack& answer) override;
};

class QuestChangeClanServerData : public Mutation<QuestChangeClanServerData, QuestChangeClanPack> {
 public:
  Text Url() const override { return "/quests/change_clan_quest"; }
};

class QuestBuyClanServerData : public Mutation<QuestBuyClanServerData, QuestBuyClanPack> {
 public:
  Text Url() const override { return "/quests/buy_clan_quest"; }
};
