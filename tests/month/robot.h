// Plays the game by touch, as a patient player would. The robot spends all energy, takes what is free, and watches no
// videos. It buys nothing but chests and further attempts at events.
//
//   Robot robot(journey);
//   robot.sit();                     // plays one sitting, until nothing is left to do
#pragma once
#include "game/core/enums.h"
#include "tests/month/hands.h"

class Robot {
 public:
  explicit Robot(Journey& journey) : hands(journey) {}

  Map<Text, int> opened;  // the player's level when each feature opened, for example {"shop", 5}
  Hands hands;

  // Plays until nothing is left to do for now. The game may show any popup at the beginning.
  void sit();

 private:
  // Tries to open each feature that was still locked, if the player's level has risen since the last time.
  void findOpenFeatures();
  // Opens a feature. Returns false if it is still locked.
  bool enter(const Text& feature);
  // Taps the button again and again, as long as each tap costs some of this resource.
  void spend(ResourceType resource, const std::function<Text()>& button);

  // sit() calls these functions one after the other.
  void campaign();
  void upgrade();
  void hero();
  void sortItems();
  void learnTalents();
  void bay();
  void fightOnMap();
  void shop();
  void rewards();
  void arena();
  void clan();
  void joinClan();
  void duel();
  void lighthouse();
  void event();
  void fightInHunt();
  void fightOnEventMap();

  int sittings_ = 0;
  int checkedLevel_ = 0;  // the player's level at the last findOpenFeatures()
};
