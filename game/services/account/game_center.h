// The player's account on the platform. With it, the player can continue on another device. This class also
// provides the token by which the server sends push messages to this device.
//
//   GameCenter::Initialization();                                 // once, at the start
//   bool isSignedIn = co_await GameCenter::SignInSilently();      // for players who have signed in before
//   if (!isSignedIn) co_await GameCenter::SingIn();               // asks the player
//
//   GameCenter::Out();                                            // signs the player out
#pragma once
#include <functional>

#include "engine/device/sign_in.h"

class GameCenter {
 public:
  static constexpr bool IsAndroid = true;
  static constexpr bool IsIOS = false;

  // This callback gets the data of each push message. The clan's chat sets the callback while a menu is open.
  static inline std::function<void(const Map<Text, Text>& data)> MessageReceived;

  static void Initialization();
  // Sign the player in, and return false if that has failed. SignInSilently() shows no dialog, but works only if
  // the player has signed in before. SingIn() lets him choose his account.
  static Task<bool> SignInSilently();
  static Task<bool> SingIn();
  // Signs the player out. Returns whether he is still signed in, so false means that it has worked.
  static bool Out();

  // Returns false if this device can't receive push messages. In this case, the clan's chat regularly asks the
  // server for new messages.
  static bool HasNotifications();

  // Returns whether the player is signed in: the game knows his Google account, and the cloud service has accepted
  // it.
  static bool IsSigned();
  // Returns whether the game knows the player's Google account. This stays true after Out().
  static bool IsGoogleConnected() { return !GoogleUserId().empty(); }
  static Text GoogleUserId() { return _account ? _account->id : ""; }
  static Text GoogleTokenId() { return _account ? _account->token : ""; }
  // Returns the token by which the server sends push messages to this device, or an empty text if there is none.
  static Task<Text> GetToken();

  // The player's account in the game service of iOS. This is the version for Android, so the id is always empty,
  // and the flags are always false.
  static Text SocialUserId() { return ""; }
  static inline bool IsGameCenterConnected = false;
  static inline bool IsFirstRun = false;
  // Returns whether this is the first run of the game. Returns true only once, and never without a SocialUserId().
  static bool GetFirstRun() {
    if (SocialUserId().empty()) return false;
    return std::exchange(IsFirstRun, false);
  }

 private:
  static bool IsFireBaseSigned();

  static inline std::optional<PlatformAccount> _account;
  static inline Text FirebaseToken;
};
