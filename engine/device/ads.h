// Full-screen advertisements. There are two kinds: rewarded ones, which the player chooses to watch for a reward,
// and interstitials. The calls in their order:
//
//   Ads& ads = Device::current().ads;
//   ads.user = playerId;
//   ads.initialize(gameKey, onReady);                       // once; wait for onReady
//   ads.consent = true;                                     // what the player has answered
//   ads.rewarded.onReward = [](const AdInfo&) { … };        // and the other callbacks
//   ads.rewarded.load();                                    // before each show(); calls onLoaded or onLoadFailed
//   if (ads.rewarded.isReady()) ads.rewarded.show("shop");
#pragma once
#include <functional>

#include "engine/core/enum.h"
#include "engine/device/ad_info.h"
#include "engine/device/remembered.h"

// The possible outcomes of an advertisement. The program has no real advertisements: AdKind::show() only calls the
// callbacks that belong to the outcome. Tests choose it by AdKind::outcome.
//   watched    the player watches it to the end
//   clicked    the player watches it and follows it to the sponsor
//   closed     the player closes it early
//   failing    it is loaded, but can't be shown
//   silent     it stays on the screen until end() is called
//   none       it can't be loaded
ENUM(AdOutcome, watched, clicked, closed, failing, silent, none);

struct AdKind {
  // The game sets these callbacks. On a phone, they may be called at any time. Without a phone, load(), show() and
  // end() call them.
  std::function<void(const AdInfo&)> onLoaded, onShown, onClicked, onHidden, onReward, onRevenue;
  std::function<void(const Text& error)> onLoadFailed, onShowFailed;

  void load();
  bool isReady() const { return isLoaded && outcome != AdOutcome::none; }
  void show(const Text& placement);          // `placement` tells where in the game it is shown

  Text unit;                                 // the service's id for this kind; set it before Ads::initialize()
  Text format;                               // "REWARDED" or "INTER", see AdInfo
  bool isRewarded = false;
  bool isLoaded = false;
  AdInfo showing;                            // the advertisement that was shown last

  // For tests.
  AdOutcome outcome = AdOutcome::watched;
  Remembered<Text> shown;                    // the placements at which an advertisement was shown
  void end(AdOutcome how);                   // ends the advertisement that is on the screen
};

struct Ads {
  // The game sets these.
  Text user;                                 // the player's id
  std::optional<bool> consent;               // empty until the player has been asked

  void initialize(const Text& gameKey, const std::function<void()>& ready);
  void showDebugger() { ++debuggersShown; }      // opens the service's screen for developers

  AdKind rewarded{.unit = "rewarded", .format = "REWARDED", .isRewarded = true};
  AdKind interstitial{.unit = "interstitial", .format = "INTER"};

  // The service sets these.
  bool isInitialized = false;
  Text key;                                  // the `gameKey` that was passed to initialize()
  Text country = "US";                       // where the player is
  int debuggersShown = 0;                    // how often showDebugger() was called
};
