// The player's name, language, look and account, and what testers may change.
#include "engine/core/language.h"
#include "game/settings/setting_requests.h"
#include "server/harbour.h"
#include "server/harbour/sailors.h"

namespace {
constexpr size_t shortestNick = 2, longestNick = 16;

bool isNick(const Text& nick) {
  auto letters = letterCount(nick);
  return isReadable(nick) && letters >= shortestNick && letters <= longestNick && !nick.starts_with(' ') && nick.find("  ") == Text::npos;
}

// The account "sailor-42" is that sailor's, until the player has taken it over.
std::optional<Sailor> otherOwnerOf(const Player& player, std::string_view account) {
  constexpr std::string_view prefix = "sailor-";
  if (!account.starts_with(prefix)) return {};
  auto id = account.substr(prefix.size());
  if (id == player.main.profile->id) return {};
  return sailor(StringExtensions::ToInt(id));
}
}  // namespace

ENDPOINT("/main/set_language", LanguagePost, DonePack) {
  answer.done = !global().GetLanguageLocale(post.lang).empty();
  if (answer.done) server.player.main.profile->lang = post.lang;
}

// The first change is free.
ENDPOINT("/main/change_nick", ChangeNickPost, ChangeNickPack) {
  auto& profile = *server.player.main.profile;
  if (!isNick(post.nick)) throw Refusal("bad_nick", post.nick);
  if (profile.nick_chg_cnt > 0) payRubies(server.player, global().change_nick_price, answer);
  profile.nick = post.nick;
  answer.nick_chg_cnt = ++profile.nick_chg_cnt;
  answer.done = true;
}

ENDPOINT("/main/select_skin", SelectSkinPost, DonePack) {
  auto& main = server.player.main;
  if (!main.HasSkin(post.skin)) throw Refusal("unknown_skin", post.skin);
  main.profile->skin = post.skin;
  answer.done = true;
}

<<<<<<< HEAD
=======
ENDPOINT("/main/check_game_center", GameCenterCheckPost, GameCenterCheckPack) {
  auto other = otherOwnerOf(server.player, post.google_id);
  if (!other && (post.google_id.empty() || post.google_id != server.player.google_id)) throw Refusal("unknown_account");
  auto profile = other ? *heroOf(*other).profile : *server.player.main.profile;
  answer.prf_id = profile.id;
  answer.nick = profile.nick;
  answer.level = profile.level;
}

ENDPOINT("/main/set_game_center_id", GameCenterPost, GameCenterPack) {
  if (post.google_id.empty() || post.google_token.empty()) throw Refusal("unknown_account");
  if (auto other = otherOwnerOf(server.player, post.google_id)) {
    carryOut(server, fmt::format("level {}", other->level));
    auto& profile = *server.player.main.profile;
    profile.id = std::to_string(other->id);
    profile.nick = other->nick;
    give(server, "skin:" + (profile.skin = other->skin));
  }
  server.player.google_id = post.google_id;
  server.player.gamecenter_id = post.gamecenter_id;
  answer.prf_id = server.player.main.profile->id;
}

>>>>>>> publisher
ENDPOINT("/main/set_camp_level", CampLevelPost, DonePack) {
  if (post.level < 1) throw Refusal("bad_level");
  server.player.main.profile->level = post.level;
  answer.done = true;
}

ENDPOINT("/main/reset_profile", NoForm, ReceiveData) { carryOut(server, "fresh"); }

// Offers are made anew with every answer.
ENDPOINT("/main/o_trigger", NoForm, ReceiveData) {}

// This server has nothing to push.
