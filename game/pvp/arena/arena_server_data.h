// "/arena": the player's league, his rivals, what the arena's shop has left.
#pragma once
#include "game/net/server_data.h"
#include "game/pvp/arena/arena_answers.h"

class ArenaServerData : public ServerData<ArenaServerData, ArenaPack> {
 public:
  Text Url() const override { return "/arena"; }
};

class ArenaBuyRatingBoosterSendServerData
    : public SendServerData<ArenaBuyRatingBoosterSendServerData, ArenaBuyRatingBoosterPack, ArenaBuyRatingBoosterPost> {
 public:
  Text Url() const override { return "/arena/buy_rating_booster"; }
};
