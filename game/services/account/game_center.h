// The player's account on the platform, and the cloud's knowledge of it.
#pragma once
#include <functional>

#include "engine/device/sign_in.h"

class GameCenter {
 public:
  static constexpr bool IsAndroid = true;
  static constexpr bool IsIOS = false;

  static inline bool IsGameCenterConnected = false;
  static inline bool IsFirstRun = false;
  // Who gets the data of messages that are pushed to the device: the clan while menus are open.
  static inline std::function<void(const Map<Text, Text>&)> MessageReceived;

  static void Initialization();
  // Signs in without a question, for players who have done so before. Gives whether they are signed in.
  static Task<bool> SignInSilently();
  // Asks the player for his account.
  static Task<bool> SingIn();
  // The cloud forgets the player; gives whether he is still signed in.
  static bool Out();

  // Whether pushed messages really arrive here; without them the clan's chat has to ask.
  static bool HasNotifications();

  static bool IsSigned();
  static bool IsGoogleConnected() { return !GoogleUserId().empty(); }
  static Text GoogleUserId() { return _account ? _account->id : ""; }
  static Text GoogleTokenId() { return _account ? _account->token : ""; }
  static Text SocialUserId() { return ""; }      // of the other platform's game service
  // True once, on the first run with a user of that service.
  static bool GetFirstRun() { return !SocialUserId().empty() && std::exchange(IsFirstRun, false); }
  // By which pushed messages find this device; empty when there is none.
  static Task<Text> GetToken();

 private:
  static bool IsFireBaseSigned();

  static inline std::optional<PlatformAccount> _account;
  static inline Text FirebaseToken;
};
