// Life in the player's clan: its members and their ranks, its terms, name and emblem, its chat. Whom he invites comes
// after a minute; to a clan that he leads, another player comes or asks every ten minutes until they are ten.
#include "engine/core/language.h"
#include "game/core/find.h"
#include "server/arena.h"
#include "server/clans/membership.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/other_players.h"

namespace {
using enum ClanRankType;
using Kind = ChatMessageType;

constexpr size_t longestMessage = 255, longestDescription = GlobalSettingData::ClansDescrLimitLenght;
constexpr int64_t comingDelay = minuteSeconds, betweenNewcomers = 10 * minuteSeconds;
constexpr int newcomersUpTo = 10;
constexpr size_t mostOpenRequests = 3;
constexpr int mostTokens = 600, mostWins = 40, awayOneIn = 3;

struct Invitation {
  RECORD(Invitation);
  FIELD(sailor, int) = 0;
  FIELD(date, int64_t) = 0;
};
DESCRIBE(Invitation);

struct ClanLife {
  RECORD(ClanLife);
  FIELD(invited, List<Ptr<Invitation>>);
  FIELD(tokens_last_week, uint64_t) = 0;   // the player's
  FIELD(wins_last_week, int32_t) = 0;
};
STATE(crew, ClanLife);

// What another player brings in a week is a matter of his id and the week; it grows as that goes by.
Ptr<ClanUser> memberOf(const Player& player, int id) {
  auto who = otherPlayerNow(player, id);
  auto user = make<ClanUser>();
  tellLook(heroOf(otherPlayer(id)), *user);
  user->id = std::to_string(id);
  user->priv_lvl = static_cast<int32_t>(who.rank);
  auto week = numberOf(Period::week, player.now);
  double share = static_cast<double>(player.now - startOf(Period::week, week)) / weekSeconds;
  auto score = [id](int64_t number, int most) {
    return Dice(static_cast<uint64_t>(number * most + id * weekSeconds)).below(most);
  };
  user->tokens_week = static_cast<uint64_t>(score(week, mostTokens) * share);
  user->tokens_week_prev = static_cast<uint64_t>(score(week - 1, mostTokens));
  user->arenawins_week = static_cast<int32_t>(score(week, mostWins) * share);
  user->arenawins_week_prev = score(week - 1, mostWins);
  Dice habit(static_cast<uint64_t>(id));
  user->uptime = habit.below(habit.below(awayOneIn) == 0 ? 3 * daySeconds : hourSeconds);
  return user;
}

Ptr<ClanUser> ownMember(const Player& player) {
  auto user = make<ClanUser>();
  tellLook(player.main, *user);
  user->id = player.main.profile->id;
  user->priv_lvl = player.main.clan->priv_lvl;
  user->tokens_week = tally(player, Feat::crew_tokens, Period::week);
  user->arenawins_week = static_cast<int32_t>(tally(player, Feat::arena_win, Period::week));
  user->tokens_week_prev = player.state<ClanLife>().tokens_last_week;
  user->arenawins_week_prev = player.state<ClanLife>().wins_last_week;
  return user;
}

// The most generous first.
void tellClan(const Player& player, int id, ClansPack& answer) {
  answer.id = id;
  answer.clan = cardOf(player, id);
  for (int otherPlayer : clanWithMembers(player, id).members) answer.users.push_back(memberOf(player, otherPlayer));
  if (id == player.main.clan->Id()) {
    answer.users.push_back(ownMember(player));
    answer.priv_lvl = player.main.clan->priv_lvl;
    answer.duel_seasons = player.main.duel_seasons;
  }
  for (const auto& user : answer.users) user->points = static_cast<int32_t>(user->tokens_week + user->tokens_week_prev);
  std::ranges::sort(answer.users, std::greater{}, &ClanUser::points);
}

// What another player does, with the player's consent or against it.
int postByHim(GameServer& server, int otherPlayer, Kind kind) {
  return post(server, messageAbout(server.player, 0, messageBy(server.player, otherPlayer, kind)));
}

bool isFree(const Player& player, int otherPlayer) { return otherPlayerNow(player, otherPlayer).clanId == 0; }

void letInvitedCome(GameServer& server) {
  auto& player = server.player;
  auto& invited = player.state<ClanLife>().invited;
  while (!invited.empty() && invited[0]->date + comingDelay <= server.now()) {
    int otherPlayer = invited[0]->sailor;
    invited.erase(invited.begin());
    if (!player.main.HasClan() || !isFree(player, otherPlayer)) continue;
    bool comes = !player.main.clan->IsFull();
    if (comes) addMember(player, otherPlayer);
    postByHim(server, otherPlayer, comes ? Kind::inv_a : Kind::inv_r);
  }
}

void letNewcomerCome(GameServer& server) {
  const auto& clan = *server.player.main.clan;
  if (clan.RankType() != OWNER || clan.users >= std::min(newcomersUpTo, clan.users_max)) return;
  if (clan.ClanType() == ClanType::public_) letMemberAct(server, Kind::join);
  if (clan.ClanType() == ClanType::request && openRequests(server.player).size() < mostOpenRequests)
    letMemberAct(server, Kind::req);
}

void checkText(const Text& text, size_t shortest, size_t longest) {
  if (!isReadable(text) || letterCount(text) < shortest || letterCount(text) > longest) throw Refusal("bad_text");
}

void checkRaise(const Player& player, const ClanMember& member) {
  if (player.main.clan->RankType() != OWNER && member.rank != USER) throw Refusal("rank_too_low");
  if (member.rank == OFFICER &&
      std::ranges::count(membersOf(player), SUPERVISOR, &ClanMember::rank) >= global().clans_superusers_limit)
    throw Refusal("clan_superusers_limit");
}
}  // namespace

void checkClanName(const Text& name) {
  checkText(name, Clan::shortestName, Clan::longestName);
  if (name.contains('#')) throw Refusal("bad_text");
}

void setClanTerms(Clan& clan, const Text& descr, int32_t minLevel, const Text& type) {
  checkText(descr, 0, longestDescription);
  if (minLevel < global().clans_open_level || enumOf(type, ClanType::none) == ClanType::none)
    throw Refusal("bad_terms");
  clan.descr = descr;
  clan.min_level = minLevel;
  clan.type_ = type;
}

MainPack sheetOf(const Player& player, int id) {
  auto trained = otherPlayer(id);
  int ownLevel = trained.level;
  trained.level = trainedLevel(player, ownLevel);
  auto hero = heroOf(trained);
  hero.profile->level = ownLevel;          // as on every list

  auto now = otherPlayerNow(player, id);
  hero.clan = now.clanId ? cardOf(player, now.clanId) : make<Clan>();
  hero.clan->priv_lvl = static_cast<int32_t>(std::max(now.rank, USER));
  hero.clan_invited = FindFirst(player.state<ClanLife>().invited, &Invitation::sailor, id) != nullptr;
  return hero;
}

ENDPOINT("/clans", NoForm, ClansPack) {
  auto& player = server.player;
  tellProspects(player, answer);
  answer.duel = player.main.duel;
  if (!player.main.HasClan()) return;
  tellClan(player, player.main.clan->Id(), answer);
  answer.messages = chatPage(player, 1, true);
}

ENDPOINT("/clans/get_clan", ClansGetClanPost, ClansPack) {
  tellClan(server.player, StringExtensions::ToInt(post.id), answer);
}

ENDPOINT("/clans/edit", ClansEditPost, DonePack) {
  setClanTerms(ownClan(server.player, SUPERVISOR), post.descr, post.min_level, post.type_);
  answer.done = true;
}

ENDPOINT("/clans/change_name", ClansChangeNamePost, DonePack) {
  auto& clan = ownClan(server.player, SUPERVISOR);
  checkClanName(post.name);
  if (clan.name_chg_stamp > 0) throw Refusal("too_soon");
  clan.name = post.name;
  clan.name_chg_stamp = static_cast<int32_t>(global().clans_name_change_days_interval * daySeconds);
  answer.done = true;
}

ENDPOINT("/clans/emblem_save", ClansSaveEmblemPost, DonePack) {
  auto& clan = ownClan(server.player, SUPERVISOR);
  Emblem emblem;
  emblem.SetData(post.emblem);
  if (!clan.HasEmblem() || emblem.GetString() != post.emblem) throw Refusal("bad_emblem");
  clan.emblem = post.emblem;
  answer.done = true;
}

ENDPOINT("/clans/invite", ClansInvitePost, DonePack) {
  const auto& clan = ownClan(server.player, OFFICER);
  auto guest = otherPlayerNow(server.player, StringExtensions::ToInt(post.prf_id));
  if (guest.clanId || guest.level < global().clans_open_level) throw Refusal("cannot_invite");
  answer.done = !clan.IsFull();
  if (answer.done)
    server.player.state<ClanLife>().invited.push_back(
        make<Invitation>(Invitation{.sailor = guest.id, .date = server.now()}));
}

// Whoever reads a request may answer it. It stays in the chat, marked, so that pages keep their length. A full clan has
// no answer yet.
ENDPOINT("/clans/req_act", ClansReqActionPost, ClansActionPack) {
  auto& player = server.player;
  const auto& clan = ownClan(player);
  auto request = postedMessage(player, post.cms_id);
  if (!request || request->MessageType() != Kind::req || request->flag) throw Refusal("unknown_request");
  int otherPlayer = StringExtensions::ToInt(request->prf_id);
  answer.reject = post.action == ClanActionType::reject;
  if (!answer.reject && clan.IsFull()) return;
  request->flag = 1;
  answer.in_clan = !answer.reject && !isFree(player, otherPlayer);
  answer.accept = !answer.reject && !answer.in_clan;
  if (answer.accept) addMember(player, otherPlayer);
  if (!answer.in_clan) postByHim(server, otherPlayer, answer.accept ? Kind::req_a : Kind::req_r);
}

ENDPOINT("/clans/user_priv", ClansChangeRankPost, ClansChangeRankPack) {
  auto& player = server.player;
  auto& clan = ownClan(player, SUPERVISOR);
  auto member = findMember(player, StringExtensions::ToInt(post.prf_id));
  bool isUp = post.direction == "up";
  if (!member || member->rank >= clan.RankType() || (!isUp && post.direction != "down"))
    throw Refusal("cannot_change_rank");
  if (isUp) checkRaise(player, *member);
  answer.kick = !isUp && member->rank == USER;
  answer.priv_lvl = answer.kick ? 0 : static_cast<int32_t>(member->rank) + (isUp ? 1 : -1);
  auto kind = answer.kick ? Kind::kick : isUp ? Kind::priv_u : Kind::priv_d;
  answer.cms_id =
      ::post(server, messageAbout(player, member->id, messageBy(player, 0, kind, {.priv_lvl = answer.priv_lvl})));
  member->rank = static_cast<ClanRankType>(answer.priv_lvl);
  if (member->rank == OWNER) clan.priv_lvl = static_cast<int32_t>(SUPERVISOR);
  if (answer.kick) removeMember(player, member->id);
}

ENDPOINT("/clans/msg_offset", ClansOffsetMessagePost, ClansMessagesPack) {
  answer.messages = chatPage(server.player, post.offset, post.new_);
}

ENDPOINT("/clans/msg_by_id", ClansMessageByIdPost, ClansMessagesPack) {
  if (auto message = postedMessage(server.player, post.ids))
    answer.messages = {chatPage(server.player, message->cms_id + 1, false)[0]};
}

ENDPOINT("/clans/send_msg", ClansSendMessagePost, ClansSendMessagePack) {
  ownClan(server.player);
  checkText(post.text, 1, longestMessage);
  auto message = messageBy(server.player, 0, Kind::msg);
  message->text = post.text;
  answer.cms_id = ::post(server, message);
}

AS_TIME_PASSES {
  letInvitedCome(server);
  auto newcomers = std::min<int64_t>(now / betweenNewcomers - before / betweenNewcomers, newcomersUpTo);
  while (newcomers-- > 0) letNewcomerCome(server);
}

AT_END_OF(week) {
  auto own = ownMember(server.player);
  server.player.state<ClanLife>().tokens_last_week = own->tokens_week;
  server.player.state<ClanLife>().wins_last_week = own->arenawins_week;
}
