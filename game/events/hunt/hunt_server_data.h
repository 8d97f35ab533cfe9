// The requests of the hunt. The forms and the answers are in hunt_answers.h.
//
//   auto answer = co_await HuntSelectBuffServerData::Request(make<HuntSelectBuffPost>("shield"));
//   if (!answer) co_return;      // the request has failed
//
// A Mutation changes the player's state on the server, and a Query only reads something. StateData loads the
// player's state, and stores the answer: HuntServerData::Own() returns the answer that was stored last.
#pragma once
#include "game/events/hunt/hunt_answers.h"
#include "game/net/server_data.h"

// The player's state in the hunt.
class HuntServerData : public StateData<HuntServerData, HuntPack> {
 public:
  Text Url() const override { return "/hunt"; }
  void PostReceive(HuntPack& answer) override { answer.Init(); }
};

class HuntJoinServerData : public Mutation<HuntJoinServerData, HuntJoinPack> {
 public:
  Text Url() const override { return "/hunt/join"; }
};

// Takes one of the offered buffs.
class HuntSelectBuffServerData : public Mutation<HuntSelectBuffServerData, HuntSelectBuffPack, HuntSelectBuffPost> {
 public:
  Text Url() const override { return "/hunt/select_buff"; }
};

// Replaces the offered buffs by others.
class HuntChangeBuffServerData : public Mutation<HuntChangeBuffServerData, HuntChangeBuffPack> {
 public:
  Text Url() const override { return "/hunt/change_buffs"; }
};

// Buys a debuff, which makes the next boss weaker.
class HuntBuyWeakingServerData : public Mutation<HuntBuyWeakingServerData, HuntBuyWeakingPack, HuntBuyWeakingPost> {
 public:
  Text Url() const override { return "/hunt/buy_weakings"; }
};

// Buys another attempt after a lost battle.
class HuntBuyBattleServerData : public Mutation<HuntBuyBattleServerData, HuntBuyBattlePack> {
 public:
  Text Url() const override { return "/hunt/buy_battle"; }
};

class HuntBuyTokensServerData : public Mutation<HuntBuyTokensServerData, HuntBuyTokensPack> {
 public:
  Text Url() const override { return "/hunt/buy_tokens"; }
};

class HuntClaimTokenServerData : public Mutation<HuntClaimTokenServerData, HuntClaimTokenPack> {
 public:
  Text Url() const override { return "/hunt/claim_tokens"; }
};

class HuntBoxOpenServerData : public Mutation<HuntBoxOpenServerData, HuntBoxOpenPack, HuntBoxOpenPost> {
 public:
  Text Url() const override { return "/hunt/box_open"; }
  void PostReceive(HuntBoxOpenPack& answer) override { answer.Init(); }
};

// Starts the hunt again at the first boss.
class HuntResetServerData : public Mutation<HuntResetServerData, HuntResetPack> {
 public:
  Text Url() const override { return "/hunt/reset"; }
};

// Buys trophies for rubies.
class HuntBuyTrophyServerData : public Mutation<HuntBuyTrophyServerData, HuntBuyTrophyPack, HuntBuyTrophyPost> {
 public:
  Text Url() const override { return "/hunt/buy_trophy"; }
};

// Loads the boxes of one boss. The game doesn't send this request at present.
class HuntGetBossBoxesServerData
    : public Query<HuntGetBossBoxesServerData, HuntGetBossBoxesPack, HuntGetBossBoxesPost> {
 public:
  Text Url() const override { return "/hunt/get_boss_boxes"; }
};
