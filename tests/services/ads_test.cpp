// Tests that every advertisement reports its result exactly once, whatever happens to it, and that the game then
// continues.
#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/ui/button.h"
#include "game/services/ads/ads_button.h"
#include "game/services/analytics/stat_apps_flyer.h"
#include "game/services/analytics/stat_firebase.h"
#include "tests/fresh_data.h"
#include "tests/main_scene.h"

namespace {
using Place = AdsManager::PlacementType;

struct Advertisements : testing::Test, FreshData, MainScene {
  Advertisements() { StatFirebase::Initialization(); }
  ~Advertisements() override { SingletonComponents::DestroyAll(); }

  // Restarts the service for advertisements. From now on, all of them end in this way.
  void Begin(AdOutcome outcome) {
    SingletonComponents::DestroyAll();
    Device::reset();
    Service().rewarded.outcome = Service().interstitial.outcome = outcome;
    AdsManager::Initialization("7", "");
    results.clear();
  }
  static Ads& Service() { return Device::current().ads; }
  // Shows a video for which the player gets a reward, and records its result.
  void Ask() {
    AdsManager::ShowRewardAds(Place::revive, [this](bool isEarned) { results.push_back(isEarned); });
  }
  // Returns the last word of each reported event and its result: "available:success started:start "
  static Text Reported() {
    Text steps;
    for (const auto& [name, parameters] : Device::current().analytics.events.all())
      steps += name.substr(name.rfind('_') + 1) + ":" + std::get<Text>(parameters[2].value) + " ";
    return steps;
  }

  List<bool> results;
};
}  // namespace

TEST_F(Advertisements, EveryOutcomeOfARewardedOneIsToldOnce) {
  struct Case {
    AdOutcome outcome;
    bool isEarned;         // whether the player gets the reward
    const char* reported;  // to analytics
  };
  const Case cases[] = {{AdOutcome::watched, true, "available:success started:start watch:watched "},
                        {AdOutcome::clicked, true, "available:success started:start watch:clicked "},
                        {AdOutcome::closed, false, "available:success started:start watch:canceled "},
                        {AdOutcome::failing, false, "available:success "},
                        {AdOutcome::none, false, "available:not_available "}};
  for (auto [outcome, isEarned, reported] : cases) {
    SCOPED_TRACE(nameOf(outcome));
    Begin(outcome);
    Ask();
    EXPECT_TRUE(results.empty()) << "the result must not be reported before the call returns";
    frames.pass(10);
    EXPECT_EQ(results, List<bool>{isEarned});
    EXPECT_EQ(Reported(), reported);
    EXPECT_EQ(gameClock.scale, 1);
    EXPECT_EQ(AdsManager::IsRewardAvailability(), outcome != AdOutcome::none);
  }
}

TEST_F(Advertisements, OneThatHasExpiredIsLoadedAnew) {
  Begin(AdOutcome::watched);
  Service().rewarded.isLoaded = false;
  for (bool isEarned : {false, true}) {
    Ask();
    frames.run(2);
    EXPECT_EQ(results.back(), isEarned);
  }
}

// While a video is running, a second one is refused, and so is an interstitial, an advertisement without a reward.
// The first video must report its own result later, even if an interstitial can't be loaded meanwhile.
TEST_F(Advertisements, AskedTwiceTheFirstGoesOn) {
  Begin(AdOutcome::silent);
  Ask();
  Ask();
  frames.result(AdsManager::ShowInterstitialAds(Place::game_finish));
  Service().interstitial.onLoadFailed("no network");
  frames.pass(1);
  EXPECT_EQ(results, List<bool>{false});
  EXPECT_EQ(gameClock.scale, 0);
  Service().rewarded.end(AdOutcome::watched);
  frames.run(1);
  EXPECT_EQ(results, (List<bool>{false, true}));
  EXPECT_EQ(gameClock.scale, 1);
}

TEST_F(Advertisements, AResultMayBeginTheNextAttempt) {
  Begin(AdOutcome::failing);
  AdsManager::ShowRewardAds(Place::revive, [this](bool) { Ask(); });
  frames.run(3);
  EXPECT_EQ(results, List<bool>{false});
  EXPECT_EQ(gameClock.scale, 1);
}

TEST_F(Advertisements, NobodyWaitsForAServiceThatNeverStarted) {
  Ask();
  frames.result(AdsManager::ShowInterstitialAds(Place::game_finish), 0.1);
  frames.run(1);
  EXPECT_EQ(results, List<bool>{false});
}

TEST_F(Advertisements, AnInterstitialEndsHoweverItGoes) {
  for (auto [outcome, reported] : {std::pair{AdOutcome::watched, "available:success started:start watch:watched "},
                                   {AdOutcome::failing, "available:success "},
                                   {AdOutcome::none, "available:not_available "}}) {
    Begin(outcome);
    frames.result(AdsManager::ShowInterstitialAds(Place::game_finish), 0.1);
    EXPECT_EQ(Reported(), reported);
    EXPECT_EQ(gameClock.scale, 1);
  }
}

TEST_F(Advertisements, AButtonIsDimUntilAFailedLoadHasBeenTriedAgain) {
  Begin(AdOutcome::none);
  auto holder = scene->addChild("video");
  auto image = holder->add<Image>();
  auto button = holder->add<Button>();
  int rewards = 0;
  AdsButton::Create(button, [&] { ++rewards; }, Place::ad_energy);
  button->onClick();
  EXPECT_EQ(image->color().a, 0.5f);
  EXPECT_EQ(Reported(), "");

  // Each failed load doubles the time until the next one, up to 64 seconds. After five minutes, it is that long.
  constexpr double untilNextLoad = 65;
  frames.pass(300);
  Service().rewarded.outcome = AdOutcome::watched;
  frames.pass(untilNextLoad);
  EXPECT_EQ(image->color().a, 1);
  button->onClick();
  button->onClick();
  frames.run(2);
  EXPECT_EQ(rewards, 1);
  EXPECT_EQ(Service().rewarded.shown.all(), List<Text>{"ad_energy"});

  // The energy fills up while the player watches another video, so the button stops offering videos. He must still
  // get the reward for this one.
  frames.pass(65);
  button->onClick();
  holder->get<AdsButton>()->destroyComponent();
  frames.run(2);
  EXPECT_EQ(rewards, 2);
}

TEST_F(Advertisements, TheServiceKnowsThePlayerByThePublishersIdIfThereIsOne) {
  Begin(AdOutcome::watched);
  EXPECT_EQ(Service().user, "7");
  AdsManager::Initialization("7", "publisher-7");
  EXPECT_EQ(Service().user, "publisher-7");
}
