// The clan duels' requests to the server. DuelsServerData gets the whole state of the duel. The answer is null if
// a request has failed.
//
//   auto duels = co_await DuelsServerData::Request();
//   auto answer = co_await DuelsShopBuySendServerData::Request(make<DuelsShopBuyPost>("tickets"));
//
// game/net/server_data.h explains the base classes StateData, Mutation and Query.
#pragma once
#include "game/net/server_data.h"
#include "game/pvp/duels/duels_answers.h"

// Gets the state of the duels. This request is a Mutation, because no answer may get lost: the server sends the
// result of a duel only once. The answer of a Query is ignored if the player does something while the Query runs.
class DuelsServerData : public StateData<DuelsServerData, DuelsPack, Mutation<DuelsServerData, DuelsPack>> {
 public:
  Text Url() const override { return "/duels"; }
  void PostReceive(DuelsPack& pack) override { pack.Init(); }
};

// Replaces the player's next rival by another one.
class DuelsRivalChangeServerData : public Mutation<DuelsRivalChangeServerData, DuelsRivalChangePack> {
 public:
  Text Url() const override { return "/duels/rival_change"; }
  void PostReceive(DuelsRivalChangePack& pack) override {
    if (pack.rival_data) pack.rival_data->Init();
  }
};

// Weakens the player's next rival, who then has less health and damage ("HD").
class DuelsBuyWeakHdServerData : public Mutation<DuelsBuyWeakHdServerData, DuelsBuyWeakHdPack> {
 public:
  Text Url() const override { return "/duels/buy_weak_hd"; }
};

// Gets the members of both clans and their battles in the duel.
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
