/*
 * The tests run the consent flow of the game's start on a simulated device and clock. They judge
 * it by the finish callback, the stored consent, the opened links and the consents that reached
 * analytics. The fixture starts the flow and runs a few frames, so that the window or the device's
 * answer can arrive; the test then presses buttons in the window found in the current scene.
 * Resetting the singletons stands for a restart of the game, and stored answers must outlive it.
 * The last two tests need no flow: they check the choice of a language and the conversion of
 * Arabic and Hindi text.
 */
#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/ui/button.h"
#include "game/publisher/consent/gdpr_window_controller.h"
#include "game/publisher/consent/script_converters.h"
#include "game/publisher/consent/user_consent_localization.h"
#include "game/publisher/consent/user_consent_manager.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

namespace {
struct ConsentFlow : testing::Test, FreshData, Frames {
  // The callback given to the manager points to this fixture, so the manager must not carry it
  // into the next test.
  ~ConsentFlow() override { ResetSingletons(); }

  // Starts the consent flow, as each start of the game does.
  void Start() {
    // One test may start the flow several times. A flag left over from the last start would look
    // like an immediate finish.
    isFinished = false;
    UserConsentManager::Instance().StartFlow([this] { isFinished = true; });
    run(3);
  }
  static Ref<GDPRWindowController> Window() { return Scene::current().find<GDPRWindowController>(); }
  // The window must be open and have a button of this name, because the results of the lookups are
  // used unchecked.
  static void Press(const char* button) { Window()->object().find(button)->get<Button>()->onClick(); }

  bool isFinished = false;
};
}  // namespace

TEST_F(ConsentFlow, TheWindowComesOnceAndIsRemembered) {
  Start();
  Press("_privacyButton");
  // Reading the privacy text is no answer. However long the player takes, the flow has to wait for
  // the accept button.
  pass(30);
  EXPECT_FALSE(isFinished);
  EXPECT_EQ(Device::current().openedLinks.last(), UserConsentSettings::Instance()->privacyLink);
  Press("_acceptButton");
  run(2);
  EXPECT_TRUE(isFinished);
  EXPECT_TRUE(UserConsentManager::Instance().GdprConsent());

  // This takes back the consent, but not the memory that the window was shown. The next start
  // therefore finishes without a window, although the consent is false.
  UserConsentManager::Instance().RemoveGdprConsent();
  ResetSingletons();
  Start();
  EXPECT_TRUE(isFinished);
  // The task is kept while the button is pressed and awaited only afterwards, since waiting for it
  // first would leave no chance to press.
  auto again = UserConsentManager::Instance().ShowGdprWindow(true);
  Press("_acceptButton");
  result(std::move(again));
  EXPECT_FALSE(UserConsentManager::Instance().GdprConsent())
      << "opened from the settings, the window must not change the consent";
}

TEST_F(ConsentFlow, EveryAnswerOfTheServiceLeadsOn) {
  constexpr size_t kindsOfConsent = 4;  // the types in ConsentType
  const List<ServiceConsent> services{{"ads"}};

  // These are the reports of the service when it has started. The player must be asked in Germany, but not in the
  // United States.
  const ConsentStatus notYetAskedInUs{.shouldCollect = true, .country = "US", .consents = services};
  const ConsentStatus notYetAskedInGermany{
      .shouldCollect = true, .isBannerRequired = true, .country = "DE", .consents = services};
  const ConsentStatus askedEarlierNowInUs{.shouldCollect = false, .country = "US", .consents = services};

  struct Case {
    const char* name;
    Consent service;
    double seconds;        // how long the flow takes
    int shown;             // how often the service has asked the player
    bool hasButtons;       // whether the settings have a button for the service
    bool grantsAnalytics;
  };
  // The silent service shows the timeout of 20 s. The settings get a button in the two cases where
  // the player is asked now or was asked earlier. Analytics gets its consents only where the
  // country needs no question.
  const Case cases[] = {{"fails", {}, 0, 0, false, false},
                        {"is silent", {.isSilent = true}, 20, 0, false, false},
                        {"isn't needed in this country", {.status = notYetAskedInUs}, 0.5, 0, false, true},
                        {"asks the player", {.status = notYetAskedInGermany}, 0, 1, true, false},
                        {"knows the earlier answer", {.status = askedEarlierNowInUs}, 0, 0, true, false}};
  // With this consent already stored, the game's own window stays away, and the measured time is
  // that of the service alone.
  UserConsentContext().GdprConsent(true);
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    ResetSingletons();
    // The reset clears the counts of the last case. It must come before the new answer is set, or
    // it would wipe that out too.
    Device::reset();
    Device::current().consent = test.service;

    double start = gameClock.real;
    Start();
    while (!isFinished && gameClock.real < start + 30) run(1);

    EXPECT_NEAR(gameClock.real - start, test.seconds, 0.1);
    EXPECT_EQ(Device::current().consent.shown, test.shown);
    EXPECT_EQ(UserConsentManager::Instance().NeedShowCmpButton(), test.hasButtons);
    EXPECT_EQ(Device::current().analytics.consents.size(), test.grantsAnalytics ? kindsOfConsent : 0);
  }
}

TEST_F(ConsentFlow, BrokenSettingsNeitherStopNorHoldUpTheStart) {
  // A window that can't be loaded is neither an obstacle nor a consent: the flow ends within the
  // three frames of Start.
  UserConsentSettings::Instance()->popupPrefab = "Prefabs/Nothing";
  UserConsentSettings::Instance()->cmpSettingsId = "";
  Start();
  EXPECT_TRUE(isFinished);
  EXPECT_FALSE(UserConsentManager::Instance().GdprConsent());
}

TEST_F(ConsentFlow, SpeaksTheNearestLanguage) {
  auto& words = *UserConsentLocalization::Instance();
  // Another country with the same language is near enough, as pt-PT is for pt-BR. Hebrew has an
  // old code, iw, and a new one, he, and both must lead to the same texts. Other languages fall
  // back to English.
  for (auto [device, spoken] :
       {std::pair{"pt-BR", "pt-PT"}, {"iw-IL", "iw-IL"}, {"he-IL", "iw-IL"}, {"fi-FI", "en-US"}, {"", "en-US"}}) {
    words.SetLanguage(device);
    EXPECT_EQ(words.GetLocalization().languageIso, spoken) << device;
  }
  EXPECT_EQ(words.OnButton("Terms of the usage"), "Terms of the\nusage");
  // This text has 17 letters but 19 bytes in UTF-8, while the text broken above has 18 of both. It
  // stays on one line only if letters are counted.
  EXPECT_EQ(words.OnButton("Termos de utiliçã"), "Termos de utiliçã");

  words.SetLanguage("iw-IL");
  // Reversed text is for screens that draw from left to right only. A Latin name inside it keeps
  // its own order.
  EXPECT_EQ(words.GetLocalization().Accept(TextOrder::reversed), "רושיא");
  EXPECT_TRUE(words.GetLocalization().Description("Kites", TextOrder::reversed).ends_with("\nKites לש"));
  words.SetLanguage("ar");
  auto lines = words.GetLocalization().Description("Pellion Games", TextOrder::reversed);
  EXPECT_TRUE(lines.contains("\n Pellion Games\n")) << lines;
}

// In the Arabic text the vowel mark is dropped, and 12 becomes Arabic digits that keep their
// order. The first letter gets its initial form FE91 and the alef its final form FE8E. An alef
// never joins the letter after it, so the last letter stands isolated as FE8F. In Hindi, Unicode
// stores the short i after its consonant, but Kruti wants it before, as the f before the r in
// "uhfr".
TEST(Scripts, AreConvertedForScreensThatCannotDrawThem) {
  // Each Arabic letter gets the form that joins it to its neighbours, and the order is reversed.
  EXPECT_EQ(ArabicShaper::Shape("بَاب 12"), "\u0661\u0662 \uFE8F\uFE8E\uFE91");

  // Fonts in the old Kruti encoding draw Hindi letters in place of Latin ones.
  for (auto [unicode, kruti] : {std::pair{"नीति", "uhfr"},
                                {"स्थिति", "fLFkfr"},
                                {"शर्तें", "'krsaZ"},
                                {"'क' \"क\"", "^d* ßdÞ"},
                                {"िक", "िd"},
                                {"", ""}})
    EXPECT_EQ(UnicodeToKruti::Convert(unicode), kruti);
}
