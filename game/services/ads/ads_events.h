// The callbacks for events of the advertisement service. There is one for each event; AdsManager sets them.
#pragma once
#include <functional>

#include "engine/device/ads.h"

struct IAdsEvents {
  // `text` describes the advertisement, or the error if something has failed.
  using Told = std::function<void(const Text& adUnitId, const Text& text)>;
  using Paid = std::function<void(const Text& adUnitId, const AdInfo& info)>;

  std::function<void(bool isSuccess, const Text& message)> OnInit;

  Told OnAdsLoaded, OnAdsLoadFailed, OnAdsShow, OnAdsShowFailed, OnAdsClicked, OnAdsReceivedReward, OnAdsClose;
  Paid OnRewardAdRevenuePaidEvent;

  std::function<void(const Text& error)> OnInterstitialLoadFailed;
  Told OnInterstitialLoaded, OnInterstitialShow, OnInterstitialShowFailed, OnInterstitialClose;
  Paid OnInterstitialAdRevenuePaidEvent;
};
