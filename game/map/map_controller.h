// What the player does on the global map: fights, claims, upgrades.
#pragma once
#include <functional>

#include "engine/core/object.h"

class MainMapPage;

class MapController : public Object {
 public:
  using BattleAction = std::function<void(int id, std::function<void()> startBattle)>;

  // The dialog of a place on the map; its battle button runs `battle`.
  void Init(int /*id*/, const Ref<MainMapPage>& /*page*/, const BattleAction& /*battle*/) {}
  void OnClickClaimMap(int /*id*/, const Ref<MainMapPage>& /*page*/) {}
  void OnClickClaimMapAll(const Ref<MainMapPage>& /*page*/) {}
  void OnClickClaimClaimRuby(const std::function<void(uint64_t)>& /*claimed*/) {}
};
