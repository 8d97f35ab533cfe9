// The chat of the player's clan. A message is either a text that somebody has written (`msg`), or reports
// something that has happened. The last 200 messages are kept. The other members are simulated: as time passes,
// one of them does something about every 20 minutes, and one answers 20 seconds after the player has written.
//
//   postToChat(server, messageBy(server.player, thePlayer, ChatMessageType::duel_full));
#pragma once
#include "game/player/clan.h"
#include "server/game_server.h"

// --- Writing messages ---

// Adds a message to the chat, gives it a number, and queues its push notification. All messages come into the
// chat this way. Returns the number, or -1 if the player has no clan.
int postToChat(GameServer& server, const Ptr<ClanMessage>& message);

// Longer names for some types of messages. The requests are those of players who want to join a clan.
inline constexpr auto requestAccepted = ChatMessageType::req_a, requestRefused = ChatMessageType::req_r;
inline constexpr auto invitationAccepted = ChatMessageType::inv_a, invitationRefused = ChatMessageType::inv_r;
inline constexpr auto rankRaised = ChatMessageType::priv_u, rankLowered = ChatMessageType::priv_d;

// Where a function takes the id of another player, this id means the player himself.
inline constexpr int thePlayer = 0;

// Returns a message without an author, such as "the new room is finished". Doesn't post it.
Ptr<ClanMessage> notice(ChatMessageType type, const ClanTextData& data = {});
// Returns a message by `author`, which is the id of another player or `thePlayer`. Doesn't post it.
Ptr<ClanMessage> messageBy(const Player& player, int author, ChatMessageType type, const ClanTextData& data = {});
// Sets which player the message is about, for example the removed member. Returns the message.
Ptr<ClanMessage> messageAbout(const Player& player, int concerned, Ptr<ClanMessage> message);

// --- Reading messages ---

// Returns up to ten messages, the newest first. `wantsNewer` decides whether they come after the message with this
// number or before it. The returned messages count as read.
List<Ptr<ClanMessage>> chatPage(Player& player, int messageNumber, bool wantsNewer);
// Returns the message with this number, or null if it is no longer kept. The caller can change it.
Ptr<ClanMessage> postedMessage(const Player& player, int number);
// Returns the requests to join the clan that nobody has answered yet.
List<Ptr<ClanMessage>> openRequests(const Player& player);

// --- Simulated members ---

// Fills the chat with some earlier messages. Call this when the player has joined a clan.
void addEarlierMessages(GameServer& server);
// Lets something happen in the clan, and posts the message of this type about it. With ChatMessageType::join, for
// example, somebody joins the clan. Returns false if that isn't possible now.
bool simulateAction(GameServer& server, ChatMessageType type);
// Simulates what the other members of the player's clan have done from `before` to `now`. Called before each
// request, by server/clans/fort.cpp.
void simulateMembers(GameServer& server, int64_t before, int64_t now);

// --- Push notifications ---

// A push notification that the server has queued. Only tests read the queue. Nothing is sent to a phone.
struct QueuedPush {
  RECORD(QueuedPush);
  FIELD(topic, Text);                      // a clan's chat; empty if the push is for the player alone
  FIELD(keyword, Text);
  FIELD(data_str, Text);
};
void pushToPlayer(Player& player, const Text& keyword, const Text& data = "");
List<QueuedPush> takePushes(Player& player);               // returns the queued ones and empties the queue
