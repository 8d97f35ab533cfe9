// The events that are played on a map of their own: a ticket for each fight along its way. Every button of their
// screens ends here.
#pragma once
#include "game/events/event_window_controller.h"
#include "game/events/moon/moon_answers.h"

struct EventInfo;

class MoonController : public EventRunController {
 public:
  static MoonController& Instance() { return singletons::only<MoonController>(); }
  static inline bool IsAfterBattle = false;                // the map is yet to glide on from the last place won

  // Opens the window. `closeMoonPopupAction` runs when the player leaves it, or when there is none.
  Task<> Init(std::function<void(bool)> resultClickBattle, Ptr<EventInfo> info, Done closeMoonPopupAction);
  void ClickMapObjectBattle(const Text& key);
  Task<> ClickBattle(Text key);
  void OpenChestPopupFromBattle(const Done& completeAction);

  // These complete also without an answer.
  Task<> OnClickJoin(Done completeAction) override;
  Task<> OnClickBuyResEvent(bool isShop);
  // These only when it was done.
  void OnClickConfirmReset(const Done& completeAction);
  Task<> OnClickResetBattle(Done completeAction);

 private:
  Ptr<EventRunPack> Run() const override;
  Task<Ptr<EventBoxOpenPack>> OpenBox(ChestOpenType type, int index) override;
  ReasonType BoxReason() const override { return ReasonType::eventmap_chest; }

  Ptr<EventInfo> _info;
  std::function<void(bool)> _resultClickBattle;
};
