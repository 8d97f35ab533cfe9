#include "game/battle/board_playback.h"

#include "game/battle/battle_answers.h"
#include "game/board/grid/board.h"
#include "game/board/grid/board_data.h"

BoardPlayback::BoardPlayback(Ref<Board> board, Ptr<BoardData> data) : _board(std::move(board)), _data(std::move(data)) {
  _update.execute();  // nothing is falling yet
}

void BoardPlayback::SetMaps(const Text& map, const Text& mapExt) { _data->ChangeMap(map, mapExt); }

void BoardPlayback::Redraw() {
  _update = {};
  _board->UpdateBoard(_update);
}

Task<> BoardPlayback::EndUpdateBoardAsync() {
  auto update = _update;  // a copy, because Redraw() may replace `_update` meanwhile
  co_await update;
}

Task<> BoardPlayback::RedrawAndWait() {
  Redraw();
  return EndUpdateBoardAsync();
}

Task<> BoardPlayback::Vortex() {
  _update = {};
  _board->PlayBoosterVortex(_update);
  return EndUpdateBoardAsync();
}

Task<> BoardPlayback::BreakSoftBlocks(Ptr<BattleArr> action) {
  SetMaps(*action);
  co_await _board->DestroySoftBlockTask(action->GetPositionMap(), delayHammerHit);
  co_await RedrawAndWait();
}

Task<> BoardPlayback::ExplodeBlockage(Ptr<BattleStepPack> answer) {
  _update = co_await _board->SetAnomalyBlockageTask(answer, _update);
}
