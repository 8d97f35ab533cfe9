// The player's clan: its members and their ranks, its name, emblem and terms, and the requests to its chat.
//
// An invited player answers after a minute. If the player owns the clan, another player joins it or asks to join
// every ten minutes, until it has ten members.
#include "engine/core/language.h"
#include "game/core/find.h"
#include "server/arena.h"
#include "server/clans/membership.h"
#include "server/common.h"
#include "server/common/chat.h"
#include "server/common/other_players.h"
#include "server/timetable.h"

namespace {
using enum ClanRankType;
using Kind = ChatMessageType;

constexpr size_t longestMessage = 255, longestDescription = GlobalSettingData::ClansDescrLimitLenght;

constexpr int64_t invitationDelay = minuteSeconds;         // until an invited player answers
constexpr Rhythm newMembers{10 * minuteSeconds};           // players join by themselves
constexpr int mostUninvitedMembers = 10;   // a clan of this size grows only by invitations
constexpr size_t mostOpenRequests = 3;

// The most tokens and arena victories that a simulated member brings his clan in a week.
constexpr int mostTokens = 600, mostWins = 40;

constexpr int rarelyOnlineOneIn = 3;       // one in this many members is rarely online

struct Invitation {
  RECORD(Invitation);
  FIELD(sailor, int) = 0;                  // the id of the invited player, whom saved data calls a sailor
  FIELD(date, int64_t) = 0;
};
DESCRIBE(Invitation);

struct ClanState {
  RECORD(ClanState);
  FIELD(invited, List<Ptr<Invitation>>);   // the oldest first
  FIELD(tokens_last_week, uint64_t) = 0;   // what the player has brought
  FIELD(wins_last_week, int32_t) = 0;      // the player's, in the arena
};
STATE(crew, ClanState);

// Returns the tokens or the victories that a simulated member brings his clan in a week. `most` is their upper
// limit. The result depends only on the member's id and the week.
int scoreOfWeek(int id, int64_t week, int most) {
  Dice dice(static_cast<uint64_t>(week * most + id * weekSeconds));
  return dice.below(most);
}

// Sets the scores that another member has in this week and had in the last. During a week, a score grows evenly.
void setScores(ClanUser& user, int id, int64_t now) {
  auto week = numberOf(Period::week, now);
  double passedShare = static_cast<double>(now - startOf(Period::week, week)) / weekSeconds;
  user.tokens_week = static_cast<uint64_t>(scoreOfWeek(id, week, mostTokens) * passedShare);
  user.tokens_week_prev = static_cast<uint64_t>(scoreOfWeek(id, week - 1, mostTokens));
  user.arenawins_week = static_cast<int32_t>(scoreOfWeek(id, week, mostWins) * passedShare);
  user.arenawins_week_prev = scoreOfWeek(id, week - 1, mostWins);
}

// Returns another member as a row of the members' list.
Ptr<ClanUser> memberOf(const Player& player, int id) {
  auto user = make<ClanUser>();
  writeLook(heroOf(otherPlayer(id)), *user);
  user->id = std::to_string(id);
  user->priv_lvl = static_cast<int32_t>(otherPlayerNow(player, id).rank);
  setScores(*user, id, player.now);

  // Most members have played within the last hour, the others within the last days.
  Dice dice(static_cast<uint64_t>(id));
  bool isRarelyOnline = dice.below(rarelyOnlineOneIn) == 0;
  user->uptime = dice.below(isRarelyOnline ? 3 * daySeconds : hourSeconds);  // seconds since he was last online
  return user;
}

Ptr<ClanUser> ownMember(const Player& player) {
  auto user = make<ClanUser>();
  writeLook(player.main, *user);
  user->id = player.main.profile->id;
  user->priv_lvl = player.main.clan->priv_lvl;
  user->tokens_week = tally(player, Feat::crew_tokens, Period::week);
  user->arenawins_week = static_cast<int32_t>(tally(player, Feat::arena_win, Period::week));
  user->tokens_week_prev = player.state<ClanState>().tokens_last_week;
  user->arenawins_week_prev = player.state<ClanState>().wins_last_week;
  return user;
}

// Writes a clan and its members to the answer. The members who have brought the most tokens in this week and the
// last come first.
void writeClan(const Player& player, int id, ClansPack& answer) {
  answer.id = id;
  answer.clan = cardOf(player, id);
  for (int member : clanWithMembers(player, id).members) answer.users.push_back(memberOf(player, member));

  bool isOwnClan = id == player.main.clan->Id();
  if (isOwnClan) {
    answer.users.push_back(ownMember(player));  // the list of members doesn't contain the player
    answer.priv_lvl = player.main.clan->priv_lvl;
    answer.duel_seasons = player.main.duel_seasons;
  }

  for (const auto& user : answer.users) user->points = static_cast<int32_t>(user->tokens_week + user->tokens_week_prev);
  std::ranges::sort(answer.users, std::greater{}, &ClanUser::points);
}

// Posts a message by another player (`author`) to the clan's chat. It says that he has done something that concerns
// the player, such as accepting his invitation.
int postToChatAs(GameServer& server, int author, Kind kind) {
  auto message = messageBy(server.player, author, kind);
  return postToChat(server, messageAbout(server.player, thePlayer, message));
}

// Posts that the player has changed a member's rank or removed the member. Returns the message's number.
int postAboutMember(GameServer& server, int member, Kind kind, int32_t newRank) {
  auto message = messageBy(server.player, thePlayer, kind, {.priv_lvl = newRank});
  return postToChat(server, messageAbout(server.player, member, message));
}

// Returns whether another player is in any clan now.
bool isInClan(const Player& player, int id) { return otherPlayerNow(player, id).clanId != 0; }

// Lets the invited players answer, each a minute after the invitation. They accept, unless the clan is full.
void answerInvitations(GameServer& server) {
  auto& player = server.player;
  auto& invited = player.state<ClanState>().invited;
  while (!invited.empty() && invited[0]->date + invitationDelay <= server.now()) {
    int invitedPlayer = invited[0]->sailor;
    invited.erase(invited.begin());
    if (!player.main.HasClan() || isInClan(player, invitedPlayer)) continue;

    if (player.main.clan->IsFull()) {
      postToChatAs(server, invitedPlayer, invitationRefused);
    } else {
      addMember(player, invitedPlayer);
      postToChatAs(server, invitedPlayer, invitationAccepted);
    }
  }
}

// If the player owns a small clan, lets another player join it or ask to join, depending on the clan's type.
void letSomebodyJoin(GameServer& server) {
  const auto& clan = *server.player.main.clan;
  bool isSmall = clan.users < std::min(mostUninvitedMembers, clan.users_max);
  if (clan.RankType() != OWNER || !isSmall) return;

  if (clan.ClanType() == ClanType::public_) simulateAction(server, Kind::join);
  if (clan.ClanType() == ClanType::request && openRequests(server.player).size() < mostOpenRequests)
    simulateAction(server, Kind::req);
}

// Throws a Refusal if the text is too short, too long or unreadable.
void checkText(const Text& text, size_t shortest, size_t longest) {
  auto letters = letterCount(text);
  bool hasGoodLength = letters >= shortest && letters <= longest;
  if (!isReadable(text) || !hasGoodLength) throw Refusal("bad_text");
}

// Throws a Refusal if the player can't raise this member's rank. The player is the owner or a supervisor.
void checkRaise(const Player& player, const ClanMember& member) {
  bool isSupervisor = player.main.clan->RankType() == SUPERVISOR;
  if (isSupervisor && member.rank != USER) throw Refusal("rank_too_low");

  // A clan can have only a few supervisors.
  auto supervisors = std::ranges::count(membersOf(player), SUPERVISOR, &ClanMember::rank);
  bool becomesSupervisor = member.rank == OFFICER;
  if (becomesSupervisor && supervisors >= global().clans_superusers_limit) throw Refusal("clan_superusers_limit");
}

// Returns the member whose rank the player wants to change. Throws a Refusal if he can't change the rank of this
// member.
Ptr<ClanMember> memberToChange(const Player& player, const ClansChangeRankPost& post) {
  needRank(player, SUPERVISOR);
  auto playersRank = player.main.clan->RankType();

  auto member = findMember(player, StringExtensions::ToInt(post.prf_id));
  bool hasLowerRank = member && member->rank < playersRank;
  if (!hasLowerRank) throw Refusal("cannot_change_rank");

  if (post.direction == "up") checkRaise(player, *member);
  else if (post.direction != "down") throw Refusal("cannot_change_rank");
  return member;
}
}  // namespace

void checkClanName(const Text& name) {
  checkText(name, Clan::shortestName, Clan::longestName);
  if (name.contains('#')) throw Refusal("bad_text");
}

void setClanTerms(Clan& clan, const Text& descr, int32_t minLevel, const Text& type) {
  checkText(descr, 0, longestDescription);
  bool isKnownType = enumOf(type, ClanType::none) != ClanType::none;
  if (minLevel < global().clans_open_level || !isKnownType) throw Refusal("bad_terms");

  clan.descr = descr;
  clan.min_level = minLevel;
  clan.type_ = type;
}

// Returns another player's hero, as the client shows him and as he fights against the player.
MainPack sheetOf(const Player& player, int id) {
  auto other = otherPlayer(id);
  int shownLevel = other.level;
  int levelInBattle = trainedLevel(player, shownLevel);
  other.level = levelInBattle;

  auto hero = heroOf(other);
  hero.profile->level = shownLevel;        // his health and damage stay those of `levelInBattle`

  auto now = otherPlayerNow(player, id);
  hero.clan = now.clanId ? cardOf(player, now.clanId) : make<Clan>();
  hero.clan->priv_lvl = static_cast<int32_t>(std::max(now.rank, USER));  // without a clan, the rank is -1 (`NONE`)
  hero.clan_invited = FindFirst(player.state<ClanState>().invited, &Invitation::sailor, id) != nullptr;
  return hero;
}

ENDPOINT("/clans", GameServer& server, const NoForm&, ClansPack& answer) {
  auto& player = server.player;
  writeClansToJoin(player, answer);
  answer.duel = player.main.duel;
  if (!player.main.HasClan()) return;

  writeClan(player, player.main.clan->Id(), answer);
  answer.messages = chatPage(player, /*messageNumber=*/0, /*wantsNewer=*/true);  // the latest messages of all
}

ENDPOINT("/clans/get_clan", GameServer& server, const ClansGetClanPost& post, ClansPack& answer) {
  writeClan(server.player, StringExtensions::ToInt(post.id), answer);
}

ENDPOINT("/clans/edit", GameServer& server, const ClansEditPost& post, DonePack& answer) {
  setClanTerms(ownClan(server.player, /*lowestRank=*/SUPERVISOR), post.descr, post.min_level, post.type_);
  answer.done = true;
}

ENDPOINT("/clans/change_name", GameServer& server, const ClansChangeNamePost& post, DonePack& answer) {
  auto& clan = ownClan(server.player, /*lowestRank=*/SUPERVISOR);
  checkClanName(post.name);

  auto& secondsUntilNextChange = clan.name_chg_stamp;
  if (secondsUntilNextChange > 0) throw Refusal("too_soon");

  clan.name = post.name;
  secondsUntilNextChange = static_cast<int32_t>(global().clans_name_change_days_interval * daySeconds);
  answer.done = true;
}

ENDPOINT("/clans/emblem_save", GameServer& server, const ClansSaveEmblemPost& post, DonePack& answer) {
  auto& clan = ownClan(server.player, /*lowestRank=*/SUPERVISOR);

  // Read the emblem and write it again. Only a valid text stays the same.
  Emblem emblem;
  emblem.SetData(post.emblem);
  bool isValid = emblem.GetString() == post.emblem;

  // A clan has an emblem only for some days, after it has won enough prestige marks.
  if (!clan.HasEmblem() || !isValid) throw Refusal("bad_emblem");

  clan.emblem = post.emblem;
  answer.done = true;
}

// Invites another player, who is simulated, into the clan. answerInvitations() lets him answer a minute later.
ENDPOINT("/clans/invite", GameServer& server, const ClansInvitePost& post, DonePack& answer) {
  const auto& clan = ownClan(server.player, /*lowestRank=*/OFFICER);
  auto invited = otherPlayerNow(server.player, StringExtensions::ToInt(post.prf_id));
  if (invited.clanId || invited.level < global().clans_open_level) throw Refusal("cannot_invite");

  answer.done = !clan.IsFull();
  if (!answer.done) return;

  auto invitation = make<Invitation>(Invitation{.sailor = invited.id, .date = server.now()});
  auto& openInvitations = server.player.state<ClanState>().invited;
  openInvitations.push_back(invitation);
}

static void markAsAnswered(ClanMessage& request) { request.flag = 1; }

static void rejectRequest(GameServer& server, ClanMessage& request, ClansActionPack& answer) {
  markAsAnswered(request);
  answer.reject = true;
  postToChatAs(server, StringExtensions::ToInt(request.prf_id), requestRefused);
}

// Accepts a request to join the clan. If the clan is full, the request stays open instead.
static void acceptRequest(GameServer& server, ClanMessage& request, ClansActionPack& answer) {
  auto& player = server.player;
  if (player.main.clan->IsFull()) return;
  markAsAnswered(request);

  int applicant = StringExtensions::ToInt(request.prf_id);
  bool hasJoinedOtherClan = isInClan(player, applicant);
  answer.in_clan = hasJoinedOtherClan;
  if (hasJoinedOtherClan) return;

  answer.accept = true;
  addMember(player, applicant);
  postToChatAs(server, applicant, requestAccepted);
}

// Accepts or rejects a request to join the clan. Any member can do this. The request stays in the chat.
ENDPOINT("/clans/req_act", GameServer& server, const ClansReqActionPost& post, ClansActionPack& answer) {
  needClan(server.player);
  auto request = postedMessage(server.player, post.cms_id);
  bool isOpen = request && request->MessageType() == Kind::req && !request->flag;
  if (!isOpen) throw Refusal("unknown_request");

  if (post.action == ClanActionType::reject) rejectRequest(server, *request, answer);
  else acceptRequest(server, *request, answer);
}

// Removes a member from the clan.
static void kickMember(GameServer& server, int member, ClansChangeRankPack& answer) {
  answer.kick = true;
  answer.cms_id = postAboutMember(server, member, Kind::kick, /*newRank=*/0);
  removeMember(server.player, member);
}

// Raises or lowers a member's rank by one. If the member already has the lowest rank, he is removed from the clan
// instead. If the owner makes somebody else the owner, he himself becomes a supervisor.
ENDPOINT("/clans/user_priv", GameServer& server, const ClansChangeRankPost& post, ClansChangeRankPack& answer) {
  auto& player = server.player;
  auto member = memberToChange(player, post);
  bool isUp = post.direction == "up";

  bool hasLowestRank = member->rank == USER;
  if (!isUp && hasLowestRank) return kickMember(server, member->id, answer);

  int newRank = static_cast<int>(member->rank) + (isUp ? 1 : -1);
  answer.priv_lvl = newRank;
  answer.cms_id = postAboutMember(server, member->id, isUp ? rankRaised : rankLowered, newRank);
  member->rank = static_cast<ClanRankType>(newRank);

  bool isNewOwner = member->rank == OWNER;
  if (isNewOwner) player.main.clan->priv_lvl = static_cast<int32_t>(SUPERVISOR);     // the player's own rank
}

ENDPOINT("/clans/msg_offset", GameServer& server, const ClansOffsetMessagePost& post, ClansMessagesPack& answer) {
  answer.messages = chatPage(server.player, post.offset, post.new_);
}

ENDPOINT("/clans/msg_by_id", GameServer& server, const ClansMessageByIdPost& post, ClansMessagesPack& answer) {
  auto message = postedMessage(server.player, post.ids);
  if (!message) return;

  int nextNumber = message->cms_id + 1;
  auto page = chatPage(server.player, nextNumber, /*wantsNewer=*/false);
  const auto& newestOnPage = page.front();  // is the wanted message
  answer.messages = {newestOnPage};
}

ENDPOINT("/clans/send_msg", GameServer& server, const ClansSendMessagePost& post, ClansSendMessagePack& answer) {
  needClan(server.player);
  checkText(post.text, 1, longestMessage);
  auto message = messageBy(server.player, thePlayer, Kind::msg);
  message->text = post.text;
  answer.cms_id = postToChat(server, message);
}

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  answerInvitations(server);

  int64_t newPlayers = newMembers.number(now) - newMembers.number(before);
  int64_t players = std::min<int64_t>(newPlayers, mostUninvitedMembers);
  for (int64_t i = 0; i < players; ++i) letSomebodyJoin(server);
}

AT_END_OF(week, GameServer& server, int64_t ended) {
  auto own = ownMember(server.player);
  server.player.state<ClanState>().tokens_last_week = own->tokens_week;
  server.player.state<ClanState>().wins_last_week = own->arenawins_week;
}
