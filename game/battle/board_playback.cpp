/*
 * Each redraw or shuffle hands the board a fresh `_figuresLanded`, and the waits await the command
 * that is current when they are called.
 */
#include "game/battle/board_playback.h"

#include "game/battle/battle_answers.h"
#include "game/board/grid/board.h"
#include "game/board/grid/board_data.h"

BoardPlayback::BoardPlayback(Ref<Board> board, Ptr<BoardData> data) : _board(std::move(board)), _data(std::move(data)) {
  _figuresLanded.execute();  // nothing is falling yet
}

void BoardPlayback::SetMaps(const Text& map, const Text& mapExt) { _data->ChangeMap(map, mapExt); }

void BoardPlayback::Redraw() {
  // An executed command would let the next wait end at once, so each fall needs a new one.
  _figuresLanded = {};
  _board->UpdateBoard(_figuresLanded);
}

Task<> BoardPlayback::UntilFiguresLand() { return EndUpdateBoardAsync(_figuresLanded); }

// The parameter is a copy of `_figuresLanded`, because Redraw() may replace that command during the wait.
Task<> BoardPlayback::EndUpdateBoardAsync(Command figuresLanded) { co_await figuresLanded; }

Task<> BoardPlayback::RedrawAndWait() {
  Redraw();
  return UntilFiguresLand();
}

Task<> BoardPlayback::Vortex() {
  _figuresLanded = {};
  _board->PlayBoosterVortex(_figuresLanded);
  return UntilFiguresLand();
}

Task<> BoardPlayback::BreakSoftBlocks(Ptr<BattleArr> action) {
  SetMaps(*action);
  // Figures may fall only after the last hit, so the redraw waits for this task.
  co_await _board->DestroySoftBlockTask(action->GetPositionMap(), delayHammerHit);
  co_await RedrawAndWait();
}

Task<> BoardPlayback::ExplodeBlockage(Ptr<BattleStepPack> answer) {
  // `_figuresLanded` changes only when this task ends; until then, UntilFiguresLand still waits
  // for the old command.
  _figuresLanded = co_await _board->SetAnomalyBlockageTask(answer, _figuresLanded);
}
