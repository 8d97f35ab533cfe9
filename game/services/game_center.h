// The player's account on the platform.
#pragma once
#include "engine/device/sign_in.h"

class GameCenter {
 public:
  static void Initialization() {}
  // Signs in without a question, for players who have done so before. Gives whether they are signed in.
  static Task<bool> SignInSilently();

  static bool IsSigned();
  static Text GoogleUserId() { return _account ? _account->id : ""; }
  static Text GoogleTokenId() { return _account ? _account->token : ""; }

 private:
  static inline std::optional<PlatformAccount> _account;
};
