// The services of the device as they work without a phone.
#include "engine/device/device.h"

#include <random>

#include <fmt/format.h>
#include <unicode/locid.h>

#include "engine/core/clock.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/scene/scene.h"

namespace {
constexpr const char* idFile = "device_id";
constexpr const char* cloudUserPreference = "cloud_user";
constexpr double revenuePerAd = 0.01;      // US dollars

// Returns a random UUID: "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx". The standard prescribes the 4, and that y is 8, 9, a
// or b.
Text newId() {
  std::random_device random;
  uint32_t a = random(), b = random(), c = random(), d = random();
  uint32_t withFour = 0x4000 | (b & 0x0fff);
  uint32_t withY = 0x8000 | (c & 0x3fff);
  return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:04x}{:08x}", a, b >> 16, withFour, withY, c >> 16, d);
}

// Calls a callback if it is set. `callback` is a copy, because the call may replace the callback that is stored in
// the caller's variable, and so destroy it while it runs.
template <class Callback, class Value>
void callIfSet(Callback callback, const Value& value) {
  if (callback) callback(value);
}

void tellReceived() { Device::current().notifications.tellReceived(); }
FrameStep step(Phase::input, tellReceived);

std::unique_ptr<Device>& device() {
  static auto* device = new std::unique_ptr<Device>(new Device);
  return *device;
}
}  // namespace

// ---- The device itself

Device& Device::current() { return *device(); }
void Device::reset() { device() = std::make_unique<Device>(); }

const Text& Device::id() {
  if (!id_.empty()) return id_;

  auto path = dataFile(idFile);
  id_ = readFile(path);
  if (id_.empty()) {
    id_ = newId();
    writeFile(path, id_);
  }
  return id_;
}

// The system names the language in variables such as LANG="en_US.UTF-8". The first one that is set counts.
Text Device::languageCode() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (!value || !*value) continue;

    Text code(value, std::strcspn(value, ".@"));      // without ".UTF-8"
    std::replace(code.begin(), code.end(), '_', '-');
    bool isNoLanguage = code == "C" || code == "POSIX";
    return isNoLanguage ? "" : code;
  }
  return "";
}

// Returns the English name of the language, such as "German".
Text Device::language() {
  auto code = languageCode();
  if (code.empty()) return "";

  Text withoutCountry = code.substr(0, code.find('-'));
  icu::UnicodeString name;
  icu::Locale(withoutCountry.c_str()).getDisplayLanguage(icu::Locale::getEnglish(), name);
  Text result;
  return name.toUTF8String(result);
}

void Device::copy(const Text& text) {
  clipboard = text;
  if (copier) copier(text);
}

void Device::openLink(const Text& address) {
  openedLinks.add(address);
  if (linkOpener) linkOpener(address);
}

// ---- Analytics

void Analytics::log(const Text& name, List<AnalyticsParameter> parameters) {
  if (!isCollecting) return;
  if (parameters.size() > mostParameters) parameters.resize(mostParameters);
  events.add({name, std::move(parameters)});
}

int Analytics::count(std::string_view name) const {
  const auto& all = events.all();
  return static_cast<int>(std::count_if(all.begin(), all.end(), [&](const auto& event) { return event.name == name; }));
}

// ---- Advertisements

void AdKind::load() {
  isLoaded = outcome != AdOutcome::none;
  if (isLoaded && onLoaded) onLoaded({.unit = unit, .format = format});
  if (!isLoaded && onLoadFailed) onLoadFailed("no advertisement");
}

// Shows no real advertisement, but calls the callbacks as if the player had seen one and then done what `outcome`
// says. If `outcome` is `silent`, the advertisement stays on the screen until a test calls end().
void AdKind::show(const Text& placement) {
  bool canShow = isReady() && outcome != AdOutcome::failing;
  isLoaded = false;
  if (!canShow) {
    callIfSet(onShowFailed, Text("The video could not be played."));
    return;
  }

  shown.add(placement);
  showing = {.unit = unit,
             .format = format,
             .network = "local",
             .networkPlacement = "local",
             .placement = placement,
             .revenue = revenuePerAd};
  callIfSet(onShown, showing);
  callIfSet(onRevenue, showing);
  if (outcome != AdOutcome::silent) end(outcome);
}

void AdKind::end(AdOutcome how) {
  if (how == AdOutcome::clicked) callIfSet(onClicked, showing);
  if (isRewarded && how != AdOutcome::closed) callIfSet(onReward, showing);
  callIfSet(onHidden, showing);
}

void Ads::initialize(const Text& gameKey, const std::function<void()>& ready) {
  key = gameKey;
  isInitialized = true;
  if (ready) ready();
}

// ---- Consent

void Consent::initialize(const std::function<void(const ConsentStatus&)>& ready,
                         const std::function<void(const Text&)>& failed) {
  if (isSilent) return;  // a test simulates a service that never answers

  isInitialized = status.has_value();
  if (status) ready(*status);
  else failed("no consent service on this device");
}

// Behaves as if the player had agreed to everything, because there is no dialog without a phone.
void Consent::show(const std::function<void(const List<ServiceConsent>&)>& dismissed) {
  ++shown;  // for tests
  if (!status) {  // initialize() has failed, so there are no services to which the player could agree
    dismissed({});
    return;
  }

  for (auto& consent : status->consents) consent.isGiven = true;
  dismissed(status->consents);
}

// ---- Notifications and push messages

void Notifications::addChannel(NotificationChannel channel) {
  std::erase_if(channels, [&](const auto& other) { return other.id == channel.id; });
  channels.push_back(std::move(channel));
}

NotificationStatus Notifications::status(int id) const {
  auto found = sent.find(id);
  if (found == sent.end()) return NotificationStatus::unknown;

  bool isInFuture = found->second.time > gameClock.wall();
  return isInFuture ? NotificationStatus::scheduled : NotificationStatus::delivered;
}

void Notifications::send(int id, Notification notification) { sent[id] = std::move(notification); }

void Notifications::cancelDisplayed() {
  std::erase_if(sent, [](const auto& entry) {
    const auto& notification = entry.second;
    return notification.time <= gameClock.wall();
  });
}

// Calls the handlers of `received` for each notification whose time has come since the last call of this function.
void Notifications::tellReceived() {
  double before = lastCheck_;
  lastCheck_ = gameClock.wall();

  // The ids are collected before the first handler is called, because a handler may change `sent`.
  List<int> due;
  for (const auto& [id, notification] : sent) {
    bool isDueNow = notification.time > before && notification.time <= lastCheck_;
    if (isDueNow) due.push_back(id);
  }
  for (int id : due) received(id);
}

Task<Text> Push::fetchToken() { return ready(isAvailable ? token : Text()); }

Task<bool> Push::subscribe(Text topic) {
  if (isAvailable && !topics.has(topic)) topics.push_back(topic);
  return ready(isAvailable);
}

Task<bool> Push::unsubscribe(Text topic) {
  if (isAvailable) std::erase(topics, topic);
  return ready(isAvailable);
}

// ---- Signing in

Task<std::optional<PlatformAccount>> SignIn::signIn() { return ready(account); }

Text CloudUser::current() const { return Preferences::current().getText(cloudUserPreference); }

// Accepts any token that isn't empty. Only stores that the player has signed in, and not the token.
Task<bool> CloudUser::signIn(Text token) {
  if (token.empty()) return ready(false);

  Preferences::current().setText(cloudUserPreference, "local");
  return ready(true);
}

void CloudUser::signOut() { Preferences::current().erase(cloudUserPreference); }

// ---- The other services

namespace {
// Returns the error text for Review::request() and launch(), or an empty text. These functions always succeed,
// although there is no real store in which the player could rate the game. Tests can set isAvailable to false, so
// that they fail.
Text errorOf(const Review& review) { return review.isAvailable ? "" : "no store"; }
}  // namespace

Task<Text> Review::request() { return ready(errorOf(*this)); }

Task<Text> Review::launch() {
  if (isAvailable) ++shown;  // for tests
  return ready(errorOf(*this));
}

Task<Text> CrashReports::start() { return ready(status); }

void Social::initialize(const std::function<void()>& ended) {
  isInitialized = isAvailable;
  if (ended) ended();
}
