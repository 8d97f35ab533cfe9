// Plays journeys in a test. A JourneyBed has a new device and a server of its own. As long as it exists, the
// client uses both. The test fails if the game logs an exception, or if a text is missing. journeys.cpp lists the
// `do` steps that it adds.
//
//   JourneyBed bed;
//   app::run({.journey = "tests/journeys/shop.txt"}, JourneyBed::openGame);
//   bed.expectFreeScreen();
//   bed.expectTruth();
#pragma once
#include <set>

#include "engine/app/journey.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

// Returns the value of an environment variable, or an empty text if it isn't set.
Text environment(const char* name);
// Returns the files of all journeys, or only the file that `./play --journey` or KESTROW_JOURNEY names.
List<Text> journeys();
// Returns a name for the test that plays this file, with "_" in place of signs that such a name can't have.
Text testName(const Text& file);

class JourneyBed {
 public:
  JourneyBed();
  ~JourneyBed();

  static void openGame();            // shows the first scene
  static void frame(double length);  // runs one frame of this many seconds
  // frame() calls this at its end. A test can set it, for example to stop a journey as soon as a certain popup
  // opens. It is reset when the JourneyBed is destroyed.
  static inline std::function<void()> afterFrame;

  // Expects that no loading screen or lock covers the game, unless the journey has a step "do allow overlay".
  void expectFreeScreen() const;
  // Expects that the client's state equals the server's, and that the counters show what the player owns. A
  // journey can allow differences by "do allow difference".
  void expectTruth();

  // An exception in the log fails the test. If the test causes one on purpose, set this to its line in the log.
  Text expectedFault;
  FreshData data;
  GameServer server;

 private:
  void offerSteps();  // adds the `do` steps that journeys.cpp lists
  bool allowsDifference(const Text& line) const;

  Online online_{server};
  std::set<Text> allowed_;          // the arguments of the steps `do allow`, for example "overlay"
  std::shared_ptr<void> listener_;  // checks the log
  Routine pushes_;                  // delivers the server's pushes; must end before `server`
};
