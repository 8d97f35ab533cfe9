// The parts of TowerMasterPage: a row for each step of the tower path, and a block about the master path.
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

// Fills the container with one slot for each type of reward on a line of the path, adeptLine or masterLine. The slot
// shows the total of all steps, and `namePrefab` its name.
void CreateSlotsOfPath(const Ref<SceneObject>& container, int32_t line, const Template& namePrefab);

// A step of the tower path with its two rewards.
class TowerMasterRewardRow : public Component {
 public:
  COMPONENT(TowerMasterRewardRow, Component);

  // `info` is the step with its rewards, from the settings. `data` is how far the player has come. `answer`
  // contains the number of coins in a reward, which depends on the player.
  void Init(const Ptr<TowerPathData>& info, const Ptr<TowerData>& data, const TowerPack& answer);
  void UpdateData();                             // call this when the player's progress has changed
  bool HasCollect() const;                       // the player can collect a reward of this step
  // `line` is the row of the reward: adeptLine or masterLine.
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
  FIELD(_readyAdeptSwitch, Ref<SceneObject>);              // visible together with these buttons
  FIELD(_readyMasterSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_adeptContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_masterContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_currentText, Ref<Label>);
  REQUIRED_FIELD(_limitText, Ref<Label>);
  REQUIRED_FIELD(_colorMasterImage, Ref<Image>);
  REQUIRED_FIELD(_adeptNames, Ref<Label>);                 // what an award is called
  REQUIRED_FIELD(_masterNames, Ref<Label>);
  FIELD(_takenAdeptSwitch, Ref<SceneObject>);              // visible if the player has collected the reward
  FIELD(_takenMasterSwitch, Ref<SceneObject>);
  // An award that has the card for itself is larger, and its name and its button stand beside it.
  FIELD(_scaleOfOne, float) = 1;
  FIELD(_placeOfOne, Vec2);
  FIELD(_defaultColor, Color);
  FIELD(_noMasterColor, Color);

  // A step is reached, current or locked. These objects are visible only in some of the three states.
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);       // reached
  REQUIRED_FIELD(_isCurrentShow, List<Ref<SceneObject>>);  // current
  REQUIRED_FIELD(_completeSwitchHide, Ref<SceneObject>);   // current
  REQUIRED_FIELD(_isLockShow, List<Ref<SceneObject>>);     // locked
  REQUIRED_FIELD(_isLockHide, List<Ref<SceneObject>>);     // reached or current

  Ptr<TowerPathData> _info;
  Ptr<TowerData> _data;
  List<Ref<ResourceSlot>> _adeptSlots, _masterSlots;
  Action<int32_t> _collectAction;
};

// Advertises the master path, a second row of rewards that the player can buy. Lists the total of each reward.
class TowerMasterBlock : public Component {
 public:
  COMPONENT(TowerMasterBlock, Component);
  void Init(const MainPack& main);

 private:
  REQUIRED_FIELD(_reviewLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_awardContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_activeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nextStepSwitch, Ref<SceneObject>);  // hidden when the player has climbed all steps
  REQUIRED_FIELD(_nextStepText, Ref<LocalizedText>);  // the number of the next step
  REQUIRED_FIELD(_nextStepBar, Ref<ProgressBar>);     // the victories that count for the next step
  FIELD(_namePrefab, Template);  // the name below each reward
};
