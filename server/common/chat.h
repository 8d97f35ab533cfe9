// The clan's chat, of which the last 200 messages are kept. As time passes, members act about every 20 minutes, first
// the change and then its message, and one replies 20 s after the player.
#pragma once
#include "game/player/clan.h"
#include "server/game_server.h"

// The only way in: it numbers the message and queues its push. Returns its number; without a clan, -1.
int post(GameServer& server, const Ptr<ClanMessage>& message);

// What happened to the clan, and what one of them has said or done; 0 is the player.
Ptr<ClanMessage> notice(ChatMessageType type, const ClanTextData& data = {});
Ptr<ClanMessage> messageBy(const Player& player, int otherPlayer, ChatMessageType type, const ClanTextData& data = {});
Ptr<ClanMessage> messageAbout(const Player& player, int otherPlayer, Ptr<ClanMessage> message);  // whom it concerns
Ptr<ClanMessage> postedMessage(const Player& player, int number);  // to change it; none when it is gone
List<Ptr<ClanMessage>> openRequests(const Player& player);  // to join, that nobody has answered yet
// Who comes aboard finds that the others have been talking.
void recallTalk(GameServer& server);

// For "/clans/msg_offset": ten, the newest first. New ones are the latest after that number; old ones those just before
// it.
List<Ptr<ClanMessage>> chatPage(const Player& player, int offset, bool isNew);

// One of the clan, or somebody who wants to be, does this now. False when nobody can.
bool letMemberAct(GameServer& server, ChatMessageType type);
// After the fort has built on, so that a build which they begin isn't shortened by the time before it.
void letMembersAct(GameServer& server, int64_t before, int64_t now);

// What a phone would be sent. Nothing here delivers it; a test may.
struct QueuedPush {
  RECORD(QueuedPush);
  FIELD(topic, Text);  // empty: meant for the player himself
  FIELD(keyword, Text);
  FIELD(data_str, Text);
};
void pushToPlayer(Player& player, const Text& keyword, const Text& data = "");
List<QueuedPush> takePushes(Player& player);
