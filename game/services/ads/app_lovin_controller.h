// Loads and shows advertisements for AdsManager, by the advertisement service of the device. It always tries to
// have one rewarded advertisement and one interstitial loaded.
//
// When an advertisement has ended, this class sets IsCompleteReward or IsCompleteInterstitial of AdsManager. In
// the next frame AdsManager calls CompleteReward or CompleteInterstitial, which report the result to the caller.
#pragma once
#include <functional>

#include "engine/task/task.h"

class AdsManager;
struct AdKind;

class AppLovinController : public Object {
 public:
  // Sets the player's id. The first call also starts the service.
  void Initialization(AdsManager& adsManager, const Text& profileId, const Text& pellionIdentityId);

  // Returns true from the request of an advertisement until its result has been reported.
  bool IsBusy() const { return _resultAction || _completeAction; }

  // `resultAction` gets true if the player has earned the reward.
  void ShowReward(const Text& placement, std::function<void(bool)> resultAction);
  void CompleteReward();

  // Loads an interstitial if none is loaded. You needn't call this before ShowInterstitial().
  void LoadInterstitial2();
  // `availableAction` gets true if an interstitial is loaded. If it then can't be shown, a second call with false
  // follows.
  void ShowInterstitial(const Text& placement, std::function<void()> completeAction,
                        const std::function<void(bool)>& availableAction);
  void CompleteInterstitial();

 private:
  void OnInitialized();
  void ListenToRewarded(AdKind& ad);
  void ListenToInterstitial(AdKind& ad);
  bool Show(AdKind& ad, const Text& placement);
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
