// The requests of the Long Round.
#pragma once
#include "game/events/hunt/hunt_answers.h"
#include "game/net/server_data.h"

class HuntServerData : public StateData<HuntServerData, HuntPack> {
 public:
  Text Url() const override { return "/hunt"; }
  void PostReceive(HuntPack& answer) override { answer.Init(); }
};

class HuntJoinServerData : public Deed<HuntJoinServerData, HuntJoinPack> {
 public:
  Text Url() const override { return "/hunt/join"; }
};

class HuntSelectBuffServerData : public Deed<HuntSelectBuffServerData, HuntSelectBuffPack, HuntSelectBuffPost> {
 public:
  Text Url() const override { return "/hunt/select_buff"; }
};

class HuntChangeBuffServerData : public Deed<HuntChangeBuffServerData, HuntChangeBuffPack> {
 public:
  Text Url() const override { return "/hunt/change_buffs"; }
};

class HuntBuyWeakingServerData : public Deed<HuntBuyWeakingServerData, HuntBuyWeakingPack, HuntBuyWeakingPost> {
 public:
  Text Url() const override { return "/hunt/buy_weakings"; }
};

class HuntBuyBattleServerData : public Deed<HuntBuyBattleServerData, HuntBuyBattlePack> {
 public:
  Text Url() const override { return "/hunt/buy_battle"; }
};

class HuntBuyTokensServerData : public Deed<HuntBuyTokensServerData, HuntBuyTokensPack> {
 public:
  Text Url() const override { return "/hunt/buy_tokens"; }
};

class HuntClaimTokenServerData : public Deed<HuntClaimTokenServerData, HuntClaimTokenPack> {
 public:
  Text Url() const override { return "/hunt/claim_tokens"; }
};

class HuntBoxOpenServerData : public Deed<HuntBoxOpenServerData, HuntBoxOpenPack, HuntBoxOpenPost> {
 public:
  Text Url() const override { return "/hunt/box_open"; }
  void PostReceive(HuntBoxOpenPack& answer) override { answer.Init(); }
};

class HuntResetServerData : public Deed<HuntResetServerData, HuntResetPack> {
 public:
  Text Url() const override { return "/hunt/reset"; }
};

class HuntBuyTrophyServerData : public Deed<HuntBuyTrophyServerData, HuntBuyTrophyPack, HuntBuyTrophyPost> {
 public:
  Text Url() const override { return "/hunt/buy_trophy"; }
};

class HuntGetBossBoxesServerData : public Query<HuntGetBossBoxesServerData, HuntGetBossBoxesPack, HuntGetBossBoxesPost> {
 public:
  Text Url() const override { return "/hunt/get_boss_boxes"; }
};
