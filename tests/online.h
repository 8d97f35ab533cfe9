// Starts a server and connects the client to it. The player has already given consent and finished the guide. The
// destructor disconnects the client again.
//
//   GameServer server;
//   Online online{server};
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
    // Requests that still run must not report that the server has stopped.
    http::forgetAll();
    http::decideOnline({});
    Const::Reset();
  }
  Online(const Online&) = delete;
};
