// Plays battles automatically, for tests, benchmarks and journeys. It looks only at the screen and moves by
// touches, as a player does. Journeys call it like this:
//
//   do play                    waits for the player's turn, draws the best chain, and waits for the next turn
//   do play 3                  makes 3 moves; with 0, only waits for the player's turn
//   do play end                plays until the battle is over
//   do play end gadgets        also uses each gadget as soon as it is charged
//   do play end random 7       makes random moves, also with gadgets and boosters; 7 is the seed
//   do play hold               draws the best chain, but lifts the finger only at `do play lift`
//
// Tests and benchmarks create an AutoPlayer themselves. It throws if the player's turn doesn't come, or if the
// game doesn't accept a move.
#pragma once
#include <random>

#include "engine/app/journey.h"
#include "game/board/grid/game_helper.h"

class Board;
class BoosterUsePopup;
class SceneObject;

class AutoPlayer {
 public:
  // How many steps the search for the best chain tries from each figure. A complete search could take millions.
  static constexpr int manySearchSteps = 400;
  struct Style {
    bool firesGadgets = false;
    std::optional<unsigned> seed;  // if set, all moves are random
    int searchSteps = manySearchSteps;
  };

  static void Order(Journey& journey, const Text& order);

  AutoPlayer(Journey& journey, Style style) : _journey(journey), _style(style), _dice(style.seed.value_or(0)) {}

  std::function<void(Board&)> BeforeMove;  // called at each turn of the player, before the move

  // Lets game time pass until the player can move. Returns false if the battle is over.
  bool WaitForMove();
  // Makes moves, and then waits for the player's next turn. Returns how many moves it has made: fewer than
  // `moves` if the battle has ended.
  int Play(int moves);
  int PlayToEnd();
  bool TryMove();  // returns false if it isn't the player's turn

  // Searches for the chain with the most hits. Returns its figures in the order in which to draw them, or an empty
  // chain if none is possible.
  static FigureChain BestChain(const Board& board, int searchSteps = manySearchSteps);

 private:
  void Move();
  void MoveAtRandom();
  void MoveWell();
  void DrawChain(const FigureChain& chain);
  FigureChain RandomChain();
  void Hold(const FigureChain& chain);
  void Lift();
  bool FireGadget();
  bool UseBooster();
  void ChooseBooster(BoosterUsePopup& list);
  bool FireRocket();
  void OpenRocketOffer(const SceneObject& offer);
  void AnswerPicker();
  void Tap(const SceneObject& object);
  void FindBoard();
  bool IsOver() const;
  bool TryRandomItem();
  bool CanMove() const;
  bool OneIn(int times) { return _dice() % times == 0; }  // true at random, in one of `times` cases
  template <class T>
  T AnyOf(const List<T>& choices) {
    return choices[_dice() % choices.size()];
  }

  Journey& _journey;
  Style _style;
  std::mt19937 _dice;
  Ref<Board> _board;
};
