// Requests that link the player's progress to an account on the platform. Send them in this order:
//
// 1. GameCenterCheckSendServerData finds out whether the account is linked to another player already.
// 2. GameCenterSendServerData links the account to this player. If it belongs to another player, the game
//    continues as that player. So ask for a confirmation first.
#pragma once
#include "game/net/server_data.h"

struct GameCenterCheckPost {
  RECORD(GameCenterCheckPost);
  FIELD(google_id, Text);
  FIELD(gamecenter_id, Text);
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
  FIELD(google_id, Text);
  FIELD(google_token, Text);
  FIELD(gamecenter_id, Text);
};
// `prf_id` is the id of the player to whom the account is linked now. The game continues as this player.
struct GameCenterPack : ReceiveData {
  RECORD(GameCenterPack, ReceiveData);
  FIELD(prf_id, Text);
};
class GameCenterSendServerData : public Attempt<GameCenterSendServerData, GameCenterPack, GameCenterPost> {
 public:
  Text Url() const override { return "/main/set_game_center_id"; }
};
