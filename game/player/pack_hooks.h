// What the player's state needs of the features above it. Each feature sets its own hooks when the game starts; until
// then they answer as for a game without that feature.
#pragma once
#include <functional>

#include "engine/core/base.h"
#include "game/core/enums.h"

struct Clan;
struct MainPack;

struct MapPoint {
  MapType type;
  int32_t level;
};

struct PackHooks {
  // From configuration files; none when there is no such entry.
  std::function<bool(int32_t id)> IsTalentOn = [](int32_t) { return true; };
  std::function<std::optional<Text>(int32_t id)> GlovesKeyword = [](int32_t) { return std::nullopt; };
  std::function<std::optional<Text>(int32_t id)> ArtifactEventKey = [](int32_t) { return std::nullopt; };
  std::function<std::optional<Text>(int32_t id)> BannerName = [](int32_t) { return std::nullopt; };
  std::function<std::optional<MapPoint>(int32_t id)> FindMapPoint = [](int32_t) { return std::nullopt; };
  std::function<List<int32_t>()> BattlepassLevels = [] { return List<int32_t>(); };      // of the running pass, in its order

  // Something new that a red dot points at.
  std::function<void(const Text& name)> NewSkin = [](const Text&) {};
  std::function<void(int32_t id)> NewGloves = [](int32_t) {};
  std::function<void(int32_t id)> NewBanner = [](int32_t) {};
  std::function<void(bool any)> FreeSpins = [](bool) {};
  std::function<void(Clan&)> ClanBuild = [](Clan&) {};               // what the clan can build may have changed

  std::function<void(MainPack&)> MapActivities = [](MainPack&) {};   // there are new ones: their notifications are due
};
extern PackHooks packHooks;
