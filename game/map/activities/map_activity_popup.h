// The popup that lists the fights on the global map: the places and activities for which the player can fight now,
// the activities that begin later, and those for which his level is too low.
#pragma once
#include "game/map/activities/map_activity_lists.h"
#include "game/map/map_controller.h"
#include "game/ui/popups/popup.h"

class MapActivityPopup : public Popup {
 public:
  COMPONENT(MapActivityPopup, Popup);

  // Call this when the popup opens, and again when the map's data has changed. The battle buttons run `battle`.
  void Init(const Ptr<MainPack>& main, const MapController::BattleAction& battle);

 private:
  void ShowAll();                                          // called again when an activity has ended
  void ShowOwnLevel();
  void ListLive();
  void ShowFight(const Ref<MapActivityItem>& row, const Ptr<Globalmap>& place);
  void ShowFight(const Ref<MapActivityItem>& row, const Ptr<TimeActivity>& activity);
  void EnlargeFirst();
  void ListComing();
  void ListLocked();
  Ref<MapActivityItem> AddRow(MapActivityItem::Items& rows);
  void OfferBattle(MapActivityItem& row, int id);

  FIELD(_itemPrefab, TemplateOf<MapActivityItem>);
  FIELD(_leadPrefab, TemplateOf<MapActivityItem>);         // the first fight, which is shown larger than the others
  REQUIRED_FIELD(_leadPlace, Ref<SceneObject>);            // where the first fight is shown: above the list
  REQUIRED_FIELD(_talkSwitch, Ref<SceneObject>);           // shown instead of the first fight if there is none
  REQUIRED_FIELD(_activityItemContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);                 // the player's level, or how he gets the first fight
  FIELD(_lockList, List<MapIconType>);                     // the kinds of activities that are listed while locked

  Ptr<MainPack> _main;
  MapActivityItem::Items _activityItems;                   // what the player can fight for now
  MapActivityItem::Items _activityItemsNext;               // what comes next, and what needs a higher level
  MapController::BattleAction _clickBattleAction;
};
