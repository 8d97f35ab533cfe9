// The requests of the hunt. Their records are in hunt_answers.h. HuntController sends them:
//
//   auto answer = co_await HuntSelectBuffServerData::Request(make<HuntSelectBuffPost>("shield"));
//   if (!answer) co_return;      // the request has failed
//
// The base class tells what a request does: a Mutation changes the player's state on the server, and a Query only
// reads. StateData is a Query whose last answer is kept, and can be read by Own().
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

class HuntSelectBuffServerData : public Mutation<HuntSelectBuffServerData, HuntSelectBuffPack, HuntSelectBuffPost> {
 public:
  Text Url() const override { return "/hunt/select_buff"; }
};

class HuntChangeBuffServerData : public Mutation<HuntChangeBuffServerData, HuntChangeBuffPack> {
 public:
  Text Url() const override { return "/hunt/change_buffs"; }
};

class HuntBuyWeakingServerData : public Mutation<HuntBuyWeakingServerData, HuntBuyWeakingPack, HuntBuyWeakingPost> {
 public:
  Text Url() const override { return "/hunt/buy_weakings"; }
};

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

class HuntResetServerData : public Mutation<HuntResetServerData, HuntResetPack> {
 public:
  Text Url() const override { return "/hunt/reset"; }
};

class HuntBuyTrophyServerData : public Mutation<HuntBuyTrophyServerData, HuntBuyTrophyPack, HuntBuyTrophyPost> {
 public:
  Text Url() const override { return "/hunt/buy_trophy"; }
};

class HuntGetBossBoxesServerData
    : public Query<HuntGetBossBoxesServerData, HuntGetBossBoxesPack, HuntGetBossBoxesPost> {
 public:
  Text Url() const override { return "/hunt/get_boss_boxes"; }
};
