// The requests of the spin event. Their records are in spin_answers.h. SpinController sends them:
//
//   auto answer = co_await SpinClaimServerData::Request();
//   if (!answer) co_return;      // the request has failed
//
// A Mutation changes the player's state on the server. StateData reads this state, and keeps the last answer for
// Own().
#pragma once
#include "game/events/spin/spin_answers.h"
#include "game/net/server_data.h"

// The player's state in the spin event.
class SpinServerData : public StateData<SpinServerData, SpinPack> {
 public:
  Text Url() const override { return "/spin"; }
  void PostReceive(SpinPack& answer) override { answer.Init(); }
};

class SpinDoSpinServerData : public Mutation<SpinDoSpinServerData, SpinDoSpinPack, SpinDoSpinPost> {
 public:
  Text Url() const override { return "/spin/do_spin"; }
  void PostReceive(SpinDoSpinPack& answer) override { answer.Init(); }
};

class SpinClaimServerData : public Mutation<SpinClaimServerData, SpinClaimPack> {
 public:
  Text Url() const override { return "/spin/claim_spins"; }
};
