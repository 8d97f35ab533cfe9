// The two files that the client reads into one kind of record, whichever event is on.
#pragma once
#include "game/config/files/hunt_setting_data.h"

struct HuntFile : HuntSettingData {
  Text FileName() const override { return "hunt"; }
};
struct EventMapsFile : HuntSettingData {
  Text FileName() const override { return "moon"; }

  // Of the event with that keyword; none when it has no map.
  const List<Ptr<EventMapInfo>>* nodesOf(std::string_view event) const {
    const std::pair<std::string_view, const List<Ptr<EventMapInfo>>*> maps[] = {
        {"moon", &moon_eventmap},     {"mothership", &mothership_eventmap}, {"deep_mine", &deep_mine_eventmap},
        {"zombie", &zombie_eventmap}, {"volcano", &volcano_eventmap},       {"bandits", &bandits_eventmap}};
    for (const auto& [keyword, nodes] : maps)
      if (keyword == event) return nodes;
    return nullptr;
  }
};
