// The requests of the spin event. The forms and the answers are in spin_answers.h.
//
//   auto answer = co_await SpinClaimServerData::Request();
//   if (!answer) co_return;      // the request has failed
//
// A Mutation changes the player's state on the server. StateData loads this state, and stores the answer:
// SpinServerData::Own() returns the answer that was stored last.
#pragma once
#include "game/events/spin/spin_answers.h"
#include "game/net/server_data.h"

// The player's state in the spin event.
class SpinServerData : public StateData<SpinServerData, SpinPack> {
 public:
  Text Url() const override { return "/spin"; }
  void PostReceive(SpinPack& answer) override { answer.Init(); }
};

// Draws the prize of a spin, or the prizes of a pack of spins.
class SpinDoSpinServerData : public Mutation<SpinDoSpinServerData, SpinDoSpinPack, SpinDoSpinPost> {
 public:
  Text Url() const override { return "/spin/do_spin"; }
  void PostReceive(SpinDoSpinPack& answer) override { answer.Init(); }
};

// Claims the free spin of the day.
class SpinClaimServerData : public Mutation<SpinClaimServerData, SpinClaimPack> {
 public:
  Text Url() const override { return "/spin/claim_spins"; }
};
