#include "game/dev/custom_steps.h"

#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/files/preferences.h"
#include "engine/net/http.h"
#include "engine/template/template.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/const.h"
#include "game/core/string_extensions.h"
#include "game/dev/auto_player.h"
#include "game/dev/battle_starter.h"
#include "game/dev/board_gallery.h"
#include "game/dev/sim_device.h"
#include "game/publisher/consent/user_consent_context.h"
#include "game/settings/language_select_popup.h"
#include "game/settings/setting_requests.h"
#include "game/shell/main_controller.h"
#include "game/shop/shop_controller.h"
#include "game/ui/popups/popup_manager.h"

namespace {
// Moves the player to a level of the campaign.
Task<> SetLevel(int level) {
  auto form = make<CampLevelPost>();
  form->level = level;
  auto answer = co_await SetCampLevelSendServerData::Request(form);
  if (!answer || !answer->done) co_return;
  PopupManager::CloseAll();
  MainController::Instance().InitMain();
}

// Simulates that the player leaves the game, and comes back after this number of seconds.
void LeaveFor(const Text& seconds) {
  app::paused(true);
  gameClock.advance(StringExtensions::ToDouble(seconds));
  app::paused(false);
}

void ChooseAccount(const Text& id) { Device::current().signIn.account = PlatformAccount{id, "token of " + id}; }

// Shows a template over everything else.
void OpenTemplate(const Text& path) {
  if (!Template(path).instantiate(Screen::current().canvas())) throw std::runtime_error("there is no template " + path);
}

void ForgetConsent() { Preferences::current().erase("cons"); }

template <AdOutcome outcome>
void SetAds(Device& device) {
  device.ads.rewarded.outcome = device.ads.interstitial.outcome = outcome;
}

using DeviceChange = void (*)(Device&);

// The states of the device that a journey can choose, for example by the line `do device consent de`. This list
// doesn't contain the language, because a journey can choose any: `do device language ar_EG`.
const Map<Text, DeviceChange> deviceStates{
    {"account none", [](Device& device) { device.signIn.account.reset(); }},
    {"account other",
     [](Device& device) { device.signIn.account = PlatformAccount{"sailor-42", "token of sailor-42"}; }},
    {"consent none", [](Device&) { ForgetConsent(); }},
    {"consent de",
     [](Device& device) {
       ForgetConsent();
       device.consent.status = {
           .shouldCollect = true, .isBannerRequired = true, .country = "DE", .consents = {{"analytics"}, {"ads"}}};
     }},
    {"ads watched", SetAds<AdOutcome::watched>},
    {"ads closed", SetAds<AdOutcome::closed>},
    {"ads failing", SetAds<AdOutcome::failing>},
    {"ads none", SetAds<AdOutcome::none>},
    {"review failing", [](Device& device) { device.review.isAvailable = false; }},
    {"push none", [](Device& device) { device.push.isAvailable = false; }},
};

// Returns the function that brings the device into this state.
DeviceChange ChangeFor(const Text& state) {
  auto entry = deviceStates.find(state);
  if (entry != deviceStates.end()) return entry->second;

  Text known;
  for (const auto& [name, change] : deviceStates) {
    if (!known.empty()) known += ", ";
    known += name;
  }
  throw std::runtime_error("no device can do that, only " + known);
}
}  // namespace

void SetDevice(const Text& state) {
  constexpr std::string_view language = "language ";
  if (state.starts_with(language)) {
    Text locale = state.substr(language.size());
    setenv("LC_ALL", locale.c_str(), true);
    return;
  }

  DeviceChange change = ChangeFor(state);
  change(Device::current());
}

void SettleDevice() {
  UserConsentContext().GdprConsent(true);
  LanguageSelectPopup::OffersTestLanguage = true;
}

void ChooseLanguage(const Text& key) {
  Const::chosenLanguage = key;
  SaveSettingData().LoadFromFile();
  SaveSettingData::Instance()->language = key;
  SaveSettingData::Instance()->SaveToFile();
}

// Adds steps to journeys, which are scripted runs of the game. For example, the line `do leave 60` in a journey
// calls the function for "leave" with the text "60".
void OfferCustomSteps() {
  Journey::offer("device", SetDevice);
  Journey::offer("dev", [](const Text&) { Const::is_dev = true; });
  Journey::offer("offline", [](const Text&) { http::decideOnline(false); });
  Journey::offer("online", [](const Text&) { http::decideOnline(true); });
  Journey::offer("leave", LeaveFor);
  Journey::offer("account", ChooseAccount);
  Journey::offer("level", [](const Text& level) { run(SetLevel(StringExtensions::ToInt(level))); });
  // In a journey, the line `do notch iPhoneX` gives the screen the safe area of this phone.
  Journey::offer("notch", [](const Text& phone) { SimulateSafeArea(enumOf<SimDevice>(phone)); });
  Journey::offer("battle", [](const Text& kind) { run(StartBattleOfKind(kind)); });
  // In a journey, the line `do hero 12` opens the profile of the player with the id 12.
  Journey::offer("hero", MainController::OpenProfile);
  // In a journey, the line `do buy coins` opens the popup that sells coins.
  Journey::offer("buy", [](const Text& resource) { ShopController::Init(enumOf<ResourceType>(resource)); });
  Journey::offer("arena", [](const Text&) { MainController::Instance().OpenArena({}); });
  Journey::offer("play", AutoPlayer::Order);
  // In a journey, the line `do board dynamite` opens a board with dynamite, to try its blocks and effects.
  Journey::offer("board", BoardGallery::Order);
  Journey::offer("open", OpenTemplate);
}
