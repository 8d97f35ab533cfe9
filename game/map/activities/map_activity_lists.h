// MapActivityPanel is the list at the bottom of the map's page. It shows the places and activities for which the
// player can fight. Each row of the list is a MapActivityItem. MapActivityPopup uses the same rows.
#pragma once
#include "engine/motion/tween.h"
#include "engine/template/template.h"
#include "game/map/places/map_panels.h"

class LocalizedText;
class MapObjectInfo;
class ScrollView;
class TimerItem;
struct MainPack;

// A row that shows a place, a running activity, or an activity that begins later.
//
//   row->Init(place);                    // or Init(activity, …), or InitNextTime(activity, …)
//   row->ShowBattleButton(true);
//   row->SetClickBattle([] { … });
//
// The other Show functions are for parts that only some rows need, such as the level of a locked activity.
class MapActivityItem : public MapFightPanel {
 public:
  using Items = List<Ref<MapActivityItem>>;
  using Callback = std::function<void()>;
  COMPONENT(MapActivityItem, MapFightPanel);

  // Returns the places that the player can win now: his level is high enough, and he doesn't own them yet.
  static List<Ptr<Globalmap>> OpenPlaces(const MainPack& main);
  // Returns the activities that are still running and that the player hasn't beaten.
  static List<Ptr<TimeActivity>> LiveActivities(const MainPack& main);
  static void SortByKind(Items& items);
  static void DestroyAll(Items& items);                // also empties the list

  void Init(const Ptr<Globalmap>& place);
  // Shows an activity that is running. `ended` is called at its end. If `ended` is empty, the row has no timer.
  void Init(const Ptr<TimeActivity>& activity, Callback ended);
  // Shows the activity that begins after `running`, and the time until then. `begun` is called when it begins.
  void InitNextTime(const Ptr<TimeActivity>& running, Callback begun);
  int NextTime = 0;                                    // set by InitNextTime: seconds until the activity begins

  void ShowLockLevel(int level);                       // call this after Init(), which hides the level
  void ShowTimeLeft(int seconds);                      // a second countdown, until the activity ends
  void ShowTimer(bool state);                          // shows or hides the countdown of Init() or InitNextTime()
  void ShowBattleButton(bool state);
  void ShowTarget(bool state);                         // shows or hides the opponent's level
  void SetClickBattle(std::function<void()> action) { ClickBattleAction = std::move(action); }
  void SetClickInfo(std::function<void(int id)> action);
  void DeInit() { object().destroy(); }

  const Ref<::MapObjectInfo>& MapObjectInfo() const { return _objectInfo; }
  MapIconType MapType() const { return _mapType; }     // the kind of place or activity that the row shows

 private:
  void ShowKind(MapIconType kind);
  void CountDown(int seconds, Callback atEnd);

  REQUIRED_FIELD(_objectInfo, Ref<::MapObjectInfo>);   // has no timer, so that it never destroys itself
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  FIELD(_lockLabelSwitch, Ref<SceneObject>);
  FIELD(_lockLabelText, Ref<LocalizedText>);
  FIELD(_leaveSwitch, Ref<SceneObject>);
  FIELD(_leaveTimer, Ref<TimerItem>);
  FIELD(_targetSwitch, Ref<SceneObject>);              // the plate with the opponent's level
  FIELD(_fightSwitch, Ref<SceneObject>);               // shown together with the battle button

  MapIconType _mapType = MapIconType::none;
};

// Lists the places and activities for which the player can fight now. If there are none, the panel shows the time
// until the next activity instead, or the level that the player needs.
class MapActivityPanel : public Component {
 public:
  COMPONENT(MapActivityPanel, Component);

  // Call this whenever the map's data has changed.
  void Init(const Ptr<MainPack>& main);
  // If the left edge of the list cuts an item, scrolls until it cuts none.
  void ShowWholeItem();
  void SetClickInfo(std::function<void(int id)> action) { _clickInfo = std::move(action); }
  const MapActivityItem::Items& ActivityItems() const { return _activityItems; }

  void created() override;

 private:
  Ref<MapActivityItem> AddItem();
  void RemoveItem(const Ref<MapActivityItem>& item);
  void UpdateWaitInfo();
  void ShowWait(int seconds);
  void ShowNeededLevel();
  void OnDragBegin();
  void OnDragEnd();
  float CurrentItem() const;
  void ScrollToItem(float index);

  FIELD(_itemPrefab, TemplateOf<MapActivityItem>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_listSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_infoSwitch, Ref<Label>);             // shown while the list is empty
  REQUIRED_FIELD(_timerItemWait, Ref<TimerItem>);

  Ptr<MainPack> _main;
  MapActivityItem::Items _activityItems;
  std::function<void(int)> _clickInfo;
  Ref<ScrollView> _list;                               // the items side by side; a phone shows one at a time
  float _itemAtStart = 0;                              // the CurrentItem() when the player touched the list
  Tween _scrolling;
};
