// What a phone offers to the programs on it. Each service here answers at once, without a phone, and keeps what it was
// told, so that a test can read it. A build for a real device puts its own service behind the same calls.
#pragma once
#include <functional>

#include "engine/core/base.h"
#include "engine/device/ads.h"
#include "engine/device/analytics.h"
#include "engine/device/consent.h"
#include "engine/device/notifications.h"
#include "engine/device/push.h"
#include "engine/device/sign_in.h"

// Which program this is.
struct Application {
  static constexpr const char* version = "1.0.0";
  static constexpr const char* package = "com.tarvel.kestrow";
  static constexpr const char* product = "Kestrow";
  static constexpr const char* company = "Tarvel";
};

// Asks the player to rate the game, in two steps; each gives an error text, empty when it went well.
struct Review {
  bool isAvailable = true;
  int shown = 0;

  Task<Text> request();
  Task<Text> launch();
};

struct CrashReports {
  Text status = "available";                 // of what the service needs
  Remembered<Text> notes;                    // sent along with the next report

  Task<Text> start();
  void note(const Text& text) { notes.add(text); }
};

// The social network's part in the program.
struct Social {
  bool isAvailable = true;
  bool isInitialized = false;
  bool isActivated = false;
  bool hasAutomaticEvents = false;

  void initialize(const std::function<void()>& ended);
};

struct Device {
  static Device& current();
  static void reset();                       // as on a new start: between tests

  const Text& id();                          // of this device; the same at every start

  // As set on the device: "English", "en-US"; empty when it doesn't say.
  static Text language();
  static Text languageCode();

  void copy(const Text& text);
  void openLink(const Text& address);        // a web page, "market://…", "mailto:…"
  Text clipboard;
  Remembered<Text> openedLinks;
  // How the window passes them on; nothing happens without.
  std::function<void(const Text&)> copier, linkOpener;

  // The phone's plug-ins that tell under which id a publisher knows it, by the name of their class. Here there are
  // none.
  using Answer = std::function<void(const Text&)>;
  Map<Text, std::function<void(Answer onSuccess, Answer onError)>> appIdProviders;

  Analytics analytics;
  Attribution attribution;
  Ads ads;
  Consent consent;
  Notifications notifications;
  Push push;
  SignIn signIn;
  CloudUser cloud;
  Review review;
  CrashReports crashReports;
  Social social;

 private:
  Text id_;
};
