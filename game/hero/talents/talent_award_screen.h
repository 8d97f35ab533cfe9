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
  // Returns how the bar moves when the player receives `gain` shards. `shards` is how many he has now if
  // `includesGain` is true, and how many he had before if it is false.
  //
  // Example: 10 shards become a talent point. The player had 8, and receives 5. So he gets a point, and 3 remain.
  //
  //   GetBarMovement(3, 5, 10, /*includesGain=*/true)       from 8 to 10
  //   GetBarMovement(8, 5, 10, /*includesGain=*/false)      from 8 to 13, but the bar stops at its end
  //
  // This function is public for its test.
  static Way GetBarMovement(uint64_t shards, uint64_t gain, uint64_t shardsForPoint, bool includesGain);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void CompletePopupAnim(uint64_t gain);

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_talentButton, Ref<Button>);
};
