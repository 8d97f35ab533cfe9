// Advertisements over the whole screen: rewarded ones, which the player chooses to watch, and interstitials, which
// battles show now and then. The game's time stands still meanwhile. Every attempt ends exactly once, in a frame of its
// own.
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

  // Tells the service who the player is; called after every login.
  static void Initialization(const Text& profileId, const Text& pellionIdentityId);

  // Whether a rewarded advertisement is loaded and may be shown.
  static bool IsRewardAvailability() { return Instance()._isRewardAvailability; }
  static void IsRewardAvailability(bool state);
  static inline Action<bool> AvailableAction;

  // `resultAction` learns whether the reward was earned. While another one is up, it wasn't.
  static void ShowRewardAds(PlacementType placement, std::function<void(bool)> resultAction);
  static void LoadInterstitial(const Text& placement);
  // Ends when the attempt is over, whether anything was shown or not.
  static Task<> ShowInterstitialAds(PlacementType placement);

  // Set whenever the service ends an attempt; the next frame acts on it.
  bool IsCompleteReward = false;
  bool IsCompleteInterstitial = false;

  void update() override;

 private:
  void ListenToRewarded(const Text& placement);
  void ListenToInterstitial(const Text& placement);

  Keep<AppLovinController> _service;
  Ptr<VideoAdsStatData> AdsWatchData;  // how far the player has got with the rewarded advertisement that is up
  bool _isRewardAvailability = false;
};
