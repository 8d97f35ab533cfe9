// The player's account on the platform. With it, the player can continue on another device. This class also
// provides the device's address for pushed messages.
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

  // Called with the data of each message that is pushed to this device. The clan's chat sets it while menus are
  // open.
  static inline std::function<void(const Map<Text, Text>& data)> MessageReceived;

  static void Initialization();
  // Both sign the player in, and return false if that has failed. SingIn() asks him for his account.
  // SignInSilently() shows no dialog, and works only if he has signed in before.
  static Task<bool> SignInSilently();
  static Task<bool> SingIn();
  // Signs the player out. Returns whether he is still signed in, so false means that it has worked.
  static bool Out();

  // Returns false if this device can't receive pushed messages. The clan's chat then asks the server for new
  // messages regularly.
  static bool HasNotifications();

  static bool IsSigned();
  static bool IsGoogleConnected() { return !GoogleUserId().empty(); }
  static Text GoogleUserId() { return _account ? _account->id : ""; }
  static Text GoogleTokenId() { return _account ? _account->token : ""; }
  // Returns the address of this device for pushed messages, or an empty text if it has none.
  static Task<Text> GetToken();

  // The account in the game service of the other platform (iOS). On Android, the id is always empty, and the
  // flags are always false.
  static Text SocialUserId() { return ""; }
  static inline bool IsGameCenterConnected = false;
  static inline bool IsFirstRun = false;
  // Returns true if this is the first run and the player has a SocialUserId. A second call returns false.
  static bool GetFirstRun() {
    if (SocialUserId().empty()) return false;
    return std::exchange(IsFirstRun, false);
  }

 private:
  static bool IsFireBaseSigned();

  static inline std::optional<PlatformAccount> _account;
  static inline Text FirebaseToken;
};
