#include <filesystem>

#include <gtest/gtest.h>
#include <boost/json.hpp>

#include "game/config/app_settings.h"
#include "game/config/files/bots_setting_data.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/config/static_hash_setting_data.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
constexpr size_t configurationFiles = 17;
constexpr int triesOfDownload = 3;  // the client asks for a file so many times before it shows an error

// Starts the client against a server whose files the test may change.
struct ConfigSync : testing::Test {
  ConfigSync() {
    std::filesystem::create_directory(data.folder + "/served");
    std::filesystem::copy(contentFolder() + "/static", data.folder + "/served/static",
                          std::filesystem::copy_options::recursive);
    std::filesystem::copy(contentFolder() + "/locale", data.folder + "/served/locale",
                          std::filesystem::copy_options::recursive);
  }
  ~ConfigSync() {
    start.stop();
    ResetSingletons();
  }

  Text served(const Text& name) const { return data.folder + "/served/static/" + name + ".json"; }
  Text kept(const Text& name) const { return dataFile(name + ".json"); }

  // Starts the client as if its process had just begun. Returns false if it takes more than `longest` seconds.
  bool startUp(double longest = 20) {
    start.stop();
    ResetSingletons();
    progress = make<DownloadProgress>();
    progress->Error.add([this] { ++errors; });
    progress->Progress.add([this](float finished) { share = finished; });
    errors = 0;
    share = 0;
    before = server.received().size();
    start = Routine(AppSettings::Initialization(progress));

    double end = gameClock.real + longest;
    while (start.isRunning() && gameClock.real < end) frames.run(1);
    return !start.isRunning();
  }
  // Returns the configuration files that the client has downloaded since the last start. They are sorted by name,
  // because the downloads run at the same time.
  List<Text> fetched() const {
    List<Text> names;
    auto all = server.received();
    for (size_t i = before; i < all.size(); ++i)
      if (all[i].path != "/static/static_hash.json") names.push_back(all[i].path);
    std::ranges::sort(names);
    return names;
  }

  FreshData data;
  Frames frames;
  GameServer server{GameServer::Settings{.content = data.folder + "/served", .remembersRequests = true}};
  Online online{server};
  Ptr<DownloadProgress> progress;
  Routine start;      // if the start has failed, this waits until the player tries again
  int errors = 0;
  float share = 0;
  size_t before = 0;  // how many requests the server had got before the last start
};

// Replaces the first plain value by a list, so that its type is wrong. Returns false if there is no plain value.
bool Mistype(boost::json::value& value) {
  if (auto* record = value.if_object())
    return std::ranges::any_of(*record, [](auto& member) { return Mistype(member.value()); });
  if (auto* list = value.if_array()) return std::ranges::any_of(*list, Mistype);
  value = boost::json::array{7};
  return true;
}
}  // namespace

TEST_F(ConfigSync, FetchesOnlyWhatHasChanged) {
  ASSERT_TRUE(startUp());
  EXPECT_EQ(fetched().size(), configurationFiles);
  EXPECT_EQ(share, 1);
  EXPECT_TRUE(AppSettings::Bots()->IsBoss("crab"));

  ASSERT_TRUE(startUp());
  EXPECT_EQ(fetched(), List<Text>());
  EXPECT_TRUE(AppSettings::Bots()->IsBoss("crab"));

  writeFile(served("bots"), R"({"items":[{"keyword":"newt","type":"boss"}]})");
  ASSERT_TRUE(startUp());
  EXPECT_EQ(fetched(), (List<Text>{"/static/bots.json"}));
  EXPECT_TRUE(AppSettings::Bots()->IsBoss("newt"));

  std::filesystem::remove(kept("quests"));
  writeFile(kept("leagues"), readFile(kept("leagues")).substr(0, 100));
  ASSERT_TRUE(startUp());
  EXPECT_EQ(fetched(), (List<Text>{"/static/leagues.json", "/static/quests.json"}));
}

// If an answer can't be read, the client must keep its old file, even if the answer has the status 200.
TEST_F(ConfigSync, AnUnreadableAnswerDoesNotReplaceTheOldFile) {
  ASSERT_TRUE(startUp());
  auto old = readFile(kept("bots"));
  writeFile(served("bots"), R"({"items":[]})");
  for (const auto& answer : {ScriptedAnswer{.body = "<html>Please pay for your connection</html>"},
                             ScriptedAnswer{.cut = true}, ScriptedAnswer{.status = 404}}) {
    server.clearScripts();
    server.script("/static/bots.json", answer, 0);
    EXPECT_FALSE(startUp());
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(fetched().size(), static_cast<size_t>(triesOfDownload));
    EXPECT_EQ(readFile(kept("bots")), old);
  }
  server.clearScripts();
  progress->clickRetry();
  frames.pass(1);
  EXPECT_TRUE(AppSettings::Bots()->items.empty());
  EXPECT_EQ(readFile(kept("bots")), R"({"items":[]})");
}

TEST_F(ConfigSync, AFileMissingInTheIndexIsLookedForAgain) {
  auto bots = readFile(served("bots"));
  std::filesystem::remove(served("bots"));
  EXPECT_FALSE(startUp());
  EXPECT_EQ(errors, 1);
  writeFile(served("bots"), bots);
  progress->clickRetry();
  frames.pass(1);
  EXPECT_TRUE(AppSettings::Bots()->IsBoss("crab"));
  EXPECT_EQ(errors, 1);
}

TEST_F(ConfigSync, WithoutTheIndexTheFirstStepIsRepeated) {
  server.script("/static/static_hash.json", {.status = 500});
  EXPECT_FALSE(startUp());
  EXPECT_EQ(errors, 1);
  EXPECT_EQ(fetched(), List<Text>());
  progress->clickRetry();
  frames.pass(1);
  EXPECT_EQ(fetched().size(), configurationFiles);
}

// A variant of the global settings, such as "ab_calm.json", contains only the values that differ from them.
TEST_F(ConfigSync, AVariantReplacesOnlyItsOwnKeys) {
  ASSERT_TRUE(startUp());
  auto global = AppSettings::Global();
  int price = global->jewelry_box_ruby_price;
  auto emblems = global->EmblemColors().size();
  writeFile(served("ab_calm"), R"({"airstrike_use_price":77,"tower_boxes_loot":["coins:100","nothing:5","ruby"]})");
  ASSERT_TRUE(startUp());
  global = AppSettings::Global();

  EXPECT_FALSE(frames.result(AppSettings::HashData()->OverrideSetting("storm", nullptr)));
  EXPECT_NE(global->airstrike_use_price, 77);
  EXPECT_FALSE(frames.result(AppSettings::HashData()->OverrideSetting("/../../global", nullptr)));

  EXPECT_TRUE(frames.result(AppSettings::HashData()->OverrideSetting("calm", nullptr)));
  EXPECT_EQ(global, AppSettings::Global());
  EXPECT_EQ(global->airstrike_use_price, 77);
  EXPECT_EQ(global->jewelry_box_ruby_price, price);
  EXPECT_EQ(global->EmblemColors().size(), emblems);
  EXPECT_EQ(global->TowerBoxesLoot().size(), 2u);
  EXPECT_EQ(global->FileName(), "ab_calm");
}

TEST_F(ConfigSync, TheEventsFileComesOnDemand) {
  ASSERT_TRUE(startUp());
  EXPECT_FALSE(AppSettings::Events()->IsComplete);
  EXPECT_FALSE(frames.result(AppSettings::DownloadEvent("no_json")));
  EXPECT_FALSE(AppSettings::Events()->IsComplete);
  EXPECT_TRUE(frames.result(AppSettings::DownloadEvent("hunt")));
  EXPECT_TRUE(AppSettings::Events()->IsComplete);
  EXPECT_GT(AppSettings::Events()->BossIdMax(), 0);
}

TEST_F(ConfigSync, SavesOutliveBrokenFilesAndOldVersions) {
  auto save = AppSettings::SettingsSave();

  // The game asks the player to sign in at the levels 50, 100, 150 and so on. WasShownPlayMarket() returns false if
  // a question is due, and then counts it as asked.
  EXPECT_TRUE(save->WasShownPlayMarket(49)) << "the first question comes at level 50";
  EXPECT_FALSE(save->WasShownPlayMarket(73)) << "the question of level 50 hasn't been asked";
  EXPECT_TRUE(save->WasShownPlayMarket(99)) << "the next question comes at level 100";
  save->AddNotification({3, 3, 5});
  ResetSingletons();
  make<SaveSettingData>()->LoadFromFile();
  EXPECT_EQ(AppSettings::SettingsSave()->notifications, (List<int>{3, 5}));
  EXPECT_EQ(AppSettings::SettingsSave()->showPlayMarketLevel, 100);

  writeFile(kept("save_setting"), R"({"language":"DE","isOnSound":false,"gone":1})");
  make<SaveSettingData>()->LoadFromFile();
  EXPECT_EQ(AppSettings::SettingsSave()->language, "DE");
  EXPECT_FALSE(AppSettings::SettingsSave()->isOnSound);
  EXPECT_TRUE(AppSettings::SettingsSave()->isOnMusic);

  writeFile(kept("save_setting"), R"({"language":"DE","isOnSo)");
  make<SaveSettingData>()->LoadFromFile();
  EXPECT_EQ(AppSettings::SettingsSave()->language, "");
  EXPECT_TRUE(AppSettings::SettingsSave()->isOnSound);
}

TEST_F(ConfigSync, JsonWithoutAConfigurationIsNotSaved) {
  for (const char* body : {"{}", "null", R"({"error":1,"type":"busy"})"}) {
    server.script("/static/bots.json", {.body = body}, triesOfDownload);
    EXPECT_FALSE(startUp()) << body;
    EXPECT_FALSE(fileExists(kept("bots")));
    EXPECT_EQ(AppSettings::HashData()->GetFileHash("bots"), 0u);
    EXPECT_TRUE(readFile(kept("static_hash")).contains("global"))
        << "the hashes of the other files must be saved at once";
  }
}

// Puts one value of a wrong type into every file. The game must start all the same.
TEST_F(ConfigSync, AMistypedValueCostsItselfAlone) {
  Text log;
  auto listening = listenToLog([&](LogLevel, const Text& line) { log += line + "\n"; });
  auto folder = data.folder + "/served/static/";
  for (const auto& name : filesIn(folder)) {
    if (!name.ends_with(".json")) continue;
    auto json = boost::json::parse(readFile(folder + name));
    Mistype(json);
    writeFile(folder + name, boost::json::serialize(json));
  }
  ASSERT_TRUE(startUp());
  for (const char* name : {"global", "bots", "quests", "chests", "guide"})
    EXPECT_TRUE(log.contains(Text(name) + ".json: line 1: ")) << name;
  EXPECT_GT(AppSettings::Chests()->items.size(), 5u);
}
