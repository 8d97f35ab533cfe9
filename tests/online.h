// Starts a server and lets the client talk to it, for as long as this lives. The player has consented, and knows the
// guide.
#pragma once
#include "game/core/const.h"
#include "game/publisher/consent/user_consent_context.h"
#include "server/game_server.h"
#include "server/progress/guide.h"

class Online {
 public:
  explicit Online(GameServer& server) {
    UserConsentContext().GdprConsent(true);
    finishGuide(server.player);
    server.start();
    Const::SERVER_URL(server.url());
    http::decideOnline(true);
  }
  ~Online() {
    http::forgetAll();             // nobody is told that the server has gone
    http::decideOnline({});
    Const::Reset();
  }
  Online(const Online&) = delete;
};
