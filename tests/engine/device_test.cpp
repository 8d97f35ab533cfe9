/*
 * Checks the device services that the game uses: a lasting id, the language, rewarded ads and
 * notifications. The device is a shared object, so the fixture resets it before and after each
 * test, and a test resets it again to imitate a new start. Ads and notifications report through
 * callbacks, which the tests collect and compare in order.
 */
#include "engine/device/device.h"

#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

namespace {
struct DeviceTest : testing::Test {
  // The members exist before this body runs, so the reset device already finds the fresh data
  // folder.
  DeviceTest() { Device::reset(); }
  ~DeviceTest() { Device::reset(); }
  FreshData data;
  Frames frames;
};
}  // namespace

TEST_F(DeviceTest, IsTheSameAtEveryStart) {
  auto id = Device::current().id();
  EXPECT_EQ(id.size(), 36u);
  Device::reset();
  EXPECT_EQ(Device::current().id(), id);
  // Another data folder is like another installation: no id is stored there, so a new one is made.
  FreshData other;
  Device::reset();
  EXPECT_NE(Device::current().id(), id);
}

TEST_F(DeviceTest, NamesItsLanguageInEnglish) {
  const char* variable = std::getenv("LC_ALL");
  // Keeps a copy, because setenv may invalidate the pointer from getenv.
  Text before = variable ? variable : "";
  struct {
    const char *setting, *code, *name;
  } cases[] = {{"de_DE.UTF-8", "de-DE", "German"},
               {"pt_BR", "pt-BR", "Portuguese"},
               {"C.UTF-8", "", ""},
               {"en_US.UTF-8@x", "en-US", "English"}};
  // The encoding and whatever follows "@" are dropped, and "_" becomes "-". The locale "C" names
  // no language, so both results are empty.
  for (const auto& [setting, code, name] : cases) {
    setenv("LC_ALL", setting, 1);
    EXPECT_EQ(Device::languageCode(), code);
    EXPECT_EQ(Device::language(), name);
  }

  if (before.empty()) unsetenv("LC_ALL");
  else setenv("LC_ALL", before.c_str(), 1);
}

TEST_F(DeviceTest, ARewardedAdIsWatchedOrNotReady) {
  auto& ad = Device::current().ads.rewarded;
  Text heard;
  ad.onLoaded = [&](const AdInfo&) { heard += "loaded "; };
  ad.onLoadFailed = [&](const Text&) { heard += "none "; };
  ad.onShown = [&](const AdInfo& info) { heard += info.placement + " "; };
  ad.onReward = [&](const AdInfo&) { heard += "reward "; };
  ad.onHidden = [&](const AdInfo&) { heard += "hidden "; };
  ad.onShowFailed = [&](const Text&) { heard += "failed "; };

  ad.show("health_up");  // fails, because nothing has been loaded
  ad.load();
  // Uses up the loaded ad. The order is shown, reward, hidden, so the reward arrives before the ad
  // has closed.
  ad.show("health_up");
  EXPECT_FALSE(ad.isReady()) << "each is shown once";

  // The service has no advertisement.
  ad.outcome = AdOutcome::none;
  ad.load();
  ad.show("health_up");
  EXPECT_EQ(heard, "failed loaded health_up reward hidden none failed ");
}

TEST_F(DeviceTest, NotificationsComeAtTheirTime) {
  auto& notifications = Device::current().notifications;
  List<int> received;
  notifications.received.add([&](int id) { received.push_back(id); });
  frames.run(1);

  // The second notification with the id 4 replaces the first.
  notifications.send(4, {.title = "Old", .time = gameClock.wall() + 1});
  notifications.send(4, {.title = "Chest", .time = gameClock.wall() + 10});
  notifications.send(5, {.title = "Later", .time = gameClock.wall() + 100});

  // At 9 seconds, the replaced notification would have been due long ago, so the empty list proves
  // that it is gone. At 11 seconds, only the one set for 10 has come.
  frames.pass(9);
  EXPECT_EQ(notifications.status(4), NotificationStatus::scheduled);
  EXPECT_TRUE(received.empty());
  frames.pass(2);
  EXPECT_EQ(received, List<int>{4});
  EXPECT_EQ(notifications.status(4), NotificationStatus::delivered);

  // Removes what was delivered and leaves the one that is still waiting.
  notifications.cancelDisplayed();
  EXPECT_EQ(notifications.status(4), NotificationStatus::unknown);
  EXPECT_EQ(notifications.status(5), NotificationStatus::scheduled);
}
