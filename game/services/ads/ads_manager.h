// Shows advertisements. There are two kinds: the player chooses to watch rewarded ones, and gets something for it.
// Interstitials appear after some battles. Meanwhile the game is paused.
//
//   AdsManager::ShowRewardAds(placement, [](bool isEarned) { … });
//   co_await AdsManager::ShowInterstitialAds(placement);
//
// Each call reports its end exactly once, and never before the next frame.
#pragma once
#include "engine/core/action.h"
#include "game/core/singleton_component.h"
#include "game/services/ads/ads_events.h"

class AppLovinController;
struct VideoAdsStatData;

class AdsManager : public SingletonComponent<AdsManager>, public IAdsEvents {
 public:
  MEMBER_ENUM(PlacementType, none, game_finish, workshop_chest, health_up, damage_up, ad_spin, revive, win_coins, battle_booster, ad_energy,
              shop_booster, gadget_tokens, equipment_tokens, hunt_chest, quest_reset, quest_arena_reset, tower_chest, eventmap_chest,
              jewelry_chest, win_3_player);
  MEMBER_ENUM(AdsType, interstitial, rewarded);
  COMPONENT(AdsManager, Component);

  AdsManager();
  ~AdsManager() override;

  // Starts the service and tells it the player's id. Called after every login.
  static void Initialization(const Text& profileId, const Text& pellionIdentityId);

  // Returns whether a rewarded advertisement is ready to be shown.
  static bool IsRewardAvailability() { return Instance()._isRewardAvailability; }
  static void IsRewardAvailability(bool state);
  static inline Action<bool> AvailableAction;

  // `resultAction` gets whether the player has earned the reward. While another advertisement is shown, it gets false.
  static void ShowRewardAds(PlacementType placement, std::function<void(bool)> resultAction);
  static void LoadInterstitial(const Text& placement);
  // Ends when the advertisement is over. If none is ready, it ends soon.
  static Task<> ShowInterstitialAds(PlacementType placement);

  // AppLovinController sets these when an advertisement has ended. The next update() then completes the call.
  bool IsCompleteReward = false;
  bool IsCompleteInterstitial = false;

  void update() override;

 private:
  void ListenToRewarded(const Text& placement);
  void ListenToInterstitial(const Text& placement);

  Keep<AppLovinController> _service;
  Ptr<VideoAdsStatData> AdsWatchData;  // the statistics of the rewarded advertisement that is shown now
  bool _isRewardAvailability = false;
};
