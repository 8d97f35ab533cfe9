// Changes the board of a battle to what the server says. Figures fall while the fighters already strike. So whoever
// changes the board again first waits until they have landed:
//
//   playback->SetMaps(*answer);                    // the server's board after the chain
//   playback->Redraw();                            // figures begin to fall, and the battle goes on
//   …
//   co_await playback->EndUpdateBoardAsync();      // now the board may change again
#pragma once
#include "engine/task/waits.h"

class Board;
class BoardData;
struct BattleArr;
struct BattleStepPack;

class BoardPlayback : public Object {
 public:
  static constexpr int delayHammerHit = 300;  // milliseconds from one hit of the hammer to the next

  BoardPlayback(Ref<Board> board, Ptr<BoardData> data);

  // Sets what the board should show. It doesn't change yet: that is done by Redraw, or by an operation of the
  // board.
  void SetMaps(const Text& map, const Text& mapExt);
  void SetMaps(const auto& answerOrAction) { SetMaps(answerOrAction.ret_map, answerOrAction.ret_map_ext); }

  // Lets figures fall into the empty cells, and new ones follow.
  void Redraw();
  // Waits until all figures have landed.
  Task<> EndUpdateBoardAsync();
  Task<> RedrawAndWait();

  // Shuffles the board, and waits until that has been shown.
  Task<> Vortex();
  // Hits the soft blocks that the action names, one after the other.
  Task<> BreakSoftBlocks(Ptr<BattleArr> action);
  // Takes away the cover of the anomaly "blockage", if this answer ends it.
  Task<> ExplodeBlockage(Ptr<BattleStepPack> answer);

 private:
  Ref<Board> _board;
  Ptr<BoardData> _data;
  Command _update;  // executed when the figures of the last Redraw have landed
};
