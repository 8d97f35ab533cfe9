// Tests topics of pushes, the device's own notifications, and the news that appears on the home page.
#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "engine/device/device.h"
#include "game/clans/clan_controller.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/const.h"
#include "game/map/activities/map_activity_popup.h"
#include "game/player/clan.h"
#include "game/services/notifications/announce.h"
#include "game/services/notifications/fcm_notificaiton.h"
#include "game/services/notifications/notification_controller.h"
#include "game/services/notifications/notification_game.h"
#include "game/settings/setting_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "tests/fresh_data.h"
#include "tests/load_setting.h"
#include "tests/main_scene.h"

namespace {
// Each test calls the notification services directly and then reads the result from the simulated
// phone or from the news row in the scene. Topics and the phone's own notifications land in the
// lists of `Device::current()`, which start empty for each test. News goes from `News()` through
// `Announce::Show()` to the block that the constructor puts into the scene. Level and clan rules
// come from the small settings loaded here, so the numbers in the tests depend on them.
struct Notices : testing::Test, FreshData, MainScene {
  Notices() {
    Template("Prefabs/Services/Announce").instantiate(*scene);
    Device::reset();
    // Spin has no level of its own: `level_var` points to `spin_open_level`, here 15. Duels
    // depends on the level of the clan instead of the player's.
    LoadSetting<GlobalSettingData>(
        R"({"spin_open_level":15,"server_announces_interval":30,"server_announce_show_speed":5,
      "notifications_topics_list":[{"topic":"News","level":10},{"topic":"Late","level":11},{"topic":"Spin","level_var":"spin_open_level"},
                                   {"topic":"Duels","clan_level":2}]})");
  }
  // `Const::is_dev` is global. Without the reset, the "DEV_" prefix would leak into the topics of
  // later tests.
  ~Notices() override { Const::Reset(); }

  // The result is null if the keyword or its value leads to no subject.
  static Ptr<NotificationData> News(const Text& keyword, const Text& value) {
    return NotificationSetting::Get(
        make<AnnounceData>(AnnounceData{.prf_id = "9", .nick = "Wren", .keyword = keyword, .value = value}));
  }
  bool IsNewsShown() { return scene->first<AnnounceBlock>(true)->object().isActive(); }
};
}  // namespace

TEST_F(Notices, TopicsFollowLevelLanguageAndClan) {
  const auto& topics = Device::current().push.topics;
  Const::is_dev = true;
  main.InitMy();
  // Level 10 just reaches News, but neither Late (11) nor Spin (15).
  FcmNotificaiton::Init(10);
  JsonLocalization::ChangedAction("en");
  FcmNotificaiton::Init(50);  // adds no topic: until ForgetPlayer(), only the level of the first call counts
  EXPECT_EQ(topics, List<Text>{"DEV_News-EN"});

  // Clan level 2 is what Duels requires. The topic of the chat has no language suffix, so the
  // change to German leaves it as it is.
  main.clan->level = 2;
  ClanController::JoinClanAction(77);
  JsonLocalization::ChangedAction("DE");
  EXPECT_EQ(topics, (List<Text>{"DEV_ClanChat77", "DEV_News-DE", "DEV_Duels-DE"}));
  ClanController::LeaveClanAction();
  EXPECT_EQ(topics, List<Text>{"DEV_News-DE"});

  Device::current().push.isAvailable = false;
  JsonLocalization::ChangedAction("EN");
  EXPECT_EQ(FcmNotificaiton::GetSubscribedTopics(), List<Text>{"DEV_News-DE"})
      << "a topic stays listed until unsubscribing has worked";
}

TEST_F(Notices, TheChatsTopicFollowsAChangeOfTheClanOnAnotherDevice) {
  main.InitMy();
  // "7" is also the beginning of "77", so comparing only the start of a topic would keep the wrong
  // chat. An empty id means no clan.
  for (const auto& [clan, topics] :
       List<std::pair<Text, List<Text>>>{{"77", {"ClanChat77"}}, {"7", {"ClanChat7"}}, {"", {}}}) {
    main.clan->id = clan;
    FcmNotificaiton::Init(1);
    EXPECT_EQ(Device::current().push.topics, topics) << clan;
  }
}

TEST_F(Notices, TheNextPlayerHasTopicsAndNotificationsOfHisOwn) {
  readAnswer(R"({"clan":{"id":"77"},"time_activities_new":[{"type":"jewelry","restart_time":600}]})", main);
  main.InitMy();
  FcmNotificaiton::Init(11);
  NotificationController::Instance().SetMainData(main);

  FcmNotificaiton::Instance().ForgetPlayer();
  NotificationController::ForgetPlayer();
  const auto& device = Device::current();
  EXPECT_TRUE(device.notifications.sent.empty());
  // The same activity must be announced again, which shows that the record of sent notifications
  // was forgotten too. Level 1 is below the 10 of News, so only the new clan's chat remains.
  main.clan->id = "78";
  FcmNotificaiton::Init(1);
  NotificationController::Instance().SetMainData(main);
  EXPECT_EQ(device.push.topics, List<Text>{"ClanChat78"});
  EXPECT_EQ(device.notifications.sent.size(), 1u);
}

// The phone notifies the player when a rare visitor comes to the map. If two visitors of the same kind are on
// their way, it announces only the first one in the list.
TEST_F(Notices, EachKindOfRareVisitorIsAnnouncedOnceUntilThePlayerFightsIt) {
  readAnswer(
      R"({"time_activities_new":[{"type":"gold_mine_rare","restart_time":600},{"type":"gold_mine_rare","restart_time":60},
    {"type":"gadget_rare","restart_time":90},{"type":"equipment_rare","restart_time":0},{"type":"gold_mine","restart_time":30}]})",
      main);
  main.InitMy();
  NotificationGame::Initialization(1);

  auto& sent = Device::current().notifications.sent;
  NotificationController::Instance().SetMainData(main);
  // The two are the gold mine in 600 seconds, though the second one is due sooner, and the gadget
  // visitor in 90. A restart time of 0 gives no notification, nor does the ordinary gold mine.
  ASSERT_EQ(sent.size(), 2u);
  const auto& mine = sent.at(static_cast<int>(MapIconType::gold_mine_rare));
  EXPECT_EQ(mine.time, gameClock.wall() + 600);
  EXPECT_EQ(mine.channel, "map");

  // The player has fought the visitor with gadgets. So the next one of this kind is announced, but no other visitor
  // is announced again.
  sent.clear();
  SaveSettingData::Instance()->RemoveNotification(static_cast<int>(MapIconType::gadget_rare));
  NotificationController::Instance().SetMainData(main);
  ASSERT_EQ(sent.size(), 1u);
  // 91 seconds is just past the gadget visitor's 90.
  frames.pass(91);
  EXPECT_TRUE(sent.empty()) << "none is shown over the running game";
}

// After news about another player, the next news about others must wait. News about this player always appears.
TEST_F(Notices, NewsOfOthersIsPacedAndOnesOwnIsNot) {
  // True means that the news appeared at once and was gone 7 seconds later. News that never
  // appeared gives false.
  auto showsFor = [&](bool isMy) {
    Announce::Show(News("camp_level", "12"), isMy);
    bool isShown = IsNewsShown();
    frames.pass(7);
    return isShown && !IsNewsShown();
  };
  EXPECT_TRUE(showsFor(false));
  EXPECT_FALSE(showsFor(false));
  EXPECT_TRUE(showsFor(true));
  // This skips the 30 minutes of `server_announces_interval`, after which others' news may appear
  // again.
  frames.run(1, 30 * 60);
  EXPECT_TRUE(showsFor(false));
}

TEST_F(Notices, OnlyNewsOfOthersSaysSoAndTheLevelIsToldOnce) {
  const auto& row = scene->first<AnnounceBlock>(true)->object();
  auto shows = [&](const Text& name) { return row.find(name)->isActiveSelf(); };
  Announce::Show(News("camp_level", "12"), false);
  EXPECT_TRUE(shows("_otherPlayer"));
  EXPECT_FALSE(shows("_playerLevelText"));
  Announce::Show(News("artifact", "2"), true);
  EXPECT_FALSE(shows("_otherPlayer"));
  EXPECT_TRUE(shows("_playerLevelText"));
}

TEST_F(Notices, NewsStaysItsTimeWhateverComesUp) {
  auto top = [this] {
    return Screen::current().toPixels(scene->first<AnnounceBlock>(true)->object().worldBox().max).y;
  };
  Announce::Show(News("camp_level", "12"), true);
  frames.pass(0.6);
  float place = top();
  EXPECT_GT(place, 100) << "the news must be below the counters";
  PopupManager::Open<SettingPopup>();
  // The news is now 5.3 seconds old and must not have moved, although a popup has opened. At 6.1
  // seconds it must be gone.
  frames.pass(4.7);
  EXPECT_EQ(top(), place);
  frames.pass(0.8);
  EXPECT_FALSE(IsNewsShown());
}

TEST_F(Notices, NewsWithoutASubjectIsNotToldAndNewsWithoutAPictureShowsAGift) {
  // The first keyword is unknown. The second is known, but no gloves have this id.
  EXPECT_FALSE(News("weather", "1"));
  EXPECT_FALSE(News("gloves", "999"));
  auto withoutPicture = News("chest_special", "Equipment.diver");
  frames.run(2);
  EXPECT_EQ(withoutPicture->Icon, Sprite("ui/gift"));
}
