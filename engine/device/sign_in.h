// Signing in to the player's account on the phone's platform, and with that account to the game's cloud service:
//
//   Device& device = Device::current();
//   device.signIn.settings = {.clientId = "…", .asksForToken = true};      // once, before the first sign-in
//   auto account = co_await device.signIn.signIn();
//   if (account) co_await device.cloud.signIn(account->token);
#pragma once
#include "engine/task/task.h"

struct PlatformAccount {
  Text id, token;
};

struct SignIn {
  struct Settings {
    Text clientId;
    bool asksForMail = false, asksForToken = false;
  };
  std::optional<Settings> settings;
  // The account that signIn() returns. Tests empty it to let the sign-in fail.
  std::optional<PlatformAccount> account = PlatformAccount{"this-machine", "token of this machine"};

  // On a phone, signIn() can open a dialog, and signInSilently() never does. Without a phone, there is no dialog,
  // so both do the same.
  Task<std::optional<PlatformAccount>> signIn();
  Task<std::optional<PlatformAccount>> signInSilently() { return signIn(); }
};

// The player's user in the cloud service. The sign-in is remembered when the program ends.
struct CloudUser {
  Text current() const;                      // empty if nobody is signed in
  Task<bool> signIn(Text token);             // returns whether it has worked
  void signOut();
};
