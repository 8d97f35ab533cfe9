// What can be fought for in the map right now, at a glance: the strip at the foot of the page, and the rows that it
// shares with the popup of visits.
#pragma once
#include "engine/template/template.h"
#include "game/map/places/map_panels.h"

class LocalizedText;
class MapObjectInfo;
class TimerItem;
struct MainPack;

class MapActivityItem : public MapFightPanel {
 public:
  using Rows = List<Ref<MapActivityItem>>;
  using Ended = std::function<void()>;
  COMPONENT(MapActivityItem, MapFightPanel);

  // The places that the player is strong enough for and doesn't hold yet; the activities who are here and unbeaten.
  static List<Ptr<Globalmap>> OpenPlaces(const MainPack& main);
  static List<Ptr<TimeActivity>> LiveActivities(const MainPack& main);
  static void SortByKind(Rows& rows);
  static void DestroyAll(Rows& rows);

  void Init(const Ptr<Globalmap>& place);
  void Init(const Ptr<TimeActivity>& activity, Ended ended);  // it counts down only when somebody wants to know the end
  void InitNextTime(const Ptr<TimeActivity>& activity, Ended ended);  // the one who comes after this activity

  void ShowLockLevel(int level);
  void ShowBattleButton(bool state);
  void ShowTimer(bool state);
  void ShowTarget(bool state);
  void SetClickBattle(std::function<void()> action) { ClickBattleAction = std::move(action); }
  void SetClickInfo(std::function<void(int)> action);
  void DeInit() { object().destroy(); }

  const Ref<::MapObjectInfo>& MapObjectInfo() const { return _objectInfo; }
  MapIconType MapType() const { return _mapType; }
  int NextTime = 0;

 private:
  void ShowKind(MapIconType kind);
  void CountDown(int seconds, Ended ended);

  REQUIRED_FIELD(_objectInfo, Ref<::MapObjectInfo>);  // without a countdown of its own, which would end it
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  FIELD(_lockLabelSwitch, Ref<SceneObject>);
  FIELD(_lockLabelText, Ref<LocalizedText>);
  FIELD(_targetSwitch, Ref<SceneObject>);

  MapIconType _mapType = MapIconType::none;
};

class MapActivityPanel : public Component {
 public:
  COMPONENT(MapActivityPanel, Component);

  void Init(const Ptr<MainPack>& main);
  void SetClickInfo(std::function<void(int)> action) { _clickInfo = std::move(action); }
  const MapActivityItem::Rows& ActivityItems() const { return _activityItems; }

 private:
  Ref<MapActivityItem> AddRow();
  void EndActivity(const Ref<MapActivityItem>& row);
  void ShowWait();

  FIELD(_itemPrefab, TemplateOf<MapActivityItem>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_listSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_infoSwitch, Ref<Label>);  // in place of an empty list
  REQUIRED_FIELD(_timerItemWait, Ref<TimerItem>);

  Ptr<MainPack> _main;
  MapActivityItem::Rows _activityItems;
  std::function<void(int)> _clickInfo;
};
