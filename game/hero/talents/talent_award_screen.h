// The award screen for talent shards (`tal_pcs`). It shows how many shards the next talent point still needs.
#pragma once
#include "game/awards/award_screen.h"

class Button;
class ProgressBar;

class ScreenTalentShardsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenTalentShardsPopup, AmountAwardScreen);

  // The progress bar moves from one of these numbers of shards to the other.
  struct Way {
    uint64_t from;
    uint64_t to;
  };
  // Returns how the bar moves if the player receives `gain` shards. `whole` is the number of shards for a talent
  // point. `isCounted` tells whether `stock` contains the gain already. Full talent points have then been
  // subtracted from it.
  static Way GetBarMovement(uint64_t stock, uint64_t gain, uint64_t whole, bool isCounted);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void CompletePopupAnim(uint64_t gain);

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_talentButton, Ref<Button>);
};
