// Loads and shows advertisements by the advertisement service of the device. Only AdsManager uses this class; all
// other code calls AdsManager. The class always tries to have one rewarded advertisement and one interstitial
// loaded.
//
//   service->ShowReward(placement, resultAction);       // later sets AdsManager::IsCompleteReward
//   service->CompleteReward();                          // in the next frame: calls resultAction
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/services/ads/ads_events.h"

class AdsManager;

class AppLovinController : public Object {
 public:
  // Tells the service who the player is: by `pellionIdentityId`, or by `profileId` if the first id is empty. The
  // first call also starts the service.
  void Initialization(AdsManager& adsManager, const Text& profileId, const Text& pellionIdentityId);

  // Returns true from the request of an advertisement until its result has been reported.
  bool IsBusy() const { return _resultAction || _completeAction; }

  // Shows a rewarded advertisement. When it has ended, AdsManager calls CompleteReward(), which calls
  // `resultAction`.
  void ShowReward(const Text& placement, std::function<void(bool isEarned)> resultAction);
  void CompleteReward();

  // Shows an interstitial if one is loaded.
  // - `availableAction` is called at once, with true if an interstitial is loaded. If the service then fails to
  //   show it, `availableAction` is called again with false.
  // - `completeAction` is called in any case: when the interstitial has been closed, or in the next frame if none
  //   is shown. For this, AdsManager calls CompleteInterstitial().
  void ShowInterstitial(const Text& placement, std::function<void()> completeAction,
                        const std::function<void(bool isAvailable)>& availableAction);
  void CompleteInterstitial();
  // Loads an interstitial in advance, unless one is ready to be shown. The "2" in the name has no meaning.
  void LoadInterstitial2();

 private:
  void SetPlayer(const Text& profileId, const Text& pellionIdentityId);
  void StartService();
  void OnInitialized();
  std::function<void(const AdInfo&)> PassOn(IAdsEvents::EventAction IAdsEvents::* event) const;
  void ListenToRewardedLoads(AdKind& ad);
  void ListenToRewarded(AdKind& ad);
  void ListenToInterstitial(AdKind& ad);
  bool Show(AdKind& ad, const Text& placement);
  void EndWithoutReward();
  void EndWithoutInterstitial();
  void LoadLater(AdKind& ad, Routine& retry);
  void ResumeTime();

  Ref<AdsManager> _events;
  Text _initUserId;
  bool _isInit = false;
  int retryAttempt = 0;  // how many loads have failed in a row, of both kinds together
  Routine _rewardedRetry, _interstitialRetry;

  std::function<void(bool)> _resultAction;
  std::function<void()> _completeAction;
  bool _isResult = false;        // the player has earned the reward
  bool _hasStoppedTime = false;  // the game is paused for an advertisement
  Text _error;
};
