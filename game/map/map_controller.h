// Handles what the player does on the global map: opens the popup of a place or an activity, claims and upgrades.
// The main menu connects it with the page of the map:
//
//   page->SetClickInfo([=, this](int id) { run(_mapController->Init(id, page, startBattle)); });
//   page->SetClickClaimBase([page](int id) { run(MapController::OnClickClaimMap(id, page)); });
#pragma once
#include <functional>

#include "engine/task/waits.h"

class MainMapPage;
class MapObjectPopup;
struct Globalmap;
struct TimeActivity;

class MapController : public Object {
 public:
  // Starts the battle for a place or an activity. It calls `closePopup` when the server has allowed the battle.
  using BattleAction = std::function<void(int id, std::function<void()> closePopup)>;

  // Opens the popup of the place or activity `id`, on which the player has clicked. Its battle button runs
  // `battle`.
  Task<> Init(int id, Ref<MainMapPage> page, BattleAction battle);

  // These two functions claim the coins of one mine or of all mines, add them to the player's state, and show
  // them on `page`.
  static Task<> OnClickClaimMap(int id, Ref<MainMapPage> page);
  static Task<> OnClickClaimMapAll(Ref<MainMapPage> page);
  // Claims the rubies of the ruby mine, and adds them to the player's state. Then calls `claimed` with the number
  // of rubies, or with 0 if the request has failed.
  static Task<> OnClickClaimClaimRuby(std::function<void(uint64_t rubies)> claimed);

 private:
  Task<> OpenPlace(Ptr<Globalmap> place, BattleAction battle);
  Task<> OpenActivity(Ptr<TimeActivity> activity, BattleAction battle);
  Ref<MapObjectPopup> OpenPopup(int id, bool isActivity, const BattleAction& battle);
  void ClosePopup(int id, bool isActivity) { Select(id, isActivity, false); }
  void Select(int id, bool isActivity, bool state);

  Ref<MainMapPage> _page;
};
