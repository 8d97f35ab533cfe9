#include "game/services/ads/ads_manager.h"

#include "engine/device/device.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/net/network_controller.h"
#include "game/player/main_server_data.h"
#include "game/services/ads/app_lovin_controller.h"

DESCRIBE_COMPONENT(AdsManager);

namespace {
using AdsType = AdsManager::AdsType;
using Result = VideoAdsStatData::ResultType;

VideoAdsStatData Record(AdsType type, const Text& placement, Result result) {
  return {nameOf(type), placement, result, !NetworkController::IsDisconnected()};
}

void Report(const EventController::Hook<VideoAdsStatData>& hook, AdsType type, const Text& placement, Result result) {
  hook.report(Record(type, placement, result));
}

// Creates the record that is reported to analytics when a rewarded advertisement closes. The result is "canceled"
// until the player has earned the reward. Returns null if no advertisement is loaded.
Ptr<VideoAdsStatData> NewWatchData(const Text& placement, bool hasAdvertisement) {
  if (!hasAdvertisement) return nullptr;
  return make<VideoAdsStatData>(Record(AdsType::rewarded, placement, Result::canceled));
}

void ReportAvailable(AdsType type, const Text& placement, bool isAvailable) {
  Report(EventController::VideoAdsAvailable, type, placement, isAvailable ? Result::success : Result::not_available);
}

void ReportRevenue(const Text& adUnitId, const AdInfo& info) {
  EventController::AdRevenuePaidAction.report(adUnitId, info);
}

// Delays the next interstitial by some battles, because the player has just watched a rewarded advertisement.
void DelayNextInterstitial() {
  const auto& profile = MainServerData::Own()->profile;
  if (profile) GlobalSettingData::Instance()->ShowAds(profile->level);  // in spite of its name, shows nothing
}

// Calls `resultAction` with false, because no advertisement was shown, and the player gets no reward. Waits for the
// next frame first, because no caller expects the result before ShowRewardAds() has returned.
Task<> ReportNoReward(std::function<void(bool)> resultAction) {
  co_await nextFrame();
  if (resultAction) resultAction(false);
}
}  // namespace

AdsManager::AdsManager() = default;
AdsManager::~AdsManager() = default;

void AdsManager::Initialization(const Text& profileId, const Text& pellionIdentityId) {
  auto& ads = Instance();
  if (!ads._service) ads._service = makeObject<AppLovinController>();
  ads._service->Initialization(ads, profileId, pellionIdentityId);
}

// Stores whether a rewarded advertisement can be shown now, and tells the buttons that offer one.
void AdsManager::SetRewardAvailability(bool isReady) {
  Instance()._isRewardAvailability = isReady;
  AvailableAction(isReady);
}

bool AdsManager::IsServiceIdle() const { return _service && !_service->IsBusy(); }

// Shows a rewarded advertisement, and then tells `resultAction` whether the player has earned the reward. If no
// advertisement can be shown, he hasn't.
void AdsManager::ShowRewardAds(PlacementType placement, std::function<void(bool)> resultAction) {
  auto& ads = Instance();
  auto name = nameOf(placement);
  if (!ads.IsServiceIdle()) {
    ReportAvailable(AdsType::rewarded, name, /*isAvailable=*/false);
    return run(ReportNoReward(std::move(resultAction)));
  }

  bool hasAdvertisement = IsRewardAvailability();
  ReportAvailable(AdsType::rewarded, name, hasAdvertisement);
  ads.AdsWatchData = NewWatchData(name, hasAdvertisement);
  ads.ListenToRewarded(name);

  ads.IsCompleteReward = false;  // an earlier advertisement may have left this set

  // If no advertisement is available, the service reports that the reward isn't earned.
  ads._service->ShowReward(name, [resultAction](bool isEarned) {
    if (isEarned) DelayNextInterstitial();  // the player has seen enough advertisements for now
    if (resultAction) resultAction(isEarned);
  });
}

// Reports to analytics what happens with the next rewarded advertisement.
void AdsManager::ListenToRewarded(const Text& placement) {
  OnAdsShow = [placement](auto...) {
    Report(EventController::VideoAdsStarted, AdsType::rewarded, placement, Result::start);
  };

  // The reported result is "canceled" at first, and "watched" if the player earns the reward. If he clicks on the
  // advertisement, the result is "clicked", whether he earns the reward or not.
  OnAdsClicked = [this](auto...) {
    if (AdsWatchData) AdsWatchData->result = nameOf(Result::clicked);
  };
  OnAdsReceivedReward = [this](auto...) {
    bool isCanceledSoFar = AdsWatchData && AdsWatchData->result == nameOf(Result::canceled);
    if (isCanceledSoFar) AdsWatchData->result = nameOf(Result::watched);
  };
  OnAdsClose = [this](auto...) {
    auto record = std::exchange(AdsWatchData, nullptr);
    if (record) EventController::VideoAdsWatch(*record);
  };

  OnRewardAdRevenuePaidEvent = ReportRevenue;
}

void AdsManager::ListenToInterstitial(const Text& placement) {
  OnInterstitialShow = [placement](auto...) {
    Report(EventController::VideoAdsStarted, AdsType::interstitial, placement, Result::start);
  };
  OnInterstitialClose = [placement](auto...) {
    Report(EventController::VideoAdsWatch, AdsType::interstitial, placement, Result::watched);
  };
  OnInterstitialAdRevenuePaidEvent = ReportRevenue;
}

void AdsManager::LoadInterstitial(const Text& placement) {
  auto& ads = Instance();
  if (!ads.IsServiceIdle()) return;

  ads.ListenToInterstitial(placement);
  ads._service->LoadInterstitial2();
}

Task<> AdsManager::ShowInterstitialAds(PlacementType placement) {
  auto& ads = Instance();
  auto name = nameOf(placement);
  if (!ads.IsServiceIdle()) {
    ReportAvailable(AdsType::interstitial, name, /*isAvailable=*/false);
    co_return;
  }

  ads.ListenToInterstitial(name);
  auto available = [name](bool isAvailable) { ReportAvailable(AdsType::interstitial, name, isAvailable); };
  co_await untilCalled([&](auto complete) { ads._service->ShowInterstitial(name, complete, available); });
  co_await endOfFrame();
}

// Reports the result of an advertisement that has ended since the last frame.
void AdsManager::update() {
  if (!_service) return;

  // The flags are cleared first, because the code that gets the result may show the next advertisement at once.
  bool hasRewardedEnded = std::exchange(IsCompleteReward, false);
  if (hasRewardedEnded) _service->CompleteReward();

  bool hasInterstitialEnded = std::exchange(IsCompleteInterstitial, false);
  if (hasInterstitialEnded) _service->CompleteInterstitial();
}
