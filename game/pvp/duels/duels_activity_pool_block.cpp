#include "game/pvp/duels/duels_activity_pool_block.h"

#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_duel_activity_data.h"
#include "game/core/call.h"
#include "game/core/roll_dice.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "game/pvp/duels/duels_controller.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(DuelsActivityPoolBlock);

namespace {
constexpr int spreadMilliseconds = 10000;  // a request is sent up to this much earlier or later than planned
constexpr double shortestWait = 20;        // the shortest time between two requests, in seconds
constexpr double turnSeconds = 0.25;       // the length of the animation with which a new battle appears

// Returns the seconds until the next request. A part of them is random, so that not all players send their
// requests at the same time.
double SecondsUntilRequest(int interval) {
  int randomMilliseconds = RollDice(2 * spreadMilliseconds + 1) - spreadMilliseconds;  // from -10000 to 10000
  return std::max(interval + randomMilliseconds / 1000.0, shortestWait);
}
}  // namespace

void DuelsActivityPoolBlock::Init() {
  run(Refresh());
  StartShowCoroutine();
}

// Requests new battles at intervals, also while the block is hidden. Ends when the block is destroyed.
Task<> DuelsActivityPoolBlock::Refresh() {
  // Init() is called each time the page shows the duel, but one loop is enough. While the loop below runs,
  // `_canGetNewData` is false.
  bool isLoopRunning = !_canGetNewData;
  if (isLoopRunning) co_return;

  int interval = AppSettings::Global()->duels_refresh_interval_sec;
  if (interval <= 0) co_return;

  // A task keeps the memory of its object. So `this` is valid at the end of the loop, even if the block was
  // destroyed.
  _canGetNewData = false;
  AtScopeExit allowNextLoop([this] { _canGetNewData = true; });

  while (isAlive()) {
    co_await whenAny(untilDestroyed().command(), realSeconds(SecondsUntilRequest(interval)));
    if (untilDestroyed().isCancelled()) co_return;

    co_await DuelsController::Instance().GetActivityData();  // saves the new battles
    if (untilDestroyed().isCancelled()) co_return;
    ShowNewBattles();
  }
}

// Shows the block again if it has been hidden after the last battle. If it still shows earlier battles, the new
// ones follow by themselves.
void DuelsActivityPoolBlock::ShowNewBattles() {
  bool isHidden = !object().isActiveSelf();
  if (isHidden) StartShowCoroutine();
}

void DuelsActivityPoolBlock::StartShowCoroutine() {
  object().setActive(true);
  if (!isActive()) return;  // the page around the block is hidden

  stopRoutines();
  start(ShowAll());
}

// Shows the saved battles one after the other, each for some seconds. If there are none, hides the block.
Task<> DuelsActivityPoolBlock::ShowAll() {
  auto battle = AppSettings::DuelSave()->GetCurrent();

  // If the settings say 0 seconds, the block stays as it is, and shows no further battles.
  int secondsPerBattle = AppSettings::Global()->duels_pool_interval_sec;
  bool isSwitchedOff = secondsPerBattle <= 0;
  if (battle && isSwitchedOff) co_return;

  while (battle) {
    Show(*battle);
    co_await realSeconds(secondsPerBattle);
    AppSettings::DuelSave()->Remove(battle->Timestamp());
    battle = AppSettings::DuelSave()->GetCurrent();
  }
  object().setActive(false);
}

// Shows a battle. If another battle was shown before, the new one appears with an animation.
void DuelsActivityPoolBlock::Show(const ActivityPoolData& battle) {
  ShowPlayers(battle);

  uint64_t oldTimestamp = std::exchange(_shownTimestamp, battle.Timestamp());
  bool replacesOther = oldTimestamp != 0 && oldTimestamp != _shownTimestamp;
  if (!replacesOther) return;

  tween::completeAll(object());
  scaleFrom(object(), Vec2{1, 0}, turnSeconds).ease(Ease::back_out);
}

// Shows the winner and the loser, in the colours of their clans.
void DuelsActivityPoolBlock::ShowPlayers(const ActivityPoolData& battle) {
  const auto& clan = MainServerData::Own()->clan;
  bool hasAllyWon = clan && clan->Id() == battle.IdClanWin();

  SetClick(*_leftButton, battle.IdPlayerWin());
  setText(_nickPlayerWin, battle.NickPlayerWin());
  setText(_levelPlayerWin, std::to_string(battle.LevelPlayerWin()));
  _skinPlayerWin->Init(battle.SkinPlayerWin());
  setColor(_nickPlayerWin, hasAllyWon ? _allyColor : _enemyColor);

  SetClick(*_rightButton, battle.IdPlayerLose());
  setText(_nickPlayerLose, battle.NickPlayerLose());
  setText(_levelPlayerLose, std::to_string(battle.LevelPlayerLose()));
  _skinPlayerLose->Init(battle.SkinPlayerLose());
  setColor(_nickPlayerLose, hasAllyWon ? _enemyColor : _allyColor);
}

void DuelsActivityPoolBlock::SetClick(SquareButtons& button, const Text& id) {
  button.ClickDown([this, id] { CallIfSet(_clickProfileAction, id); });
}
