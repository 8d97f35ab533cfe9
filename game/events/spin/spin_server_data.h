// The requests of the spin event. Their records are in spin_answers.h.
#pragma once
#include "game/events/spin/spin_answers.h"
#include "game/net/server_data.h"

// The player's state in the event. SpinServerData::Own() returns it.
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
