// The season pass: a month of levels that wins unlock, each with up to three prizes. Opens its window, claims and buys.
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

  // The action runs when the opening is over, whether the window is there or not.
  void Open(const Done& closeEventPopupAction) { run(Opening(closeEventPopupAction)); }

  // `complete` runs when the prizes have been shown; after a single claim also when there are none.
  Task<> ClickCollect(BattlePassType type, int level, Done complete);
  Task<> ClickCollectAll(Done complete);
  // `action` and `complete` run after a purchase.
  void OpenBuyLevelPopup(const Done& action);
  Task<> ClickBuyLevel(Done complete);

 private:
  Task<> Opening(Done closeEventPopupAction);
  void ShowWindow(const Ptr<BattlepassListPack>& levels);

  Ptr<MainPack> _main;
};
