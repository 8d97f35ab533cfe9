// A patient player who spends his energy, takes what is free, watches no videos and buys only chests and tries. He
// reads his level and his purse, and acts only by touching the screen.
#pragma once
#include "game/core/enums.h"
#include "tests/month/hands.h"

class Robot {
 public:
  explicit Robot(Journey& journey) : hands(journey) {}

  // The level at which he has first got into each feature; he knocks at the closed doors at every new level.
  Map<Text, int> opened;
  Hands hands;

  void sit();                      // from whatever the game shows, until nothing is left to do

 private:
  void knock();
  bool enter(const Text& feature);
  void spend(ResourceType means, const std::function<Text()>& button);      // while a tap costs some of it

  void campaign();
  void upgrade();
  void hero();
  void sortItems();
  void learnTalents();
  void bay();
  void shop();
  void rewards();
  void arena();
  void clan();
  void duel();
  void lighthouse();
  void event();

  int sittings_ = 0, knockedAt_ = 0;
};
