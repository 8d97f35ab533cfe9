// The view of an object on the global map that the player can press: a permanent place, a timed activity, or the
// entrance to another mode. The lists of activities contain such views, too.
//
// First call the function that fits the object. Then set what a click does, for example by SetClickInfo().
//
//   a place              Init(main->GetGmDatumById(place->id), place)
//   a timed activity     Init(activity)
//   the ruby mine        SetRubyMine()
//   the arena            SetArenaTickets(hasFreeTickets)
//   the current event    InitEvent(main)
//   the duels            InitDuels(main)
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"
#include "game/core/enums.h"

class Image;
class IndicatorComponent;
class Label;
class MapObject;
class MapObjectPad;
class MapResourceCollect;
class TimerItem;
struct GmDatum;
struct Globalmap;
struct MainPack;
struct TimeActivity;

class MapObjectInfo : public Component, public PointerTarget {
 public:
  COMPONENT(MapObjectInfo, Component);
  static constexpr int mainBaseId = 1;

  FIELD(mapType, MapType) = MapType::none;              // the kind of object; `none` for an activity
  FIELD(id, int) = 0;                                   // of the place or the activity
  Action<> DestroyActivityAction;                       // runs when an activity ends, before its view is destroyed

  // Shows a permanent place. `mine` is null while the player hasn't won the place.
  void Init(const Ptr<GmDatum>& mine, const Ptr<Globalmap>& place);
  // Shows the place again, with the current state of the player.
  void UpdateData();

  // Shows a timed activity. If the view has a timer, it destroys itself when the activity ends. `icon` is a kind of
  // activity. If it is set, the view shows the model and the name of this kind instead of the activity's own.
  void Init(const Ptr<TimeActivity>& activity, MapIconType icon = MapIconType::none);

  // These functions show an entrance to another mode, or the ruby mine. Call them again when the player's state
  // has changed.
  void SetRubyMine();
  void SetArenaTickets(bool hasFreeTickets);
  void InitEvent(const Ptr<MainPack>& main);
  void InitDuels(const Ptr<MainPack>& main);
  static void AddArenaSignals(IndicatorComponent& indicator);  // the red dot shows all that is new in the arena

  // Sets what a click on the object does. The action gets the object's id. Beaten bosses ignore clicks.
  void SetClickInfo(std::function<void(int id)> action);
  // These functions set what a click on the bubble above the object does. SetClickClaimCoins() is for a place
  // with coins, and its action gets the id of the place. SetClickClaimCollect() is for all other objects, such as
  // the ruby mine.
  void SetClickClaimCoins(const std::function<void(int id)>& action);
  void SetClickClaimCollect(std::function<void()> action);

  // Call one of these functions after a claim. The coins or rubies fly from the bubble to their counter.
  void UpdateIndicatorCoins(uint64_t claimedCoins);
  void FlyRubyToResource(uint64_t rubies);

  void ChangeSpriteOrder(bool isSelected);              // a selected object is drawn above the others
  void SetScaleMapObject(float factor);
  void SetLock(bool state);                             // only shows or hides a lock; clicks work as before
  void Delete() { object().destroy(); }                 // doesn't run DestroyActivityAction

  int Id() const { return id; }
  bool IsComplete() const { return _isComplete; }       // the player has won the place
  bool IsTimeActivity() const { return _serverActivityData != nullptr; }
  const Ptr<TimeActivity>& ActivityData() const { return _serverActivityData; }
  const Ref<::MapObject>& MapObject() const { return _mapObject; }
  const Ref<::MapObjectPad>& MapObjectPad() const { return _mapObjectPad; }

  void created() override { spriteOrder = object().sorting(); }
  void clicked(const Pointer&) override;

 protected:
  void SetName(const Text& name);

  FIELD(_timerItem, Ref<TimerItem>);
  FIELD(_timerSwitch, Ref<SceneObject>);

 private:
  void DeInit();
  void UpdateEvent();
  void UpdateDuels();
  void RefreshServerData();
  void ShowPlace();
  void ShowHeld();
  bool CanBuyUpgrade() const;
  void ShowOpponent(int level, MapIconType kind);
  void ShowActivity(const Ptr<TimeActivity>& activity, MapIconType kind);
  void ShowSpecial(MapType kind);
  void ShowCountdown(int seconds, std::function<void()> endAction);

  FIELD(sprite, Ref<SceneObject>);                      // contains the model, but not the name plate and the bubble
  FIELD(spriteOrderActive, int) = 1;                    // the drawing order while the object is selected
  REQUIRED_FIELD(_mapObjectPad, Ref<::MapObjectPad>);   // the name plate
  REQUIRED_FIELD(_mapObjectContainer, Ref<SceneObject>);
  FIELD(_objectNameText, Ref<Label>);
  FIELD(_mapResourceCollect, Ref<MapResourceCollect>);  // the bubble
  FIELD(_attackIndicator, Ref<IndicatorComponent>);
  FIELD(_fightPrize, Ref<Image>);                       // the main prize of the battle
  FIELD(_prizeText, Ref<Label>);                        // the name of the main prize
  FIELD(_ownLevelText, Ref<Label>);                     // the level of the player, who lives in the main base
  FIELD(_lockSwitch, Ref<SceneObject>);
  FIELD(_openLevelText, Ref<Label>);                    // the level at which the ruby mine opens

  int spriteOrder = 0;                                  // the drawing order while the object isn't selected
  bool _isSetObject = false;                            // the model was created
  bool _isComplete = false;
  Ref<::MapObject> _mapObject;
  Ptr<GmDatum> _serverData;                             // only for a place that the player has won
  Ptr<Globalmap> _configData;                           // only for a place
  Ptr<TimeActivity> _serverActivityData;                // only for an activity
  Ptr<MainPack> _main;
  std::function<void(int)> _onClickInfo;
};
