// The requests of the shop. Their records are in shop_answers.h. ShopController sends them:
//
//   auto answer = co_await BuyCoinsSendServerData::Request(make<BuyCoinsPost>(key));
//   if (!answer) co_return;      // the request has failed
//
// A Mutation changes the player's state on the server. StateData only reads, and keeps the last answer for Own().
#pragma once
#include "game/net/server_data.h"
#include "game/shop/shop_answers.h"

// Asks what the shop sells to this player.
class ShopServerData : public StateData<ShopServerData, ShopPack> {
 public:
  Text Url() const override { return "/shop"; }
  void PostReceive(ShopPack& answer) override { answer.Init(); }
};

// Claims the stars that the player has earned by spending rubies. They raise his achievement rank.
class ShopClaimStarServerData : public Mutation<ShopClaimStarServerData, ShopClaimStarPack> {
 public:
  Text Url() const override { return "/shop/claim_rb_stars"; }
};

class BuyChestSendServerData : public Mutation<BuyChestSendServerData, BuyChestPack, BuyChestPost> {
 public:
  Text Url() const override { return "/shop/buy_chest"; }
  void PostReceive(BuyChestPack& answer) override { answer.Init(); }
};

class BuyCoinsSendServerData : public Mutation<BuyCoinsSendServerData, BuyCoinsPack, BuyCoinsPost> {
 public:
  Text Url() const override { return "/shop/buy_coins"; }
};

class BuyBoosterSendServerData : public Mutation<BuyBoosterSendServerData, BuyBoosterPack, BuyBoosterPost> {
 public:
  Text Url() const override { return "/shop/buy_booster"; }
};

class BuyEnergySendServerData : public Mutation<BuyEnergySendServerData, BuyEnergyPack, BuyEnergyPost> {
 public:
  Text Url() const override { return "/main/energy_buy"; }
  void PostReceive(BuyEnergyPack& answer) override {
    if (answer.energy) answer.energy->InitTimer();
  }
};

class BuyTicketsSendServerData : public Mutation<BuyTicketsSendServerData, BuyTicketsPack, BuyTicketsPost> {
 public:
  Text Url() const override { return "/arena/buy_tickets"; }
};

class BuyTokenSendServerData : public Mutation<BuyTokenSendServerData, BuyTokenPack, BuyTokenPost> {
 public:
  Text Url() const override { return "/shop/buy_tokens"; }
};

class BuyJewelryTokenSendServerData
    : public Mutation<BuyJewelryTokenSendServerData, BuyJewelryTokenPack, BuyJewelryTokenPost> {
 public:
  Text Url() const override { return "/shop/buy_jewelry_tokens"; }
};

class JewelryBoxOpenServerData : public Mutation<JewelryBoxOpenServerData, JewelryBoxOpenPack, JewelryBoxOpenPost> {
 public:
  Text Url() const override { return "/shop/jewelry_box_open"; }
  void PostReceive(JewelryBoxOpenPack& answer) override { answer.Init(); }
  Task<Text> GetDataTest() override;  // an answer with all kinds of prizes, for tests without a server
};
