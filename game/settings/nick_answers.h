// The records of the request that changes the player's name.
#pragma once
#include "game/net/receive_data.h"

struct ChangeNickPost {
  RECORD(ChangeNickPost);
  FIELD(nick, Text);
};
struct ChangeNickPack : PaidPack {
  RECORD(ChangeNickPack, PaidPack);
  FIELD(done, bool) = false;
  FIELD(nick_chg_cnt, int32_t) = 0;  // how often the player has changed the name
};
