// Tests the settings by touch, with a real server.
#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/ui/button.h"
#include "engine/ui/text_input.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/const.h"
#include "game/net/session_send_server_data.h"
#include "game/player/main_server_data.h"
#include "game/publisher/consent/user_consent_manager.h"
#include "game/services/account/game_center.h"
#include "game/settings/admin_popup.h"
#include "game/settings/language_select_popup.h"
#include "game/settings/nick_confirm_popup.h"
#include "game/settings/preload_addressable_popup.h"
#include "game/settings/setting_controller.h"
#include "game/settings/setting_popup.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
const Text languagePath = "/main/set_language";
const Text nickPath = "/main/change_nick";
const Text skinPath = "/main/select_skin";

struct SettingsScreen : testing::Test {
  SettingsScreen() {
    ResetSingletons();
    Device::reset();
    LanguageSelectPopup::OffersTestLanguage = true;
    scene = Template("Prefabs/MainScene").instantiate(Screen::current().canvas());
    PopupLoader::Instance().Initialization();
    frames.result(AppSettings::Initialization(make<DownloadProgress>()));
    frames.result(JsonLocalization::Instance().SetLanguage("EN"));
    auto post = make<SessionPost>();
    post->auth_id = "phone";
    frames.result(SessionSendServerData::Request(post));
    frames.result(MainServerData::Request());
    EventController::SettingAction.add([this](SettingStatData& event) { events.push_back(event.action); });
    Open();
  }
  ~SettingsScreen() override {
    PopupManager::CloseAll();
    EventController::SettingAction.clear();
    EventController::VirtualCurrencyPayment.clear();
    ResourceButton::OpenShopAction.clear();
    GameCenter::Out();
    SingletonComponents::DestroyAll();
    ResetSingletons();
  }

  void Open() {
    settings->Init({});
    frames.pass(0.5);
  }
  Ref<SceneObject> Part(std::string_view name) { return PopupManager::GetLastPopup()->object().find(name); }
  Text Shown(std::string_view name) { return Part(name)->get<Label>()->text(); }
  void Tap(const Ref<SceneObject>& part) {
    frames.pass(0.4);
    input.tap(Screen::current().toPixels(part->worldBox().centre()));
    frames.run(2);
  }
  void Tap(std::string_view name) { Tap(Part(name)); }
  void Type(const Text& text) {
    input.text(text);
    frames.run(1);
  }
  // Waits 3 seconds, so that a restart can end. Returns how often the game has restarted.
  size_t Restarts() {
    frames.pass(3);
    return server.received("/auth/android").size() - 1;
  }
  Profile& Mine() { return *MainServerData::Own()->profile; }
  Profile& OnServer() { return *server.player.main.profile; }
  List<Text> VisibleTexts() {
    List<Text> texts;
    for (const auto& label : scene->all<Label>())
      if (!label->text().empty()) texts.push_back(label->text());
    return texts;
  }

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
  Ref<SceneObject> scene;
  Keep<SettingController> settings = makeObject<SettingController>();
  List<Text> events;
};
}  // namespace

TEST_F(SettingsScreen, SwitchesAreKeptAndOnlyChangesAreReported) {
  EXPECT_EQ(events, List<Text>());
  EXPECT_TRUE(fileExists(dataFile("save_setting.json")));
  for (auto name : {"_musicSwitch", "_soundSwitch", "_musicSwitch"}) Tap(Part(name)->find("_switchButton"));
  EXPECT_EQ(events, (List<Text>{"music_off", "sound_off", "music_on"}));
  make<SaveSettingData>()->LoadFromFile();  // replaces the object that SettingsSave() returns by one from the file
  EXPECT_TRUE(AppSettings::SettingsSave()->isOnMusic);
  EXPECT_FALSE(AppSettings::SettingsSave()->isOnSound);
  PopupManager::CloseAll();
  Open();
  EXPECT_FALSE(Part("_soundSwitch")->find("_selectedOn")->isActive());
  EXPECT_EQ(events.size(), 3u);
}

TEST_F(SettingsScreen, ALanguageChangesEveryVisibleText) {
  auto english = VisibleTexts();

  // Chooses a language in the popup, which must mark the current one.
  auto choose = [&](size_t index) {
    Tap("_languageButton");
    auto items = PopupManager::GetLastPopup()->object().all<LanguageSelectItem>();
    for (size_t i = 0; i < items.size(); ++i) {
      bool isCurrent = AppSettings::Global()->game_languages[i]->keyword == JsonLocalization::LanguageKey();
      EXPECT_EQ(items[i]->object().find("_currentSwich")->isActive(), isCurrent);
    }
    Tap(items[index]->object());
    frames.pass(0.5);
    EXPECT_FALSE(PopupManager::Get<LanguageSelectPopup>());
  };

  // If the server refuses, nothing changes.
  server.script(languagePath, {.body = R"({"done":false})"});
  choose(1);
  EXPECT_EQ(VisibleTexts(), english);
  server.script(languagePath, ScriptedAnswer::error("closed"));
  choose(1);
  EXPECT_EQ(VisibleTexts(), english);
  EXPECT_EQ(events, List<Text>());

  // In the test language, every text differs from the English one, except the player's own data and the version.
  choose(1);
  auto pseudoLocalized = VisibleTexts();
  ASSERT_EQ(pseudoLocalized.size(), english.size());
  for (size_t i = 0; i < english.size(); ++i) {
    bool isData = english[i] == Mine().nick || english[i] == "#" + Mine().id_enc || english[i] == Application::version;
    EXPECT_EQ(pseudoLocalized[i] == english[i], isData) << english[i];
  }
  EXPECT_EQ(OnServer().lang, "XX");
  EXPECT_EQ(AppSettings::SettingsSave()->language, "XX");

  choose(0);
  EXPECT_EQ(VisibleTexts(), english);
  EXPECT_EQ(events, (List<Text>{"language_change", "language_change"}));
}

TEST_F(SettingsScreen, TheFirstNameIsFreeAndLaterOnesCostRubies) {
  List<int> prices;
  EventController::VirtualCurrencyPayment.add([&](VirtualBuyStatData& purchase) { prices.push_back(purchase.price); });
  int price = static_cast<int>(AppSettings::Global()->change_nick_price);
  Text shop;
  ResourceButton::OpenShopAction.add([&](ResourceType type) { shop = nameOf(type); });
  auto choose = [&](const Text& nick, std::string_view button) {
    Tap("_nickButton");
    Type(nick);
    Tap(button);
    frames.pass(0.5);
  };

  choose("Pip", "_freeButton");
  EXPECT_EQ(Shown("_nickText"), "Pip");
  EXPECT_EQ(OnServer().nick, "Pip");
  EXPECT_EQ(Mine().ruby, 50u);

  choose("Wren", "_priceButton");  // too expensive
  EXPECT_EQ(shop, "ruby");
  EXPECT_EQ(Shown("_ruleText"), JsonLocalization::Localize("Popup.Confirm.nick_price_label", {price - 50}));
  Mine().ruby = 51;
  MainServerData::Own()->ChangeResourceAction(ResourceType::ruby, 51);  // still too few
  EXPECT_FALSE(Part("_priceButton")->get<Button>()->isDimmed()) << "it still leads to the shop";
  OnServer().ruby = price + 7u;
  Mine().ruby = price + 7u;
  MainServerData::Own()->ChangeResourceAction(ResourceType::ruby, price + 7u);
  EXPECT_EQ(Shown("_messageText"), LocalizeKey::GetChangeNickConfirmText());
  PopupManager::Close<NickConfirmPopup>();
  choose("Wren", "_priceButton");
  EXPECT_EQ(Shown("_nickText"), "Wren");
  EXPECT_EQ(Mine().ruby, 7u);
  EXPECT_EQ(Mine().nick_chg_cnt, 2);
  EXPECT_EQ(prices, List<int>{price});

  // The client shows 1000 rubies, but the player has only 7. So the server refuses the new name "Heron". Then the
  // player chooses the name that he already has, which sends no request.
  Mine().ruby = 1000;
  choose("Heron", "_priceButton");
  choose("Wren", "_priceButton");
  EXPECT_EQ(Shown("_nickText"), "Wren");
  EXPECT_EQ(server.received(nickPath).size(), 3u);
  EXPECT_EQ(events, (List<Text>{"nick_change", "nick_change"}));
}

TEST_F(SettingsScreen, NamesAreTidiedWhileTheyAreTyped) {
  Tap("_nickButton");
  auto field = Part("_nickInput")->get<TextInput>();
  struct {
    Text typed, kept;
    bool isAccepted;
  } cases[] = {
      {" ", "", false},  {"a", "a", false},  {"a ", "a ", true},  {"a  b", "a b", true}, {"   a   b  ", "a b ", true},
      {"Щ", "Щ", false}, {"Щу", "Щу", true}, {"<b>", "<b>", true}};
  for (const auto& [typed, kept, isAccepted] : cases) {
    field->setText("");
    field->focus();

    // English letters are typed one by one. Other texts are typed at once, because their letters consist of
    // several bytes.
    bool isEnglish = (typed[0] & 0x80) == 0;
    if (isEnglish) {
      for (char letter : typed) Type(Text(1, letter));
    } else {
      Type(typed);
    }
    EXPECT_EQ(field->text(), kept);
    EXPECT_EQ(Part("_freeButton")->get<Image>()->color() == Color{}, isAccepted) << typed;
  }

  // A name that is too short isn't accepted, so the popup stays open.
  field->setText("a");
  Tap("_freeButton");
  EXPECT_TRUE(PopupManager::Get<NickConfirmPopup>());
}

// All popups can close while the client waits for an answer, for example because of maintenance. The answer must
// still take effect.
TEST_F(SettingsScreen, AnswersMayComeWhenTheScreenIsGone) {
  auto errors = 0;
  auto listening = listenToLog([&](LogLevel level, const Text&) { errors += level == LogLevel::exception; });
  for (const auto& path : {languagePath, nickPath, skinPath}) server.script(path, {.delay = 1});

  Tap("_languageButton");
  Tap(PopupManager::GetLastPopup()->object().all<LanguageSelectItem>()[1]->object());
  PopupManager::CloseAll();
  frames.pass(2);
  EXPECT_EQ(JsonLocalization::LanguageKey(), "XX");

  Open();
  Tap("_nickButton");
  Type("Pip");
  Tap("_freeButton");
  bool isComplete = false;
  settings->OnSelectSkin("female", [&] { isComplete = true; });
  PopupManager::CloseAll();
  frames.pass(2);
  EXPECT_EQ(Mine().nick, "Pip");
  EXPECT_EQ(Mine().skin, "female");
  EXPECT_TRUE(isComplete);
  EXPECT_EQ(errors, 0);
}

TEST_F(SettingsScreen, ThePlayerCanPutOnOnlySkinsThatHeOwns) {
  struct {
    Text skin, worn;
    size_t requests;
  } cases[] = {
      {"male", "male", 0},  // the skin that he wears already
      {"female", "female", 1},
      {"keeper", "female", 2},  // the server refuses this skin, because he doesn't own it
  };
  for (const auto& [skin, worn, requests] : cases) {
    bool isComplete = false;
    settings->OnSelectSkin(skin, [&] { isComplete = true; });
    frames.pass(0.5);
    EXPECT_TRUE(isComplete);
    EXPECT_EQ(Mine().skin, worn);
    EXPECT_EQ(server.received(skinPath).size(), requests);
  }
  EXPECT_EQ(events, List<Text>{"skin_change"});
}

TEST_F(SettingsScreen, EachLinkOpensItsPageAndTheIdIsCopied) {
  auto& device = Device::current();
  auto global = AppSettings::Global();
  for (auto name : {"_communityButton", "_feedbackButton", "_privacyPolicyButton", "_termsButton"}) Tap(name);
  EXPECT_EQ(device.openedLinks.all(),
            (List<Text>{global->discord_link, Const::SUPPORT_MAIL, global->privacy_policy_url, global->terms_url}));
  Tap("_copyButton");
  Tap("_copyButton");
  EXPECT_EQ(device.clipboard, "#" + Mine().id_enc);

  // The link to the community isn't reported to analytics, and only the first copy of the id is.
  EXPECT_EQ(events, (List<Text>{"support_mail", "privacy_policy", "terms_of_use", "copy_id"}));

  // In countries where the law requires it, such as Germany, the settings have one button for the consent
  // manager. It replaces the buttons for the privacy policy and the terms of use.
  PopupManager::CloseAll();
  device.consent.status = ConsentStatus{.country = "DE", .consents = {{"ads"}}};
  UserConsentManager::Instance().StartFlow({});
  frames.run(2);
  Open();
  EXPECT_FALSE(Part("_termsButton")->isActive());
  Tap("_consentButton");
  EXPECT_EQ(device.consent.shown, 1);
}

TEST_F(SettingsScreen, FiveTouchesOnTheVersionOpenThePreloadTool) {
  for (int round = 0; round < 2; ++round) {
    for (int i = 0; i < 4; ++i) Tap("_versionButton");
    EXPECT_FALSE(PopupManager::Get<PreloadAddressablePopup>());
    Tap("_versionButton");
    ASSERT_TRUE(PopupManager::Get<PreloadAddressablePopup>());
    PopupManager::Close<PreloadAddressablePopup>();
  }
}

TEST_F(SettingsScreen, AnAccountIsConnectedOnlyIfTheServerAndThePlayerAgree) {
  Text log;
  auto listening = listenToLog([&](LogLevel, const Text& line) { log += line + "\n"; });
  auto link = [&] {
    Tap("_connectButton");
    frames.pass(0.5);
  };
  server.order("level 1");  // a player who has finished the guide, so that it doesn't start after the restart
  const Text check = "/main/check_game_center", bind = "/main/set_game_center_id";
  Device::current().signIn.account.reset();
  link();  // the player declines to sign in
  EXPECT_EQ(server.received(check).size(), 0u);
  EXPECT_TRUE(Part("_connectButton")->get<Button>()->isInteractable());

  Device::current().signIn.account = PlatformAccount{"account-7", "very-secret-token"};
  server.script(check, ScriptedAnswer::error("busy"));
  link();  // the server can't tell to whom the account belongs
  EXPECT_FALSE(GameCenter::IsSigned());
  EXPECT_EQ(server.received(bind).size(), 0u);

  server.script(check, {.body = "[]"});
  server.script(bind, ScriptedAnswer::error("busy"));
  link();  // it belongs to nobody, but the server refuses the last step
  EXPECT_FALSE(GameCenter::IsSigned());
  EXPECT_EQ(server.received(bind).size(), 1u);

  // The account belongs to another player. So the popup shows both heroes, and asks which one to keep.
  auto warnsOfLoss = [&] { return Part("_freeButton")->get<Image>()->sprite().path() == "frames/button_danger"; };
  server.script(check, {.body = R"({"prf_id":"2","nick":"Wren","level":30})"});
  link();
  List<Text> heroes;
  for (const auto& label : Part("_heroRow")->all<Label>()) heroes.push_back(label->text());
  EXPECT_EQ(heroes, (List<Text>{"Your hero now", Mine().nick, "Lv 1", "In your app store account", "Wren", "Lv 30"}));
  EXPECT_FALSE(warnsOfLoss());
  PopupManager::GetLastPopup()->Close();  // the player doesn't want to change the account
  frames.run(2);
  EXPECT_FALSE(GameCenter::IsSigned());
  EXPECT_EQ(server.received(bind).size(), 1u);

  // This time, the player agrees. The game restarts as the other player.
  server.script(check, {.body = R"({"prf_id":"2","nick":"Wren","level":1})"});
  server.script(bind, {.body = R"({"prf_id":"2"})"});
  link();
  EXPECT_TRUE(warnsOfLoss());  // because the other hero isn't better than the present one
  Tap("_freeButton");
  frames.pass(0.5);
  EXPECT_EQ(Restarts(), 1u);
  EXPECT_EQ(events, List<Text>{"account_signin"});
  GameCenter::Out();
  PopupManager::CloseAll();
  Open();

  link();  // an account that belongs to nobody is connected with this player
  EXPECT_EQ(server.player.google_id, "account-7");
  EXPECT_EQ(Restarts(), 1u);
  EXPECT_EQ(server.received(bind).back().field("google_token"), "very-secret-token");
  EXPECT_EQ(log.find("very-secret-token"), Text::npos);
  PopupManager::CloseAll();
  Open();
  Tap("_disconnectButton");
  EXPECT_EQ(Restarts(), 2u);
  EXPECT_FALSE(GameCenter::IsSigned());
}

TEST_F(SettingsScreen, TestersMayChangeTheLevel) {
  EXPECT_FALSE(Part("_adminButton")->isActive());
  PopupManager::CloseAll();
  Const::is_dev = true;
  Open();
  Tap("_adminButton");
  auto change = [&](size_t button) {
    auto column = PopupManager::Get<AdminPopup>()->object().find("_levelButtons")->parent();
    Tap(column->parent()->all<Button>()[button]->object());
    frames.pass(0.5);
    return Mine().level;
  };
  constexpr size_t oneLevelUp = 0, tenLevelsUp = 2, tenLevelsDown = 3;  // buttons, in the order of the popup
  EXPECT_EQ(change(oneLevelUp), 2);
  EXPECT_EQ(change(tenLevelsDown), 2) << "nothing happens, because there is no level below 1";
  EXPECT_EQ(change(tenLevelsUp), 12);
  EXPECT_EQ(OnServer().level, 12);

  Preferences::current().setInt("StartGameCount", 3);
  Tap("_resetButton");
  Tap("_freeButton");
  frames.pass(0.5);
  EXPECT_EQ(OnServer().level, 1);
  EXPECT_FALSE(Preferences::current().has("StartGameCount"));
  EXPECT_EQ(Restarts(), 1u);
}
