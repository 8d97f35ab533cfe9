// A red dot promises: here is something that you can see or do now, and when you have, it goes out. What is new has
// one. Both hold whenever the menu is open: after a journey, and all through the robot's month.
#pragma once
#include "tests/month/hands.h"

class GameServer;

class RedDots {
 public:
  explicit RedDots(Journey& journey) : _journey(journey), _hands(journey) {}

  // What the server has ready for him, of things that only it knows.
  void expectNewsLit(GameServer& server);
  // He goes wherever a dot calls him, and does what he finds there, but for fights. Then only these may still call.
  void follow();
  void expectOnlyFightsLeft();
  // All that calls him now, but for fights.
  static List<Text> calling();

 private:
  // One that he hasn't given up.
  Ref<SceneObject> next() const;
  void goTo(const SceneObject& dot);
  void refresh();

  Journey& _journey;
  Hands _hands;
  Map<Text, int> _visits;
};
