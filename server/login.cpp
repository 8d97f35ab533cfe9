// The login. The server keeps only one player, so everybody who logs in plays as this player.
#include <random>

#include "game/net/session_send_server_data.h"
#include "server/game_server.h"

DESCRIBE(NoForm);

namespace {
// Returns 32 random hexadecimal digits.
Text newSession() {
  constexpr int numbers = 4;
  std::random_device random;
  Text session;
  for (int i = 0; i < numbers; ++i) session += fmt::format("{:08x}", random());
  return session;
}
}  // namespace

ENDPOINT("/auth/android", GameServer& server, const SessionPost& post, SessionData& answer) {
  // The client must say who it is. But because there is only one player, every id is right.
  if (post.auth_id.empty()) throw Refusal("authorization_failed", "no auth_id");

  if (!post.google_id.empty()) server.player.google_id = post.google_id;
  if (!post.gamecenter_id.empty()) server.player.gamecenter_id = post.gamecenter_id;
  auto& profile = *server.player.main.profile;
  if (profile.lang.empty()) profile.lang = post.lang;      // at the first login, the language of the phone

  server.session = newSession();
  answer.sid = server.session;
  answer.prf_id = profile.id;
  answer.lang = profile.lang;
}
