// Shows advertisements. There are two kinds. A rewarded advertisement is shown if the player asks for it, and he
// gets something for watching it. An interstitial is shown after some battles without being asked for. The game
// is paused while an advertisement is shown.
//
//   AdsManager::ShowRewardAds(placement, [](bool isEarned) { … });
//   co_await AdsManager::ShowInterstitialAds(placement);
//
// ShowRewardAds calls its callback exactly once, and never before the next frame.
#pragma once
#include "engine/core/action.h"
#include "game/core/singleton_component.h"
#include "game/services/ads/ads_events.h"

class AppLovinController;
struct VideoAdsStatData;

class AdsManager : public SingletonComponent<AdsManager>, public IAdsEvents {
 public:
  // Where in the game the advertisement is shown.
  MEMBER_ENUM(PlacementType, none, game_finish, workshop_chest, health_up, damage_up, ad_spin, revive, win_coins,
              battle_booster, ad_energy, shop_booster, gadget_tokens, equipment_tokens, hunt_chest, quest_reset,
              quest_arena_reset, tower_chest, eventmap_chest, jewelry_chest, win_3_player);
  MEMBER_ENUM(AdsType, interstitial, rewarded);
  COMPONENT(AdsManager, Component);

  AdsManager();
  ~AdsManager() override;

  // Starts the advertisement service, and tells it who the player is: by `pellionIdentityId`, which all games of
  // the publisher use, or by `profileId` if the first id is empty. Called after every login.
  static void Initialization(const Text& profileId, const Text& pellionIdentityId);

  // Returns whether a rewarded advertisement is ready to be shown. AvailableAction reports when this changes.
  static bool IsRewardAvailability() { return Instance()._isRewardAvailability; }
  static inline Action<bool> AvailableAction;

  // Shows a rewarded advertisement. Then calls `resultAction` with true if the player has earned the reward. If
  // another advertisement is being shown, calls it with false.
  static void ShowRewardAds(PlacementType placement, std::function<void(bool isEarned)> resultAction);
  // Shows an interstitial, which is an advertisement without a reward. Returns when it has been closed. If none
  // is loaded, returns after a frame or two.
  static Task<> ShowInterstitialAds(PlacementType placement);
  // Makes sure that an interstitial is loaded when it is needed. Usually one is loaded already, but it expires
  // after some time. `placement` is only for analytics, and can be any text, such as "start_battle".
  static void LoadInterstitial(const Text& placement);

  void update() override;

 private:
  friend AppLovinController;  // reports by these members what the advertisement service does

  // Stores whether a rewarded advertisement is ready to be shown, and calls AvailableAction.
  static void SetRewardAvailability(bool isReady);
  // Set when an advertisement has ended. The next update() then reports the result to the code that has shown the
  // advertisement. So nobody gets a result before his call of ShowRewardAds() or ShowInterstitialAds() has
  // returned.
  bool IsCompleteReward = false;
  bool IsCompleteInterstitial = false;

  bool IsServiceIdle() const;  // returns false before Initialization(), and while an advertisement is shown
  void ListenToRewarded(const Text& placement);
  void ListenToInterstitial(const Text& placement);

  Keep<AppLovinController> _service;
  Ptr<VideoAdsStatData> AdsWatchData;  // the statistics of the rewarded advertisement that is shown now
  bool _isRewardAvailability = false;
};
