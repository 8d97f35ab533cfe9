#include "game/progress/quests/quest_requests.h"

#include "engine/core/clock.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/countdown.h"
#include "game/core/find.h"
#include "game/core/if_sent.h"
#include "game/core/local_time.h"

DESCRIBE(QuestInfo);
DESCRIBE(QuestTypePost);
DESCRIBE(QuestClaimRewardPost);
DESCRIBE(QuestAdsRefreshPack);
DESCRIBE(QuestClaimRewardPack);
DESCRIBE(QuestClaimKeyPack);
DESCRIBE(QuestChangeClanPack);
DESCRIBE(QuestBuyClanPack);
DESCRIBE(QuestPack);

namespace {
// Describes a chest like a quest. Its progress is the number of keys that have been collected.
Ptr<QuestData> ChestQuest(int id, int keys, QuestState state) {
  return make<QuestData>(QuestData{.qst_id = id, .progress = keys, .state = static_cast<int>(state)});
}
}  // namespace

void QuestInfo::Init() { _initTime = gameClock.real; }
int QuestInfo::GetExpTime() const { return SecondsLeft(exp_time, _initTime); }

List<Ptr<AwardItem>> QuestClaimRewardPack::GetAwards() const {
  auto awards = items;
  if (coins_add > 0) awards.push_back(make<AwardItem>(AwardType::coins, static_cast<uint64_t>(coins_add)));
  if (tokens_add > 0) awards.push_back(make<AwardItem>(AwardType::clan_tokens, tokens_add));
  return awards;
}

List<Ptr<AwardItem>> QuestClaimKeyPack::GetAwards() const {
  auto awards = items;
  for (const auto& bundle : items_arr) std::ranges::copy(bundle->GetAwards(), std::back_inserter(awards));
  return awards;
}

void QuestPack::Init() {
  LoadData = LocalSeconds();

  if (!info) info = make<QuestInfo>();
  if (!info_clans) info_clans = make<QuestInfo>();
  info->Init();
  info_clans->Init();
}

// Returns when the list ends. `exp_time` is the number of seconds from the server's answer until then.
double QuestPack::EndTime(QuestType type) const { return LoadData + InfoOf(type).exp_time; }

Ptr<QuestData> QuestPack::GetById(int id) const { return FindFirst(data, &QuestData::qst_id, id); }
Ptr<QuestData> QuestPack::GetByIdClan(int id) const { return FindFirst(data_clans, &QuestData::qst_id, id); }

Ptr<QuestData> QuestPack::ChestOf(QuestType type) const {
  if (type != QuestType::clans) return GetKeyQuest();
  return GetKeyQuestClan(AppSettings::Global()->clans_quests_keys_for_chest, info_clans->chests);
}

Ptr<QuestData> QuestPack::GetKeyQuest() const {
  auto state = QuestState::open;
  if (info->keys >= QuestsSettingData::keysForBigChest) state = QuestState::collect;
  if (info->chest_collected != 0) state = QuestState::complete;
  return ChestQuest(QuestsSettingData::bigChest, info->keys, state);
}

Ptr<QuestData> QuestPack::GetKeyQuestClan(int max, int chests) const {
  bool canClaim = info_clans->keys >= max || chests > 0;
  auto state = canClaim ? QuestState::collect : QuestState::open;
  return ChestQuest(QuestsSettingData::clanChest, info_clans->keys, state);
}

// Updates the quests when the player has claimed an award. The answer has news either for his own quests or for
// those of the clan.
void QuestPack::SetFromClaimAward(const QuestClaimRewardPack& answer, int id) {
  MarkOwnQuestAsClaimed(answer, id);
  UpdateClanQuests(answer);
}

void QuestPack::MarkOwnQuestAsClaimed(const QuestClaimRewardPack& answer, int id) {
  auto ownQuest = GetById(id);
  if (ownQuest) ownQuest->state = static_cast<int>(QuestState::complete);
  info->keys += answer.keys_add;
}

// Takes the clan's quests and numbers from the answer, if it contains any.
void QuestPack::UpdateClanQuests(const QuestClaimRewardPack& answer) {
  if (answer.data_clans) data_clans = *answer.data_clans;
  TakeIfSent(info_clans->keys, answer.keys);
  TakeIfSent(info_clans->chests, answer.chests);
  TakeIfSent(info_clans->count, answer.count);
}

// Stores that the player has claimed the chest for his own keys, or all chests that the clan has filled with keys.
void QuestPack::SetFromClaimKey(const QuestClaimKeyPack& answer, QuestType type) {
  if (type == QuestType::clans) return RemoveFullClanChests();

  bool isOwnChest = type == QuestType::common || type == QuestType::arena;
  if (isOwnChest) info->chest_collected = answer.chests_collected;
}

// The clan collects keys in one chest after the other. The last chest keeps its keys unless it is full, too.
void QuestPack::RemoveFullClanChests() {
  int& keysInLastChest = info_clans->keys;
  int keysPerChest = AppSettings::Global()->clans_quests_keys_for_chest;
  bool isLastChestFull = keysInLastChest == keysPerChest;
  if (isLastChestFull) keysInLastChest = 0;

  info_clans->chests = 0;  // the full chests before the last one
}

// Replaces the list by the new one in the answer. The time of the new list starts now.
void QuestPack::SetFromAdsRefresh(const QuestAdsRefreshPack& answer) {
  info = answer.info ? answer.info : make<QuestInfo>();
  data = answer.data;
  info->Init();
  LoadData = LocalSeconds();
}

void QuestPack::SetFromBuyClanQuest(const QuestBuyClanPack& answer) {
  info_clans->count = answer.count;
  data_clans = answer.data_clans;
}

void QuestClaimRewardSendServerData::PostReceive(QuestClaimRewardPack& answer) {
  for (const auto& award : answer.items) award->Init();
}

void QuestClaimKeyServerData::PostReceive(QuestClaimKeyPack& answer) {
  for (const auto& award : answer.items) award->Init();
  for (const auto& bundle : answer.items_arr) bundle->Init();
}
