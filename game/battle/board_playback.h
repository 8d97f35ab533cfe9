// Shows the boards that the server sends during a battle. While figures are still falling, the fighters already
// attack. Before you change the board again, wait until the figures have landed:
//
//   playback->SetMaps(*answer);                    // the server's board after the chain
//   playback->Redraw();                            // starts the fall of the figures, and returns at once
//   …
//   co_await playback->UntilFiguresLand();         // now the board may change again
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

  // Stores the new board: `map` contains its figures and blocks, and `mapExt` the marks on them, such as fire. The
  // player sees the board only after a call of Redraw, Vortex, or a function of Board such as ChangeBlock.
  void SetMaps(const Text& map, const Text& mapExt);
  void SetMaps(const auto& answerOrAction) { SetMaps(answerOrAction.ret_map, answerOrAction.ret_map_ext); }

  // Shows the stored board: figures fall into the empty cells, and new ones appear above them. Returns at once.
  void Redraw();
  // Waits until all figures have landed.
  Task<> UntilFiguresLand();
  // Calls Redraw, and waits until all figures have landed.
  Task<> RedrawAndWait();

  // Shows the stored board as a shuffle: all figures whirl to their new places. Waits until they have arrived.
  Task<> Vortex();

  // ---- These functions store and show the new board, so they need no SetMaps and no Redraw.

  // Destroys the soft blocks at the cells of `action`, one after the other.
  Task<> BreakSoftBlocks(Ptr<BattleArr> action);
  // In the anomaly "blockage", a sail covers a part of the board. Removes the sail, and explodes the figures below
  // it, if the player has chained enough figures.
  Task<> ExplodeBlockage(Ptr<BattleStepPack> answer);

 private:
  static Task<> EndUpdateBoardAsync(Command figuresLanded);

  Ref<Board> _board;
  Ptr<BoardData> _data;
  Command _figuresLanded;  // executed when the figures of the last Redraw have landed
};
