// The hunt: one boss after the other, with tricks on his side and picked perks on the player's. Every button of its
// screens ends here.
#pragma once
#include "game/events/event_window_controller.h"
#include "game/events/hunt/hunt_answers.h"

struct EventInfo;

class HuntController : public EventRunController {
 public:
  static HuntController& Instance() { return singletons::only<HuntController>(); }
  static inline bool IsAfterBattle = false;  // the list is yet to glide on from the boss who was beaten

  // Opens the window. `closePopupAction` runs when the player leaves it, or when there is none.
  Task<> Init(std::function<void(bool)> resultClickBattle, Ptr<EventInfo> info, Done closePopupAction);
  Task<> ClickBattle(int id);
  void OpenChestPopupFromBattle(const Done& completeAction);

  // These complete also without an answer.
  Task<> OnClickJoin(Done completeAction) override;
  Task<> OnClickBuyHuntTokens();
  Task<> OnClaimToken(Done completeAction);
  // These only when it was done.
  Task<> OnClickBuyHuntTrophy(Text key);
  Task<> OnClickBossDebuff(DebuffBossType type, Done completeAction);
  Task<> OnClickBuyBattle(Done completeAction);
  void OnClickReset(const Done& completeAction);  // asks first
  Task<> OnResetHunt(Done completeAction);

  // The picker; it follows the hunt's state by itself.
  void OnSelectBuff(const Done& actionComplete);
  Task<> OnSelectBuff(PlayerBuffType type);
  Task<> OnClickChangeBuff();

 private:
  Ptr<EventRunPack> Run() const override;
  Task<Ptr<EventBoxOpenPack>> OpenBox(ChestOpenType type, int index) override;
  ReasonType BoxReason() const override { return ReasonType::event_hunt_chest; }

  std::function<void(bool)> _resultClickBattle;
};
