// Requests about the player's game accounts, push notifications, and reports of errors.
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "game/services/account/game_center_apns_token.h"
#include "game/services/account/game_center_requests.h"
#include "game/services/debug_controller.h"
#include "server/common.h"
#include "server/common/other_players.h"

namespace {
// Returns the simulated player who owns this game account, or nothing if it belongs to the player himself. Only
// accounts such as "sailor-42" have another owner, in this case the player with the id 42. They are for tests.
std::optional<OtherPlayer> ownerOf(std::string_view account) {
  if (account.empty()) throw Refusal("unknown_account");
  if (takePart(account, '-') != "sailor") return {};
  return otherPlayer(numberOf<int>(account).value_or(0));
}

// Replaces the saved player by this simulated one. The client then goes on with this player.
void switchTo(GameServer& server, const OtherPlayer& other) {
  carryOut(server, fmt::format("level {}", other.level));
  auto& profile = *server.player.main.profile;
  profile.id = std::to_string(other.id);
  profile.nick = other.nick;
  profile.skin = other.skin;
}
}  // namespace

// Tells the client to which player an account at Google or the Game Center belongs. If that is another player, the
// client asks whether to play on as him. A new account belongs to the present player.
ENDPOINT("/main/check_game_center", GameServer& server, const GameCenterCheckPost& post, GameCenterCheckPack& answer) {
  const auto& profile = *server.player.main.profile;
  auto owner = ownerOf(post.google_id);
  answer.prf_id = owner ? std::to_string(owner->id) : profile.id;
  answer.nick = owner ? owner->nick : profile.nick;
  answer.level = owner ? owner->level : profile.level;
}

// Connects the player with an account at Google or the Game Center. If the account already belongs to another
// player, the client plays on as that other player.
ENDPOINT("/main/set_game_center_id", GameServer& server, const GameCenterPost& post, GameCenterPack& answer) {
  if (post.google_token.empty()) throw Refusal("unknown_account");  // the token proves that the account is his

  auto owner = ownerOf(post.google_id);    // throws a Refusal if the id is empty
  bool isConnectedAlready = post.google_id == server.player.google_id;
  if (owner && !isConnectedAlready) switchTo(server, *owner);  // from here on, server.player is that other player

  server.player.google_id = post.google_id;
  server.player.gamecenter_id = post.gamecenter_id;
  answer.prf_id = server.player.main.profile->id;
}

ENDPOINT("/main/set_apns_token", GameServer& server, const ApnsTokenPost& post, DonePack& answer) {
  answer.done = !post.token.empty();
}

// Logs that the client's board has become different from the server's.
ENDPOINT("/main/debug_log", GameServer& server, const DebugLogPost& post, DebugLogPack& answer) {
  logWarning("the client's board has drifted: " + post.log);
}
