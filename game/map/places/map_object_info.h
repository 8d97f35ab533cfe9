// Anything that stands in the map and can be touched: Home Pier, a windmill, a boss's tent, the grotto, an activity,
// the door to another mode. The lists of visits show it in their rows, too. It never asks the server: the page fills it
// and hears its taps.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"
#include "game/core/enums.h"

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

  FIELD(mapType, MapType) = MapType::none;
  FIELD(id, int) = 0;
  Action<> DestroyActivityAction;  // an activity is about to leave

  // A place; the player holds it when there is a mine.
  void Init(const Ptr<GmDatum>& mine, const Ptr<Globalmap>& place);
  void UpdateData();
  // An activity, as what he is or else as `icon`. With a countdown of its own the view leaves when he does.
  void Init(const Ptr<TimeActivity>& activity, MapIconType icon = MapIconType::none);

  void SetRubyMine();
  void SetArenaTickets(bool hasFreeTickets);
  static void ListenToArena(IndicatorComponent& dot);
  void InitEvent(const Ptr<MainPack>& main);
  void UpdateEvent();
  void InitDuels(const Ptr<MainPack>& main);
  void UpdateDuels();

  void SetClickInfo(std::function<void(int)> action);  // a beaten boss takes none
  void SetClickClaimCoins(const std::function<void(int)>& action);
  void SetClickClaimCollect(std::function<void()> action);

  // After a claim: what was gained flies from the bubble to its counter.
  void UpdateIndicatorCoins(uint64_t coins);
  void FlyRubyToResource(uint64_t rubies);

  void ChangeSpriteOrder(bool isSelected);
  void SetScaleMapObject(float factor);
  void SetLock(bool state);
  void DeInit();
  void Delete() { object().destroy(); }

  int Id() const { return id; }
  bool IsComplete() const { return _isComplete; }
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
  void ShowHeld();
  void ShowOpponent(int level);
  void ShowSpecial(MapType kind);
  void ShowCountdown(int seconds, std::function<void()> endAction);

  FIELD(sprite, Ref<SceneObject>);  // the picture, without plate and bubble
  FIELD(spriteOrderActive, int) = 1;
  REQUIRED_FIELD(_mapObjectPad, Ref<::MapObjectPad>);
  REQUIRED_FIELD(_mapObjectContainer, Ref<SceneObject>);
  FIELD(_objectNameText, Ref<Label>);
  FIELD(_mapResourceCollect, Ref<MapResourceCollect>);
  FIELD(_attackIndicator, Ref<IndicatorComponent>);
  FIELD(_lockSwitch, Ref<SceneObject>);

  int spriteOrder = 0;
  bool _isSetObject = false, _isComplete = false;
  Ref<::MapObject> _mapObject;
  Ptr<GmDatum> _serverData;
  Ptr<Globalmap> _configData;
  Ptr<TimeActivity> _serverActivityData;
  Ptr<MainPack> _main;
  std::function<void(int)> _onClickInfo;
};
