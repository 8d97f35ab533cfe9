#include "server/common/chat.h"

#include <ranges>

#include "game/config/files/clan_fort_setting_data.h"
#include "game/core/find.h"
#include "server/clans/membership.h"
#include "server/common.h"
#include "server/common/leaderboards.h"
#include "server/common/other_players.h"

DESCRIBE(QueuedPush);

namespace {
using enum ChatMessageType;

constexpr size_t messagesKept = 200, pushesKept = 50, pageSize = 10;
constexpr int firstNumber = 2;             // because the client first asks for the messages after number 1
constexpr int64_t actionInterval = 20 * minuteSeconds, replyDelay = 20;
constexpr int64_t mostActions = 24;        // after a long absence of the player, only so many actions are simulated
constexpr int64_t earlierMessages = 3;     // that a new member finds in the chat

constexpr const char* sayings[] = {
    "Wind's up. Who's for the ring?",
    "I left my mitts at the lighthouse again.",
    "Tea is on.",
    "Ten figures in one chain, and nobody saw it.",
    "Captain Pinch does not like storms. Just saying.",
    "Do we build the Bag Room next, or the Coin Cellar? I ask because I have already promised the sacks to somebody.",
    "Попутного ветра!"};
constexpr const char* replies[] = {"Ahoy!", "Well said.", "Same here.", "Noted, with a knot.", "Aye."};
// The simulated members choose their actions from this list. Those that are listed several times happen more often.
constexpr ChatMessageType usualActions[] = {msg,        msg,        msg,         msg,  msg,   msg,
                                            tokens_buy, tokens_buy, build_start, join, leave, server_announce};

// A message, and the date on which it was posted.
struct Posted {
  RECORD(Posted);
  FIELD(date, int64_t) = 0;
  FIELD(message, Ptr<ClanMessage>);
};
DESCRIBE(Posted);

struct Chat {
  RECORD(Chat);
  FIELD(crew, Text);                       // the id of the clan that this chat belongs to
  FIELD(last_number, int) = firstNumber - 1;
  FIELD(messages, List<Posted>);           // the oldest first
  FIELD(told, int) = 0;                    // the number of the newest message that the player has read
  FIELD(reply_date, int64_t) = 0;          // when a member answers the player; 0 if nobody will
  FIELD(pushes, List<QueuedPush>);
};
STATE(chat, Chat);

// Returns the chat of the player's clan. If he has changed his clan, the messages of the former clan are deleted
// first.
Chat& chatOf(const Player& player) {
  auto& chat = player.state<Chat>();
  const auto& clanId = player.main.clan->id;
  if (chat.crew != clanId) {
    chat.crew = clanId;
    chat.messages.clear();
  }
  return chat;
}

// Removes the first entries of a list if it has more than `most`.
template <class T>
void keepLast(List<T>& list, size_t most) {
  if (list.size() > most) list.erase(list.begin(), list.end() - static_cast<std::ptrdiff_t>(most));
}

// Remembers that the player has read the messages up to this one. The red dot for new messages doesn't count them.
void markAsRead(Chat& chat, int messageNumber) { chat.told = std::max(chat.told, messageNumber); }

// Marks somebody's request to join the clan as answered. `decision` is the message that accepts or refuses him.
void closeRequest(const Player& player, const ClanMessage& decision) {
  for (const auto& request : openRequests(player))
    if (request->prf_id == decision.prf_id) request->flag = 1;
}

void queuePush(Chat& chat, const Text& topic, const Text& keyword, const ClanMessage& message) {
  chat.pushes.push_back({topic, keyword, writeJson(message)});
  keepLast(chat.pushes, pushesKept);
}
void pushToMembers(Chat& chat, const Text& keyword, const ClanMessage& message) {
  queuePush(chat, /*topic=*/"ClanChat" + chat.crew, keyword, message);
}
void pushToPlayerAlone(Chat& chat, const Text& keyword, const ClanMessage& message) {
  queuePush(chat, /*topic=*/"", keyword, message);
}

// Queues the push notification about a message. The keyword "Clan_data" tells the client that the message changes
// something for the player himself. All others have the keyword "Clan_message".
void queuePushNotification(const Player& player, Chat& chat, const ClanMessage& message) {
  const auto& playersId = player.main.profile->id;
  bool isPlayerRemoved = message.MessageType() == kick && message.prf_id_to == playersId;
  bool isPlayerAccepted = message.MessageType() == requestAccepted && message.prf_id == playersId;

  if (isPlayerRemoved) pushToPlayerAlone(chat, "Clan_data", message);
  else if (isPlayerAccepted) pushToPlayerAlone(chat, "Clan_message", message);  // doesn't follow the clan's topic yet
  else pushToMembers(chat, "Clan_message", message);
}

// Adds a message to the chat of the player's clan. Returns its number, or -1 if the player has no clan.
int postAt(Player& player, const Ptr<ClanMessage>& message, int64_t date) {
  if (!player.main.HasClan()) return -1;

  auto type = message->MessageType();
  bool answersRequest = type == requestAccepted || type == requestRefused;
  if (answersRequest) closeRequest(player, *message);

  auto& chat = chatOf(player);
  ++chat.last_number;
  message->cms_id = chat.last_number;
  message->cln_id = chat.crew;
  chat.messages.push_back({date, message});
  keepLast(chat.messages, messagesKept);
  queuePushNotification(player, chat, *message);

  // If the player has written something, a member answers a little later.
  bool isByPlayer = message->prf_id == player.main.profile->id;
  if (type == msg && isByPlayer) chat.reply_date = date + replyDelay;
  return message->cms_id;
}

// Adds the tokens that a member buys for the clan, and returns their number.
uint64_t buyTokens(Clan& clan) {
  auto tokens = static_cast<uint64_t>(global().clans_tokens_buy_cnt);
  giveTokens(clan, tokens);
  return tokens;
}

// Returns the level of a room in the clan's fort, or 0 if the room isn't built.
int levelOfRoom(const Clan& clan, ClanBuildType type) {
  // The rooms and their levels are saved as text, such as "fort_1,gym_2". AddRoom() can read this text, but also
  // adds the room to its clan. So use a temporary clan.
  Clan temporary;
  for (const auto& room : StringExtensions::ToStrings(clan.rooms, ',')) temporary.AddRoom(room);
  return temporary.GetRoomIndex(type);
}

// Returns the cheapest room or upgrade that the clan can build next, or null.
Ptr<RoomInfo> cheapestRoom(const Clan& clan) {
  Ptr<RoomInfo> cheapest;
  for (const auto& room : config<ClanFortSettingData>().items) {  // each is one level of a room
    bool isNextLevel = room->Index == levelOfRoom(clan, room->BuildType()) + 1;
    bool isClanReady = clan.level >= room->level;
    if (!isNextLevel || !isClanReady) continue;

    bool isCheaper = !cheapest || room->tokens < cheapest->tokens;
    if (isCheaper) cheapest = room;
  }
  return cheapest;
}

// Returns the random numbers for what the simulated members do at this date.
Dice diceAt(int64_t date) { return Dice(static_cast<uint64_t>(date)); }

// Lets the simulated members of the player's clan do something at a date. Each action first changes the clan, and
// then posts a message about it. The simulation has its own random numbers (`dice`), so that it doesn't change the
// player's next prizes.
class ClanSimulation {
 public:
  ClanSimulation(Player& player, int64_t date)
      : dice(diceAt(date)),
        player_(player),
        clan_(*player.main.clan),
        date_(date),
        members_(clanWithMembers(player, clan_.Id()).members) {}

  // Lets something happen in the clan, and posts the message of this type about it. With `join`, for example,
  // somebody joins the clan. Returns false if that isn't possible now.
  bool act(ChatMessageType type) {
    switch (type) {
      case join: return letSomebodyJoin();
      case requestAccepted:
      case invitationAccepted: return addNewMember(type);
      case requestRefused: return refuseRequest();
      case req:  // somebody asks to join the clan
      case invitationRefused: return postByStranger(type);

      case build_start: return startBuild();
      case build_fin: return finishBuild();

      case duel_start:
      case duel_win:
      case duel_lose: return postMessage(notice(type, otherClan()));
      case duel_season: return postSeasonOfDuels();

      case top_win: return postMessage(notice(type, {.topkey = nameOf(TopType::tokens_week), .place = 1}));
      case prestige_marks: return showEmblem();
      default: return !members_.empty() && actAsMember(type);
    }
  }

  // Lets a member write this text.
  bool say(const Text& text) {
    if (members_.empty()) return false;

    auto message = by(dice.pick(members_), msg);
    message->text = text;
    return postMessage(message);
  }
  // Lets a member write one of these lines. The number of the message decides which, so that two messages in a row
  // are never the same.
  bool sayOneOf(std::span<const char* const> lines) {
    auto number = static_cast<size_t>(chatOf(player_).last_number);
    return say(lines[number % lines.size()]);
  }

  Dice dice;

 private:
  // Lets a member act. Any member can write or buy something. Only the first member in the list, who usually has
  // the highest rank, can remove the player from the clan or change his rank.
  bool actAsMember(ChatMessageType type) {
    int member = dice.pick(members_);
    switch (type) {
      case msg: return sayOneOf(sayings);
      case leave: return letLastMemberLeave();
      case kick: return kickPlayer();
      case rankRaised: return changePlayersRank(type, 1);
      case rankLowered: return changePlayersRank(type, -1);
      case tokens_buy: return postMessage(by(member, type, {.tokens = buyTokens(clan_), .type_ = "clans"}));
      case build_speedup: return speedUpBuild(member);
      case server_announce: {
        int level = otherPlayer(member).level;
        return postMessage(by(member, type, {.keyword = "camp_level", .value = std::to_string(level)}));
      }
      case duel_full: return postMessage(by(member, type));
      default: return false;
    }
  }

  // Lets a player join the clan. Anybody can join a public clan. In any other clan, a member must invite him.
  bool letSomebodyJoin() {
    if (clan_.ClanType() == ClanType::public_) return addNewMember(join);
    return canMembersInvite() && addNewMember(invitationAccepted);
  }

  // Lets the last member in the list leave, unless the clan would become too small for duels.
  bool letLastMemberLeave() {
    if (clan_.users <= global().duels_clan_min_players) return false;

    int last = members_.back();
    removeMember(player_, last);
    return postMessage(by(last, leave));
  }

  // Removes the player from the clan.
  bool kickPlayer() {
    int number = postAt(player_, aboutPlayer(by(members_[0], kick)), date_);
    removePlayer(player_, number);
    return true;
  }

  // Lets the other members raise or lower the player's rank by one. Returns false if that isn't possible: they
  // can't make him the owner, or change his rank if he is the owner.
  bool changePlayersRank(ChatMessageType type, int change) {
    int rank = clan_.priv_lvl + change;
    int higherRank = std::max(rank, clan_.priv_lvl);
    if (rank < 0 || higherRank >= static_cast<int>(ClanRankType::OWNER)) return false;

    clan_.priv_lvl = rank;
    return postMessage(aboutPlayer(by(members_[0], type, {.priv_lvl = rank})));
  }

  bool canMembersInvite() const {
    return !members_.empty() && otherPlayerNow(player_, members_[0]).rank >= ClanRankType::OFFICER;
  }

  // Adds a player to the clan. Returns false if the clan is full, or if no other player is left.
  bool addNewMember(ChatMessageType type) {
    if (clan_.users >= clan_.users_max) return false;

    ++clan_.users;
    updateMembers(player_);
    auto membersNow = clanWithMembers(player_, clan_.Id()).members;
    bool hasNewMember = membersNow.size() > members_.size();
    if (!hasNewMember) {
      --clan_.users;
      return false;
    }

    int invitedBy = members_.empty() ? thePlayer : members_[0];
    auto message = by(membersNow.back(), type);
    return postMessage(messageAbout(player_, invitedBy, message));
  }

  bool refuseRequest() {
    auto requests = openRequests(player_);
    if (requests.empty()) return postByStranger(requestRefused);

    int asker = StringExtensions::ToInt(requests[0]->prf_id);
    return postMessage(aboutPlayer(by(asker, requestRefused)));
  }

  // Lets a member begin to build a room. That needs one of the two highest ranks. If the player has such a rank,
  // the decision is left to him.
  bool startBuild() {
    bool isLeftToPlayer = clan_.RankType() >= ClanRankType::SUPERVISOR;
    if (members_.empty() || clan_.IsBuilding() || isLeftToPlayer) return false;

    auto room = cheapestRoom(clan_);
    if (!room || clan_.clan_tokens < static_cast<uint64_t>(room->tokens)) return false;

    clan_.clan_tokens -= static_cast<uint64_t>(room->tokens);
    clan_.build_key = room->keyword;
    clan_.build_exp = secondsUntil(date_ + room->build_time * minuteSeconds, player_.now);
    return postMessage(by(members_[0], build_start, {.build_key = room->keyword}));
  }

  // Sets the remaining time of the construction to 0. The rules in server/clans/fort.cpp then finish the room and
  // report it in the chat.
  bool finishBuild() {
    if (!clan_.IsBuilding()) return false;
    clan_.build_exp = 0;
    return true;
  }

  bool speedUpBuild(int member) {
    if (!clan_.IsBuilding()) return false;
    countDown(clan_.build_exp, global().clans_build_speedup_time * minuteSeconds);
    return postMessage(by(member, build_speedup, {.build_key = clan_.build_key}));
  }

  bool postSeasonOfDuels() {
    int season = seasonNumber(numberOf(Period::season, date_));
    return postMessage(notice(duel_season, {.place = 1, .rating = clan_.rating, .season_id = season}));
  }

  // Lets other players see the clan's emblem for some days, as if the clan had paid prestige marks for this.
  bool showEmblem() {
    clan_.emblem_exp += global().clans_emblem_exp_days * daySeconds;
    return postMessage(notice(prestige_marks, {.days = global().clans_emblem_exp_days}));
  }

  // Posts a message by somebody who isn't in the clan, such as a request to join it.
  bool postByStranger(ChatMessageType type) {
    int stranger = pickStranger();
    return stranger != 0 && postMessage(aboutPlayer(by(stranger, type)));
  }

  // Returns one of the first ten players who could join, or 0 if there is nobody. Such a player has no clan and
  // no open request, and his level is high enough for this clan.
  int pickStranger() {
    constexpr size_t mostCandidates = 10;
    auto requests = openRequests(player_);
    List<int> candidates;
    for (int id : allOtherPlayers()) {
      if (candidates.size() == mostCandidates) break;

      auto other = otherPlayerNow(player_, id);
      bool hasAsked = FindFirst(requests, &ClanMessage::prf_id, std::to_string(id)) != nullptr;
      if (!other.clanId && other.level >= clan_.min_level && !hasAsked) candidates.push_back(id);
    }
    return candidates.empty() ? 0 : dice.pick(candidates);
  }

  // Returns the data of any other clan, as the opponent in a message about a duel.
  ClanTextData otherClan() {
    int id = clan_.Id() == defaultClan ? defaultClan + 1 : defaultClan;
    auto other = clanWithMembers(player_, id).clan;
    return {.opp_cln_id = other->id, .opp_cln_name = other->name};
  }

  Ptr<ClanMessage> by(int id, ChatMessageType type, const ClanTextData& data = {}) const {
    return messageBy(player_, id, type, data);
  }
  Ptr<ClanMessage> aboutPlayer(Ptr<ClanMessage> message) const {
    return messageAbout(player_, thePlayer, std::move(message));
  }
  bool postMessage(const Ptr<ClanMessage>& message) { return postAt(player_, message, date_) >= 0; }

  Player& player_;
  Clan& clan_;
  int64_t date_;
  List<int> members_;  // the ids of the members when the action begins
};

// Returns the number of the last simulated action at or before this moment. There is an action every 20 minutes,
// and action 0 was at the beginning of 1970.
int64_t actionsUntil(int64_t moment) { return moment / actionInterval; }

// Lets a member do one of the usual things. If that isn't possible now, a member writes something in the chat
// instead.
void letOneAct(Player& player, int64_t date) {
  ClanSimulation simulation(player, date);
  auto type = simulation.dice.pick(usualActions);

  // Members leave only while the clan is more than half full. So the clan never becomes empty, even if hardly
  // anybody can join.
  const auto& clan = *player.main.clan;
  bool isHalfEmpty = 2 * clan.users <= clan.users_max;
  if (type == leave && isHalfEmpty) type = msg;

  bool isDone = simulation.act(type);
  if (!isDone) simulation.act(msg);
}

// Gives the clan the tokens that its members would have bought in the actions from `first` to `end` - 1. These
// actions aren't simulated, because the player was away for too long. Without their tokens, the clan would have
// fewer than its list of members shows.
void addSkippedTokens(Player& player, int64_t first, int64_t end) {
  if (membersOf(player).empty()) return;

  for (int64_t number = first; number < end; ++number) {
    auto action = diceAt(number * actionInterval).pick(usualActions);  // chooses the same action as letOneAct()
    if (action == tokens_buy) buyTokens(*player.main.clan);
  }
}

// Returns the author of a message, with the name, level, skin and rank that the chat shows.
OtherPlayer lookOf(const Player& player, int id) {
  if (id != thePlayer) return otherPlayerNow(player, id);

  const auto& profile = *player.main.profile;
  return {.nick = profile.nick, .level = profile.level, .skin = profile.Skin(), .rank = player.main.clan->RankType()};
}

// Returns a copy of the message, with its age in seconds for the client.
Ptr<ClanMessage> withAge(const Posted& posted, int64_t now) {
  auto copy = make<ClanMessage>(*posted.message);
  copy->uptime = secondsUntil(now, posted.date);  // how many seconds old the message is
  return copy;
}

// Lets a member answer the player's last message, a short time after it.
void replyToPlayersMessage(Player& player, int64_t now) {
  auto& chat = chatOf(player);
  bool isReplyDue = chat.reply_date != 0 && chat.reply_date <= now;
  if (!isReplyDue) return;

  auto replyDate = std::exchange(chat.reply_date, 0);
  ClanSimulation(player, replyDate).sayOneOf(replies);
}
}  // namespace

int postToChat(GameServer& server, const Ptr<ClanMessage>& message) {
  return postAt(server.player, message, server.now());
}

Ptr<ClanMessage> notice(ChatMessageType type, const ClanTextData& data) {
  auto message = make<ClanMessage>();
  message->type_ = nameOf(type);
  if (type != msg) message->text = writeJson(data);
  return message;
}

Ptr<ClanMessage> messageBy(const Player& player, int author, ChatMessageType type, const ClanTextData& data) {
  auto look = lookOf(player, author);
  auto message = notice(type, data);
  message->prf_id = author == thePlayer ? player.main.profile->id : std::to_string(author);
  message->prf_nick = look.nick;
  message->prf_level = look.level;
  message->prf_skin = look.skin;
  message->priv_lvl = static_cast<int32_t>(look.rank);
  return message;
}

Ptr<ClanMessage> messageAbout(const Player& player, int concerned, Ptr<ClanMessage> message) {
  auto other = messageBy(player, concerned, none);
  message->prf_id_to = other->prf_id;
  message->prf_nick_to = other->prf_nick;
  message->prf_level_to = other->prf_level;
  return message;
}

Ptr<ClanMessage> postedMessage(const Player& player, int number) {
  for (const auto& posted : chatOf(player).messages)
    if (posted.message->cms_id == number) return posted.message;
  return nullptr;
}

List<Ptr<ClanMessage>> openRequests(const Player& player) {
  List<Ptr<ClanMessage>> open;
  for (const auto& posted : chatOf(player).messages) {
    bool isRequest = posted.message->MessageType() == req;
    bool isAnswered = posted.message->flag != 0;
    if (isRequest && !isAnswered) open.push_back(posted.message);
  }
  return open;
}

void addEarlierMessages(GameServer& server) {
  auto& player = server.player;
  auto& chat = chatOf(player);
  chat.messages.clear();  // there are some if the player has come back to his last clan

  // The player gets no push notifications for these messages, so the queue is restored afterwards.
  auto queuedBefore = takePushes(player);
  for (int64_t number = earlierMessages; number > 0; --number) {
    ClanSimulation simulation(player, server.now() - number * actionInterval);
    simulation.sayOneOf(sayings);
  }
  chat.pushes = queuedBefore;
  markAsRead(chat, chat.last_number);
}

// Returns whether other members have written since the player has last read the chat.
static bool hasUnreadMessages(const Player& player) {
  const auto& chat = chatOf(player);
  int lastReadNumber = chat.told;
  return std::ranges::any_of(chat.messages, [&](const Posted& posted) {
    bool isByPlayer = posted.message->prf_id == player.main.profile->id;
    return posted.message->cms_id > lastReadNumber && !isByPlayer;
  });
}

// Adds a red dot for unread messages to each answer of "/main", by which the client loads the player's state.
FOR_MAIN(GameServer& server, MainPack& answer) {
  const auto& player = server.player;
  if (player.main.HasClan() && hasUnreadMessages(player)) answer.indicators.push_back("clans_msg");
}

List<Ptr<ClanMessage>> chatPage(Player& player, int messageNumber, bool wantsNewer) {
  auto& chat = chatOf(player);

  // The newest messages come first. If more messages are wanted than fit on this page, the client then asks for
  // those before the last message of the page.
  List<Ptr<ClanMessage>> page;
  for (const auto& posted : std::views::reverse(chat.messages)) {
    if (page.size() == pageSize) break;

    int postedNumber = posted.message->cms_id;
    bool isWanted = wantsNewer ? postedNumber > messageNumber : postedNumber < messageNumber;
    if (isWanted) page.push_back(withAge(posted, player.now));
  }

  if (!page.empty()) markAsRead(chat, page.front()->cms_id);  // has no effect if he has already read newer ones
  return page;
}

void pushToPlayer(Player& player, const Text& keyword, const Text& data) {
  player.state<Chat>().pushes.push_back({"", keyword, data});
}
List<QueuedPush> takePushes(Player& player) { return std::exchange(player.state<Chat>().pushes, {}); }

bool simulateAction(GameServer& server, ChatMessageType type) {
  if (!server.player.main.HasClan()) return false;
  return ClanSimulation(server.player, server.now()).act(type);
}

// Lets a member do something every 20 minutes.
void simulateMembers(GameServer& server, int64_t before, int64_t now) {
  auto& player = server.player;
  if (!player.main.HasClan()) return;
  replyToPlayersMessage(player, now);

  int64_t first = actionsUntil(before) + 1;
  int64_t last = actionsUntil(now);

  // If the player was away for a long time, only the last actions are simulated. The earlier ones just bring the
  // clan tokens.
  int64_t firstSimulated = std::max(first, last - mostActions + 1);
  addSkippedTokens(player, first, firstSimulated);
  for (int64_t number = firstSimulated; number <= last; ++number) letOneAct(player, number * actionInterval);
}

// The test order `mate ACTION` lets a simulated member of the clan do something that appears in the chat. ACTION is
// a ChatMessageType, and `msg` can be followed by a text. With `kick`, the member removes the player from the clan.
// With `priv_u`, he raises the player's rank, and with `priv_d`, he lowers it.
ORDER("mate", GameServer& server, OrderWords& words) {
  auto type = words.choice<ChatMessageType>();
  if (!server.player.main.HasClan()) throw Refusal("bad_order", "he has no mates");

  ClanSimulation simulation(server.player, server.now());
  bool hasText = type == ChatMessageType::msg && !words.isOver();
  bool isDone = false;
  if (hasText) isDone = simulation.say(words.rest());
  else isDone = simulation.act(type);
  if (!isDone) throw Refusal("bad_order", "nobody can do that now");
}
