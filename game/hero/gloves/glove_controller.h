// GloveController opens the popups about gloves, and asks the server to wear or to buy a pair. An answer changes
// the player's state even if the popup has been closed meanwhile.
//
//   gloveController->Init(character);        // opens the popup with all gloves
#pragma once
#include <functional>

#include "engine/task/task.h"

class Character;
class GlovePopup;
struct GlovesInfo;
struct MainPack;

class GloveController : public Object {
 public:
  // Call this once at the start of the game. It provides the slots (see game/ui/slots/slot_hooks.h) with the
  // icons of gloves, and with the popup that opens when the player presses gloves in a list of prizes.
  static void Initialization();

  // Opens GlovePopup, which shows all gloves. It borrows `character`, the player's hero, until it closes.
  void Init(const Keep<Character>& character);

  // Opens GlovesInfoPopup for the gloves that this player wears.
  static void ShowInfo(const Ptr<MainPack>& main);
  // Opens GlovesInfoPopup for any gloves.
  static void OpenGlovesInfo(const Ptr<GlovesInfo>& gloves);

  Task<> OnClickWearGloves(int id);
  // Buys the gloves, or their next star if the player owns them.
  Task<> OnClickBuy(int id, std::function<void()> completeAction);
  void OnOverviewPerks();
  void OnClickGameEvent(int id);

 private:
  Task<> Open(Keep<Character> character);
  Task<> LoadInfos();
  void SetActions();

  Ref<GlovePopup> _popup;
  Ptr<MainPack> _main;
};
