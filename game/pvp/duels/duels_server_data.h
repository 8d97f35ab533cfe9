// The clan duels' requests to the server. DuelsServerData gets the whole state of the duel. The answer is null if
// a request has failed.
//
//   auto duels = co_await DuelsServerData::Request();
#pragma once
#include "game/net/server_data.h"
#include "game/pvp/duels/duels_answers.h"

// This request is a Mutation, because the server sends the result of a duel only once, and the answer to a Query
// can be thrown away.
class DuelsServerData : public StateData<DuelsServerData, DuelsPack, Mutation<DuelsServerData, DuelsPack>> {
 public:
  Text Url() const override { return "/duels"; }
  void PostReceive(DuelsPack& pack) override { pack.Init(); }
};

class DuelsRivalChangeServerData : public Mutation<DuelsRivalChangeServerData, DuelsRivalChangePack> {
 public:
  Text Url() const override { return "/duels/rival_change"; }
  void PostReceive(DuelsRivalChangePack& pack) override {
    if (pack.rival_data) pack.rival_data->Init();
  }
};

class DuelsBuyWeakHdServerData : public Mutation<DuelsBuyWeakHdServerData, DuelsBuyWeakHdPack> {
 public:
  Text Url() const override { return "/duels/buy_weak_hd"; }
};

class DuelsStatsServerData : public Query<DuelsStatsServerData, DuelsStatsPack> {
 public:
  Text Url() const override { return "/duels/stats"; }
  void PostReceive(DuelsStatsPack& pack) override { pack.Init(); }
};

class DuelsShopBuySendServerData : public Mutation<DuelsShopBuySendServerData, DuelsShopBuyPack, DuelsShopBuyPost> {
 public:
  Text Url() const override { return "/duels/shop_buy"; }
  void PostReceive(DuelsShopBuyPack& pack) override { pack.Init(); }
};
