// Callbacks for the events of the advertisement service, such as "loaded" or "closed". AdsManager sets them, and
// AppLovinController calls them.
#pragma once
#include <functional>

#include "engine/device/ads.h"

struct IAdsEvents {
  // `text` describes the advertisement. For events whose name ends with "Failed", `text` is the error message.
  using EventAction = std::function<void(const Text& adUnitId, const Text& text)>;
  using RevenueAction = std::function<void(const Text& adUnitId, const AdInfo& info)>;

  std::function<void(bool isSuccess, const Text& message)> OnInit;

  // Rewarded advertisements, which the player chooses to watch.
  EventAction OnAdsLoaded, OnAdsLoadFailed, OnAdsShow, OnAdsShowFailed, OnAdsClicked, OnAdsReceivedReward, OnAdsClose;
  RevenueAction OnRewardAdRevenuePaidEvent;

  // Interstitials, which the game shows without being asked.
  std::function<void(const Text& error)> OnInterstitialLoadFailed;
  EventAction OnInterstitialLoaded, OnInterstitialShow, OnInterstitialShowFailed, OnInterstitialClose;
  RevenueAction OnInterstitialAdRevenuePaidEvent;
};
