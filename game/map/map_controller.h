// What the player does in the map: looks at a place or an activity, empties mills and the grotto, upgrades.
#pragma once
#include <functional>

#include "engine/task/waits.h"

class MainMapPage;
class MapObjectPopup;
struct Globalmap;
struct TimeActivity;

class MapController : public Object {
 public:
  using BattleAction = std::function<void(int id, std::function<void()> startBattle)>;

  // The popup of a place or an activity; its battle button runs `battle`.
  Task<> Init(int id, Ref<MainMapPage> page, BattleAction battle);

  static Task<> OnClickClaimMap(int id, Ref<MainMapPage> page);
  static Task<> OnClickClaimMapAll(Ref<MainMapPage> page);
  static Task<> OnClickClaimClaimRuby(std::function<void(uint64_t)> claimed);      // 0 when it has failed

 private:
  Task<> OpenPlace(Ptr<Globalmap> place, BattleAction battle);
  Task<> OpenActivity(Ptr<TimeActivity> activity, BattleAction battle);
  Ref<MapObjectPopup> OpenPopup(int id, bool isActivity, const BattleAction& battle);
  void ClosePopup(int id, bool isActivity) { Select(id, isActivity, false); }
  void Select(int id, bool isActivity, bool state);

  Ref<MainMapPage> _page;
};
