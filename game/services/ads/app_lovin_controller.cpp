#include "game/services/ads/app_lovin_controller.h"

#include "engine/device/device.h"
#include "game/core/application_pause.h"
#include "game/core/call.h"
#include "game/core/const.h"
#include "game/core/while_alive.h"
#include "game/services/ads/ads_manager.h"
#include "game/ui/widgets/hint.h"

namespace {
constexpr int mostDoublings = 6;  // failed loads are repeated after 2, 4, 8, 16, 32 and then always 64 seconds

Ads& Service() { return Device::current().ads; }

void Load(AdKind& ad) {
  catchAndLog("loading an advertisement", [&] { ad.load(); });
}

Task<> LoadAfter(AdKind* ad, double wait) {
  co_await realSeconds(wait);
  if (!ad->isReady()) Load(*ad);
}
}  // namespace

void AppLovinController::Initialization(AdsManager& adsManager, const Text& profileId, const Text& pellionIdentityId) {
  _events = adsManager;
  SetPlayer(profileId, pellionIdentityId);
  if (!_isInit) StartService();
}

// Gives the player's id to the advertisement service. Does nothing if no player has signed in yet.
void AppLovinController::SetPlayer(const Text& profileId, const Text& pellionIdentityId) {
  bool hadPlayer = !_initUserId.empty();
  if (profileId.empty() && !hadPlayer) return;

  Service().user = pellionIdentityId.empty() ? profileId : pellionIdentityId;
  _initUserId = profileId;
}

// Starts the advertisement service. It calls OnInitialized() when it is ready.
void AppLovinController::StartService() {
  Service().rewarded.unit = Const::adUnitIdRewarded;
  Service().interstitial.unit = Const::adUnitIdInterstitial;
  try {
    Service().initialize(Const::adsKey, WhileAlive(_events, [this] { OnInitialized(); }));
  } catch (const std::exception& error) {
    CallIfSet(_events->OnInit, false, Text(error.what()));
  }
  AdsManager::SetRewardAvailability(Service().rewarded.isReady());
}

void AppLovinController::OnInitialized() {
  CallIfSet(_events->OnInit, true, Text());
  _isInit = true;
  Service().consent = Const::IsTrack;
  ListenToInterstitial(Service().interstitial);
  Load(Service().interstitial);
  ListenToRewardedLoads(Service().rewarded);
  ListenToRewarded(Service().rewarded);
  Load(Service().rewarded);
}

// Returns a handler that only passes an event of the service on to AdsManager.
std::function<void(const AdInfo&)> AppLovinController::PassOn(IAdsEvents::EventAction IAdsEvents::* event) const {
  return WhileAlive(_events,
                    [this, event](const AdInfo& info) { CallIfSet((*_events).*event, info.unit, info.text()); });
}

// Subscribes to the events that report whether a rewarded advertisement has been loaded.
void AppLovinController::ListenToRewardedLoads(AdKind& ad) {
  ad.onLoaded = WhileAlive(_events, [this](const AdInfo& info) {
    CallIfSet(_events->OnAdsLoaded, info.unit, info.text());
    retryAttempt = 0;
    AdsManager::SetRewardAvailability(true);
  });
  ad.onLoadFailed = WhileAlive(_events, [this, &ad](const Text& error) {
    CallIfSet(_events->OnAdsLoadFailed, ad.unit, error);
    LoadLater(ad, _rewardedRetry);
  });
}

// Subscribes to the events that occur while a rewarded advertisement is shown. When it has ended, sets
// IsCompleteReward, so that AdsManager reports the result.
void AppLovinController::ListenToRewarded(AdKind& ad) {
  ad.onShown = PassOn(&IAdsEvents::OnAdsShow);
  ad.onShowFailed = WhileAlive(_events, [this, &ad](const Text& error) {
    _error = error;
    _events->IsCompleteReward = true;
    Load(ad);
    CallIfSet(_events->OnAdsShowFailed, ad.unit, error);
  });
  ad.onClicked = PassOn(&IAdsEvents::OnAdsClicked);
  ad.onReward = WhileAlive(_events, [this](const AdInfo& info) {
    CallIfSet(_events->OnAdsReceivedReward, info.unit, info.text());
    _isResult = true;
  });
  ad.onHidden = WhileAlive(_events, [this, &ad](const AdInfo& info) {
    CallIfSet(_events->OnAdsClose, info.unit, info.text());
    _events->IsCompleteReward = true;
    Load(ad);
  });
  ad.onRevenue = WhileAlive(
      _events, [this](const AdInfo& info) { CallIfSet(_events->OnRewardAdRevenuePaidEvent, info.unit, info); });
}

// Subscribes to the events of interstitials, which are advertisements without a reward.
void AppLovinController::ListenToInterstitial(AdKind& ad) {
  ad.onLoaded = WhileAlive(_events, [this](const AdInfo& info) {
    CallIfSet(_events->OnInterstitialLoaded, info.unit, info.text());
    retryAttempt = 0;
  });
  ad.onLoadFailed = WhileAlive(_events, [this, &ad](const Text& error) {
    CallIfSet(_events->OnInterstitialLoadFailed, error);
    LoadLater(ad, _interstitialRetry);
  });
  ad.onShown = PassOn(&IAdsEvents::OnInterstitialShow);
  ad.onShowFailed = WhileAlive(_events, [this, &ad](const Text& error) {
    _events->IsCompleteInterstitial = true;
    CallIfSet(_events->OnInterstitialShowFailed, ad.unit, error);
    Load(ad);
  });
  ad.onHidden = WhileAlive(_events, [this, &ad](const AdInfo& info) {
    CallIfSet(_events->OnInterstitialClose, info.unit, info.text());
    _events->IsCompleteInterstitial = true;
    Load(ad);
  });
  ad.onRevenue = WhileAlive(
      _events, [this](const AdInfo& info) { CallIfSet(_events->OnInterstitialAdRevenuePaidEvent, info.unit, info); });
}

// Tries to load again after a while. The time doubles with each failure, so that the service isn't flooded with
// requests.
void AppLovinController::LoadLater(AdKind& ad, Routine& retry) {
  retry.stop();
  ++retryAttempt;
  int wait = 1 << std::min(mostDoublings, retryAttempt);
  retry = _events->start(LoadAfter(&ad, wait));
}

// Pauses the game and shows an advertisement. Returns false if the service has thrown an error.
bool AppLovinController::Show(AdKind& ad, const Text& placement) {
  ApplicationPause::Pause(true);
  _hasStoppedTime = true;
  return catchAndLog("showing an advertisement", [&] { ad.show(placement); });
}

void AppLovinController::ResumeTime() {
  if (!_hasStoppedTime) return;

  _hasStoppedTime = false;
  ApplicationPause::Pause(false);
}

// Shows a rewarded advertisement. If that isn't possible, the caller gets the result "no reward" in the next
// frame.
void AppLovinController::ShowReward(const Text& placement, std::function<void(bool)> resultAction) {
  _resultAction = std::move(resultAction);
  _isResult = false;  // until the service calls onReward, the player hasn't earned the reward
  _error.clear();

  // A loaded advertisement expires after some time.
  bool wasLoaded = _isInit && AdsManager::IsRewardAvailability();
  bool hasExpired = wasLoaded && !Service().rewarded.isReady();
  bool canBeShown = wasLoaded && !hasExpired;
  if (!canBeShown) {
    logInfo("Reward not ready!");
    EndWithoutReward();

    // An expired advertisement must be replaced here. If none was loaded, the service is loading one already.
    if (hasExpired) Load(Service().rewarded);
    return;
  }

  AdsManager::SetRewardAvailability(false);
  bool isShown = Show(Service().rewarded, placement);
  if (!isShown) EndWithoutReward();
}

// Makes AdsManager call CompleteReward() in the next frame, although no advertisement was shown. IsCompleteReward
// only means that the attempt has ended, and not that the player has earned the reward.
void AppLovinController::EndWithoutReward() { _events->IsCompleteReward = true; }

// Called when a rewarded advertisement has ended. Continues the game and reports the result to the caller.
void AppLovinController::CompleteReward() {
  if (!_resultAction) return;

  ResumeTime();
  AdsManager::SetRewardAvailability(Service().rewarded.isReady());

  // The fields are emptied first, because the caller's action may show the next advertisement, which sets them
  // again.
  auto error = std::exchange(_error, {});
  catchAndLog("an advertisement's result", [this] {
    auto resultAction = std::exchange(_resultAction, nullptr);
    resultAction(/*isEarned=*/_isResult);
  });
  if (!error.empty()) Hint::Show(error);
}

void AppLovinController::LoadInterstitial2() {
  if (_isInit && !Service().interstitial.isReady()) Load(Service().interstitial);
}

// Shows an interstitial if one is loaded, and tells `availableAction` whether this is so. If the loaded one can't
// be shown, `availableAction` is called again, with false. `completeAction` runs when the interstitial has been
// closed, or in the next frame if none is shown.
void AppLovinController::ShowInterstitial(const Text& placement, std::function<void()> completeAction,
                                          const std::function<void(bool)>& availableAction) {
  _completeAction = std::move(completeAction);

  bool isLoaded = _isInit && Service().interstitial.isReady();
  if (_isInit && !isLoaded) logInfo("Interstitial not ready! ");

  // This is for analytics, which must hear of an available interstitial before it hears that one is shown.
  availableAction(isLoaded);
  if (!isLoaded) return EndWithoutInterstitial();

  bool isShown = Show(Service().interstitial, placement);
  if (!isShown) {
    availableAction(false);  // corrects the `true` from above
    EndWithoutInterstitial();
  }
}

// Makes AdsManager call CompleteInterstitial() in the next frame, although no interstitial was shown.
void AppLovinController::EndWithoutInterstitial() { _events->IsCompleteInterstitial = true; }

void AppLovinController::CompleteInterstitial() {
  if (!_completeAction) return;

  ResumeTime();
  auto completeAction = std::exchange(_completeAction, nullptr);
  completeAction();
}
