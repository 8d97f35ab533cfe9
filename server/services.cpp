// Accounts, the token for pushes, and reports.
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "game/services/account/game_center_apns_token.h"
#include "game/services/account/game_center_requests.h"
#include "game/services/debug_controller.h"
#include "server/common.h"
#include "server/common/other_players.h"

namespace {
// An account is this player's, or becomes his, unless it is a made-up player's: "sailor-42".
std::optional<OtherPlayer> ownerOf(std::string_view account) {
  if (account.empty()) throw Refusal("unknown_account");
  if (takePart(account, '-') != "sailor") return {};
  return otherPlayer(numberOf<int>(account).value_or(0));
}

void become(GameServer& server, const OtherPlayer& other) {
  carryOut(server, fmt::format("level {}", other.level));
  auto& profile = *server.player.main.profile;
  profile.id = std::to_string(other.id);
  profile.nick = other.nick;
  profile.skin = other.skin;
}
}  // namespace

ENDPOINT("/main/check_game_center", GameCenterCheckPost, GameCenterCheckPack) {
  const auto& profile = *server.player.main.profile;
  auto other = ownerOf(post.google_id);
  answer.prf_id = other ? std::to_string(other->id) : profile.id;
  answer.nick = other ? other->nick : profile.nick;
  answer.level = other ? other->level : profile.level;
}

ENDPOINT("/main/set_game_center_id", GameCenterPost, GameCenterPack) {
  if (post.google_token.empty()) throw Refusal("unknown_account");
  if (auto other = ownerOf(post.google_id); other && post.google_id != server.player.google_id) become(server, *other);
  server.player.google_id = post.google_id;
  server.player.gamecenter_id = post.gamecenter_id;
  answer.prf_id = server.player.main.profile->id;
}

ENDPOINT("/main/set_apns_token", ApnsTokenPost, DonePack) { answer.done = !post.token.empty(); }

ENDPOINT("/main/debug_log", DebugLogPost, DebugLogPack) { logWarning("the client's board has drifted: " + post.log); }
