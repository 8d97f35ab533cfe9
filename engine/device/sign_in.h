// The player's account on the platform, and the cloud's knowledge of it.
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
  // Who signs in when asked; none: nobody.
  std::optional<PlatformAccount> account = PlatformAccount{"this-machine", "token of this machine"};

  Task<std::optional<PlatformAccount>> signIn();
  Task<std::optional<PlatformAccount>> signInSilently() { return signIn(); }
};

// Signed in with the account's token; remembered between runs.
struct CloudUser {
  Text current() const;                      // empty when nobody is signed in
  Task<bool> signIn(Text token);
  void signOut();
};
