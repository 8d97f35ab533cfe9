// Requests about the player's game accounts, push notifications, and reports of errors.
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "game/services/account/game_center_apns_token.h"
#include "game/services/account/game_center_requests.h"
#include "game/services/debug_controller.h"
#include "server/common.h"
#include "server/common/other_players.h"

namespace {
// For tests, the account "sailor-42" belongs to the simulated player with the id 42. Returns the owner of such an
// account. All other accounts belong to the player himself, so the function returns nothing for them.
std::optional<OtherPlayer> ownerOf(std::string_view account) {
  if (account.empty()) throw Refusal("unknown_account");
  if (takePart(account, '-') != "sailor") return {};
  return otherPlayer(numberOf<int>(account).value_or(0));
}

// Replaces the saved player by another one.
void switchTo(GameServer& server, const OtherPlayer& other) {
  carryOut(server, fmt::format("level {}", other.level));
  auto& profile = *server.player.main.profile;
  profile.id = std::to_string(other.id);
  profile.nick = other.nick;
  profile.skin = other.skin;
}
}  // namespace

// Tells the client which player an account at Google or the Game Center belongs to. If it is another player, the
// client asks whether to play on as him. A new account belongs to the present player.
ENDPOINT("/main/check_game_center", GameCenterCheckPost, GameCenterCheckPack) {
  const auto& profile = *server.player.main.profile;
  auto owner = ownerOf(post.google_id);
  answer.prf_id = owner ? std::to_string(owner->id) : profile.id;
  answer.nick = owner ? owner->nick : profile.nick;
  answer.level = owner ? owner->level : profile.level;
}

// Connects the player with an account at Google or the Game Center. If the account already belongs to another
// player, the client plays on as that other player.
ENDPOINT("/main/set_game_center_id", GameCenterPost, GameCenterPack) {
  if (post.google_token.empty()) throw Refusal("unknown_account");  // the token proves that the account is his

  // After the player has switched to the owner of an account, the account is his own.
  auto owner = ownerOf(post.google_id);    // throws a Refusal if the id is empty
  bool isOwnAccount = post.google_id == server.player.google_id;
  if (owner && !isOwnAccount) switchTo(server, *owner);    // from here on, server.player is the other player

  server.player.google_id = post.google_id;
  server.player.gamecenter_id = post.gamecenter_id;
  answer.prf_id = server.player.main.profile->id;
}

ENDPOINT("/main/set_apns_token", ApnsTokenPost, DonePack) { answer.done = !post.token.empty(); }

// The client reports that its board differs from the server's.
ENDPOINT("/main/debug_log", DebugLogPost, DebugLogPack) { logWarning("the client's board has drifted: " + post.log); }
