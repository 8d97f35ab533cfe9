// SpinController runs the spin event, in which the player pays for a spin and the server draws the prize. The
// screen calls it the Kite Fair.
// GameEventController::Open calls Init, and the buttons of SpinPopup call the OnClick… functions.
#pragma once
#include "game/events/event_window_controller.h"
#include "game/events/spin/spin_answers.h"

struct EventInfo;

class SpinController : public EventWindowController {
 public:
  // Moves the roulette to the prize with this key. `isSingle` is false for a pack of spins, which shows no
  // animation.
  using ScrollAction = std::function<void(int key, bool isSingle)>;
  static SpinController& Instance() { return singletons::only<SpinController>(); }

  // Opens the window of the event. `closeAction` runs when the player closes it, or at once if it can't be opened.
  // While the event is only announced, a hint tells when it begins.
  Task<> Init(Ptr<EventInfo> info, Done closeAction);
  // Spins, and shows the prizes. The prize of a single spin appears shortly after the animation of the roulette,
  // which takes `delay` seconds from now. `scrollAction` runs when the server has answered, and `completeAction`
  // when the player has seen the prizes. Neither runs if the request fails.
  Task<> OnClickSpin(ChestOpenType type, float delay, ScrollAction scrollAction, Done completeAction);
  // Claims the free spin of the day.
  Task<> OnClickSpinClaim(Done completeAction);
  // Opens the list of all prizes.
  void OnClickInfoAwards();
  Task<> OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> completeAction) override;

 private:
  Text TopPrefix() const override { return ""; }
};
