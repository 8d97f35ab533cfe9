#include <random>

#include "game/net/session_send_server_data.h"
#include "server/game_server.h"

DESCRIBE(NoForm);

namespace {
Text newSession() {
  std::random_device random;
  Text session;
  for (int i = 0; i < 4; ++i) session += fmt::format("{:08x}", random());
  return session;
}
}  // namespace

ENDPOINT("/auth/android", SessionPost, SessionData) {
  if (post.auth_id.empty()) throw Refusal("authorization_failed", "no auth_id");
  if (!post.google_id.empty()) server.player.google_id = post.google_id;
  if (!post.gamecenter_id.empty()) server.player.gamecenter_id = post.gamecenter_id;
  auto& profile = *server.player.main.profile;
  if (profile.lang.empty()) profile.lang = post.lang;                // he comes in the language of his phone
  server.session = newSession();
  answer.sid = server.session;
  answer.prf_id = profile.id;
  answer.lang = profile.lang;
}
