// The requests during a battle and after a victory, one for each thing that the player can do:
//
//   auto chain = make<BattleStepPost>("2:3,2:4");  // the column and the row of each figure, counted from 0
//   auto answer = co_await BattleStepSendServerData::Request(chain);
//   if (!answer) co_return;                        // the request has failed
//   while (auto action = answer->GetNext()) …
//
// The records that they send and receive are in battle_answers.h. The requests that start a battle are in
// battle_send_server_data.h.
#pragma once
#include "game/battle/battle_answers.h"
#include "game/net/server_data.h"

// The base of the requests that are answered by a BattleStepPack.
template <class Request_, class Post_>
class StepRequest : public Mutation<Request_, BattleStepPack, Post_> {
 public:
  void PostReceive(BattleStepPack& answer) override { answer.Init(); }
};

// The base of the requests that use a gadget.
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
  static void DebugMap(const Text& map);                   // writes a board into the log, row by row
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

// Uses a gadget in a battle against another player. The answer contains only hits of the player, because the
// rival doesn't move after a gadget.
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

// Shuffles a board on which no chain can be drawn.
class BattleAutoVortexServerData : public StepRequest<BattleAutoVortexServerData, BattleAutoVortexPost> {
 public:
  Text Url() const override { return "/battle/auto_vortex"; }
};

// Fires the rocket.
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

// Gives the player more coins for a victory, after he has watched a video.
class AdsWinServerData : public Mutation<AdsWinServerData, AdsWinPack> {
 public:
  Text Url() const override { return "/battle/ads_win_coins"; }
};

// Opens the chest that the player gets for a victory at a workshop on the map.
class ChestPartSendServerData : public Mutation<ChestPartSendServerData, ChestPartPack, ChestPartPost> {
 public:
  Text Url() const override { return "/battle/box_open"; }
  void PostReceive(ChestPartPack& answer) override { answer.Init(); }
};
