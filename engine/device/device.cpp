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
constexpr const char* cloudUser = "cloud_user";
constexpr double adRevenue = 0.01;

// A random identifier in the usual form.
Text newId() {
  std::random_device random;
  uint32_t a = random(), b = random(), c = random(), d = random();
  return fmt::format("{:08x}-{:04x}-4{:03x}-{:04x}-{:04x}{:08x}", a, b >> 16, b & 0xfff, 0x8000 | (c & 0x3fff), c >> 16,
                     d);
}

// Takes a copy: a callback may set itself anew.
template <class Callback, class Told>
void tell(Callback callback, const Told& told) {
  if (callback) callback(told);
}

void tellReceived() { Device::current().notifications.tellReceived(); }
FrameStep step(Phase::input, tellReceived);

std::unique_ptr<Device>& device() {
  static auto* device = new std::unique_ptr<Device>(new Device);
  return *device;
}
}  // namespace

Device& Device::current() { return *device(); }
void Device::reset() { device() = std::make_unique<Device>(); }

const Text& Device::id() {
  if (!id_.empty()) return id_;
  id_ = readFile(dataFile(idFile));
  if (id_.empty()) writeFile(dataFile(idFile), id_ = newId());
  return id_;
}

Text Device::languageCode() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (!value || !*value) continue;
    Text code(value, std::strcspn(value, ".@"));
    std::replace(code.begin(), code.end(), '_', '-');
    return code == "C" || code == "POSIX" ? "" : code;
  }
  return "";
}

Text Device::language() {
  auto code = languageCode();
  if (code.empty()) return "";
  icu::UnicodeString name;
  icu::Locale(code.substr(0, code.find('-')).c_str()).getDisplayLanguage(icu::Locale::getEnglish(), name);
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

void Analytics::log(const Text& name, List<AnalyticsParameter> parameters) {
  if (!isCollecting) return;
  if (parameters.size() > mostParameters) parameters.resize(mostParameters);
  events.add({name, std::move(parameters)});
}

int Analytics::count(std::string_view name) const {
  const auto& all = events.all();
  return static_cast<int>(std::count_if(all.begin(), all.end(), [&](const auto& event) { return event.name == name; }));
}

void AdKind::load() {
  isLoaded = outcome != AdOutcome::none;
  if (isLoaded && onLoaded) onLoaded({.unit = unit, .format = format});
  if (!isLoaded && onLoadFailed) onLoadFailed("no advertisement");
}

void AdKind::show(const Text& placement) {
  bool canShow = isReady() && outcome != AdOutcome::failing;
  isLoaded = false;
  if (!canShow) return tell(onShowFailed, Text("The video could not be played."));
  shown.add(placement);
  showing = {unit, format, "local", "local", placement, "", adRevenue};
  tell(onShown, showing);
  tell(onRevenue, showing);
  if (outcome != AdOutcome::silent) end(outcome);
}

void AdKind::end(AdOutcome how) {
  if (how == AdOutcome::clicked) tell(onClicked, showing);
  if (isRewarded && how != AdOutcome::closed) tell(onReward, showing);
  tell(onHidden, showing);
}

void Ads::initialize(const Text& gameKey, const std::function<void()>& ready) {
  key = gameKey;
  isInitialized = true;
  if (ready) ready();
}

void Consent::initialize(const std::function<void(const ConsentStatus&)>& ready,
                         const std::function<void(const Text&)>& failed) {
  if (isSilent) return;
  isInitialized = status.has_value();
  if (status) ready(*status);
  else failed("no consent service on this device");
}

void Consent::show(const std::function<void(const List<ServiceConsent>&)>& dismissed) {
  ++shown;
  if (status)
    for (auto& consent : status->consents) consent.isGiven = true;
  dismissed(status ? status->consents : List<ServiceConsent>());
}

void Notifications::addChannel(NotificationChannel channel) {
  std::erase_if(channels, [&](const auto& each) { return each.id == channel.id; });
  channels.push_back(std::move(channel));
}

NotificationStatus Notifications::status(int id) const {
  auto found = sent.find(id);
  if (found == sent.end()) return NotificationStatus::unknown;
  return found->second.time > gameClock.wall() ? NotificationStatus::scheduled : NotificationStatus::delivered;
}

void Notifications::send(int id, Notification notification) { sent[id] = std::move(notification); }

void Notifications::cancelDisplayed() {
  std::erase_if(sent, [](const auto& each) { return each.second.time <= gameClock.wall(); });
}

void Notifications::tellReceived() {
  auto before = std::exchange(told_, gameClock.wall());
  List<int> due;
  for (const auto& [id, notification] : sent)
    if (notification.time > before && notification.time <= told_) due.push_back(id);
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

Task<std::optional<PlatformAccount>> SignIn::signIn() { return ready(account); }

Text CloudUser::current() const { return Preferences::current().getText(cloudUser); }

// Whoever holds a token is a user; the token itself is not kept.
Task<bool> CloudUser::signIn(Text token) {
  if (!token.empty()) Preferences::current().setText(cloudUser, "local");
  return ready(!token.empty());
}

void CloudUser::signOut() { Preferences::current().erase(cloudUser); }

Task<Text> Review::request() { return ready(Text(isAvailable ? "" : "no store")); }

Task<Text> Review::launch() {
  shown += isAvailable;
  return request();
}

Task<Text> CrashReports::start() { return ready(status); }

void Social::initialize(const std::function<void()>& ended) {
  isInitialized = isAvailable;
  if (ended) ended();
}
