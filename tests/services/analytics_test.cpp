// Tests what is reported to the analytics and attribution services.
#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "engine/device/device.h"
#include "game/config/saves/battle_stat_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/services/analytics/stat_apps_flyer.h"
#include "game/services/analytics/stat_firebase.h"
#include "game/services/debug_controller.h"
#include "game/services/rate_controller.h"
#include "tests/fresh_data.h"
#include "tests/main_scene.h"
#include "tests/online.h"

namespace {
// The "с" is a Cyrillic letter, as in the field of GlobalStatData with this name.
const Text achievementCount = "achievements_сount";

struct Senders : testing::Test, FreshData, MainScene {
  Senders() {
    Device::reset();
    readAnswer(R"({"profile":{"coins":500,"ruby":50,"level":5},"ach_info":{}})", main);
    main.InitMy();
    StatFirebase::Initialization();
    StatAppsFlyer::Initialization();
    StatAppsFlyerConnector::Initialization();
    StatFirebase::GlobalStat().SetMain(MainServerData::Own());
  }

  // Returns the events since the last call. Each is written as its name, the number of its parameters, and the
  // first and the last of them: "name count first..last".
  static List<Text> Told() {
    List<Text> told;
    for (const auto& [name, parameters] : Device::current().analytics.events.all())
      told.push_back(
          fmt::format("{} {} {}..{}", name, parameters.size(), parameters.front().name, parameters.back().name));
    Device::current().analytics.events.clear();
    return told;
  }
};
}  // namespace

// An event has at most 25 parameters. Most events have some parameters in common, which fill the places that the
// event's own ones leave.
TEST_F(Senders, CommonParametersFillTheFreePlacesOfAnEvent) {
  auto& save = *SaveSettingData::Instance();
  save.sData = readAnswer<StageFinishStatData>(R"({"result":"game_closed"})");
  save.lData = readAnswer<LevelFinishStatData>(R"({"result":"game_closed"})");
  StatFirebase::CheckSaveStats();
  StatFirebase::CheckSaveStats();
  EventController::TechnicalAction.report("11_GameScene", false);
  frames.result(RateController::OpenRate());
  EXPECT_EQ(Told(),
            (List<Text>{"stage_finish 25 level_number..soft_balance", "level_finish 25 level_number..damage_level",
                        "technical 2 step_name..first_start", "rate_us 19 show_reason.." + achievementCount}));

  // If the store can't ask for a rating, there is nothing to report.
  Device::current().review.isAvailable = false;
  frames.result(RateController::OpenRate());
  EXPECT_EQ(Told(), List<Text>());
}

TEST_F(Senders, OnlyCoinsAndRubiesWithAReasonAreCurrency) {
  main.SetResource(ResourceType::coins, 400, CategoryType::none, ReasonType::none);
  main.SetResource(ResourceType::gadget_tokens, 9, CategoryType::buy, ReasonType::gadget);
  main.SetResource(ResourceType::ruby, 20, CategoryType::buy, ReasonType::gadget);
  auto parameters = Device::current().analytics.events.last().parameters;
  parameters.resize(4);
  EXPECT_EQ(parameters, (List<AnalyticsParameter>{
                            {"category", "buy"}, {"item_id", "gadget"}, {"value", int64_t{-30}}, {"screen", ""}}));
  EXPECT_EQ(Told(), List<Text>{"hard_currency 21 category.." + achievementCount});
}

TEST_F(Senders, NegativeNumbersKeepTheirSign) {
  RateUsStatData record("show_level", -1);
  auto parameters = FirebaseExtensions::GetParameters(record, Analytics::mostParameters);
  EXPECT_EQ(parameters.back(), (AnalyticsParameter{"rate_result", int64_t{-1}}));
}

// The milestones are level 6, then every 5th level from 10 to 140, every 20th up to 200, and every 100th up to 900.
TEST_F(Senders, OnlyMilestonesReachAttribution) {
  for (int level : {5, 6, 10, 11, 15, 140, 145, 150, 160, 200, 220, 900, 1000})
    EventController::LevelUp.report(level, 0, 0);
  Text levels;
  for (const auto& event : Device::current().attribution.events.all()) levels += event.values.at("af_level") + " ";
  EXPECT_EQ(levels, "6 10 15 140 160 200 900 ");
  EXPECT_EQ(Device::current().attribution.events.last().name, "af_level_achieved_900");
}

TEST_F(Senders, ARevenueBelowZeroIsOnlyAnImpression) {
  const auto& revenues = Device::current().attribution.revenues;
  EventController::AdRevenuePaidAction.report("unit", AdInfo{.revenue = -1});
  EXPECT_EQ(Told(), List<Text>{"ad_impression 6 ad_platform..currency"});
  EXPECT_EQ(revenues.count(), 0u);
  EventController::AdRevenuePaidAction.report("unit", AdInfo{.network = "unheard of", .revenue = 0.02});
  EXPECT_EQ(Told(), (List<Text>{"purchase 5 value..adUnitIdentifier", "ad_impression 6 ad_platform..currency"}));
  EXPECT_EQ(revenues.last().mediation, Const::adPlatform);
}

TEST_F(Senders, TheReportOfAWrongBoardIsSentOnlyOnceEvenIfItsAnswerIsLost) {
  GameServer server;
  Online online(server);
  server.script("/main/debug_log", {.body = "{}", .cut = true}, /*times=*/0);  // for all requests
  DebugController::SendInvalidMap(nullptr, nullptr, "1,2", "0:0,1:1", {FigureType::fire, FigureType::X3});
  frames.pass(5);
  auto reports = server.received();
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_TRUE(reports[0].field("log").ends_with(
      R"("correct_map":"1,2","send_chain":"0:0,1:1","type_chain":"fire,X3"} lastData: )"));
}
