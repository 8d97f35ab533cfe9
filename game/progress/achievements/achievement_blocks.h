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

  // `data` is null if the player hasn't begun the achievement. With `isUpdate`, the progress bar rises from 0.
  void Init(const Ptr<Achievement>& item, const Ptr<AchDatum>& data, std::function<void(int id)> claimAction,
            bool isUpdate);
  void LockRewardButton();
  const Ref<ChargeResourcePad>& AwardResPad() const { return _awardResPad; }

 private:
  void ShowClaim(std::function<void(int id)> claimAction);
  void ShowProgress(int tier, bool isUpdate);
  void ShowComplete();

  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_rewardButton, Ref<Button>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_awardResPad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_achDotProgress, Ref<DotProgress>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);

  Ptr<Achievement> _item;
  Ptr<AchDatum> _arhData;
};

// The player's rank. It shows the stars for the next rank and its reward, or a reward that the player can claim.
class AchievementProgressBlock : public Component {
 public:
  COMPONENT(AchievementProgressBlock, Component);

  void Init(bool isShowProgress);                // with `isShowProgress`, the progress bar rises from 0
  void LockRewardButton();
  void SetClickClaim(std::function<void()> action) { _claimAction = std::move(action); }

  const Ref<::ProgressBar>& ProgressBar() const { return _progressBar; }
  const Ref<ChargeResourcePad>& CoinsResPad() const { return _coinsResPad; }
  const Ref<ChargeResourcePad>& TalentResPad() const { return _talentResPad; }

 private:
  void ShowClaim();
  void ShowProgress(bool isShowProgress);
  void ShowAward(uint64_t coins, uint64_t talents);

  REQUIRED_FIELD(_progressBar, Ref<::ProgressBar>);
  REQUIRED_FIELD(_rewardButton, Ref<Button>);
  REQUIRED_FIELD(_coinsResPad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_talentResPad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_rankText, Ref<Label>);

  Ptr<AchInfo> _achInfo;
  Ptr<AchRank> _achRank;                         // the next rank
  std::function<void()> _claimAction;
};

// A tab for a group of achievements.
class AchievementSelectItem : public SelectItem {
 public:
  COMPONENT(AchievementSelectItem, SelectItem);
  void SetGroupIcon(AchievementGroupType group);
};
