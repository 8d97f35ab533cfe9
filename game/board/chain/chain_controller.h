// The flight of a finished chain: its figures leave their cells, hit the blocks beside them and fly into a fighter's
// glove, one after another. A long chain without a Wild leaves one where it ended.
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

  Action<FigureType> RemoveFlyFigure;          // a figure has arrived; the chain's colour

  // `heroSpawnPoint`: the fighter's glove.
  ChainController(const Ref<CharacterController>& player, const Ref<Board>& board, const Settings& settings,
                  Ref<SceneObject> heroSpawnPoint, Ref<SceneObject> flyBox);

  // Ends when the last figure has vanished, or at once when it is disposed or the board goes.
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
