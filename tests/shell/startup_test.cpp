// Tests the start from the first screen to the login, with a real server. The login is refused, so that each test
// ends there.
#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/slider.h"
#include "game/config/app_settings.h"
#include "game/config/files/bots_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/const.h"
#include "game/core/content/addressables_utility.h"
#include "game/net/server_hooks.h"
#include "game/publisher/consent/user_consent_manager.h"
#include "game/shell/start/download_popup.h"
#include "game/shell/start/loader_controller.h"
#include "game/shell/start/start_popups.h"
#include "game/ui/loading/disconnect_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
constexpr int triesBeforeRetryScreen = 3;  // so often the client tries to download a file

struct StartUp : testing::Test {
  StartUp() {
    server.script("/auth/android", {.body = R"({"error":1,"type":"authorization_failed"})"}, 0);
    ResetSingletons();
    Device::reset();
  }
  ~StartUp() override {
    PopupManager::CloseAll();
    SingletonComponents::DestroyAll();
    ResetSingletons();
  }

  void Open() { ASSERT_TRUE(Template("Prefabs/StartScene").instantiate(Screen::current().canvas())); }
  // Resets everything that the end of the game's process would reset.
  void Quit() {
    PopupManager::CloseAll();
    SingletonComponents::DestroyAll();
    Scene::current().root().destroyChildren();
    frames.run(1);
    ResetSingletons();
  }
  float Bar() { return PopupManager::Get<DownloadPopup>()->object().first<Slider>()->value(); }
  bool HasReachedLogin() { return Funnel().has("06_GameLoad"); }
  Ref<SceneObject> RetryPanel() { return PopupManager::Get<DownloadPopup>()->object().find("_loadRetrySwitch"); }

  // Returns the steps of the start that were reported to analytics.
  List<Text> Funnel() {
    List<Text> steps;
    for (const auto& event : Device::current().analytics.events.all())
      if (event.name == "technical") steps.push_back(std::get<Text>(event.parameters[0].value));
    return steps;
  }
  // Lets the server send the global settings with `after` in place of `before`.
  void Serve(const Text& before, const Text& after) {
    auto json = readFile(contentFolder() + "/static/global.json");
    json.replace(json.find(before), before.size(), after);
    server.script("/static/global.json", {.body = json}, 0);
  }

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
};
}  // namespace

TEST_F(StartUp, LeadsToTheLogin) {
  Open();
  frames.pass(2);
  EXPECT_EQ(Funnel(), (List<Text>{"01_RootLoad", "02_CMPLoad", "03_MaintenanceCheck", "04_NewVersionCheck",
                                  "05_AdressableLoad", "06_GameLoad"}));
  EXPECT_EQ(JsonLocalization::LanguageKey(), "EN");
  EXPECT_EQ(Bar(), 1);
  EXPECT_FALSE(Scene::current().root().find("_loadingSwitch")->isActive());

  // If the server closes for maintenance while the game is running, the panel that offers to connect again must
  // appear.
  ServerHooks::ShowMaintenance();
  EXPECT_TRUE(RetryPanel()->isActive());
}

TEST_F(StartUp, TheBarOnlyGoesForward) {
  Open();
  frames.run(3);
  List<float> shown{Bar()};
  EXPECT_LT(shown[0], 0.2f);
  for (; !HasReachedLogin(); shown.push_back(Bar())) frames.run(1);
  EXPECT_TRUE(std::ranges::is_sorted(shown));
  EXPECT_EQ(shown.back(), 1);
}

// Three answers are delayed by a second each. The start must take little more than one second, because the client sends
// these requests at the same time.
TEST_F(StartUp, WhatDoesNotWaitForEachOtherIsAskedForTogether) {
  Open();
  frames.pass(2);
  Quit();
  Device::reset();
  for (const char* file : {"/static/static_hash.json", "/locale/English-hash.json", "/download/catalogue.json"})
    server.script(file, {.delay = 1});
  Open();
  frames.pass(1.2);
  EXPECT_TRUE(HasReachedLogin());
}

TEST_F(StartUp, GoesOnOnceTheLineIsThere) {
  http::decideOnline(false);
  server.script("/download/catalogue.json", {.cut = true});
  Open();
  frames.pass(5);
  EXPECT_FALSE(HasReachedLogin());
  EXPECT_TRUE(PopupManager::Get<DisconnectPopup>());
  http::decideOnline(true);
  frames.pass(5);
  EXPECT_TRUE(HasReachedLogin());
  EXPECT_TRUE(Content::current().has("Prefabs/Characters/puffin"));
}

TEST_F(StartUp, EveryAnswerToTheConsentQuestionLeadsOn) {
  for (bool consent : {false, true}) {
    Device::reset();
    Device::current().analytics.isCollecting = false;
    UserConsentContext().GdprConsent(consent);
    Open();
    frames.pass(2);
    EXPECT_TRUE(HasReachedLogin());
    EXPECT_TRUE(Device::current().analytics.isCollecting);  // doesn't depend on the answer
    EXPECT_EQ(Device::current().ads.consent, consent);
    EXPECT_EQ(Const::IsTrack, consent);
    Quit();
  }
}

TEST_F(StartUp, StopsForMaintenance) {
  Serve(R"("maintenance": false)", R"("maintenance": true)");
  Open();
  frames.pass(40);
  EXPECT_FALSE(HasReachedLogin());
  EXPECT_EQ(Funnel().back(), "03_MaintenanceCheck");
  EXPECT_TRUE(RetryPanel()->isActive());
}

TEST_F(StartUp, StopsForANewVersion) {
  Serve(R"("windows": "1.0.0")", R"("windows": "1.0.1")");  // Linux uses this version, too
  Open();
  frames.pass(2);
  EXPECT_FALSE(HasReachedLogin());
  EXPECT_TRUE(PopupManager::Get<NewVersionPopup>());
}

// Whatever is wrong with a file, the retry screen must appear. The game continues only when every file has been
// downloaded.
TEST_F(StartUp, AFileThatCannotBeHadIsFetchedAgainAfterHalfAMinute) {
  for (const auto& answer : {ScriptedAnswer{.status = 500}, ScriptedAnswer{.status = 404}, ScriptedAnswer{.cut = true},
                             ScriptedAnswer{.body = ""}, ScriptedAnswer{.body = R"({"items":[{"keyword":"cr)"},
                             ScriptedAnswer{.body = "<html>Please pay</html>"}}) {
    Device::reset();
    removePath(dataFile("bots.json"));
    server.script("/static/bots.json", answer, triesBeforeRetryScreen);
    Open();
    frames.pass(1);
    while (!RetryPanel()->isActive()) frames.run(1);

    frames.pass(29);
    EXPECT_FALSE(HasReachedLogin());
    EXPECT_TRUE(RetryPanel()->isActive());
    frames.pass(3);
    EXPECT_TRUE(HasReachedLogin());
    EXPECT_TRUE(AppSettings::Bots()->IsBoss("crab"));
    Quit();
  }
}

TEST_F(StartUp, DoesNotOpenWithoutTexts) {
  server.script("/locale/English-locale.json", {.status = 500}, triesBeforeRetryScreen);
  Open();
  frames.pass(20);
  EXPECT_FALSE(HasReachedLogin());
  EXPECT_TRUE(RetryPanel()->isActive());
  frames.pass(20);
  EXPECT_TRUE(HasReachedLogin());
}

// A version has two to four numbers. If all numbers of the shorter version are equal, the longer one is newer. A
// text that isn't a version never counts as newer.
TEST(Version, IsComparedNumberByNumber) {
  struct Case {
    const char *required, *running;
    bool isNewer;
  };
  for (auto [required, running, isNewer] : {Case{"2.15.0", "2.15.0", false},
                                            {"2.15.1", "2.15.0", true},
                                            {"2.15", "2.15.0", false},
                                            {"2.15.0", "2.15", true},
                                            {"2.9.9", "2.15.0", false},
                                            {"", "1.0.0", false},
                                            {"soon", "1.0.0", false},
                                            {"9", "1.0.0", false},
                                            {"9.", "1.0.0", false}})
    EXPECT_EQ(IsNewerVersion(required, running), isNewer) << required << " for " << running;
}
