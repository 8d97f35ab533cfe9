// Checks the red dots (IndicatorComponent). A dot must be lit if there is something new to see or to do behind it, and
// it must go out once the player has seen or done that. red_dots_test.cpp checks this after journeys, and
// month/month_test.cpp while a program plays the game like a new player. Begin in the main menu:
//
//   RedDots dots(journey);
//   dots.expectNewsLit(server);
//   dots.tapAll();
//   dots.expectOnlyFightsLeft();
#pragma once
#include "tests/month/hands.h"

class GameServer;

class RedDots {
 public:
  explicit RedDots(Journey& journey) : _journey(journey), _hands(journey) {}

  // Expects a red dot if the server has a finished quest or the daily chest for the player.
  void expectNewsLit(GameServer& server);
  // Taps every red dot and takes what can be taken there, until no dot is lit any more. Dots that lead to fights are
  // left out.
  void tapAll();
  // Call this after tapAll(). Expects that only dots that lead to fights stay lit. If new dots have come up since
  // tapAll(), taps those first.
  void expectOnlyFightsLeft();
  // Returns the names of all signals that light a red dot now, except those for fights. docs/dots.md explains
  // signals.
  static List<Text> litSignals();

 private:
  // Returns the next dot to tap. Leaves out dots that stayed lit after many taps.
  Ref<SceneObject> dotToTap() const;
  void goTo(SceneObject& dot);
  void tapMarkedObject(SceneObject& dot);
  void tapWhilePossible(const Ref<SceneObject>& button, const Text& popup);
  void refresh();

  Journey& _journey;
  Hands _hands;
  Map<Text, int> _visits;  // how often each dot was tapped, by its path in the scene
};
