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
struct AwardItem;
struct BuyGlovesPack;
struct GlovesInfo;
struct MainPack;

class GloveController : public Object {
 public:
  // Provides the slots (see game/ui/slots/slot_hooks.h) with the icons of gloves, and with the popup that opens
  // when the player presses gloves in a list of prizes.
  static void Initialization();

  // Opens GlovePopup, which shows all gloves. It borrows `character`, the player's hero, until it closes.
  void Init(const Keep<Character>& character);

  // Opens GlovesInfoPopup for the gloves that this player wears.
  static void ShowInfo(const Ptr<MainPack>& main);
  // Opens GlovesInfoPopup for any gloves.
  static void OpenGlovesInfo(const Ptr<GlovesInfo>& gloves);

  // What the buttons of GlovePopup do. Init() connects them. An answer of the server changes the player's state
  // even if the popup has been closed meanwhile.
  Task<> OnClickWearGloves(int id);
  Task<> OnClickBuy(int id, std::function<void()> completeAction);   // the gloves, or their next star
  void OnOverviewPerks();                                            // opens the list of the perks of all gloves
  void OnClickGameEvent(int id);                                     // opens the event that brings these gloves

 private:
  Task<> Open(Keep<Character> character);
  Task<> LoadInfos();
  void SetActions();
  Ptr<AwardItem> PayForGloves(const GlovesInfo& gloves, const BuyGlovesPack& answer);

  Ref<GlovePopup> _popup;
  Ptr<MainPack> _main;
};
