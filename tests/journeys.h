// What journeys are played on: a fresh device, a harbour of its own and the game's first scene. Whatever throws
// meanwhile, and every missing text, fails the test. journeys.cpp tells what a journey can do here.
#pragma once
#include <set>

#include "engine/app/journey.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

Text environment(const char* name);                // empty when it isn't set
List<Text> journeys();  // their files: all of them, or the one that `./play --journey` names
Text testName(const Text& file);

class JourneyBed {
 public:
  JourneyBed();
  ~JourneyBed();

  static void openGame();
  static void frame(double length);
  static inline std::function<void()> afterFrame;

  void expectFreeScreen() const;
  void expectTruth();

  Text expectedFault;  // the line of an exception that belongs to the test
  FreshData data;
  GameServer server;

 private:
  Online online_{server};
  std::set<Text> allowed_;
  std::shared_ptr<void> listener_;
  Routine pushes_;  // delivers them from the server, which ends with this bed
};
