// The map of a map event. EventMapPanel is the whole map. Each EventMapObject is a place on the map where the
// player fights a battle. The template of the map decides where the places stand:
//
//   panel->Init(main, progress, eventsFile);
//   panel->SetClick([](const Text& key) { … });      // "common_7" or "eventpass_3"
//
// `eventsFile` is the configuration of the map events. The hunt uses the same record for its configuration.
//
// The map has two paths of places: one for everybody, and one for owners of an event pass.
//
// To show a place outside the map, call SetKey() and then Init() of an EventMapObject.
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

  // Returns what an opponent at this place is called, such as "Secret opponent" or "Champion". Each event has its
  // own words.
  static Text TitleOf(const EventMapInfo& info);

  void SetKey(const Text& key) { _keyword = key; }            // only needed if the template doesn't set `_keyword`
  void Init(const MoonPack& progress, const HuntSettingData& eventsFile, MainPack& main);
  // Returns `complete` if the player has won here, `current` if he can fight here now, and `next` if he can't yet.
  // Without an event pass, all places that need it have the state `next`.
  EvenMapState MapState() const { return _state; }
  // Sets the action for a tap on the place. If the player has already won there, a tap does nothing.
  void SetClick(std::function<void(const Text& key)> action) { _clickAction = std::move(action); }
  // Returns the height of the picture that is shown, which depends on the kind and state of the place.
  float Height() const;

 private:
  void ShowPicture(const EventMapInfo& info);
  void ShowPads(bool isCommon);
  void ShowGround(bool isCommon, bool isCurrent);
  void HidePads();
  void ShowTexts(const EventMapInfo& info, bool needsPass);
  void ShowPrize(const List<EventAward>& awards);
  void ShowTreasure(const List<EventAward>& awards);
  void OnClick();

  FIELD(_keyword, Text);
  REQUIRED_FIELD(_button, Ref<SquareButtons>);                // covers the picture
  REQUIRED_FIELD(_fightButton, Ref<SquareButtons>);           // shows the price, if the player can fight here now

  // ---- The picture of the place ----

  REQUIRED_FIELD(_baseSwitch, Ref<SceneObject>);              // for a common opponent
  REQUIRED_FIELD(_firstMinibossSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_secondMinibossSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_bossSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);          // for a place where the player has won
  Ref<SceneObject> _picture;                                  // the one of these pictures that is shown now

  // ---- The texts and marks of the place ----

  REQUIRED_FIELD(_headerSwitch, Ref<SceneObject>);            // the title and the number of the place: "Champion", 3
  REQUIRED_FIELD(_completeCheckSwitch, Ref<SceneObject>);     // a tick, which replaces them when the player has won
  REQUIRED_FIELD(_headerText, List<Ref<Label>>);              // the title, for the next fight and for later ones
  REQUIRED_FIELD(_numberText, List<Ref<Label>>);              // the number
  REQUIRED_FIELD(_prizePad, Ref<ResourcePad>);                // the first award, if the player can fight here now
  FIELD(_treasurePad, Ref<ResourcePad>);                      // the rubies that he can win; null at most places
  REQUIRED_FIELD(_indicator, Ref<IndicatorComponent>);
  FIELD(_premiumNotActiveSwitches, List<Ref<SceneObject>>);   // shown if the player needs an event pass
  FIELD(_currentSwitches, List<Ref<SceneObject>>);            // shown if the player can fight here now
  FIELD(_aheadSwitches, List<Ref<SceneObject>>);              // shown if he can't fight here yet
  FIELD(_shades, List<Ref<Tint>>);                            // darken the picture if he can't fight here yet

  // ---- The ground below the picture ----

  FIELD(_premiumPadSwitches, List<Ref<SceneObject>>);         // needs an event pass; the player can fight here now
  FIELD(_passivePremiumPadSwitches, List<Ref<SceneObject>>);  // needs an event pass; he can't fight here now
  FIELD(_passivePadSwitches, List<Ref<SceneObject>>);         // for everybody; he can't fight here now

  EvenMapState _state = EvenMapState::none;
  std::function<void(const Text& key)> _clickAction;
};

class EventMapPanel : public Component {
 public:
  COMPONENT(EventMapPanel, Component);

  void Init(MainPack& main, const MoonPack& progress, const HuntSettingData& eventsFile);
  // Sets the action for a tap on any place of the map.
  void SetClick(const std::function<void(const Text& key)>& action);
  // Returns the place where the player can fight next, or null. An event pass opens a second path of places. If the
  // player can fight on both paths, returns the place that comes first in the map's template.
  Ref<EventMapObject> GetCurrentMapObject() const;
  // Returns a place where the player has won, or null if he has won nowhere. If there are several, returns the one
  // that comes last in the map's template.
  Ref<EventMapObject> GetLastCompleteObject() const;

 private:
  List<Ref<EventMapObject>> _mapObjects;
};
