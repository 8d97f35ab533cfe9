// Duels between clans: a week of fights for trophies.
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/enums.h"
#include "game/core/singleton.h"

struct DuelFinishedData;
struct DuelSeasonFinishedData;
struct MainPack;

class DuelsController : public Singleton<DuelsController> {
 public:
  static inline ::BattleResult BattleResult = ::BattleResult::none;    // of the last battle against a player

  // Loads its content once the player has come far enough.
  void Initialization(const Ptr<MainPack>& /*main*/) {}
  // The results of a duel and of a season, when there are any; each ends when its screen has closed.
  Task<> DuelsFinishScreenTask(Ptr<DuelFinishedData> /*duel*/) { co_return; }
  Task<> InitEndDuelSeasonPopupTask(Ptr<DuelSeasonFinishedData> /*season*/) { co_return; }

  // The window of the duels. `resultClickBattle` learns whether a fight that was chosen there has begun; `completeAction`
  // runs once the window is open, `closeAction` when it closes.
  void Open(const std::function<void(bool)>& /*resultClickBattle*/, const std::function<void()>& closeAction,
            const std::function<void()>& completeAction) {
    if (completeAction) completeAction();
    if (closeAction) closeAction();
  }
  // The same after a fight, with its result.
  void EndBattle(const std::function<void(bool)>& /*resultClickBattle*/, const std::function<void()>& closeAction) {
    if (closeAction) closeAction();
  }
};
