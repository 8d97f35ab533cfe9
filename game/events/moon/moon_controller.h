// MoonController runs the map events. The player fights on a map that belongs to the event, and each battle costs
// tickets. GameEventController::Open calls Init, and the buttons of the event's popups call the OnClick…
// functions.
#pragma once
#include "game/events/event_window_controller.h"
#include "game/events/moon/moon_answers.h"

struct EventInfo;

class MoonController : public EventRunController {
 public:
  static MoonController& Instance() { return singletons::only<MoonController>(); }
  // Set when a battle of the event starts. When the map opens next, it scrolls from the last place
  // won to the next one.
  static inline bool IsAfterBattle = false;

  // Opens the window of the event. When the player starts a battle, `resultClickBattle` is called with true, or
  // with false if the server refuses it. `closeMoonPopupAction` runs when the player closes the window, or at
  // once if it can't be opened.
  Task<> Init(std::function<void(bool isAllowed)> resultClickBattle, Ptr<EventInfo> info, Done closeMoonPopupAction);

  // Runs when the player taps a place of the map. Starts no battle, in spite of the name, but opens the popup
  // about this place. The button of the popup calls ClickBattle().
  void ClickMapObjectBattle(const Text& key);
  // Starts the battle at a place.
  Task<> ClickBattle(Text key);
  // Opens the popup with the box that the player has won in a battle. `completeAction` runs when it is closed.
  void OpenChestPopupFromBattle(const Done& completeAction);

  // Buys event tickets. `isShop` tells the analytics whether the player did this in the shop.
  Task<> OnClickBuyResEvent(bool isShop);
  // Starts the whole run again from the first place, and not only a battle. `completeAction` doesn't run if the
  // request fails.
  Task<> OnClickResetBattle(Done completeAction);
  // Asks the player whether he wants to start again, and then calls OnClickResetBattle().
  void OnClickConfirmReset(const Done& completeAction);

 private:
  Task<> OnClickJoin(Done completeAction) override;
  Ptr<EventRunPack> CurrentRun() const override;
  Task<Ptr<EventBoxOpenPack>> OpenBox(ChestOpenType type, int index) override;
  ReasonType BoxReason() const override { return ReasonType::eventmap_chest; }

  Ptr<EventInfo> _info;
};
