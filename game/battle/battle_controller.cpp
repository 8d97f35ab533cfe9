#include "game/battle/battle_controller.h"

#include "game/ui/popups/empty_popup.h"

// There is no ring yet: it says so, and the battle is over.
Task<> BattleController::Initialization(Ptr<BattlePack> /*battle*/) {
  EmptyPopup::Open("battle", [] { Ended(); });
  co_return;
}
