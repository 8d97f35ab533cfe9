// The parts of TowerMasterPage, which shows the tower path. The player climbs the path by victories in the tower.
// Each step has two rewards: one for all players, and one for those who own the master path.
#pragma once
#include "engine/core/action.h"
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "engine/template/template.h"

class Button;
class Image;
class Label;
class LocalizedText;
class ProgressBar;
class ResourceSlot;
struct MainPack;
struct TowerData;
struct TowerPack;
struct TowerPathData;

// A step of the tower path with its two rewards.
class TowerMasterRewardRow : public Component {
 public:
  COMPONENT(TowerMasterRewardRow, Component);

  // `info` is the step with its rewards, from the settings. `data` is how far the player has come. `answer`
  // contains the number of coins in a reward, which depends on the player.
  void Init(const Ptr<TowerPathData>& info, const Ptr<TowerData>& data, const TowerPack& answer);
  void UpdateData();                                       // call this when the player's progress has changed
  bool HasCollect() const;                                 // returns whether the player can collect a reward
  // `action` runs when the player collects a reward. `line` tells which one: adeptLine or masterLine.
  void SetClickCollect(std::function<void(int32_t line)> action) { _collectAction.set(std::move(action)); }

 private:
  bool IsOpen() const;
  bool CanCollect(int32_t line) const;
  void ShowProgress();
  void ShowVictories(bool isReached, bool isCurrent);
  void ShowRewards();
  void Arrange(const Ref<SceneObject>& container, const List<Ref<ResourceSlot>>& slots, const Ref<Label>& name,
               const Ref<Button>& button) const;

  REQUIRED_FIELD(_collectAdeptButton, Ref<Button>);
  REQUIRED_FIELD(_collectMasterButton, Ref<Button>);
  FIELD(_readyAdeptSwitch, Ref<SceneObject>);              // visible together with _collectAdeptButton
  FIELD(_readyMasterSwitch, Ref<SceneObject>);             // visible together with _collectMasterButton
  REQUIRED_FIELD(_adeptContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_masterContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_currentText, Ref<Label>);
  REQUIRED_FIELD(_limitText, Ref<Label>);
  REQUIRED_FIELD(_colorMasterImage, Ref<Image>);
  REQUIRED_FIELD(_adeptNames, Ref<Label>);                 // the name of the award, if there is only one
  REQUIRED_FIELD(_masterNames, Ref<Label>);
  FIELD(_takenAdeptSwitch, Ref<SceneObject>);              // visible if the player has collected the reward
  FIELD(_takenMasterSwitch, Ref<SceneObject>);
  // The size and the position of an award if there is only one. It is larger than one of several awards.
  FIELD(_scaleOfOne, float) = 1;
  FIELD(_placeOfOne, Vec2);
  // The colours of the reward of the master path. `_noMasterColor` is for players who don't own this path.
  FIELD(_defaultColor, Color);
  FIELD(_noMasterColor, Color);
  FIELD(_lockedTint, Color);    // darkens the prizes of the master path for players who don't own it

  // Objects that are only visible in some states of the step. The player has reached the step, or he fights for it
  // now (the current step), or the step is still locked.
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);       // visible if the step is reached
  REQUIRED_FIELD(_isCurrentShow, List<Ref<SceneObject>>);  // visible if the step is current
  REQUIRED_FIELD(_completeSwitchHide, Ref<SceneObject>);   // visible if the step is current
  REQUIRED_FIELD(_isLockShow, List<Ref<SceneObject>>);     // visible if the step is locked
  REQUIRED_FIELD(_isLockHide, List<Ref<SceneObject>>);     // visible if the step isn't locked

  Ptr<TowerPathData> _info;
  Ptr<TowerData> _data;
  List<Ref<ResourceSlot>> _adeptSlots, _masterSlots;
  Action<int32_t> _collectAction;
};

// Advertises the master path, which brings a second reward for each step of the tower path. Lists how much of each
// award the master path brings altogether.
class TowerMasterBlock : public Component {
 public:
  COMPONENT(TowerMasterBlock, Component);
  void Init(const MainPack& main);

 private:
  REQUIRED_FIELD(_reviewLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_awardContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_activeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nextStepSwitch, Ref<SceneObject>);  // hidden when the player has climbed all steps
  REQUIRED_FIELD(_nextStepBar, Ref<ProgressBar>);     // the victories that count for the next step
  REQUIRED_FIELD(_nextStepText, Ref<Label>);          // the number of this step
};
