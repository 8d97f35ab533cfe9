// The requests of the map events. Their records are in moon_answers.h.
#pragma once
#include "game/events/moon/moon_answers.h"
#include "game/net/server_data.h"

// The player's state in the event. MoonServerData::Own() returns it.
class MoonServerData : public StateData<MoonServerData, MoonPack> {
 public:
  Text Url() const override { return "/moon"; }
  void PostReceive(MoonPack& answer) override { answer.Init(); }
};

class MoonJoinServerData : public Mutation<MoonJoinServerData, MoonJoinPack> {
 public:
  Text Url() const override { return "/moon/join"; }
};

class MoonBuyResourceServerData : public Mutation<MoonBuyResourceServerData, MoonBuyResourcePack> {
 public:
  Text Url() const override { return "/moon/buy_event_tickets"; }
};

class MoonBoxOpenServerData : public Mutation<MoonBoxOpenServerData, MoonBoxOpenPack, MoonBoxOpenPost> {
 public:
  Text Url() const override { return "/moon/box_open"; }
  void PostReceive(MoonBoxOpenPack& answer) override { answer.Init(); }
};

class MoonResetServerData : public Mutation<MoonResetServerData, MoonResetPack> {
 public:
  Text Url() const override { return "/moon/reset"; }
};

// No screen sends this request. It claims the tokens of another event, the hunt.
class MoonClaimTokenServerData : public Mutation<MoonClaimTokenServerData, MoonClaimTokenPack> {
 public:
  Text Url() const override { return "/hunt/claim_tokens"; }
};
