// The map of a map event. EventMapPanel is the whole map, and each EventMapObject on it is one place where the
// player fights. The template of the map says where the places stand:
//
//   panel->Init(main, progress, eventsFile);
//   panel->SetClick([](const Text& key) { … });      // "common_7" or "eventpass_3"
//
// The map has two tracks of places: one for everybody, and one for owners of an event pass.
//
// To show a single place elsewhere, call SetKey() and then Init() of an EventMapObject.
#pragma once
#include "engine/scene/component.h"
#include "game/config/files/hunt_setting_data.h"

class IndicatorComponent;
class Label;
class ResourcePad;
class SquareButtons;
class Tint;
struct EventAward;
struct MainPack;
struct MoonPack;

class EventMapObject : public Component {
 public:
  COMPONENT(EventMapObject, Component);

  // Returns "Rival" or "Champion", in the words of the current event.
  static Text TitleOf(const EventMapInfo& info);

  void SetKey(const Text& key) { _keyword = key; }  // only needed if the template doesn't set `_keyword`
  void Init(const MoonPack& progress, const HuntSettingData& eventsFile, MainPack& main);
  // Returns `complete` if the player has won here, `current` if he can fight here now, and `next` if he can't yet.
  // Without an event pass, all places that need it have the state `next`.
  EvenMapState MapState() const { return _state; }
  // Sets the action for a tap. It isn't called if the player has won this place already.
  void SetClick(std::function<void(const Text& key)> action) { _clickAction = std::move(action); }
  // Returns the height of the picture that is shown, which depends on the kind and state of the place.
  float Height() const;

 private:
  void ShowPicture(const EventMapInfo& info);
  void ShowPads(bool isCommon);
  void HidePads();
  void ShowTexts(const EventMapInfo& info, bool needsPass);
  void ShowPrize(const List<EventAward>& awards);
  void ShowTreasure(const List<EventAward>& awards);
  void OnClick();

  FIELD(_keyword, Text);
  REQUIRED_FIELD(_button, Ref<SquareButtons>);

  // A picture for each kind of place, and one for a place that the player has won. `_picture` is the shown one.
  REQUIRED_FIELD(_baseSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_firstMinibossSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_secondMinibossSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_bossSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);
  Ref<SceneObject> _picture;

  // The title and the number of this place on the map, such as "Rival" and 3. If the player has won the battle
  // there, a tick is shown instead.
  REQUIRED_FIELD(_completeCheckSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_headerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_headerText, List<Ref<Label>>);  // one for the next fight, and one for later ones
  REQUIRED_FIELD(_numberText, List<Ref<Label>>);
  REQUIRED_FIELD(_prizePad, Ref<ResourcePad>);  // the first award, if the player can fight here now
  FIELD(_treasurePad, Ref<ResourcePad>);  // the rubies that wait here, where the template shows a heap of them
  REQUIRED_FIELD(_indicator, Ref<IndicatorComponent>);
  FIELD(_premiumNotActiveSwitches, List<Ref<SceneObject>>);  // shown if the player lacks the necessary pass
  FIELD(_currentSwitches, List<Ref<SceneObject>>);  // shown if the player can fight here now
  FIELD(_aheadSwitches, List<Ref<SceneObject>>);  // shown if he can't fight here yet
  FIELD(_shades, List<Ref<Tint>>);  // darken the picture if he can't fight here yet

  // The ground below the picture. Places that need an event pass look different from those for everybody.
  FIELD(_premiumPadSwitches, List<Ref<SceneObject>>);  // needs the pass, and the player can fight here now
  FIELD(_passivePremiumPadSwitches, List<Ref<SceneObject>>);  // needs the pass, and he can't fight here now
  FIELD(_passivePadSwitches, List<Ref<SceneObject>>);  // for everybody, and he can't fight here now

  EvenMapState _state = EvenMapState::none;
  std::function<void(const Text& key)> _clickAction;
};

class EventMapPanel : public Component {
 public:
  COMPONENT(EventMapPanel, Component);

  void Init(MainPack& main, const MoonPack& progress, const HuntSettingData& eventsFile);
  void SetClick(const std::function<void(const Text& key)>& action);  // for all places
  // Returns the place where the player can fight next, or null. Owners of an event pass can have two such places:
  // one for everybody, and one that needs the pass. Then returns the first one in the map's template.
  Ref<EventMapObject> GetCurrentMapObject() const;
  // Returns a place that the player has won, or null if he has won none. If he has won several, returns the one
  // that stands last in the map's template.
  Ref<EventMapObject> GetLastCompleteObject() const;

 private:
  List<Ref<EventMapObject>> _mapObjects;
};
