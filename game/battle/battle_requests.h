// What the player does in a battle: each deed is one request, and the server decides what comes of it.
#pragma once
#include "game/battle/battle_answers.h"
#include "game/net/server_data.h"

// A request that is answered like a turn.
template <class Request_, class Post_>
class StepRequest : public Mutation<Request_, BattleStepPack, Post_> {
 public:
  void PostReceive(BattleStepPack& answer) override { answer.Init(); }
};

template <class Request_>
class GadgetRequest : public Mutation<Request_, BattleStepPack, BattleGadgetPost> {
 public:
  void PostReceive(BattleStepPack& answer) override {
    answer.Init();
    answer.isGadgetAttack = true;
  }
};

class BattleStepSendServerData : public StepRequest<BattleStepSendServerData, BattleStepPost> {
 public:
  Text Url() const override { return "/battle/turn"; }
  static void DebugMap(const Text& map);                   // into the log, row by row
};

class BattleStepHuntSendServerData : public StepRequest<BattleStepHuntSendServerData, BattleStepPost> {
 public:
  Text Url() const override { return "/battle/hunt_turn"; }
};

class BattleStepPVPSendServerData : public Mutation<BattleStepPVPSendServerData, BattleStepPack, BattleStepPost> {
 public:
  Text Url() const override { return "/battle/pvp_turn"; }
  void PostReceive(BattleStepPack& answer) override {
    answer.InitPVP();
    answer.AddRivalAwards();
  }
};

class BattleGadgetSendServerData : public GadgetRequest<BattleGadgetSendServerData> {
 public:
  Text Url() const override { return "/battle/use_gadget"; }
};

class BattleGadgetHuntSendServerData : public GadgetRequest<BattleGadgetHuntSendServerData> {
 public:
  Text Url() const override { return "/battle/hunt_use_gadget"; }
};

class BattleGadgetPVPSendServerData : public GadgetRequest<BattleGadgetPVPSendServerData> {
 public:
  Text Url() const override { return "/battle/pvp_use_gadget"; }
  void PostReceive(BattleStepPack& answer) override {
    GadgetRequest::PostReceive(answer);
    answer.AddRivalAwards();
  }
};

class BattleBoosterSendServerData : public Mutation<BattleBoosterSendServerData, BattleBoosterPack, BattleBoosterPost> {
 public:
  Text Url() const override { return "/battle/use_booster"; }
};

// The shuffle of a board on which no chain can be drawn.
class BattleAutoVortexServerData : public StepRequest<BattleAutoVortexServerData, BattleAutoVortexPost> {
 public:
  Text Url() const override { return "/battle/auto_vortex"; }
};

class BattleAirstrikeServerData : public Mutation<BattleAirstrikeServerData, BattleAirstrikePack> {
 public:
  Text Url() const override { return "/battle/airstrike"; }
};

class BattleReviveSendServerData : public StepRequest<BattleReviveSendServerData, BattleRevivePost> {
 public:
  Text Url() const override { return "/battle/revive"; }
};

class BattleExitSendServerData : public Mutation<BattleExitSendServerData, ReceiveData, BattleExitPost> {
 public:
  Text Url() const override { return "/battle/exit"; }
};

// More coins for a win, after an ad.
class AdsWinServerData : public Mutation<AdsWinServerData, AdsWinPack> {
 public:
  Text Url() const override { return "/battle/ads_win_coins"; }
};

class ChestPartSendServerData : public Mutation<ChestPartSendServerData, ChestPartPack, ChestPartPost> {
 public:
  Text Url() const override { return "/battle/box_open"; }
  void PostReceive(ChestPartPack& answer) override { answer.Init(); }
};
