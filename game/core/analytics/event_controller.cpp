/*
 * Defines the global hooks for the game's analytics events, each typed by the data that goes with
 * its event.
 */
#include "game/core/analytics/event_controller.h"

namespace EventController {
// These are ordinary globals, so the whole program shares one object per hook. The order of
// construction across source files isn't fixed: another global's constructor may run before these
// exist.
Hook<LevelUpStatData> LevelUp;
Hook<VirtualBuyStatData> VirtualCurrencyPayment;
Hook<BattleMapStatData> MapProgress;
// The three video hooks take the same data type, so the compiler won't notice if one is used in
// place of another.
Hook<VideoAdsStatData> VideoAdsAvailable;
Hook<VideoAdsStatData> VideoAdsStarted;
Hook<VideoAdsStatData> VideoAdsWatch;
Hook<LevelStartStatData> LevelStartAction;
Hook<LevelFinishStatData> LevelFinishAction;
Hook<AdRevenuePaidStatData> AdRevenuePaidAction;
Hook<OfferStatData> OfferAction;
Hook<ResourceStatData> ResourceChangeAction;
Hook<SettingStatData> SettingAction;
Hook<AchievementStatData> AchievementAction;
Hook<TalentStatData> TalentAction;
Hook<TalentResetStatData> TalentResetAction;
Hook<QuestStatData> QuestAction;
Hook<RateUsStatData> RateUsAction;
Hook<InventoryStatData> InventoryAction;
Hook<TechnicalStatData> TechnicalAction;
Hook<MapStatData> MapAction;
Hook<StageStartStatData> StageStartAction;
Hook<StageFinishStatData> StageFinishAction;
Hook<OpenMenuStatData> OpenMenuAction;
Hook<ResultBattleStatData> ResultWindowAction;
Hook<ShopStatData> ShopAction;
Hook<ClanStatData> ClanAction;
Hook<TopStatData> TopAction;
Hook<UpgradeHeroStatData> UpgradeHeroAction;
Hook<PvpChangeEnemyStatData> PvpChangeEnemyAction;
Hook<BattleCurrencyStatData> BattleCurrencyAction;
Hook<ChestStatData> ChestAction;
}  // namespace EventController
