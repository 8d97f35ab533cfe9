// The request "/main/set_apns_token". It gives the server the token for sending push messages to this device.
#pragma once
#include "game/net/server_data.h"

struct ApnsTokenPost {
  RECORD(ApnsTokenPost);
  FIELD(token, Text);
};
class GameCenterApnsToken : public Mutation<GameCenterApnsToken, DonePack, ApnsTokenPost> {
 public:
  Text Url() const override { return "/main/set_apns_token"; }
};
