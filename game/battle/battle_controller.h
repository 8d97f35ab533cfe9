// Leads a battle from its start to its result, and back to the main menu.
#pragma once
#include "engine/task/task.h"
#include "game/battle/battle_send_server_data.h"

class BattleController : public Object {
 public:
  // Sets the battle up and begins it. Whoever has no stage for it goes back to the menu.
  virtual Task<> Initialization(Ptr<BattlePack> battle);
};
// Against another player's hero.
class PVPBattleController : public BattleController {};
// Against the boss of a hunt.
class HuntBattleController : public BattleController {};
