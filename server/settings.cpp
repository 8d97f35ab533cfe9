// Requests that change the player's name, language and skin, and two that only testers use.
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
}                                          // namespace

ENDPOINT("/main/set_language", LanguagePost, DonePack) {
  answer.done = !global().GetLanguageLocale(post.lang).empty();
  if (answer.done) server.player.main.profile->lang = post.lang;
}

// The first change of the name is free.
ENDPOINT("/main/change_nick", ChangeNickPost, ChangeNickPack) {
  auto& profile = *server.player.main.profile;
  if (!isNick(post.nick)) throw Refusal("bad_nick", post.nick);

  bool isFree = profile.nick_chg_cnt == 0;
  if (!isFree) payRubies(server.player, global().change_nick_price, answer);

  profile.nick = post.nick;
  ++profile.nick_chg_cnt;
  answer.nick_chg_cnt = profile.nick_chg_cnt;
  answer.done = true;
}

ENDPOINT("/main/select_skin", SelectSkinPost, DonePack) {
  auto& main = server.player.main;
  if (!main.HasSkin(post.skin)) throw Refusal("unknown_skin", post.skin);
  main.profile->skin = post.skin;
  answer.done = true;
}

ENDPOINT("/main/set_camp_level", CampLevelPost, DonePack) {
  if (post.level < 1) throw Refusal("bad_level");
  server.player.main.profile->level = post.level;
  answer.done = true;
}

ENDPOINT("/main/reset_profile", NoForm, ReceiveData) { carryOut(server, "fresh"); }
