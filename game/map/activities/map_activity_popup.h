// The list of places on the map where something can be done now.
#pragma once
#include "game/map/map_controller.h"
#include "game/ui/popups/popup.h"

struct MainPack;

class MapActivityPopup : public Popup {
 public:
  COMPONENT(MapActivityPopup, Popup);
  void Init(const Ptr<MainPack>& /*main*/, const MapController::BattleAction& /*battle*/) {}
};
