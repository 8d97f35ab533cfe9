#include "game/services/ads/ads_manager.h"

#include "engine/device/device.h"

void AdsManager::Initialization(const Text& profileId, const Text& identity) {
  auto& ads = Device::current().ads;
  ads.user = identity.empty() ? profileId : identity;
  if (!ads.isInitialized) ads.initialize([&ads] { ads.rewarded.load(); });
}

bool AdsManager::IsRewardAvailability() { return Device::current().ads.rewarded.isReady(); }

void AdsManager::ShowRewardAds(PlacementType placement, std::function<void(bool)> result) {
  auto& ad = Device::current().ads.rewarded;
  auto isEarned = std::make_shared<bool>(false);
  ad.onReward = [isEarned](const AdInfo&) { *isEarned = true; };
  ad.onHidden = [&ad, isEarned, result](const AdInfo&) {
    ad.load();
    result(*isEarned);
  };
  ad.onShowFailed = [result](const Text&) { result(false); };
  ad.show(nameOf(placement));
}
