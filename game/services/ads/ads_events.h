// Callbacks for the events of the advertisement service, such as "loaded" or "closed". AdsManager sets them, and
// AppLovinController calls them.
#pragma once
#include <functional>

#include "engine/device/ads.h"

struct IAdsEvents {
  // `text` describes the advertisement. For events whose name ends with "Failed", `text` is the error message.
  using Told = std::function<void(const Text& adUnitId, const Text& text)>;
  using Paid = std::function<void(const Text& adUnitId, const AdInfo& info)>;

  std::function<void(bool isSuccess, const Text& message)> OnInit;

  Told OnAdsLoaded, OnAdsLoadFailed, OnAdsShow, OnAdsShowFailed, OnAdsClicked, OnAdsReceivedReward, OnAdsClose;
  Paid OnRewardAdRevenuePaidEvent;

  std::function<void(const Text& error)> OnInterstitialLoadFailed;
  Told OnInterstitialLoaded, OnInterstitialShow, OnInterstitialShowFailed, OnInterstitialClose;
  Paid OnInterstitialAdRevenuePaidEvent;
};
