// The event maps. The map of an event has two paths of nodes: a common one for all players, and one for players
// with the event pass. Each node is a battle (server/battle/places.cpp).
#pragma once
#include "game/config/files/hunt_setting_data.h"

// The ids of the last nodes that the player has won on the two paths. Each path begins with the id 1.
struct EventMapState {
  RECORD(EventMapState);
  FIELD(common_id, int) = 0;
  FIELD(eventpass_id, int) = 0;
};

// Returns the anomaly of a node on an event's map. Each event has three anomalies, which take turns along its two
// paths.
AnomalyType anomalyAt(const Text& event, const EventMapInfo& node);
