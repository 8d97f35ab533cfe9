// The settings of the hunt and of the event maps, which are two files of the same form. The client needs only the
// file of the present event, and reads it into a HuntSettingData. The server needs both files at the same time, so
// each has a type of its own:
//
//   config<HuntFile>().GetById(bossId)
//   config<EventMapsFile>().nodesOf("moon")
#pragma once
#include "game/config/files/hunt_setting_data.h"

struct HuntFile : HuntSettingData {
  Text FileName() const override { return "hunt"; }
};

struct EventMapsFile : HuntSettingData {
  Text FileName() const override { return "moon"; }

  // Returns the nodes of an event's map, or nullptr if the event has no map.
  const List<Ptr<EventMapInfo>>* nodesOf(std::string_view event) const {
    if (event == "moon") return &moon_eventmap;
    if (event == "mothership") return &mothership_eventmap;
    if (event == "deep_mine") return &deep_mine_eventmap;
    if (event == "zombie") return &zombie_eventmap;
    if (event == "volcano") return &volcano_eventmap;
    if (event == "bandits") return &bandits_eventmap;
    return nullptr;
  }
};
