// The event maps between their fights.
#pragma once
#include "game/config/files/hunt_setting_data.h"

// Each event has three, and they come one after the other along its way.
AnomalyType anomalyAt(const Text& event, const EventMapInfo& node);
