// Plays a battle for the player. It knows only what is on the screen, and moves by real touches. Journeys say:
//
//   do play                    the chain with the most hits, and waits for the next move or the battle's end
//   do play 3                  so many moves; 0 only waits for the move
//   do play end                until a panel of victory or defeat stands, or the board has gone
//   do play end gadgets        fires every full gadget too
//   do play end random 7       any chain, gadget, booster or rocket, by that seed
//   do play hold               draws the best chain and keeps the finger on it, until `do play lift`
//
// Tests and benchmarks make one themselves. A move that doesn't come, or that the game doesn't take, throws.
#pragma once
#include <random>

#include "engine/app/journey.h"
#include "game/board/grid/game_helper.h"

class Board;
class SceneObject;

class AutoPlayer {
 public:
  static constexpr int farSight =
      400;         // steps of the search from each figure; a large field of one colour has millions
  struct Style {
    bool firesGadgets = false;
    std::optional<unsigned> seed;              // with one it chooses at random
    int sight = farSight;
  };

  static void Order(Journey& journey, const Text& order);

  AutoPlayer(Journey& journey, Style style) : _journey(journey), _style(style), _dice(style.seed.value_or(0)) {}

  std::function<void(Board&)> BeforeMove;      // whenever the move is the player's and all has come to rest

  bool WaitForMove();                          // false when the battle is over
  int Play(int moves);                         // how many it has made
  int PlayToEnd();
  bool TryMove();                              // false when the move isn't the player's now

  // In the order of drawing; empty when there is none.
  static FigureChain BestChain(const Board& board, int sight = farSight);

 private:
  void Move();
  FigureChain RandomChain();
  void Hold(const FigureChain& chain);
  void Lift();
  bool FireGadget();
  bool UseBooster();
  bool FireRocket();
  void AnswerPicker();
  void Tap(const SceneObject& object);
  bool IsOver();
  bool IsMove() const;
  bool OneIn(int times) { return _dice() % times == 0; }
  template <class T>
  T AnyOf(const List<T>& choices) {
    return choices[_dice() % choices.size()];
  }

  Journey& _journey;
  Style _style;
  std::mt19937 _dice;
  Ref<Board> _board;
};
