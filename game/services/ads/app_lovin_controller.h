// Keeps one advertisement of each kind loaded, and shows it. The service calls back whenever it likes; all that happens
// then is that the manager's flags are set.
#pragma once
#include <functional>

#include "engine/task/task.h"

class AdsManager;
struct AdKind;

class AppLovinController : public Object {
 public:
  // The first call starts the service; later ones only tell it who plays.
  void Initialization(AdsManager& adsManager, const Text& profileId, const Text& pellionIdentityId);

  // An attempt of either kind has begun and isn't completed yet.
  bool IsBusy() const { return _resultAction || _completeAction; }

  void ShowReward(const Text& placement, std::function<void(bool)> resultAction);
  void CompleteReward();

  void LoadInterstitial2();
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
  int retryAttempt = 0;  // loads that have failed in a row, of both kinds
  Routine _rewardedRetry, _interstitialRetry;

  std::function<void(bool)> _resultAction;
  std::function<void()> _completeAction;
  bool _isResult = false;  // the reward was earned
  bool _hasStoppedTime = false;  // an advertisement is up
  Text _error;
};
