// Requests that change the player's name, language and skin, and two for testers.
#include "engine/core/language.h"
#include "game/settings/setting_requests.h"
#include "server/common.h"

namespace {
constexpr size_t shortestNick = 2, longestNick = 16;

bool isNick(const Text& nick) {
  auto letters = letterCount(nick);
  bool hasGoodLength = letters >= shortestNick && letters <= longestNick;
  bool hasStraySpace = nick.starts_with(' ') || nick.contains("  ");
  return isReadable(nick) && hasGoodLength && !hasStraySpace;
}
}  // namespace

ENDPOINT("/main/set_language", GameServer& server, const LanguagePost& post, DonePack& answer) {
  answer.done = !global().GetLanguageLocale(post.lang).empty();
  if (answer.done) server.player.main.profile->lang = post.lang;
}

// Changes the player's name. The first change is free.
ENDPOINT("/main/change_nick", GameServer& server, const ChangeNickPost& post, ChangeNickPack& answer) {
  auto& profile = *server.player.main.profile;
  if (!isNick(post.nick)) throw Refusal("bad_nick", post.nick);

  bool isFree = profile.nick_chg_cnt == 0;
  if (!isFree) payRubies(server.player, global().change_nick_price, answer);

  profile.nick = post.nick;
  ++profile.nick_chg_cnt;
  answer.nick_chg_cnt = profile.nick_chg_cnt;
  answer.done = true;
}

ENDPOINT("/main/select_skin", GameServer& server, const SelectSkinPost& post, DonePack& answer) {
  auto& main = server.player.main;
  if (!main.HasSkin(post.skin)) throw Refusal("unknown_skin", post.skin);
  main.profile->skin = post.skin;
  answer.done = true;
}

// For testers: sets the player's level.
ENDPOINT("/main/set_camp_level", GameServer& server, const CampLevelPost& post, DonePack& answer) {
  if (post.level < 1) throw Refusal("bad_level");
  server.player.main.profile->level = post.level;
  answer.done = true;
}

// For testers: replaces the player by a new one.
ENDPOINT("/main/reset_profile", GameServer& server, const NoForm&, ReceiveData& answer) { carryOut(server, "fresh"); }
