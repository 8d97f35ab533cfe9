// The part of TowerController for the tower path, a list of steps with rewards. Collects the rewards, and starts
// the path again after its last step.
#include "engine/files/preferences.h"
#include "game/awards/award_controler.h"
#include "game/core/analytics/event_controller.h"
#include "game/map/tower/tower_controller.h"
#include "game/map/tower/tower_merges.h"
#include "game/map/tower/tower_requests.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_pack.h"

namespace {
constexpr const char* completePathKey = "TowerCompletePath";

// Reports to analytics how many keys the prizes contain.
void ReportKeys(const TowerController::Prizes& prizes) {
  int64_t keys = 0;
  for (const auto& prize : prizes) {
    if (prize->AwardType == AwardType::tower_keys) keys += static_cast<int64_t>(prize->Value());
  }
  if (keys == 0) return;

  EventController::BattleCurrencyAction.report(ResourceType::tower_keys, BattleCurrencyStatData::ReasonType::tower_path,
                                               keys, "tower");
}
}  // namespace

bool TowerController::TowerCompletePath() { return Preferences::current().getInt(completePathKey, 0) != 0; }
void TowerController::SetTowerCompletePath(bool state) {
  Preferences::current().setInt(completePathKey, state ? 1 : 0);
}

// Collects one reward of the path. `line` is adeptLine or masterLine, and `level` is the number of the step.
Task<> TowerController::ClickCollectPath(int32_t line, int32_t level, Done complete) {
  auto form = make<TowerCollectPathPost>(TowerCollectPathPost{.master = line, .level = level});
  auto answer = co_await TowerCollectPathSendServerData::Request(form);
  if (!answer) co_return;

  SetFromCollectPath(*_main, *answer, line, level);
  co_await TakePathRewards(answer->prize_ret, complete);
}

Task<> TowerController::ClickCollectAll(Done complete) {
  auto answer = co_await TowerCollectAllSendServerData::Request();
  if (!answer) co_return;

  SetFromCollectAll(*_main, *answer);
  co_await TakePathRewards(answer->prize_ret, complete);
}

// Adds the rewards of the tower path to the player's state, and shows the award screens.
Task<> TowerController::TakePathRewards(Prizes prizes, Done complete) {
  CheckCompletePath();
  ReportKeys(prizes);
  co_await TakeAwards(prizes, CategoryType::collect, ReasonType::tower_path);
  if (complete) complete();
}

// If the player has collected all rewards of the tower path, saves on the device that he has completed the path.
// Then a screen can announce the new path when it begins.
void TowerController::CheckCompletePath() {
  const auto& tower = *_main->tower_data;
  bool isComplete = TowerRules().IsPathFinished(tower) && !HasRewardToCollect(tower);
  if (isComplete) SetTowerCompletePath(true);
}

Task<> TowerController::ClickResetPath(Done complete) {
  auto answer = co_await TowerResetPathServerData::Request();
  if (answer && answer->done) co_await EndTimePath(complete);
}

// Starts the path again at its first step, after a reset or when its time is over. Sends no request, because the
// server has already done the same.
Task<> TowerController::EndTimePath(Done complete) {
  SetFromTowerResetPath(*_main, {});
  co_await AnnounceNewPath();
  if (complete) complete();
}

// Shows a screen once when the player has completed the tower path and a new one has begun.
Task<> TowerController::ShowScreenNewPath() {
  bool hadCompletedPath = TowerCompletePath();
  bool hasNewPathBegun = hadCompletedPath && _main && _main->tower_data->path_level == 0;
  if (!hasNewPathBegun) co_return;

  Prizes newPath{make<AwardItem>(AwardType::tower_new_path, uint64_t{1})};
  co_await TakeAwards(newPath, CategoryType::reset, ReasonType::tower_path);
  SetTowerCompletePath(false);
}
