// The parts of the tower path' page: a step with its two rewards, and all that the Brass tower path bring.
#pragma once
#include "engine/core/action.h"
#include "engine/core/color.h"
#include "engine/scene/component.h"

class Button;
class Image;
class Label;
class LocalizedText;
class ResourceSlot;
struct MainPack;
struct TowerData;
struct TowerPack;
struct TowerPathData;

class TowerMasterRewardRow : public Component {
 public:
  COMPONENT(TowerMasterRewardRow, Component);

  void Init(const Ptr<TowerPathData>& info, const Ptr<TowerData>& data, const TowerPack& answer);
  void UpdateData();
  bool HasCollect() const;
  // The action gets the line.
  void SetClickCollect(std::function<void(int32_t)> action) { _collectAction.set(std::move(action)); }

 private:
  bool IsOpen() const;
  bool CanCollect(int32_t line) const;
  void ShowClimb();
  void ShowRewards();

  REQUIRED_FIELD(_collectAdeptButton, Ref<Button>);
  REQUIRED_FIELD(_collectMasterButton, Ref<Button>);
  REQUIRED_FIELD(_adeptContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_masterContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_currentText, Ref<Label>);
  REQUIRED_FIELD(_limitText, Ref<Label>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);       // once it is climbed
  REQUIRED_FIELD(_completeSwitchHide, Ref<SceneObject>);   // in its place, while it is being climbed
  REQUIRED_FIELD(_isLockShow, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_isCurrentShow, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_isLockHide, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_colorMasterImage, Ref<Image>);
  FIELD(_defaultColor, Color);
  FIELD(_noMasterColor, Color);

  Ptr<TowerPathData> _info;
  Ptr<TowerData> _data;
  List<Ref<ResourceSlot>> _adeptSlots, _masterSlots;
  Action<int32_t> _collectAction;
};

class TowerMasterBlock : public Component {
 public:
  COMPONENT(TowerMasterBlock, Component);
  void Init(const MainPack& main);

 private:
  REQUIRED_FIELD(_reviewLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_awardContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_activeSwitch, Ref<SceneObject>);
};
