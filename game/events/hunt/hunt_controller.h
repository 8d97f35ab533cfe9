// HuntController runs the hunt, an event in which the player fights one boss after the other. The screen
// calls it the Long Round. GameEventController::Open calls Init, and the buttons of the hunt's popups call
// the other functions.
#pragma once
#include "game/events/event_window_controller.h"
#include "game/events/hunt/hunt_answers.h"

struct EventInfo;

class HuntController : public EventRunController {
 public:
  static HuntController& Instance() { return singletons::only<HuntController>(); }
  // True when the player has beaten a boss and has picked a buff against the next one. Then the list of bosses
  // scrolls from the beaten boss to the next one.
  static inline bool IsAfterBattle = false;

  // Opens the window of the event. When the player starts a battle, `resultClickBattle` is called with true, or
  // with false if the server refuses it. `closePopupAction` runs when the player closes the window, or at once if
  // it can't be opened.
  Task<> Init(std::function<void(bool isAllowed)> resultClickBattle, Ptr<EventInfo> info, Done closePopupAction);

  // Starts the battle against the current boss, whose id is `id`.
  Task<> ClickBattle(int id);
  // Opens the popup with the box that the player has won in a battle. `completeAction` runs when it is closed.
  void OpenChestPopupFromBattle(const Done& completeAction);

  // The buttons of the event's window and of the shop call these functions. `completeAction` runs when the player
  // has seen the result. If the request fails, only OnClaimToken runs `completeAction`.
  Task<> OnClaimToken(Done completeAction);  // claims the free hunt tokens of the day
  Task<> OnClickBuyHuntTokens();             // buys hunt tokens for rubies
  // Buys a bundle of hunt trophies, with which the player pays for the hunt's chest. `key` is the bundle's
  // ShopResource::key.
  Task<> OnClickBuyHuntTrophy(Text key);
  Task<> OnClickBossDebuff(DebuffBossType type, Done completeAction);  // buys a debuff, which weakens the boss
  Task<> OnClickBuyBattle(Done completeAction);                        // buys another attempt after a defeat
  void OnClickReset(const Done& completeAction);  // asks the player whether he wants to start the hunt again

  // Opens HuntBuffsSelectPopup, where the player picks a buff. `actionComplete` runs when the popup closes, or at
  // once if it can't be opened.
  void OnSelectBuff(const Done& actionComplete);

  // --- For the buttons of HuntBuffsSelectPopup ---

  // Requests the buff that the player has picked.
  Task<> OnSelectBuff(PlayerBuffType type);
  // Replaces the offered buffs by others, for hunt tokens.
  Task<> OnClickChangeBuff();

 private:
  Task<> OnClickJoin(Done completeAction) override;
  Task<> OnResetHunt(Done completeAction);  // starts the hunt again
  Ptr<EventRunPack> CurrentRun() const override;
  Task<Ptr<EventBoxOpenPack>> OpenBox(ChestOpenType type, int index) override;
  ReasonType BoxReason() const override { return ReasonType::event_hunt_chest; }
};
