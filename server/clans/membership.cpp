// How the simulated clans treat the player:
// - A clan answers his request after a minute. One clan in three refuses.
// - While he has no clan, one clan invites him every day.
// - The members of his clan raise his rank every week, up to the second highest.
// - If he doesn't play for two weeks, they remove him.
#include "server/clans/membership.h"

#include "engine/core/language.h"
#include "game/core/find.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/other_players.h"

namespace {
using enum ClanRankType;

constexpr int firstFoundedClan = 1000;     // the id of the first clan that the player has founded
constexpr int refusingOneIn = 3;           // one in three clans refuses the player's request
constexpr size_t mostClansListed = 20, invitationsKept = 3;
constexpr int64_t answerDelay = minuteSeconds, longestAbsence = 14 * daySeconds;

// A request of the player to join a clan, or a notice that a clan has removed him.
struct ClanNote {
  RECORD(ClanNote);
  FIELD(crew, int) = 0;                    // the id of the clan
  FIELD(number, int) = 0;                  // the client deletes the note by this number
  FIELD(date, int64_t) = 0;
  FIELD(is_refused, bool) = false;         // the clan has refused the request
};
DESCRIBE(ClanNote);

struct MembershipState {
  RECORD(MembershipState);
  FIELD(requests, List<Ptr<ClanNote>>);
  FIELD(kicks, List<Ptr<ClanNote>>);       // notices from clans that have removed him
  FIELD(invitations, List<int>);           // the ids of the clans that have invited him
  FIELD(last_number, int) = 0;             // the number of his last request
  FIELD(founded, int) = 0;                 // how many clans the player has founded
  FIELD(has_news, bool) = false;           // shows a red dot on the clan's tab
  FIELD(last_seen, int64_t) = 0;           // by the real clock, so that time skipped by test orders doesn't count
};
STATE(prospects, MembershipState);

MembershipState& stateOf(const Player& player) { return player.state<MembershipState>(); }

bool canJoin(const Player& player, const Clan& clan) {
  return clan.ClanType() != ClanType::private_ && !clan.IsFull() && player.level() >= clan.min_level;
}

// Returns the first clans for which test(clan) is true, at most `mostClansListed`.
template <class Test>
List<Ptr<Clan>> clansWhere(const Player& player, Test test) {
  List<Ptr<Clan>> found;
  for (int id : allClans()) {
    if (found.size() == mostClansListed) break;
    auto clan = cardOf(player, id);
    if (test(*clan)) found.push_back(clan);
  }
  return found;
}

// Puts the player into a clan. His requests to other clans and their invitations are deleted.
void setClan(GameServer& server, Ptr<Clan> clan) {
  server.player.main.clan = std::move(clan);
  auto& state = stateOf(server.player);
  state.requests.clear();
  state.invitations.clear();
  state.kicks.clear();
}

// Takes the player out of his clan.
void loseClan(Player& player) {
  player.main.clan = make<Clan>();
  player.main.duel_seasons.clear();
  updateMembers(player);
}

// Lets the player join a clan, and posts a message about this in the clan's chat. `how` is the type of the
// message, for example `invitationAccepted`.
void joinClan(GameServer& server, int id, ChatMessageType how) {
  auto& player = server.player;
  auto clan = clanWithMembers(player, id).clan;
  if (player.main.HasClan() || clan->IsFull()) throw Refusal("cannot_join");

  ++clan->users;
  setClan(server, clan);
  addEarlierMessages(server);

  // The message also names a member who has admitted the player.
  int firstMember = membersOf(player)[0]->id;
  auto message = messageBy(player, thePlayer, how);
  postToChat(server, messageAbout(player, firstMember, message));
}

// Sends the player's request to join a clan. Returns the number of the request.
int askToJoin(Player& player, int id) {
  auto& state = stateOf(player);
  bool hasAskedEnough = std::ssize(state.requests) >= global().clans_requests_max_cnt;
  bool hasAskedThisClan = FindFirst(state.requests, &ClanNote::crew, id) != nullptr;
  if (hasAskedEnough || hasAskedThisClan) throw Refusal("cannot_ask");

  ++state.last_number;
  state.requests.push_back(make<ClanNote>(ClanNote{.crew = id, .number = state.last_number, .date = player.now}));
  return state.last_number;
}

// Lets a clan answer the player's request to join it.
void answerRequest(GameServer& server, Ptr<ClanNote> request, bool isAccepted) {
  stateOf(server.player).has_news = true;
  request->is_refused = !isAccepted;
  if (isAccepted) joinClan(server, request->crew, requestAccepted);
}

// Returns the player's oldest request that no clan has answered yet, or null.
Ptr<ClanNote> openRequest(const Player& player) {
  return FindFirst(stateOf(player).requests, &ClanNote::is_refused, false);
}

// Lets a random clan invite the player, and sends him a push notification. Does nothing if he has enough
// invitations.
void invitePlayer(Player& player) {
  auto& state = stateOf(player);
  auto clans =
      clansWhere(player, [&](const Clan& clan) { return canJoin(player, clan) && !state.invitations.has(clan.Id()); });
  if (clans.empty() || state.invitations.size() >= invitationsKept) return;

  // The dice depend only on the date, so that an invitation doesn't change the random numbers of the player.
  Dice dice(static_cast<uint64_t>(player.now));
  state.invitations.push_back(dice.pick(clans)->Id());
  state.has_news = true;
  pushToPlayer(player, "Clan_invitation");
}

// Makes a new clan that belongs to the player and has no other members.
Ptr<Clan> foundClan(Player& player, const Text& name) {
  auto& state = stateOf(player);
  int id = firstFoundedClan + state.founded;
  ++state.founded;

  auto clan = make<Clan>();
  clan->id = std::to_string(id);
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

// Returns the clans of these requests or notices as the client lists them. Each clan is shown on a "card".
List<Ptr<Clan>> cardsOf(const Player& player, const List<Ptr<ClanNote>>& notes) {
  List<Ptr<Clan>> cards;
  for (const auto& note : notes) {
    int clanId = note->crew;
    auto card = cardOf(player, clanId);
    card->cms_id = std::to_string(note->number);    // the client deletes the request or notice by this number
    card->cms_flag = note->is_refused ? "1" : "0";  // "1" if the clan has refused the request
    cards.push_back(card);
  }
  return cards;
}

// Removes the note with this number. Returns false if there is no such note.
bool removeNote(List<Ptr<ClanNote>>& notes, const Text& number) {
  auto note = FindFirst(notes, &ClanNote::number, StringExtensions::ToInt(number));
  return std::erase(notes, note) > 0;
}

bool mayJoinAny(const Player& player) { return !player.main.HasClan() && player.level() >= global().clans_open_level; }
}  // namespace

void needClan(const Player& player) {
  if (!player.main.HasClan()) throw Refusal("not_in_clan");
}

void needRank(const Player& player, ClanRankType lowestRank) {
  needClan(player);
  if (player.main.clan->RankType() < lowestRank) throw Refusal("rank_too_low");
}

Clan& ownClan(Player& player, ClanRankType lowestRank) {
  needRank(player, lowestRank);
  return *player.main.clan;
}

void removePlayer(Player& player, int number) {
  auto& state = stateOf(player);
  int id = player.main.clan->Id();

  // The client shows a notice with the clan that has removed the player. But a clan that he has founded no longer
  // exists without him, so it can't be shown.
  bool isFounded = id >= firstFoundedClan;
  if (!isFounded) state.kicks.push_back(make<ClanNote>(ClanNote{.crew = id, .number = number}));

  state.has_news = true;
  loseClan(player);
}

Ptr<Clan> cardOf(const Player& player, int id) {
  auto card = copyOf(*clanWithMembers(player, id).clan);
  card->no_join = FindFirst(stateOf(player).requests, &ClanNote::crew, id) != nullptr;
  return card;
}

void writeClansToJoin(Player& player, ClansPack& answer) {
  auto& state = stateOf(player);
  state.has_news = false;  // the player has opened the tab of the clans
  if (player.main.HasClan()) return;

  answer.not_in_clan = true;
  answer.clans_list = clansWhere(player, [&](const Clan& clan) { return canJoin(player, clan); });
  answer.requests = cardsOf(player, state.requests);
  answer.kicks = cardsOf(player, state.kicks);             // clans that have removed the player
  for (int clanId : state.invitations) answer.invitations.push_back(cardOf(player, clanId));  // saved as ids only
}

ENDPOINT("/clans/search", GameServer& server, const ClansSearchPost& post, ClansSearchPack& answer) {
  auto wanted = upperCase(post.search);
  answer.clans_list = clansWhere(server.player, [&](const Clan& clan) {
    bool hasName = upperCase(clan.name).contains(wanted);
    bool hasId = wanted == clan.id_base || wanted == "#" + clan.id_base;
    if (!hasName && !hasId) return false;
    return !post.can_join || canJoin(server.player, clan);
  });
}

ENDPOINT("/clans/create", GameServer& server, const ClansCreatePost& post, ClansCreatePack& answer) {
  if (!mayJoinAny(server.player)) throw Refusal("cannot_found");
  checkClanName(post.name);

  auto clan = foundClan(server.player, post.name);
  setClanTerms(*clan, post.descr, post.min_level, post.type_);
  payRubies(server.player, static_cast<uint64_t>(global().clans_create_price), answer);
  setClan(server, clan);
  answer.id = clan->Id();
}

ENDPOINT("/clans/join", GameServer& server, const ClansJoinPost& post, ClansJoinPack& answer) {
  auto clan = clanWithMembers(server.player, post.id).clan;
  if (!mayJoinAny(server.player) || !canJoin(server.player, *clan)) throw Refusal("cannot_join");

  answer.request = clan->ClanType() == ClanType::request;
  answer.done = !answer.request;  // false if the clan must answer first
  if (answer.request) answer.cms_id = askToJoin(server.player, post.id);
  else joinClan(server, post.id, ChatMessageType::join);
}

ENDPOINT("/clans/inv_act", GameServer& server, const ClansInviteActionPost& post, ClansActionPack& answer) {
  bool wasInvited = std::erase(stateOf(server.player).invitations, post.id) > 0;
  if (!wasInvited) throw Refusal("not_invited");

  answer.accept = post.action == ClanActionType::accept;
  answer.reject = !answer.accept;
  if (answer.accept) joinClan(server, post.id, invitationAccepted);
}

ENDPOINT("/clans/delete_req", GameServer& server, const ClansDeletePost& post, DonePack& answer) {
  answer.done = removeNote(stateOf(server.player).requests, post.cms_id);
  if (!answer.done) throw Refusal("unknown_request");
}

ENDPOINT("/clans/delete_kick", GameServer& server, const ClansDeletePost& post, DonePack& answer) {
  answer.done = removeNote(stateOf(server.player).kicks, post.cms_id);
}

ENDPOINT("/clans/leave", GameServer& server, const NoForm&, ClansLeavePack& answer) {
  const auto& clan = ownClan(server.player);
  bool isOwner = clan.RankType() == OWNER;
  if (isOwner && clan.users > 1) throw Refusal("hand_over_first");

  answer.destroy = isOwner;
  answer.leave = !isOwner;
  loseClan(server.player);
}

// Lets the clans answer the player's requests that are old enough. Some clans refuse.
static void answerDueRequests(GameServer& server, int64_t now) {
  while (auto request = openRequest(server.player)) {
    if (request->date + answerDelay > now) return;
    bool isAccepted = request->crew % refusingOneIn != 0;
    answerRequest(server, request, isAccepted);
  }
}

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  answerDueRequests(server, now);

  auto& player = server.player;
  int64_t realDate = now - player.skipped;  // test orders can skip time, but that isn't an absence
  int64_t& lastSeen = stateOf(player).last_seen;
  bool isNewPlayer = lastSeen == 0;
  bool wasAwayTooLong = !isNewPlayer && realDate - lastSeen >= longestAbsence;
  lastSeen = realDate;

  bool isOwner = player.main.clan->RankType() == OWNER;
  if (wasAwayTooLong && !isOwner) simulateAction(server, ChatMessageType::kick);
}

AT_END_OF(day, GameServer& server, int64_t ended) {
  if (mayJoinAny(server.player)) invitePlayer(server.player);
}

AT_END_OF(week, GameServer& server, int64_t ended) {
  if (!server.player.main.clan->MayManage()) simulateAction(server, rankRaised);
}

FOR_MAIN(GameServer& server, MainPack& answer) {
  bool hasNews = std::exchange(stateOf(server.player).has_news, false);
  if (hasNews) answer.indicators.push_back("clans");
}

namespace {
// The roles that the test order `clan ROLE` can give to the player.
ENUM(ClanRole, none, member, officer, supervisor, owner, founder, applicant, accepted, refused, invited);
}  // namespace

// Sends a request to the first clan that takes requests.
static void applyToAnyClan(Player& player) {
  auto clans = clansWhere(player, [](const Clan& clan) {
    bool takesRequests = clan.ClanType() == ClanType::request && !clan.IsFull();
    return takesRequests && !clan.no_join;
  });
  askToJoin(player, clans[0]->Id());
}

// Lets the clan answer the player's request at once.
static void answerOpenRequest(GameServer& server, bool isAccepted) {
  auto request = openRequest(server.player);
  if (!request) throw Refusal("bad_order", "he has asked nobody");
  answerRequest(server, request, isAccepted);
}

// Gives the player a rank in his clan. If he has no clan, he joins one first.
static void giveRank(GameServer& server, ClanRole role) {
  auto& player = server.player;
  auto clan = player.main.HasClan() ? player.main.clan : clanWithMembers(player, defaultClan).clan;
  setClan(server, clan);                   // also deletes his open requests

  // ClanRole lists the ranks in the order of ClanRankType, beginning with `member`. So the distance from `member`
  // is the rank's number.
  clan->priv_lvl = static_cast<int32_t>(role) - static_cast<int32_t>(ClanRole::member);
}

// The test order `clan ROLE` gives the player a place in a clan, or takes him out of it:
// - `none` has no clan.
// - `member`, `officer`, `supervisor` and `owner` are ranks in a clan with other members.
// - `founder` is the owner of a new clan without other members.
// - `invited` has no clan, but an invitation.
// - `applicant` has asked to join a clan. After this order, `clan accepted` or `clan refused` gives the clan's
//   answer.
ORDER("clan", GameServer& server, OrderWords& words) {
  auto& player = server.player;
  auto role = words.choice<ClanRole>();
  switch (role) {
    case ClanRole::none: loseClan(player); break;
    case ClanRole::founder: setClan(server, foundClan(player, "FIRST KNOT")); break;
    case ClanRole::invited:
      loseClan(player);
      invitePlayer(player);
      break;
    case ClanRole::applicant:
      loseClan(player);
      applyToAnyClan(player);
      break;
    case ClanRole::accepted:
    case ClanRole::refused: answerOpenRequest(server, role == ClanRole::accepted); break;
    default: giveRank(server, role);
  }
}
