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
  // True when the player has started a battle of the event. When the map opens again, it scrolls from a place
  // where he has won to the next place.
  static inline bool IsAfterBattle = false;

  // Opens the window of the event. When the player starts a battle, `resultClickBattle` is called with true, or
  // with false if the server refuses it. `closeMoonPopupAction` runs when the player closes the window, or at
  // once if it can't be opened.
  Task<> Init(std::function<void(bool isAllowed)> resultClickBattle, Ptr<EventInfo> info, Done closeMoonPopupAction);

  // Opens the popup about a place of the map. Starts no battle, in spite of its name. `key` is the key of the
  // place, such as "common_7".
  void ClickMapObjectBattle(const Text& key);
  // Starts the battle at a place.
  Task<> ClickBattle(Text key);
  // Opens the popup with the box that the player has won in a battle. `completeAction` runs when it is closed.
  void OpenChestPopupFromBattle(const Done& completeAction);

  // Buys event tickets. `isShop` tells the analytics whether the player did this in the shop.
  Task<> OnClickBuyResEvent(bool isShop);
  // Starts the player's whole run again at the first place of the map, in spite of its name. `completeAction`
  // doesn't run if the request fails.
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
