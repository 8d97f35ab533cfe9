// What a phone offers to its programs: advertisements, notifications, sign-in and more. Reach them
// by Device::current().
//
// The services in this folder work without a phone. They answer at once. What they were asked to do is kept in
// Remembered lists, so that tests can read it. A build for a real device replaces the services by its own ones,
// with the same functions.
#pragma once
#include <functional>

#include "engine/core/base.h"
#include "engine/device/ads.h"
#include "engine/device/analytics.h"
#include "engine/device/consent.h"
#include "engine/device/notifications.h"
#include "engine/device/push.h"
#include "engine/device/sign_in.h"

// The name and version of this program.
struct Application {
  static constexpr const char* version = "1.0.0";
  static constexpr const char* package = "com.tarvel.kestrow";
  static constexpr const char* product = "Kestrow";
  static constexpr const char* company = "Tarvel";
};

// Asks the player to rate the game: call request() first, then launch(). Both return an error text, which is
// empty if all went well.
struct Review {
  Task<Text> request();
  Task<Text> launch();

  bool isAvailable = true;
  int shown = 0;                             // how often the player was asked
};

struct CrashReports {
  Text status = "available";                 // whether the device has what the service needs
  Remembered<Text> notes;                    // are sent with the next report

  Task<Text> start();                        // returns the status
  void note(const Text& text) { notes.add(text); }
};

// The link to the social network. When `ended` is called, isInitialized tells whether initialize() has worked.
struct Social {
  void initialize(const std::function<void()>& ended);
  bool isInitialized = false;

  // The game sets these when initialize() has worked.
  bool isActivated = false;                  // the social network is told that the game is running
  bool hasAutomaticEvents = false;           // the social network logs some events of the game by itself

  bool isAvailable = true;                   // tests set this to false, so that initialize() doesn't work
};

struct Device {
  static Device& current();
  static void reset();                       // replaces the device by a new one; for tests

  // Returns an identifier of this device. It stays the same when the program starts again.
  const Text& id();

  // The language that is set on the device. Both texts are empty if none is set.
  static Text language();                    // "English"
  static Text languageCode();                // "en-US"

  void copy(const Text& text);               // to the clipboard
  void openLink(const Text& address);        // a web page, "market://…" or "mailto:…"
  Text clipboard;
  Remembered<Text> openedLinks;
  // `copier` copies a text to the system's clipboard, and `linkOpener` opens a link in the browser. The window sets
  // both functions. Without a window, they are empty.
  std::function<void(const Text&)> copier, linkOpener;

  // Functions that ask a plug-in of the phone for the publisher's id of this phone:
  //
  //   auto getAppId = device.appIdProviders[pluginClass];    // empty if the phone has no plug-in of this class
  //   if (getAppId) getAppId(onSuccess, onError);
  //
  // The build for a phone fills the map. The keys are the full names of the plug-ins' Java classes, such as
  // "com.example.AppIdProvider". Without a phone, the map is empty.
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
