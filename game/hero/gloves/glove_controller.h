// GloveController opens the popups about gloves, and asks the server to wear or to buy a pair:
//
//   GloveController::Initialization();                            // once, at the start of the game
//   gloveController->Init(character);                             // each time: opens the popup with all gloves
//   GloveController::OpenGlovesInfo(gloves);                      // opens the popup about one pair
#pragma once
#include <functional>

#include "engine/task/task.h"

class Character;
class GlovePopup;
struct GlovesInfo;
struct MainPack;

class GloveController : public Object {
 public:
  // Sets two functions that slots call: one returns the icon of gloves, and the other opens a popup when the player
  // taps gloves in a list of prizes. Call this once at the start of the game.
  static void Initialization();

  // Opens the popup with all gloves. `character` is the player's hero, who tries on the gloves until the popup
  // closes.
  void Init(const Keep<Character>& character);

  // Opens a popup about the gloves that this player wears.
  static void ShowInfo(const Ptr<MainPack>& main);
  // Opens a popup about these gloves.
  static void OpenGlovesInfo(const Ptr<GlovesInfo>& gloves);

  // --- What the buttons of GlovePopup do ---

  Task<> OnClickWearGloves(int id);                                  // puts the gloves on the hero
  Task<> OnClickBuy(int id, std::function<void()> completeAction);   // buys the gloves, or their next star
  void OnOverviewPerks();                                            // opens the list of the perks of all gloves
  void OnClickGameEvent(int id);                                     // opens the event that brings these gloves

 private:
  Task<> Open(Keep<Character> character);
  Task<> LoadInfos();
  void SetActions();

  Ref<GlovePopup> _popup;
  Ptr<MainPack> _main;
};
