// Features report events to analytics through EventController. There is one hook for each kind of event:
//
//   EventController::ShopAction.report(ShopStatData::ActionType::buy, "chests", chest->keyword, "ruby", price);
//
// The classes in game/services subscribe to the hooks, and send the events.
#pragma once
#include "engine/core/action.h"
#include "game/core/analytics/stat_data.h"

struct LevelFinishStatData;
struct LevelStartStatData;
struct ResultBattleStatData;
struct StageFinishStatData;
struct StageStartStatData;

namespace EventController {
// One kind of event, to which handlers can subscribe. A handler may change the record, but must not keep a
// reference to it.
template <class Record>
struct Hook : Action<Record&> {
  // Creates a `Record` from these arguments, and calls the handlers. Does nothing if there are no handlers.
  template <class... Args>
  void report(Args&&... args) const {
    if (this->empty()) return;
    Record record(std::forward<Args>(args)...);
    (*this)(record);
  }
};

extern Hook<LevelUpStatData> LevelUp;
extern Hook<VirtualBuyStatData> VirtualCurrencyPayment;         // something was bought for coins, rubies or tokens
extern Hook<BattleMapStatData> MapProgress;                     // a battle on the map is over
extern Hook<VideoAdsStatData> VideoAdsAvailable;                // an advertisement was requested, available or not
extern Hook<VideoAdsStatData> VideoAdsStarted;
extern Hook<VideoAdsStatData> VideoAdsWatch;                    // an advertisement was closed, watched or not
extern Hook<LevelStartStatData> LevelStartAction;               // a battle begins
extern Hook<LevelFinishStatData> LevelFinishAction;             // a battle is over
extern Hook<AdRevenuePaidStatData> AdRevenuePaidAction;         // an advertisement has earned money
extern Hook<OfferStatData> OfferAction;                         // the popup of an offer was closed
extern Hook<ResourceStatData> ResourceChangeAction;
extern Hook<SettingStatData> SettingAction;
extern Hook<AchievementStatData> AchievementAction;
extern Hook<TalentStatData> TalentAction;
extern Hook<TalentResetStatData> TalentResetAction;
extern Hook<QuestStatData> QuestAction;
extern Hook<RateUsStatData> RateUsAction;
extern Hook<InventoryStatData> InventoryAction;                 // an item was received, upgraded or sold
extern Hook<TechnicalStatData> TechnicalAction;                 // a step of the start or of the tutorial was reached
extern Hook<MapStatData> MapAction;                             // a mine on the map was emptied or upgraded
extern Hook<StageStartStatData> StageStartAction;               // the fight against one opponent of a battle begins
extern Hook<StageFinishStatData> StageFinishAction;             // the fight against one opponent is over
extern Hook<OpenMenuStatData> OpenMenuAction;
extern Hook<ResultBattleStatData> ResultWindowAction;           // the player has seen the result of a battle
extern Hook<ShopStatData> ShopAction;
extern Hook<ClanStatData> ClanAction;
extern Hook<TopStatData> TopAction;                             // leaderboards
extern Hook<UpgradeHeroStatData> UpgradeHeroAction;
extern Hook<PvpChangeEnemyStatData> PvpChangeEnemyAction;       // the opponents in the arena were exchanged
extern Hook<BattleCurrencyStatData> BattleCurrencyAction;       // tickets or keys were received or used
extern Hook<ChestStatData> ChestAction;
}  // namespace EventController
