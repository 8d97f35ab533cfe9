// Where features report what happens, and where the analytics senders listen. Nobody has to listen.
#pragma once
#include "engine/core/action.h"
#include "game/core/analytics/stat_data.h"

struct LevelFinishStatData;
struct LevelStartStatData;
struct ResultBattleStatData;
struct StageFinishStatData;
struct StageStartStatData;

namespace EventController {
// Handlers may bring the record up to date, but keep no reference to it.
template <class Record>
struct Hook : Action<Record&> {
  // Builds the record only when somebody listens.
  template <class... Args>
  void report(Args&&... args) const {
    if (this->empty()) return;
    Record record(std::forward<Args>(args)...);
    (*this)(record);
  }
};

extern Hook<LevelUpStatData> LevelUp;
extern Hook<VirtualBuyStatData> VirtualCurrencyPayment;      // every purchase for the game's own currencies
extern Hook<BattleMapStatData> MapProgress;                  // the result of a battle on the map
extern Hook<VideoAdsStatData> VideoAdsAvailable;             // an ad was asked for
extern Hook<VideoAdsStatData> VideoAdsStarted;
extern Hook<VideoAdsStatData> VideoAdsWatch;
extern Hook<LevelStartStatData> LevelStartAction;            // a battle
extern Hook<LevelFinishStatData> LevelFinishAction;
extern Hook<AdRevenuePaidStatData> AdRevenuePaidAction;      // what an ad has earned
extern Hook<OfferStatData> OfferAction;                      // an offer's window has closed
extern Hook<ResourceStatData> ResourceChangeAction;
extern Hook<SettingStatData> SettingAction;
extern Hook<AchievementStatData> AchievementAction;
extern Hook<TalentStatData> TalentAction;
extern Hook<TalentResetStatData> TalentResetAction;
extern Hook<QuestStatData> QuestAction;
extern Hook<RateUsStatData> RateUsAction;
extern Hook<InventoryStatData> InventoryAction;  // an item, pair of gloves, banner or artifact came, went or grew
extern Hook<TechnicalStatData> TechnicalAction;  // a step of the start-up funnel
extern Hook<MapStatData> MapAction;
extern Hook<StageStartStatData> StageStartAction;  // one fight of a battle
extern Hook<StageFinishStatData> StageFinishAction;
extern Hook<OpenMenuStatData> OpenMenuAction;
extern Hook<ResultBattleStatData> ResultWindowAction;
extern Hook<ShopStatData> ShopAction;
extern Hook<ClanStatData> ClanAction;
extern Hook<TopStatData> TopAction;  // a leaderboard
extern Hook<UpgradeHeroStatData> UpgradeHeroAction;
extern Hook<PvpChangeEnemyStatData> PvpChangeEnemyAction;  // another arena rival
extern Hook<BattleCurrencyStatData> BattleCurrencyAction;  // tickets and keys
extern Hook<ChestStatData> ChestAction;
}  // namespace EventController
