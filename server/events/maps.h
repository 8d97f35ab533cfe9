// The event maps, apart from their battles.
#pragma once
#include "game/config/files/hunt_setting_data.h"

// Returns the anomaly of a node on an event's map. Each event has three anomalies, which take turns along the paths.
AnomalyType anomalyAt(const Text& event, const EventMapInfo& node);
