#include "game/battle/battle_controller.h"

Task<> BattleController::Initialization(Ptr<BattlePack> /*battle*/) {
  throw std::runtime_error("there is no stage for battles");
  co_return;
}
