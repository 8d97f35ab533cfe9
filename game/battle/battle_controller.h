// Leads a battle from its start to its result, and back to the main menu.
#pragma once
#include "engine/core/action.h"
#include "engine/task/task.h"
#include "game/battle/battle_send_server_data.h"

class BattleController : public Object {
 public:
  // The player has left a battle: his state is loaded anew, and the menu opens.
  static inline Action<> Ended;

  // Sets the battle up and begins it.
  virtual Task<> Initialization(Ptr<BattlePack> battle);
};
// Against another player's hero.
class PVPBattleController : public BattleController {};
// Against the boss of a hunt.
class HuntBattleController : public BattleController {};
