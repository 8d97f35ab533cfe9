// The harbour master's list of visits: what can be fought for now, who comes next, and who comes only at a higher
// level.
#pragma once
#include "game/map/activities/map_activity_lists.h"
#include "game/map/map_controller.h"
#include "game/ui/popups/popup.h"

class MapActivityPopup : public Popup {
 public:
  COMPONENT(MapActivityPopup, Popup);

  // Again whenever the map has changed.
  void Init(const Ptr<MainPack>& main, const MapController::BattleAction& battle);

 private:
  void ListLive();
  void ListComing();
  void ListLocked();
  Ref<MapActivityItem> AddRow(MapActivityItem::Rows& rows);
  void OfferBattle(MapActivityItem& row, int id);

  FIELD(_itemPrefab, TemplateOf<MapActivityItem>);
  REQUIRED_FIELD(_activityItemContainer, Ref<SceneObject>);
  FIELD(_lockList, List<MapIconType>);                     // the kinds that open with a level

  Ptr<MainPack> _main;
  MapActivityItem::Rows _activityItems, _activityItemsNext;
  MapController::BattleAction _clickBattleAction;
};
