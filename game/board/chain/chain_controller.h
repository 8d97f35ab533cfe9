// Shows what happens to a chain that has been drawn: its figures leave their cells and fly, one after the other, into
// the glove of a fighter. Meanwhile the blocks beside them are damaged. A long chain leaves a bonus figure where it
// ended.
//
//   co_await chainController->OnChainSendedTask(figures, colour);
#pragma once
#include "engine/core/action.h"
#include "engine/motion/sequence.h"
#include "game/board/grid/game_helper.h"
#include "game/config/assets/board_settings.h"

class Board;
class CharacterController;

class ChainController : public Object {
 public:
  using Settings = ChainSettings;

  Action<FigureType> RemoveFlyFigure;  // a figure has arrived; the argument is the colour of the chain

  // `heroSpawnPoint` is the fighter's glove. The figures are moved into `flyBox` while they fly.
  ChainController(const Ref<CharacterController>& player, const Ref<Board>& board, const Settings& settings,
                  Ref<SceneObject> heroSpawnPoint, Ref<SceneObject> flyBox);

  // Ends when the last figure has vanished. It ends early if Dispose is called or the board is destroyed.
  Task<> OnChainSendedTask(FigureChain figuresChain, FigureType type);
  void BonusFigureAdd(bool isBonusEnabled, const FigureChain& figuresChain);
  virtual void Dispose() { _flySequence.kill(); }

 private:
  void AddFlight(const Sequence& flight, const Ref<Figure>& figure, int number, FigureType type);

  Ref<CharacterController> _player;
  Ref<Board> _board;
  Settings _settings;
  Ref<SceneObject> _heroSpawnPoint, _flyBox;
  Tween _flySequence;
};
