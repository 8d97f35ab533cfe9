// The places along the two ways of an event's map: won, next to fight, or still ahead. The map's template places them.
#pragma once
#include "engine/scene/component.h"
#include "game/config/files/hunt_setting_data.h"

class IndicatorComponent;
class Label;
class SquareButtons;
struct MainPack;
struct MoonPack;

class EventMapObject : public Component {
 public:
  COMPONENT(EventMapObject, Component);

  EvenMapState MapState = EvenMapState::none;              // without a pass, all places of its way lie ahead

  void Init(const MoonPack& data, const HuntSettingData& dataInfo, const MainPack& main);
  void SetClick(std::function<void(const Text&)> action) { _clickAction = std::move(action); }
  void SetKey(const Text& key) { _keyword = key; }
  float Height() const;                                    // of the look that it shows

 private:
  void ShowKind(const EventMapInfo& info);
  void ShowPads(bool isCommon);

  FIELD(_keyword, Text);
  REQUIRED_FIELD(_button, Ref<SquareButtons>);
  REQUIRED_FIELD(_baseSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_firstMinibossSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_secondMinibossSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_bossSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_completeCheckSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_headerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_headerText, Ref<Label>);
  REQUIRED_FIELD(_numberText, Ref<Label>);
  REQUIRED_FIELD(_indicator, Ref<IndicatorComponent>);
  FIELD(_currentSwitches, List<Ref<SceneObject>>);
  FIELD(_premiumNotActiveSwitches, List<Ref<SceneObject>>);
  FIELD(_passivePadSwitches, List<Ref<SceneObject>>);
  FIELD(_premiumPadSwitches, List<Ref<SceneObject>>);
  FIELD(_passivePremiumPadSwitches, List<Ref<SceneObject>>);

  Ref<SceneObject> _look;
  std::function<void(const Text&)> _clickAction;
};

class EventMapPanel : public Component {
 public:
  COMPONENT(EventMapPanel, Component);

  void Init(const MainPack& main, const MoonPack& data, const HuntSettingData& dataInfo);
  void SetClick(const std::function<void(const Text&)>& action);
  // In the order of the template; none when there is no such place.
  Ref<EventMapObject> GetCurrentMapObject() const;
  Ref<EventMapObject> GetLastCompleteObject() const;

 private:
  List<Ref<EventMapObject>> _mapObjects;
};
