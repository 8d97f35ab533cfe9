// The screen on which the player receives talent shards, and sees how far they bring him towards the next talent point.
#pragma once
#include "game/awards/award_screen.h"

class Button;
class ProgressBar;

class ScreenTalentShardsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenTalentShardsPopup, AmountAwardScreen);

  // The way of the bar. `isCounted`: the stock holds the gain already, and may have rolled over into talent points.
  struct Way {
    uint64_t from, to;
  };
  static Way WayOf(uint64_t stock, uint64_t gain, uint64_t whole, bool isCounted);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void CompletePopupAnim(uint64_t gain);

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_talentButton, Ref<Button>);
};
