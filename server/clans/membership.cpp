// The player's ways into a clan and out of it. A request is answered after a minute, and one clan in three says no;
// without a clan he is invited once a day. Members promote him every week up to first member, and give up on him after
// two weeks of absence.
#include "server/clans/membership.h"

#include "engine/core/language.h"
#include "game/core/find.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/other_players.h"

namespace {
using enum ClanRankType;

constexpr int firstFoundedClan = 1000;
constexpr int refusingOneIn = 3;
constexpr size_t clansListed = 20, invitationsKept = 3;
constexpr int64_t answerDelay = minuteSeconds, longestAbsence = 14 * daySeconds;

struct Slip {
  RECORD(Slip);
  FIELD(crew, int) = 0;
  FIELD(number, int) = 0;
  FIELD(date, int64_t) = 0;
  FIELD(is_refused, bool) = false;
};
DESCRIBE(Slip);

struct Prospects {
  RECORD(Prospects);
  FIELD(requests, List<Ptr<Slip>>);
  FIELD(kicks, List<Ptr<Slip>>);
  FIELD(invitations, List<int>);
  FIELD(last_number, int) = 0;
  FIELD(founded, int) = 0;                 // how many clans he has
  FIELD(has_news, bool) = false;           // for the tab's red dot
  FIELD(last_seen, int64_t) = 0;           // on the real clock: orders that skip time don't count as absence
};
STATE(prospects, Prospects);

Prospects& prospectsOf(const Player& player) { return player.state<Prospects>(); }

bool canJoin(const Player& player, const Clan& clan) {
  return clan.ClanType() != ClanType::private_ && !clan.IsFull() && player.level() >= clan.min_level;
}

template <class Test>
List<Ptr<Clan>> clansWhere(const Player& player, Test test) {
  List<Ptr<Clan>> found;
  for (int id : allClans())
    if (auto clan = found.size() < clansListed ? cardOf(player, id) : nullptr; clan && test(*clan))
      found.push_back(clan);
  return found;
}

void setClan(GameServer& server, Ptr<Clan> clan) {
  server.player.main.clan = std::move(clan);
  auto& prospects = prospectsOf(server.player);
  prospects.requests.clear();
  prospects.invitations.clear();
  prospects.kicks.clear();
}

void loseClan(Player& player) {
  player.main.clan = make<Clan>();
  player.main.duel_seasons.clear();
  membersOf(player);                         // forgets them
}

void joinClan(GameServer& server, int id, ChatMessageType how) {
  auto& player = server.player;
  auto clan = clanWithMembers(player, id).clan;
  if (player.main.HasClan() || clan->IsFull()) throw Refusal("cannot_join");
  ++clan->users;
  setClan(server, clan);
  recallTalk(server);
  post(server, messageAbout(player, membersOf(player)[0]->id, messageBy(player, 0, how)));
}

int askToJoin(Player& player, int id) {
  auto& prospects = prospectsOf(player);
  bool hasAskedEnough = std::ssize(prospects.requests) >= global().clans_requests_max_cnt;
  if (hasAskedEnough || FindFirst(prospects.requests, &Slip::crew, id)) throw Refusal("cannot_ask");
  prospects.requests.push_back(make<Slip>(Slip{.crew = id, .number = ++prospects.last_number, .date = player.now}));
  return prospects.last_number;
}

void answerRequest(GameServer& server, Ptr<Slip> request, bool isAccepted) {
  prospectsOf(server.player).has_news = true;
  request->is_refused = !isAccepted;
  if (isAccepted) joinClan(server, request->crew, ChatMessageType::req_a);
}

Ptr<Slip> openRequest(const Player& player) {
  return FindFirst(prospectsOf(player).requests, &Slip::is_refused, false);
}

void invitePlayer(Player& player) {
  auto& prospects = prospectsOf(player);
  auto clans = clansWhere(
      player, [&](const Clan& clan) { return canJoin(player, clan) && !prospects.invitations.has(clan.Id()); });
  if (clans.empty() || prospects.invitations.size() >= invitationsKept) return;
  prospects.invitations.push_back(Dice(static_cast<uint64_t>(player.now)).pick(clans)->Id());
  prospects.has_news = true;
  pushToPlayer(player, "Clan_invitation");
}

Ptr<Clan> foundClan(Player& player, const Text& name) {
  auto clan = make<Clan>();
  clan->id = std::to_string(firstFoundedClan + prospectsOf(player).founded++);
  clan->id_base = "CREW-" + clan->id;
  clan->name = name;
  clan->type_ = nameOf(ClanType::public_);
  clan->users = 1;
  clan->users_max = global().clans_users_max_default;
  clan->min_level = global().clans_open_level;
  clan->priv_lvl = static_cast<int32_t>(OWNER);
  clan->emblem = clanWithMembers(player, defaultClan).clan->emblem;
  return clan;
}

List<Ptr<Clan>> cardsOf(const Player& player, const List<Ptr<Slip>>& slips) {
  List<Ptr<Clan>> cards;
  for (const auto& slip : slips) {
    auto card = cards.emplace_back(cardOf(player, slip->crew));
    card->cms_id = std::to_string(slip->number);
    card->cms_flag = slip->is_refused ? "1" : "0";
  }
  return cards;
}

bool drop(List<Ptr<Slip>>& slips, const Text& number) {
  return std::erase(slips, FindFirst(slips, &Slip::number, StringExtensions::ToInt(number))) > 0;
}

bool mayJoinAny(const Player& player) { return !player.main.HasClan() && player.level() >= global().clans_open_level; }

ENUM(ClanRole, none, member, officer, supervisor, owner, founder, applicant, accepted, refused, invited);
}  // namespace

Clan& ownClan(Player& player, ClanRankType least) {
  if (!player.main.HasClan()) throw Refusal("not_in_clan");
  if (player.main.clan->RankType() < least) throw Refusal("rank_too_low");
  return *player.main.clan;
}

// A clan that he has founded is forgotten when he is no longer in it.
void removePlayer(Player& player, int number) {
  auto& prospects = prospectsOf(player);
  if (int id = player.main.clan->Id(); id < firstFoundedClan)
    prospects.kicks.push_back(make<Slip>(Slip{.crew = id, .number = number}));
  prospects.has_news = true;
  loseClan(player);
}

Ptr<Clan> cardOf(const Player& player, int id) {
  auto card = copyOf(*clanWithMembers(player, id).clan);
  card->no_join = FindFirst(prospectsOf(player).requests, &Slip::crew, id) != nullptr;
  return card;
}

void tellProspects(Player& player, ClansPack& answer) {
  auto& prospects = prospectsOf(player);
  prospects.has_news = false;
  if (player.main.HasClan()) return;
  answer.not_in_clan = true;
  answer.clans_list = clansWhere(player, [&](const Clan& clan) { return canJoin(player, clan); });
  answer.requests = cardsOf(player, prospects.requests);
  answer.kicks = cardsOf(player, prospects.kicks);
  for (int id : prospects.invitations) answer.invitations.push_back(cardOf(player, id));
}

ENDPOINT("/clans/search", ClansSearchPost, ClansSearchPack) {
  auto wanted = upperCase(post.search);
  answer.clans_list = clansWhere(server.player, [&](const Clan& clan) {
    bool isNamed = upperCase(clan.name).contains(wanted) || wanted == clan.id_base || wanted == "#" + clan.id_base;
    return isNamed && (!post.can_join || canJoin(server.player, clan));
  });
}

ENDPOINT("/clans/create", ClansCreatePost, ClansCreatePack) {
  if (!mayJoinAny(server.player)) throw Refusal("cannot_found");
  checkClanName(post.name);
  auto clan = foundClan(server.player, post.name);
  setClanTerms(*clan, post.descr, post.min_level, post.type_);
  payRubies(server.player, static_cast<uint64_t>(global().clans_create_price), answer);
  setClan(server, clan);
  answer.id = clan->Id();
}

ENDPOINT("/clans/join", ClansJoinPost, ClansJoinPack) {
  auto clan = clanWithMembers(server.player, post.id).clan;
  if (!mayJoinAny(server.player) || !canJoin(server.player, *clan)) throw Refusal("cannot_join");
  answer.request = clan->ClanType() == ClanType::request;
  answer.done = !answer.request;
  if (answer.request) answer.cms_id = askToJoin(server.player, post.id);
  else joinClan(server, post.id, ChatMessageType::join);
}

ENDPOINT("/clans/inv_act", ClansInviteActionPost, ClansActionPack) {
  if (!std::erase(prospectsOf(server.player).invitations, post.id)) throw Refusal("not_invited");
  answer.accept = post.action == ClanActionType::accept;
  answer.reject = !answer.accept;
  if (answer.accept) joinClan(server, post.id, ChatMessageType::inv_a);
}

ENDPOINT("/clans/delete_req", ClansDeletePost, DonePack) {
  answer.done = drop(prospectsOf(server.player).requests, post.cms_id);
  if (!answer.done) throw Refusal("unknown_request");
}

ENDPOINT("/clans/delete_kick", ClansDeletePost, DonePack) {
  answer.done = drop(prospectsOf(server.player).kicks, post.cms_id);
}

ENDPOINT("/clans/leave", NoForm, ClansLeavePack) {
  const auto& clan = ownClan(server.player);
  answer.destroy = clan.RankType() == OWNER;
  answer.leave = !answer.destroy;
  if (answer.destroy && clan.users > 1) throw Refusal("hand_over_first");
  loseClan(server.player);
}

AS_TIME_PASSES {
  auto& player = server.player;
  for (auto request = openRequest(player); request && request->date + answerDelay <= now; request = openRequest(player))
    answerRequest(server, request, request->crew % refusingOneIn != 0);
  auto lastSeen = std::exchange(prospectsOf(player).last_seen, now - player.skipped);
  bool isGivenUp = lastSeen && now - player.skipped - lastSeen >= longestAbsence;
  if (isGivenUp && player.main.clan->RankType() != OWNER) letMemberAct(server, ChatMessageType::kick);
}

AT_END_OF(day) {
  if (mayJoinAny(server.player)) invitePlayer(server.player);
}

AT_END_OF(week) {
  if (!server.player.main.clan->MayManage()) letMemberAct(server, ChatMessageType::priv_u);
}

FOR_MAIN {
  if (std::exchange(prospectsOf(server.player).has_news, false)) answer.indicators.push_back("clans");
}

// clan none, member, officer, supervisor, owner; a founder is the owner and alone, without a fort.
// clan invited; clan applicant, and then accepted or refused.
ORDER("clan") {
  auto& player = server.player;
  switch (auto role = words.choice<ClanRole>()) {
    case ClanRole::none: return loseClan(player);
    case ClanRole::founder: return setClan(server, foundClan(player, "FIRST KNOT"));
    case ClanRole::invited: return loseClan(player), invitePlayer(player);
    case ClanRole::applicant: {
      loseClan(player);
      auto clans = clansWhere(player, [](const Clan& clan) {
        return clan.ClanType() == ClanType::request && !clan.IsFull() && !clan.no_join;
      });
      askToJoin(player, clans[0]->Id());
      return;
    }
    case ClanRole::accepted:
    case ClanRole::refused:
      if (!openRequest(player)) throw Refusal("bad_order", "he has asked nobody");
      return answerRequest(server, openRequest(player), role == ClanRole::accepted);
    default:
      setClan(server, player.main.HasClan() ? player.main.clan : clanWithMembers(player, defaultClan).clan);
      player.main.clan->priv_lvl = static_cast<int32_t>(role) - static_cast<int32_t>(ClanRole::member);
  }
}
