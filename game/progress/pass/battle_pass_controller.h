// Controls the battle pass, which the screen calls season pass. During a season, the player reaches levels by
// winning battles, and each level has up to three prizes. This class opens the popup, collects the prizes and
// buys levels.
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/enums.h"
#include "game/core/singleton.h"

struct BattlepassListPack;
struct MainPack;

class BattlePassController : public Singleton<BattlePassController> {
 public:
  using Done = std::function<void()>;

  // Opens the popup. `complete` runs when the popup has opened, or when it couldn't be opened.
  void Open(const Done& complete) { run(Opening(complete)); }

  // The buttons of the popup call the functions below. Open() connects them.

  // Collect one prize, or all prizes. `complete` runs when the player has seen them. ClickCollect also calls it if
  // the request has failed.
  Task<> ClickCollect(BattlePassType type, int level, Done complete);
  Task<> ClickCollectAll(Done complete);

  // Open the popup that sells the next level, or buy this level at once. `onBought` runs only after a purchase.
  void OpenBuyLevelPopup(const Done& onBought);
  Task<> ClickBuyLevel(Done onBought);

 private:
  Task<> Opening(Done complete);
  void OpenPopup(const Ptr<BattlepassListPack>& levels);
  Task<> Collect(BattlePassType type, int level);

  Ptr<MainPack> _main;
  Ptr<BattlepassListPack> _levels;  // the levels that the open popup shows
};
