// Hides the buttons at the edge of the map's page while the player can see the places to which they lead. Otherwise
// each of these places would seem to exist twice. In a template:
//
//   <MapShortcuts _free="#freeArea" _covered="#banners, #doors">
//     <_shortcuts button="#arenaDoor" place="#_arenaObjectInfo"/>
//   </MapShortcuts>
#pragma once
#include "engine/scene/component.h"

// A button, and the place of the map to which it leads.
struct MapShortcut {
  RECORD(MapShortcut);
  FIELD(button, Ref<SceneObject>);  // an object around the real button; MapShortcuts changes its scale
  FIELD(place, Ref<SceneObject>);
};

class MapShortcuts : public Component {
 public:
  COMPONENT(MapShortcuts, Component);

  void update() override;

 private:
  bool IsInSight(const SceneObject& place) const;

  FIELD(_shortcuts, List<MapShortcut>);
  REQUIRED_FIELD(_free, Ref<SceneObject>);            // the area in which the player can see places
  REQUIRED_FIELD(_covered, List<Ref<SceneObject>>);   // the parts of that area where buttons may appear
};
