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
constexpr int spreadMilliseconds = 10000;
constexpr double shortestWait = 20, turnSeconds = 0.25;
}  // namespace

void DuelsActivityPoolBlock::Init() {
  run(Refresh());
  StartShowCoroutine();
}

// It goes on while the block is hidden.
Task<> DuelsActivityPoolBlock::Refresh() {
  int interval = AppSettings::Global()->duels_refresh_interval_sec;
  if (!_canGetNewData || interval <= 0) co_return;
  _canGetNewData = false;
  AtScopeExit mayAskAgain([this] { _canGetNewData = true; });
  while (isAlive()) {
    double spread = (RollDice(2 * spreadMilliseconds + 1) - spreadMilliseconds) / 1000.0;
    co_await whenAny(untilDestroyed().command(), realSeconds(std::max(interval + spread, shortestWait)));
    if (!untilDestroyed().isCancelled()) co_await DuelsController::Instance().GetActivityData();
    if (untilDestroyed().isCancelled()) co_return;
    if (!object().isActiveSelf()) StartShowCoroutine();
  }
}

// It has hidden itself when there was nothing to tell.
void DuelsActivityPoolBlock::StartShowCoroutine() {
  object().setActive(true);
  if (!isActive()) return;
  stopRoutines();
  start(ShowAll());
}

Task<> DuelsActivityPoolBlock::ShowAll() {
  int interval = AppSettings::Global()->duels_pool_interval_sec;
  while (auto battle = AppSettings::DuelSave()->GetCurrent()) {
    if (interval <= 0) co_return;
    Show(*battle);
    co_await realSeconds(interval);
    AppSettings::DuelSave()->Remove(battle->Timestamp());
  }
  object().setActive(false);
}

void DuelsActivityPoolBlock::Show(const ActivityPoolData& battle) {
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

  auto before = std::exchange(_shown, battle.Timestamp());
  if (before == 0 || before == _shown) return;
  tween::completeAll(object());
  scaleFrom(object(), Vec2{1, 0}, turnSeconds).ease(Ease::back_out);
}

void DuelsActivityPoolBlock::SetClick(SquareButtons& button, const Text& id) {
  button.ClickDown([this, id] { CallIfSet(_clickProfileAction, id); });
}
