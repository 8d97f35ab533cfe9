// Full-screen advertisements: rewarded ones, which the player chooses to watch, and interstitials.
#pragma once
#include <functional>

#include "engine/core/enum.h"
#include "engine/device/ad_info.h"
#include "engine/device/remembered.h"

// What becomes of an advertisement here: watched to its end, followed to its sponsor, closed early, broken when it
// should show, up until somebody calls end(), or never loaded.
ENUM(AdOutcome, watched, clicked, closed, failing, silent, none);

// One kind of advertisement. Its callbacks may come at any time; here they come within the call that causes them.
struct AdKind {
  std::function<void(const AdInfo&)> onLoaded, onShown, onClicked, onHidden, onReward, onRevenue;
  std::function<void(const Text& error)> onLoadFailed, onShowFailed;

  Text unit, format;
  AdOutcome outcome = AdOutcome::watched;
  bool isRewarded = false;
  bool isLoaded = false;
  Remembered<Text> shown;                    // the placements

  void load();
  bool isReady() const { return isLoaded && outcome != AdOutcome::none; }
  void show(const Text& placement);
  void end(AdOutcome how);                   // of the one that is up

  AdInfo showing;
};

struct Ads {
  bool isInitialized = false;
  Text key, user;
  Text country = "US";
  std::optional<bool> consent;
  AdKind rewarded{.unit = "rewarded", .format = "REWARDED", .isRewarded = true};
  AdKind interstitial{.unit = "interstitial", .format = "INTER"};

  int debuggersShown = 0;

  void initialize(const Text& gameKey, const std::function<void()>& ready);
  void showDebugger() { ++debuggersShown; }      // the service's own screen for developers
};
