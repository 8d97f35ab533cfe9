#include "game/dev/battle_starter.h"

#include "engine/core/text.h"
#include "game/battle/hunt_battle_controller.h"
#include "game/battle/pvp_battle_controller.h"
#include "game/config/app_settings.h"
#include "game/core/string_extensions.h"
#include "game/events/hunt/hunt_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/loading/screen_loading.h"

namespace {
// Analytics gets the name of the screen on which the player has started a battle. Here there is no such screen.
constexpr const char* screenForAnalytics = "test";

// Requests the next battle of the hunt. First loads what the battle needs, as the hunt's dialog does when it opens.
Task<Ptr<BattlePack>> RequestHuntBattle() {
  co_await AppSettings::DownloadEvent(nameOf(BattleType::hunt));
  co_await HuntServerData::Request();
  co_return co_await BattleHuntPlayServerData::Request();
}

Task<Ptr<BattlePack>> RequestBattle(BattleType type, Text key) {
  if (type == BattleType::duel) co_return co_await BattleDuelsPlayServerData::Request();
  if (type == BattleType::hunt) co_return co_await RequestHuntBattle();
  co_return co_await BattleSendServerData::Request(make<BattlePost>(type, key));
}

BattleController& ControllerOf(BattleType type) {
  auto& hub = MainController::Instance();
  if (type == BattleType::duel) return hub.PvpBattleController();
  if (type == BattleType::hunt) return hub.HuntBattleController();
  return hub.BattleController();
}

// Starts a battle that the player normally starts in a dialog, for example in the tower's. Does the same as the
// dialog, so that journeys needn't open it.
Task<> StartWithoutDialog(BattleType type, Text key) {
  Loading loading;  // covers the screen until this function ends
  auto battle = co_await RequestBattle(type, key);
  bool hasBattle = HasBattle(battle);

  auto& hub = MainController::Instance();
  hub.ResultClickBattleEvent(hasBattle);  // closes the menu, or reloads the player's state if there is no battle
  if (!hasBattle) co_return;

  hub.OpenMain = MainController::OpenMainType::home;  // where the menu opens after the battle
  battle->battle_data->SetBattleType(type, screenForAnalytics, /*levelNumber=*/0);
  co_await ControllerOf(type).Initialization(battle);
}
}  // namespace

// Starts a battle. `words` tells the kind of the battle and sometimes a key: "tower", "globalmap 3",
// "eventmap common_1".
Task<> StartBattleOfKind(Text words) {
  std::string_view rest = words;
  auto kind = takePart(rest, ' ');
  Text key(rest);  // the words after the kind

  auto type = enumOf<BattleType>(kind);
  if (type == BattleType::none) throw std::runtime_error("there is no battle of the kind " + words);

  // Three modes have functions in MainController that request and start the battle.
  auto& hub = MainController::Instance();
  if (type == BattleType::campaign) co_return co_await hub.OnClickBattle();
  if (type == BattleType::globalmap)
    co_return co_await hub.OnClickMapBattle(StringExtensions::ToInt(key), /*startBattle=*/nullptr, screenForAnalytics);
  if (type == BattleType::pvp) co_return co_await hub.OnClickBattlePVP(key);

  co_await StartWithoutDialog(type, key);  // in the other modes, a dialog would start the battle
}
