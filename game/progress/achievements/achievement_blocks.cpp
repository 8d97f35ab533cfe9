/*
 * Fills the two panels above the achievement list from the player's data. Each Init() stores the
 * records that its helpers read, so no helper may run before it. It then picks one state, either a
 * claim, progress or, for a single achievement, completion, and leaves the rest to the helper for
 * that state. The widgets are reused from call to call, so each path must set the visibility of
 * whatever another path may have changed.
 */
#include "game/progress/achievements/achievement_blocks.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/dot_progress.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(AchievementSelectedBlock);
DESCRIBE_COMPONENT(AchievementProgressBlock);
DESCRIBE_COMPONENT(AchievementSelectItem);

namespace {
// Only the preview of the next rank uses this number. The talent points of a claim come from
// `claim_tal_pts`.
constexpr uint64_t talentsPerRank = 1;

// Shows the progress towards a goal. If `isAnimated` is true, the bar moves from 0 to the value.
void ShowGoal(ProgressBar& bar, int value, int goal, bool isAnimated) {
  int shownValue = std::max(value, 0);
  // For 7 of 10, an animated bar runs from 0 to 7. Otherwise start and end are both 7.
  int startValue = isAnimated ? 0 : shownValue;
  bar.RunUp(std::max(goal, 0), startValue, shownValue);
}
}  // namespace

void AchievementSelectedBlock::Init(const Ptr<Achievement>& item, const Ptr<AchDatum>& data,
                                    std::function<void(int)> claimAction, bool isUpdate) {
  _item = item;
  _arhData = data;

  int goalCount = item->GetCount();
  int goalsReached = data ? data->iteration : 0;
  bool hasAward = data && data->IsAward();

  // Only ShowComplete() shows this switch again. The other two states rely on it being hidden
  // here.
  show(_completeSwitch, false);
  show(_rewardButton, hasAward);
  // Undoes LockRewardButton(), which may have been called for the previous claim.
  _rewardButton->setInteractable(true);
  _achDotProgress->Init(goalCount);
  _achDotProgress->SetLevel(goalsReached);
  show(_achDotProgress, goalCount > 1);

  // This check must come before the one for completion. After the last of 3 goals, `goalsReached`
  // is 3 and both conditions hold, but the player must still be able to claim the stars of goal 2.
  if (hasAward) {
    Describe(/*goal=*/goalsReached - 1);  // the goal that the player has just reached
    ShowClaim(std::move(claimAction));
    return;
  }

  bool hasReachedAll = goalsReached >= goalCount;
  if (hasReachedAll) {
    Describe(/*goal=*/goalCount - 1);  // the last one
    ShowComplete();
    return;
  }

  int nextGoal = goalsReached;  // because goals are numbered from 0
  Describe(nextGoal);
  ShowProgress(nextGoal, /*isAnimated=*/isUpdate);
}

// Shows what the player must do for this goal, for example "Win 20 battles".
void AchievementSelectedBlock::Describe(int goal) {
  showSprite(_iconImage, IconSetting::Icons().achievementIcon.Get(std::to_string(_item->id)));
  setText(_nameText, upperCase(LocalizeKey::GetAchievementName(_item->id)));
  setText(_reviewText, LocalizeKey::GetAchievementDescr(_item->id, {_item->GetLimit(goal)}));
}

// Needs `_arhData`, so Init() calls it only if there is an award. The stars come from the player's
// record here, while ShowProgress() takes them from the configuration.
void AchievementSelectedBlock::ShowClaim(std::function<void(int)> claimAction) {
  show(_progressBar, false);
  show(_awardResPad, true);
  _awardResPad->Init(ResourceType::star, _arhData->stars);
  // The handler keeps its own copy of the id, so it doesn't depend on what `_item` is at the time
  // of the click.
  setClick(_rewardButton, this, [claimAction, id = _item->id] { claimAction(id); });
}

void AchievementSelectedBlock::ShowProgress(int goal, bool isAnimated) {
  show(_progressBar, true);
  show(_awardResPad, true);
  _awardResPad->Init(ResourceType::star, _item->GetStar(goal));
  ShowGoal(*_progressBar, _arhData ? _arhData->progress : 0, _item->GetLimit(goal), isAnimated);
}

void AchievementSelectedBlock::ShowComplete() {
  show(_progressBar, false);
  show(_awardResPad, false);
  show(_completeSwitch, true);

  // Adds up the configured stars of all goals, because the player has reached each of them: goals
  // with 1, 2 and 3 stars give 6.
  int earnedStars = 0;
  for (int goal = 0; goal < _item->GetCount(); ++goal) earnedStars += _item->GetStar(goal);
  setText(_earnedStarsText, JsonLocalization::Localize("Popup.Achievement.earned_label", {earnedStars}));
}

void AchievementSelectedBlock::LockRewardButton() { _rewardButton->setInteractable(false); }

// Shows the player's rank and the reward that he can claim. If there is none, shows his progress towards the next
// rank instead.
void AchievementProgressBlock::Init(bool isShowProgress) {
  _achInfo = MainServerData::Own()->ach_info;
  _achRank = AppSettings::Achievements()->GetAchRank(_achInfo->rank + 1);
  setText(_rankText, BigDigitFormat::Get(_achInfo->rank));

  // One kind of reward is enough for a claim. The button and the bar with its text are never
  // visible together.
  bool canClaim = _achInfo->claim_coins != 0 || _achInfo->claim_tal_pts != 0;
  show(_progressBar, !canClaim);
  show(_goalText, !canClaim);
  show(_rewardButton, canClaim);
  _rewardButton->setInteractable(true);
  if (canClaim) ShowClaim();
  else ShowProgress(/*isAnimated=*/isShowProgress);
}

void AchievementProgressBlock::ShowClaim() {
  ShowAward(_achInfo->claim_coins, _achInfo->claim_tal_pts);
  setText(_claimText, JsonLocalization::Localize("Popup.Achievement.claim_button", {_achInfo->rank}));
  // Reads `_claimAction` at the time of the click, so SetClickClaim() may be called before or
  // after Init().
  setClick(_rewardButton, this, [this] { CallIfSet(_claimAction); });
}

// Shows the award for the player's next rank, and how many of the necessary stars he has.
void AchievementProgressBlock::ShowProgress(bool isAnimated) {
  const auto& nextRank = _achRank;  // null if the configuration file contains no ranks
  uint64_t coinsPerVictory = _achInfo->win_coins;
  uint64_t coins = nextRank ? nextRank->Coins(coinsPerVictory) : 0;
  ShowAward(coins, talentsPerRank);

  auto [earned, needed] = AppSettings::Achievements()->GetRankProgress(_achInfo->rank, _achInfo->stars);
  ShowGoal(*_progressBar, earned, needed, isAnimated);

  // A player of rank 4 sees the label for rank 5.
  Text goal = nextRank ? JsonLocalization::Localize("Popup.Achievement.next_rank_label", {_achInfo->rank + 1})
                       : JsonLocalization::Localize("Popup.Achievement.rank_label");
  setText(_goalText, goal);
}

// Both states use the same two pads, for the claimable amounts or for the preview.
void AchievementProgressBlock::ShowAward(uint64_t coins, uint64_t talents) {
  _coinsResPad->Init(ResourceType::coins, coins);
  _talentResPad->Init(ResourceType::talents, talents);
}

void AchievementProgressBlock::LockRewardButton() { _rewardButton->setInteractable(false); }

void AchievementSelectItem::SetGroupIcon(AchievementGroupType group) {
  SetIcon(IconSetting::Icons().achievementIcon.groupIcon.Get(group));
}
