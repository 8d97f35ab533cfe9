// What the advertisement service reports. Each callback is single: assigning replaces the one before.
#pragma once
#include <functional>

#include "engine/device/ads.h"

struct IAdsEvents {
  // The text is what the service says of the advertisement, or of its failure.
  using Told = std::function<void(const Text& adUnitId, const Text& text)>;
  using Paid = std::function<void(const Text& adUnitId, const AdInfo& info)>;

  std::function<void(bool isSuccess, const Text& message)> OnInit;

  Told OnAdsLoaded, OnAdsLoadFailed, OnAdsShow, OnAdsShowFailed, OnAdsClicked, OnAdsReceivedReward, OnAdsClose;
  Paid OnRewardAdRevenuePaidEvent;

  std::function<void(const Text& error)> OnInterstitialLoadFailed;
  Told OnInterstitialLoaded, OnInterstitialShow, OnInterstitialShowFailed, OnInterstitialClose;
  Paid OnInterstitialAdRevenuePaidEvent;
};
