// The player's account on the platform, with which the progress can be restored on another device. It also reports the
// device to the service that pushes messages.
//
//   GameCenter::Initialization();                                 // once, at the start
//   bool isSignedIn = co_await GameCenter::SignInSilently();      // for players who have signed in before
//   if (!isSignedIn) co_await GameCenter::SingIn();               // asks the player
#pragma once
#include <functional>

#include "engine/device/sign_in.h"

class GameCenter {
 public:
  static constexpr bool IsAndroid = true;
  static constexpr bool IsIOS = false;

  static inline bool IsGameCenterConnected = false;
  static inline bool IsFirstRun = false;
  // Gets the data of messages that are pushed to the device. The clan sets it while menus are open.
  static inline std::function<void(const Map<Text, Text>&)> MessageReceived;

  static void Initialization();
  // Sign in, without or with a question to the player. Both return whether the player is signed in.
  static Task<bool> SignInSilently();
  static Task<bool> SingIn();
  // Signs out of the cloud. Returns whether the player is still signed in.
  static bool Out();

  // Returns whether pushed messages arrive on this device. If not, the clan's chat asks the server regularly.
  static bool HasNotifications();

  static bool IsSigned();
  static bool IsGoogleConnected() { return !GoogleUserId().empty(); }
  static Text GoogleUserId() { return _account ? _account->id : ""; }
  static Text GoogleTokenId() { return _account ? _account->token : ""; }
  static Text SocialUserId() { return ""; }  // the id in the game service of the other platform
  // Returns true only once: on the first run, if the player uses that service.
  static bool GetFirstRun() { return !SocialUserId().empty() && std::exchange(IsFirstRun, false); }
  // Returns the address of this device for pushed messages, or an empty text if it has none.
  static Task<Text> GetToken();

 private:
  static bool IsFireBaseSigned();

  static inline std::optional<PlatformAccount> _account;
  static inline Text FirebaseToken;
};
