// The parts of AchievementsPage above the list: AchievementSelectedBlock shows one achievement, and
// AchievementProgressBlock shows the player's rank.
#pragma once
#include "game/config/files/achievements_setting_data.h"
#include "game/ui/widgets/select_item.h"

class Button;
class ChargeResourcePad;
class DotProgress;
class Label;
class ProgressBar;
struct AchInfo;

// The achievement that the player has selected: its description, his progress, and the stars that he gets for it.
class AchievementSelectedBlock : public Component {
 public:
  COMPONENT(AchievementSelectedBlock, Component);

  // `data` is null if the player has no progress in this achievement yet. Pass true for `isUpdate` if the block
  // shows this achievement already, and only its progress is new. The progress bar then moves from 0 to the new
  // value.
  void Init(const Ptr<Achievement>& item, const Ptr<AchDatum>& data, std::function<void(int id)> claimAction,
            bool isUpdate);

  // AchievementsPage uses these functions when the claimed stars fly from AwardResPad() to the rank.
  // LockRewardButton() locks the button until the next call of Init().
  void LockRewardButton();
  const Ref<ChargeResourcePad>& AwardResPad() const { return _awardResPad; }

 private:
  void ShowClaim(std::function<void(int id)> claimAction);
  void Describe(int goal);
  void ShowProgress(int goal, bool isAnimated);
  void ShowComplete();

  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_rewardButton, Ref<Button>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_awardResPad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_achDotProgress, Ref<DotProgress>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);
  FIELD(_earnedStarsText, Ref<Label>);           // the stars that the player has earned when all goals are reached

  Ptr<Achievement> _item;
  Ptr<AchDatum> _arhData;                        // the player's progress in `_item`; may be null
};

// Shows the player's rank. If he can claim the reward for a rank, the block shows this reward. Otherwise it shows
// the reward for the next rank, and how many stars he needs for it.
class AchievementProgressBlock : public Component {
 public:
  COMPONENT(AchievementProgressBlock, Component);

  // If `isShowProgress` is true, the player sees how the bar moves from 0 to his progress. Otherwise the bar stands
  // there at once.
  void Init(bool isShowProgress);
  void SetClickClaim(std::function<void()> action) { _claimAction = std::move(action); }

  // AchievementsPage uses these functions when claimed stars fly to the progress bar, and when claimed coins and
  // talent points fly from their pads. LockRewardButton() locks the button until the next call of Init().
  void LockRewardButton();
  const Ref<::ProgressBar>& ProgressBar() const { return _progressBar; }
  const Ref<ChargeResourcePad>& CoinsResPad() const { return _coinsResPad; }
  const Ref<ChargeResourcePad>& TalentResPad() const { return _talentResPad; }

 private:
  void ShowClaim();
  void ShowProgress(bool isAnimated);
  void ShowAward(uint64_t coins, uint64_t talents);

  REQUIRED_FIELD(_progressBar, Ref<::ProgressBar>);
  REQUIRED_FIELD(_rewardButton, Ref<Button>);
  REQUIRED_FIELD(_coinsResPad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_talentResPad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_rankText, Ref<Label>);
  FIELD(_goalText, Ref<Label>);                  // above the bar: "Stars to rank 1"
  FIELD(_claimText, Ref<Label>);                 // on the button: "Claim rank 1 reward"

  Ptr<AchInfo> _achInfo;
  Ptr<AchRank> _achRank;                         // the next rank; null if the configuration file contains no ranks
  std::function<void()> _claimAction;
};

// A tab for a group of achievements.
class AchievementSelectItem : public SelectItem {
 public:
  COMPONENT(AchievementSelectItem, SelectItem);
  void SetGroupIcon(AchievementGroupType group);
};
