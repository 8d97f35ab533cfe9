// The requests of the map events. The forms and the answers are in moon_answers.h.
//
//   auto answer = co_await MoonJoinServerData::Request();
//   if (!answer) co_return;      // the request has failed
//
// A Mutation changes the player's state on the server. StateData loads this state, and stores the answer:
// MoonServerData::Own() returns the answer that was stored last.
#pragma once
#include "game/events/hunt/hunt_answers.h"
#include "game/events/moon/moon_answers.h"
#include "game/net/server_data.h"

// The player's state in the map event.
class MoonServerData : public StateData<MoonServerData, MoonPack> {
 public:
  Text Url() const override { return "/moon"; }
  void PostReceive(MoonPack& answer) override { answer.Init(); }
};

class MoonJoinServerData : public Mutation<MoonJoinServerData, MoonJoinPack> {
 public:
  Text Url() const override { return "/moon/join"; }
};

// Buys event tickets.
class MoonBuyResourceServerData : public Mutation<MoonBuyResourceServerData, MoonBuyResourcePack> {
 public:
  Text Url() const override { return "/moon/buy_event_tickets"; }
};

class MoonBoxOpenServerData : public Mutation<MoonBoxOpenServerData, MoonBoxOpenPack, MoonBoxOpenPost> {
 public:
  Text Url() const override { return "/moon/box_open"; }
  void PostReceive(MoonBoxOpenPack& answer) override { answer.Init(); }
};

// Starts the player's run again at the first place of the map.
class MoonResetServerData : public Mutation<MoonResetServerData, MoonResetPack> {
 public:
  Text Url() const override { return "/moon/reset"; }
};

// Not used at present, because map events have no tokens to claim. The address is that of the hunt.
class MoonClaimTokenServerData : public Mutation<MoonClaimTokenServerData, HuntClaimTokenPack> {
 public:
  Text Url() const override { return "/hunt/claim_tokens"; }
};
