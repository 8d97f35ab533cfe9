// Brings the board up to what the server says. Figures fall while the fighters strike, so whatever changes the board
// next first waits until it has settled.
#pragma once
#include "engine/task/waits.h"

class Board;
class BoardData;
struct BattleArr;
struct BattleStepPack;

class BoardPlayback : public Object {
 public:
  static constexpr int delayHammerHit = 300;               // milliseconds from one soft block to the next

  BoardPlayback(Ref<Board> board, Ptr<BoardData> data);

  // Only the maps; the board shows them with one of its own operations.
  void SetMaps(const Text& map, const Text& mapExt);
  void SetMaps(const auto& answerOrAction) { SetMaps(answerOrAction.ret_map, answerOrAction.ret_map_ext); }

  void Redraw();                                           // figures fall and new ones come
  Task<> EndUpdateBoardAsync();                            // until they have
  Task<> RedrawAndWait();
  Task<> Vortex();
  Task<> BreakSoftBlocks(Ptr<BattleArr> action);
  Task<> ExplodeBlockage(Ptr<BattleStepPack> answer);      // when its time has come

 private:
  Ref<Board> _board;
  Ptr<BoardData> _data;
  Command _update;
};
