/*
 * Checks how a language is installed from a test server and how its texts are then filled in and
 * shown. The fixture serves two small tables and registers their languages; the tests install one
 * of them and read the texts back through JsonLocalization, LocalizeKey or a label. The installed
 * language and the settings live in singletons, so a restart is imitated by resetting these while
 * the data folder and the server stay.
 */
#include <filesystem>

#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
struct Language : testing::Test {
  Language() {
    std::filesystem::create_directories(data.folder + "/served/locale");
    // "Empty" has a key but no text, "{x}" isn't a numbered place, and "Extra" and the name of the
    // coins exist only in German. The tests rely on these gaps.
    write(
        "English",
        R"({"Hello":"Hello {0}, {1} of {0}{x}","Level":"Level {0}","Empty":"","Popup.level_label":"lvl","Popup.Top.place_fromto_label":"places"})");
    write(
        "German",
        R"({"Hello":"Hallo {0}","Level":"Stufe {0}","Popup.level_label":"Stufe {0}","Extra":"mehr","Resource.coins_name":"münzen groß","Perk.damage":"+{0}% Schaden","Perk.reload":"{0} weniger"})");
    for (auto [key, locale] : {std::pair{"EN", "English"}, {"DE", "German"}}) {
      auto language = make<GameLanguage>();
      language->keyword = key;
      language->locale = locale;
      AppSettings::Global()->game_languages.push_back(language);
    }
  }
  ~Language() { ResetSingletons(); }

  void write(const Text& locale, const Text& table) {
    writeFile(data.folder + "/served/locale/" + locale + "-locale.json", table);
  }
  // Runs frames until the change has ended. The result is dropped, so tests look at LanguageKey()
  // to see whether the change took effect.
  void install(const Text& key, Ptr<DownloadProgress> progress = nullptr) {
    frames.result(JsonLocalization::Instance().SetLanguage(key, progress));
  }
  // Resets everything that a restart of the game would reset.
  void restart() {
    // The fixture added the languages in memory only, so they must be carried over the reset by
    // hand.
    auto languages = AppSettings::Global()->game_languages;
    Scene::current().clear();
    ResetSingletons();
    make<SaveSettingData>()->LoadFromFile();
    AppSettings::Global()->game_languages = languages;
  }
  // The server outlives restart(), so this count adds up over a whole test.
  size_t downloads() const { return server.received("/locale/English-locale.json").size(); }

  FreshData data;
  Frames frames;
  GameServer server{GameServer::Settings{.content = data.folder + "/served", .remembersRequests = true}};
  Online online{server};
};
}  // namespace

TEST_F(Language, FetchesATableOnlyWhenItHasChanged) {
  int steps = 0;
  auto progress = make<DownloadProgress>();
  progress->Progress.add([&](float) { ++steps; });
  install("EN", progress);
  install("EN", progress);
  EXPECT_EQ(steps, 2);
  EXPECT_EQ(server.received().size(), 2u) << "the table and its hash, each once";
  EXPECT_EQ(JsonLocalization::Localize("Level", {5}), "Level 5");

  restart();
  EXPECT_EQ(JsonLocalization::Instance().GetStartLanguage(), "EN");
  install("EN");
  EXPECT_EQ(downloads(), 1u);
  EXPECT_EQ(JsonLocalization::LanguageKey(), "EN");

  write("English", R"({"Level":"Lvl {0}"})");
  restart();
  install("EN");
  EXPECT_EQ(downloads(), 2u);
  EXPECT_EQ(JsonLocalization::Localize("Level", {5}), "Lvl 5");

  // Without the kept table there is nothing to fall back on, so it must be fetched again even
  // though the request for the hash fails.
  std::filesystem::remove(dataFile("English-locale.json"));
  server.script("/locale/English-hash.json", {.status = 500});
  restart();
  install("EN");
  EXPECT_EQ(downloads(), 3u);
}

// If a table can't be read, it must not count as installed, neither now nor after the next start.
TEST_F(Language, ABrokenTableChangesNothing) {
  install("DE");
  // Three bad answers use up all tries of one install, so the second install of "EN" gets the real
  // table.
  server.script("/locale/English-locale.json", {.body = "<html>log in</html>"}, 3);
  install("EN");
  EXPECT_EQ(JsonLocalization::LanguageKey(), "DE");
  EXPECT_EQ(AppSettings::SettingsSave()->language, "DE");
  install("EN");
  EXPECT_EQ(JsonLocalization::LanguageKey(), "EN");
  // "FR" isn't registered, so the current language stays.
  install("FR");
  EXPECT_EQ(JsonLocalization::LanguageKey(), "EN");
}

TEST_F(Language, TheLastCallWins) {
  auto first = JsonLocalization::Instance().SetLanguage("EN");
  // Both changes overlap. The loop waits for both, so a late end of the first would show up as
  // "EN".
  auto second = JsonLocalization::Instance().SetLanguage("DE");
  while (!first.isDone() || !second.isDone()) frames.run(1);
  EXPECT_EQ(JsonLocalization::LanguageKey(), "DE");
  EXPECT_EQ(JsonLocalization::Localize("Level", {1}), "Stufe 1");
}

TEST_F(Language, FillsTheNumberedPlaces) {
  // No language is installed yet, so the key itself serves as the text, and its places are filled
  // too.
  EXPECT_EQ(JsonLocalization::Localize("Nowhere.{0}", {7}), "Nowhere.7");
  install("EN");
  EXPECT_EQ(JsonLocalization::Localize("Hello", {"Pip", 10}), "Hello Pip, 10 of Pip{x}");
  // A place without a value stays as it is, here "{1}".
  EXPECT_EQ(JsonLocalization::Localize("Hello", {3}), "Hello 3, {1} of 3{x}");
  EXPECT_EQ(JsonLocalization::Localize("Level", Color{1, 0, 0, 1}, {3}), "Level <color=#FF0000FF>3</color>");
  EXPECT_EQ(JsonLocalization::Localize("Empty"), "Empty");
  // The English text has no place for the number, so the number goes in front. The German "Stufe
  // {0}" decides the position itself.
  EXPECT_EQ(LocalizeKey::GetLevel(3), "3 lvl");
  EXPECT_EQ(LocalizeKey::GetPlaces(4, 10), "4-10 places");
  EXPECT_EQ(LocalizeKey::GetResourceName(ResourceType::coins), "RESOURCE.COINS_NAME");
  install("DE");
  EXPECT_EQ(LocalizeKey::GetResourceName(ResourceType::coins), "MÜNZEN GROSS");
  EXPECT_EQ(LocalizeKey::GetLevel(3), "Stufe 3");
  // What touches the number, "+" and "%", is repeated for both values, but the word after it
  // appears once. A gain from 0 shows only the new value.
  EXPECT_EQ(LocalizeKey::GetBonusGain("damage", 4, 7), "+4% › +7% Schaden");
  EXPECT_EQ(LocalizeKey::GetBonusGain("reload", 1, 2), "1 › 2 weniger");
  EXPECT_EQ(LocalizeKey::GetBonusGain("reload", 0, 2), "2 weniger");
}

TEST_F(Language, LabelsFollowTheLanguage) {
  install("EN");
  auto object = Scene::current().root().addChild("label");
  auto label = object->add<Label>();
  auto text = object->add<LocalizedText>();
  label->setText("as it was");
  text->Localize();
  EXPECT_EQ(label->text(), "as it was");
  text->Init("Level", true);
  EXPECT_EQ(label->text(), "LEVEL {0}");
  text->SetValue(5);
  EXPECT_EQ(label->text(), "LEVEL 5");
  text->isExtra = true;  // if the language lacks the text, the label is empty
  text->Init("Extra", false);
  EXPECT_EQ(label->text(), "");
  // The label changes with the language, without another call on the text.
  install("DE");
  EXPECT_EQ(label->text(), "mehr");
  // The value 5 was set before the key changed, and it still fills the new text.
  text->Init("Level", true);
  EXPECT_EQ(label->text(), "STUFE 5");
}

TEST_F(Language, WhatHoldsNoTextsIsNotKept) {
  // Both bodies are valid JSON, and the second even holds a string, yet neither may count as a
  // table.
  for (const char* body : {"{}", R"({"error":1,"type":"busy"})"}) {
    server.script("/locale/English-locale.json", {.body = body}, 3);
    install("EN");
    EXPECT_EQ(JsonLocalization::LanguageKey(), "");
  }
  install("EN");
  EXPECT_EQ(JsonLocalization::Localize("Level"), "Level {0}");
}

TEST_F(Language, AStoppedChangeDoesNotHoldUpTheNext) {
  // The delay keeps the change to "EN" unfinished when it is stopped. The change to "DE" must not
  // wait for it.
  server.script("/locale/English-hash.json", {.delay = 600});
  Routine(JsonLocalization::Instance().SetLanguage("EN")).stop();
  install("DE");
  EXPECT_EQ(JsonLocalization::LanguageKey(), "DE");
}
