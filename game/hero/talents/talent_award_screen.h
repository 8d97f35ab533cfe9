// The award screen for talent shards (`tal_pcs`). It shows how many shards the next talent point still needs.
// TakeAwards() gives the shards to the player, and opens the screen (see game/awards/award_controler.h):
//
//   co_await TakeAwards({make<AwardItem>(AwardType::tal_pcs, 5)}, CategoryType::reward, ReasonType::battle_win);
#pragma once
#include "game/awards/award_screen.h"

class Button;
class ProgressBar;

class ScreenTalentShardsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenTalentShardsPopup, AmountAwardScreen);

  // The progress bar moves between these two numbers of shards.
  struct Way {
    uint64_t from;
    uint64_t to;
  };
  // Returns how the bar moves when the player receives `gain` shards. A full bar becomes a talent point. Example: a
  // point needs 10 shards. The player had 8 shards, and receives 5. The bar moves from 8 to 10, and 3 shards
  // remain.
  //
  // If `includesGain` is true, `shards` is the number after the gain, which is 3 in the example. Otherwise it is
  // the number before the gain, 8. Then the result goes beyond the end of the bar, to 13, but the bar stops at 10.
  // This function is public for its test.
  static Way GetBarMovement(uint64_t shards, uint64_t gain, uint64_t shardsForPoint, bool includesGain);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void CompletePopupAnim(uint64_t gain);

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_talentButton, Ref<Button>);
};
