// The spin event: the player pulls a string, the server draws, and the row of kites stops on his prize.
#pragma once
#include "game/events/event_window_controller.h"
#include "game/events/spin/spin_answers.h"

struct EventInfo;

class SpinController : public EventWindowController {
 public:
  using ScrollAction = std::function<void(int key, bool slides)>;
  static SpinController& Instance() { return singletons::only<SpinController>(); }

  // Opens the window; before the fair only a hint. `closeAction` runs when the player leaves it, or when there is none.
  Task<> Init(Ptr<EventInfo> info, Done closeAction);
  // A single prize is shown a little after the `delay` seconds that the strip takes, counted from now. Neither action
  // runs without an answer.
  Task<> OnClickSpin(ChestOpenType type, float delay, ScrollAction scrollAction, Done completeAction);
  Task<> OnClickSpinClaim(Done completeAction);
  void OnClickInfoAwards();
  Task<> OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> completeAction) override;

 private:
  Text TopPrefix() const override { return ""; }
};
