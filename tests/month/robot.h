// Plays the game by touch, as a patient player would. In each sitting, the robot fights some battles of every kind,
// takes what is free, and upgrades the hero and his items. It watches no videos, and spends rubies only on chests
// and on further attempts at events.
//
//   Robot robot(journey);
//   robot.sit();
#pragma once
#include "game/core/enums.h"
#include "tests/month/hands.h"

class Robot {
 public:
  explicit Robot(Journey& journey) : hands(journey) {}

  Map<Text, int> opened;  // the player's level when each feature opened, for example {"shop", 5}
  Hands hands;

  // Plays one sitting. The game may show any popup at the beginning.
  void sit();

 private:
  // Tries to open each feature that was still locked, if the player's level has risen since the last time.
  void findOpenFeatures();
  // Opens a feature. Returns false if it is still locked.
  bool enter(const Text& feature);
  // Taps the button again and again, as long as each tap costs some of this resource.
  void spend(ResourceType resource, const std::function<Text()>& button);

  // The parts of a sitting, in the order in which sit() calls them.
  void bay();
  void shop();
  void hero();
  void campaign();
  void arena();
  void lighthouse();
  void event();
  void clan();
  void duel();
  void rewards();
  void upgrade();

  // The functions above call these.
  void fightOnMap();
  void sortItems();
  void learnTalents();
  void fightInHunt();
  void fightOnEventMap();
  void joinClan();

  int sittings_ = 0;
  int checkedLevel_ = 0;  // the player's level at the last findOpenFeatures()
};
