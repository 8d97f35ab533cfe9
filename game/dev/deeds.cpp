/*
 * Turns the lines of a journey into calls. OfferDeeds() registers a function under each word, and
 * that function gets the rest of the line as text. Some steps change the current device or the
 * network, others act on the game or send an order to its server. OrderServer(), SetDevice() and
 * the step "open" throw if their text leads to nothing usable. OfferDeeds() must have run before a
 * journey uses one of these words.
 */
#include "game/dev/deeds.h"

#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/scene/scene.h"
#include "engine/template/template.h"
#include "game/core/const.h"
#include "game/core/string_extensions.h"
#include "game/dev/board_gallery.h"
#include "game/dev/reward_gallery.h"
#include "game/dev/sim_device.h"
#include "game/publisher/user_consent_manager.h"
#include "game/settings/setting_requests.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/popup_manager.h"

namespace {
// Takes the player to a level of the campaign, as testers do.
Task<> SetLevel(int level) {
  auto form = make<CampLevelPost>();
  form->level = level;
  auto answer = co_await SetCampLevelSendServerData::Request(form);
  // Only a confirmed change goes on from here. Otherwise the popups stay open and InitMain() isn't
  // called.
  if (!answer || !answer->done) co_return;
  PopupManager::CloseAll();
  MainController::Instance().InitMain();
}

// An order for the local server, which takes them when it was started for a journey.
void OrderServer(const Text& order) {
  auto exchange = http::post(Const::SERVER_URL() + "/order", {{"order", order}});
  // This function isn't a coroutine, so it can't wait with co_await. It drives the network and the
  // frames of the scene itself until the answer is there.
  while (!exchange.isDone()) {
    http::waitForAll();
    Scene::current().frame();
  }
  // The exchange is done, so this hands over the result at once, without suspending.
  auto answer = exchange.await_resume();
  // Exactly "{}" counts as success. Any other body throws, even an empty one.
  if (answer.body != "{}") throw std::runtime_error("the server says " + answer.error + answer.body);
}

// The outcome is a template parameter, so each outcome has its own function without captures,
// which fits the plain function pointers in the map below.
template <AdOutcome outcome>
void SetAds(Device& device) {
  device.ads.rewarded.outcome = device.ads.interstitial.outcome = outcome;
}

// How the phone's services behave from now on: `do device consent de`.
const Map<Text, void (*)(Device&)> deviceStates{
    {"account none", [](Device& device) { device.signIn.account.reset(); }},
    {"account other", [](Device& device) { device.signIn.account = PlatformAccount{"sailor-42", "token of sailor-42"}; }},
    {"consent none", [](Device&) { UserConsentManager::Instance().GdprConsent(false); }},
    {"consent de",
     [](Device& device) {
       UserConsentManager::Instance().GdprConsent(false);
       device.consent.status = {.shouldCollect = true, .isBannerRequired = true, .country = "DE", .consents = {{"analytics"}, {"ads"}}};
     }},
    {"ads watched", SetAds<AdOutcome::watched>},
    {"ads closed", SetAds<AdOutcome::closed>},
    {"ads failing", SetAds<AdOutcome::failing>},
    {"ads none", SetAds<AdOutcome::none>},
    {"review failing", [](Device& device) { device.review.isAvailable = false; }},
    {"push none", [](Device& device) { device.push.isAvailable = false; }},
};

void SetDevice(const Text& state) {
  if (auto found = deviceStates.find(state); found != deviceStates.end()) return found->second(Device::current());
  Text known;
  // Each name gets ", " in front, and substr(1) below cuts off the first comma: ", ads none, push
  // none" becomes " ads none, push none", which follows "only" with its space.
  for (const auto& each : deviceStates) known += ", " + each.first;
  throw std::runtime_error("no device can do that, only" + known.substr(1));
}
}  // namespace

void SettleDevice() { UserConsentManager::Instance().GdprConsent(true); }

void OfferDeeds() {
  Journey::offer("server", OrderServer);
  Journey::offer("device", SetDevice);
  Journey::offer("offline", [](const Text&) { http::decideOnline(false); });
  Journey::offer("online", [](const Text&) { http::decideOnline(true); });
  // The player does something else for so many seconds.
  Journey::offer("leave", [](const Text& seconds) {
    app::paused(true);
    // The clock moves on while the app is paused, so whatever reacts to the return already sees
    // the later time. "do leave 60" advances it by 60.
    gameClock.advance(StringExtensions::ToDouble(seconds));
    app::paused(false);
  });
  Journey::offer("account", [](const Text& id) { Device::current().signIn.account = PlatformAccount{id, "token of " + id}; });
  Journey::offer("level", [](const Text& level) { run(SetLevel(StringExtensions::ToInt(level))); });
  // From now on on this phone, see SimDevice.
  Journey::offer("notch", [](const Text& phone) { SimulateSafeArea(enumOf<SimDevice>(phone)); });
  Journey::offer("rewards", [](const Text&) { PopupManager::Open<RewardGallery>(); });
  Journey::offer("award", RewardGallery::ShowAwards);
  Journey::offer("board", BoardGallery::Order);
  // Shows a template over everything else.
  Journey::offer("open", [](const Text& path) {
    if (!Template(path).instantiate(Screen::current().canvas())) throw std::runtime_error("there is no template " + path);
  });
}
