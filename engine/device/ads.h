// Full-screen advertisements: rewarded ones, which the player chooses to watch, and interstitials.
#pragma once
#include <functional>

#include "engine/device/remembered.h"

struct AdInfo {
  Text unit, format, network, networkPlacement, placement, creative;
  double revenue = 0;                        // US dollars
};

// One kind of advertisement. Its callbacks may come at any time; here they come within the call that causes them.
struct AdKind {
  std::function<void(const AdInfo&)> onLoaded, onShown, onClicked, onHidden, onReward, onRevenue;
  std::function<void(const Text& error)> onLoadFailed, onShowFailed;

  Text unit, format;
  bool isOnOffer = true;                     // the setting: watched at once, or never ready
  bool isRewarded = false;
  bool isLoaded = false;
  Remembered<Text> shown;                    // the placements

  void load();
  bool isReady() const { return isLoaded && isOnOffer; }
  void show(const Text& placement);
};

struct Ads {
  bool isInitialized = false;
  Text user;
  Text country = "US";
  std::optional<bool> consent;
  AdKind rewarded{.unit = "rewarded", .format = "REWARDED", .isRewarded = true};
  AdKind interstitial{.unit = "interstitial", .format = "INTER"};

  int debuggersShown = 0;

  void initialize(const std::function<void()>& ready);
  void showDebugger() { ++debuggersShown; }      // the service's own screen for developers
};
