// Requests that link the player's progress to an account on the platform. The class GameCenter knows the ids of
// this account. Send the requests in this order:
//
//   auto owner = co_await GameCenterCheckSendServerData::Request(checkPost);  // asks to whom the account is linked
//   auto linked = co_await GameCenterSendServerData::Request(post);           // links the account to this player
//
// If the account is linked to another player already, the second request doesn't change that. Then restart the game
// by MainController::ResetScena(), which loads that player. So ask for a confirmation before the second request. An
// answer is null if its request has failed.
#pragma once
#include "game/net/server_data.h"

struct GameCenterCheckPost {
  RECORD(GameCenterCheckPost);
  FIELD(google_id, Text);        // GameCenter::GoogleUserId()
  FIELD(gamecenter_id, Text);    // GameCenter::SocialUserId(), which is always empty on Android
};
// The answer names the player to whom the account is linked already. If the account isn't linked to any player,
// all fields are empty.
struct GameCenterCheckPack : ReceiveData {
  RECORD(GameCenterCheckPack, ReceiveData);
  FIELD(prf_id, Text);
  FIELD(nick, Text);
  FIELD(level, int32_t) = 0;
};
class GameCenterCheckSendServerData
    : public Query<GameCenterCheckSendServerData, GameCenterCheckPack, GameCenterCheckPost> {
 public:
  Text Url() const override { return "/main/check_game_center"; }
  Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries) override;
};

struct GameCenterPost {
  RECORD(GameCenterPost);
  FIELD(google_id, Text);        // GameCenter::GoogleUserId()
  FIELD(google_token, Text);     // GameCenter::GoogleTokenId(); proves that the account belongs to the player
  FIELD(gamecenter_id, Text);    // GameCenter::SocialUserId(), which is always empty on Android
};
struct GameCenterPack : ReceiveData {
  RECORD(GameCenterPack, ReceiveData);
  FIELD(prf_id, Text);           // the id of the player to whom the account is linked now
};
class GameCenterSendServerData : public Attempt<GameCenterSendServerData, GameCenterPack, GameCenterPost> {
 public:
  Text Url() const override { return "/main/set_game_center_id"; }
};
