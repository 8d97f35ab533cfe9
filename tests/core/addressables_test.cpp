// Tests how the game loads content: from its own files or from the content server. If several callers ask for the
// same content at the same time, it is downloaded once.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/ui/button.h"
#include "game/config/files/bots_setting_data.h"
#include "game/core/content/addressable_disposable.h"
#include "game/core/content/load_path.h"
#include "game/settings/preload_addressable_popup.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
// A record that exists only in these tests.
struct Lure {
  RECORD(Lure);
  FIELD(icon, Text);
};
DESCRIBE(Lure);

struct Addressables : testing::Test {
  Addressables() {
    write("Settings/Lure.json", R"({"icon": "lures/spoon"})");
    write("Prefabs/Backgrounds/reef_bg.xml", R"(<Object name="reef"><Object template="Prefabs/Weed"/></Object>)");
    write("Prefabs/Weed.xml", R"(<Object name="weed"/>)");
    write("Settings/GameSetting.json", "{}");
    frames.result(AddressablesUtility::InitializationTask());
  }
  ~Addressables() override { Content::current().clear(); }
  void write(const Text& name, const Text& text) { writeFile(data.folder + "/served/download/" + name, text); }

  FreshData data;
  Frames frames;
  GameServer server{GameServer::Settings{.content = data.folder + "/served", .remembersRequests = true}};
  Online online{server};
  Ptr<AddressableHandler> handler = make<AddressableHandler>();
};

// Loads the Lure. Then writes its icon into `result`, or "none" or "cancelled" if there is no Lure.
Task<> LoadLure(Cancellation cancellation, Ptr<AddressableHandler> handler, Ptr<Text> result) {
  try {
    auto lure = co_await AddressablesUtility::DownloadAsync<Lure>("Settings/Lure", cancellation, handler);
    *result = lure ? lure->icon : "none";
  } catch (const Cancelled&) {
    *result = "cancelled";
  }
}
}  // namespace

TEST_F(Addressables, AllWhoAskShareOneDownload) {
  EXPECT_TRUE(AddressablesUtility::IsAvailable());
  auto patient = make<Text>(), hasty = make<Text>();
  Cancellation cancellation;
  run(LoadLure({}, handler, patient));
  run(LoadLure(cancellation, nullptr, hasty));
  cancellation.cancel();
  EXPECT_EQ(handler->Handles()->size(), 1u);
  frames.run(5);
  EXPECT_EQ(*patient, "lures/spoon");
  EXPECT_EQ(*hasty, "cancelled");
  EXPECT_TRUE(handler->IsEmpty());
  EXPECT_EQ(server.received("/download/Settings.bundle").size(), 1u);

  // The record has been downloaded already, so all callers get the same object.
  auto first = frames.result(AddressablesUtility::DownloadAsync<Lure>("Settings/Lure"));
  EXPECT_EQ(first, frames.result(AddressablesUtility::DownloadAsync<Lure>(AssetReference{"Settings/Lure"})));
}

TEST_F(Addressables, AFailureIsNotForGood) {
  server.script("/download/Settings.bundle", {.status = 500}, 2);  // the client tries twice
  EXPECT_FALSE(frames.result(AddressablesUtility::DownloadAsync<Lure>("Settings/Lure", {}, handler)));
  EXPECT_TRUE(handler->IsEmpty());

  // The client notices that this content is wrong, and asks again.
  server.script("/download/Settings.bundle", {.body = "as it was before an update"});
  EXPECT_TRUE(frames.result(AddressablesUtility::DownloadAsync<Lure>("Settings/Lure")));
}

TEST_F(Addressables, TemplatesBringTheirParts) {
  EXPECT_FALSE(Template(LoadPath::BACKGROUND_BATTLE_DIR + "reef_bg").exists());
  auto place = frames.result(AddressablesUtility::GetLocation("reef")).instantiate(Scene::current().root());
  ASSERT_TRUE(place);
  EXPECT_TRUE(place->find("weed"));
  EXPECT_FALSE(frames.result(AddressablesUtility::GetLocation("nowhere")));
}

TEST_F(Addressables, WhatShipsWithTheGameComesFirst) {
  EXPECT_TRUE(frames.result(AddressablesUtility::DownloadDependenciesAsync("Settings/GameSetting")));
  EXPECT_TRUE(server.received("/download/Settings.bundle").empty());
  EXPECT_FALSE(frames.result(AddressablesUtility::DownloadDependenciesAsync(AssetReference())));
  EXPECT_FALSE(frames.result(AddressablesUtility::DownloadAsync<Lure>("")));
  EXPECT_FALSE(AddressablesUtility::InstantiateResource<Component>("Prefabs/Nothing"));
}

TEST_F(Addressables, ADisposedOwnerGetsNothing) {
  auto owner = Scene::current().root().addChild()->add<AddressableDisposable>();
  EXPECT_TRUE(frames.result(owner->LoadAssetAndTrackAsync<Lure>(AssetReference{"Settings/Lure"})));
  owner->Dispose();
  EXPECT_FALSE(frames.result(owner->LoadAssetAndTrackAsync<Lure>(AssetReference{"Settings/Lure"})));
}

// Testers see missing content in red and unused content in yellow.
TEST_F(Addressables, ThePreloadToolTellsWhatIsThere) {
  // Two characters are valid. Two backgrounds are broken: one isn't valid XML, and the other needs a file that
  // the server doesn't deliver.
  write("Prefabs/Characters/crab.xml", "<Object name='crab'/>");
  write("Prefabs/Characters/moth.xml", "<Object/>");
  write("Prefabs/Backgrounds/torn_bg.xml", "<Object name=");
  write("Prefabs/Backgrounds/lost_bg.xml", R"(<Object template="Prefabs/Wrecks/Brig"/>)");
  write("Prefabs/Wrecks/Brig.xml", "<Object/>");
  server.script("/download/Prefabs/Wrecks.bundle", {.status = 500}, 0);
  frames.result(AddressablesUtility::InitializationTask());

  // Three opponents use the characters "crab" and "squid". Nobody uses "moth".
  auto bots = make<BotsSettingData>();
  for (const char* keyword : {"crab", "squid", "crab"}) {
    bots->items.push_back(make<BotItem>());
    bots->items.back()->keyword = keyword;
  }
  BotsSettingData::Instance(bots);

  auto tool =
      TemplateOf<PreloadAddressablePopup>("Prefabs/Dev/PreloadAddressablePopup").instantiate(Scene::current().root());
  auto box = tool->object().find("_resultBox");

  // Returns the lines in `box`, each with its colour.
  auto lines = [&] {
    List<Text> lines;
    for (const auto& line : box->children())
      lines.push_back(printValue(line->get<Label>()->color()).substr(0, 7) + " " + line->get<Label>()->text());
    return lines;
  };

  tool->Init();
  tool->Download();
  tool->Download();  // a second tap changes nothing
  frames.pass(1);
  EXPECT_EQ(lines(), (List<Text>{"#00FF00 Prefabs/Characters/crab (30.0 bytes)", "#FF0000 Prefabs/Backgrounds/torn_bg",
                                 "#00FF00 Prefabs/Backgrounds/reef_bg (21.0 bytes)",
                                 "#FF0000 Prefabs/Backgrounds/lost_bg (124.0 bytes)", "#FFEB04 Prefabs/Characters/moth",
                                 "#FF0000  not found key: Prefabs/Characters/squid"}));

  // A tap on the line of a character shows this character.
  box->children()[0]->first<PressArea>(true)->onPress();
  EXPECT_TRUE(tool->object().find("crab"));

  tool->Download();
  tool->object().destroy();  // the download still runs
  frames.pass(1);
  ResetSingletons();
}

// The progress is 1 minus the share that each download still misses. Two downloads at 50 % miss 0.5 each, so the
// progress is 0. It is also 0 if there is no download.
TEST(AddressableHandler, AddsUpWhatIsMissing) {
  struct Case {
    List<std::pair<int64_t, int64_t>> downloads;           // received, total
    float percent;
  };
  for (const auto& [downloads, percent] :
       {Case{{}, 0}, {{{30, 100}}, 0.3f}, {{{50, 100}, {50, 100}}, 0}, {{{90, 100}, {50, 100}}, 0.4f}, {{{0, 0}}, 1}}) {
    AddressableHandler handler;
    for (auto [received, total] : downloads) {
      auto file = make<Transfer>();
      file->received = received;
      handler.Add(make<ContentDownload>(List<Ptr<Transfer>>{file}, total));
    }
    EXPECT_FLOAT_EQ(handler.GetPercent(), percent);
  }
}

TEST_F(Addressables, ACatalogueThatDidNotComeIsAskedForAgain) {
  write("Settings/Fly.json", R"({"icon": "lures/fly"})");
  server.script("/download/catalogue.json", {.status = 500});
  frames.result(AddressablesUtility::InitializationTask());
  EXPECT_TRUE(frames.result(AddressablesUtility::DownloadAsync<Lure>("Settings/Fly")));
}

TEST_F(Addressables, ATemplateThatCannotBeReadIsNone) {
  write("Prefabs/Torn.xml", "<Object name=");
  frames.result(AddressablesUtility::InitializationTask());
  auto holder = Scene::current().root().addChild("holder")->add<AddressableDisposable>();
  EXPECT_FALSE(frames.result(holder->LoadAssetAndTrackAsync<Template>({"Prefabs/Torn"})));
  EXPECT_TRUE(frames.result(holder->LoadAssetAndTrackAsync<Template>({"Prefabs/Weed"})));
}
