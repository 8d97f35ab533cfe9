// The test bed for journeys, the files in tests/journeys. A JourneyBed has a new device and a server of its own, which
// the client uses as long as the JourneyBed exists. The test fails if the game logs an exception, or if a text is
// missing. engine/app/journey.h explains journeys and their steps. journeys.cpp lists the `do` steps that the tests
// add. `./play --journey` has these steps, too, because it lets the tests play the journey.
//
//   JourneyBed bed;
//   app::run({.journey = "tests/journeys/shop.txt"}, JourneyBed::openGame);
//   bed.expectFreeScreen();
//   bed.expectServersState();
#pragma once
#include <set>

#include "engine/app/journey.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

// Returns the value of an environment variable, or an empty text if it isn't set.
Text environment(const char* name);
// Returns the files of all journeys. If KESTROW_JOURNEY names a file, returns only this one. `./play --journey`
// sets this variable.
List<Text> journeys();
// Returns a name for the test that plays this file. "_" replaces all characters that the name of a test can't
// have.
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
  // Expects that the client's state of the player equals the server's, and that the counters show what the player
  // owns. A journey can allow differences by "do allow difference".
  void expectServersState();

  // If the test causes an exception on purpose, set this to the line that the exception leaves in the log.
  Text expectedFault;
  FreshData data;
  GameServer server;

 private:
  void offerSteps();  // adds the `do` steps that journeys.cpp lists
  bool allowsDifference(const Text& line) const;

  Online online_{server};
  std::set<Text> allowed_;          // what the journey has allowed by `do allow`, for example "overlay"
  std::shared_ptr<void> listener_;  // checks the log
  Routine pushes_;                  // delivers the server's push notifications; must end before `server`
};
