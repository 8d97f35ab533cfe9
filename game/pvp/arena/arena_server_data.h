// The requests about the arena. ArenaServerData loads the whole state: rivals, awards and shop. The other
// requests change it. The answer is null if a request has failed.
//
//   auto arena = co_await ArenaServerData::Request();
//   auto answer = co_await ArenaShopBuySendServerData::Request(make<ArenaShopBuyPost>("tickets"));
//
// game/net/server_data.h explains the base classes StateData and Mutation.
#pragma once
#include "game/net/server_data.h"
#include "game/pvp/arena/arena_answers.h"

class ArenaServerData : public StateData<ArenaServerData, ArenaPack> {
 public:
  Text Url() const override { return "/arena"; }
  void PostReceive(ArenaPack& pack) override { pack.Init(); }
};

class ArenaChangeRivalsSendServerData
    : public Mutation<ArenaChangeRivalsSendServerData, ArenaChangeRivalsPack, ArenaChangeRivalsPost> {
 public:
  Text Url() const override { return "/arena/change_rivals"; }
};

// Buys more health and damage for the player's next battle in the arena.
class ArenaAddHealthData : public Mutation<ArenaAddHealthData, ArenaAddHealthPack> {
 public:
  Text Url() const override { return "/arena/buy_add_hd"; }
};

class ArenaShopBuySendServerData : public Mutation<ArenaShopBuySendServerData, ArenaShopBuyPack, ArenaShopBuyPost> {
 public:
  Text Url() const override { return "/arena/shop_buy"; }
  void PostReceive(ArenaShopBuyPack& pack) override { pack.Init(); }
};

class ArenaBuyRatingBoosterSendServerData
    : public Mutation<ArenaBuyRatingBoosterSendServerData, ArenaBuyRatingBoosterPack, ArenaBuyRatingBoosterPost> {
 public:
  Text Url() const override { return "/arena/buy_rating_booster"; }
};
