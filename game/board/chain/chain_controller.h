// Plays what happens after a chain has been drawn. Its figures fly into the glove of a fighter, one after the
// other. The blocks beside them are damaged. If the chain was long, a bonus figure appears in its last cell.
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

  Action<FigureType> RemoveFlyFigure;  // a figure has reached the glove; the argument is the chain's colour

  // The figures fly to `heroSpawnPoint`, the fighter's glove. `flyBox` is their parent object while they fly.
  ChainController(const Ref<CharacterController>& player, const Ref<Board>& board, const Settings& settings,
                  Ref<SceneObject> heroSpawnPoint, Ref<SceneObject> flyBox);

  // Plays the flight. The task ends when the last figure has reached the glove, when Dispose is called, or when the
  // board is destroyed.
  Task<> OnChainSendedTask(FigureChain figuresChain, FigureType type);
  virtual void Dispose() { _flySequence.kill(); }

  // Creates the bonus figure for a long chain. OnChainSendedTask calls this function, so other callers needn't.
  void BonusFigureAdd(bool isBonusEnabled, const FigureChain& figuresChain);

 private:
  Sequence CreateFlight(const FigureChain& figuresChain, FigureType type);
  void AddFlight(const Sequence& flight, const Ref<Figure>& figure, int number, FigureType type);
  void AddWayToGlove(const Sequence& flight, const Ref<Figure>& figure, double startTime);
  void AddArrival(const Sequence& flight, const Ref<Figure>& figure, double arrivalTime, FigureType type);
  void EndFlight(const Ref<Figure>& figure, FigureType type);
  void DamageBlocksAndAddBonus(const FigureChain& figuresChain);

  Ref<CharacterController> _player;
  Ref<Board> _board;
  Settings _settings;
  Ref<SceneObject> _heroSpawnPoint, _flyBox;
  Tween _flySequence;
};
