// SpinController runs the spin event, in which the player pays for a spin and the server draws the prize. The
// screen calls it the Kite Fair. GameEventController::Open calls Init, and the buttons of SpinPopup call the
// OnClick… functions.
#pragma once
#include "game/events/event_window_controller.h"
#include "game/events/spin/spin_answers.h"

struct EventInfo;

class SpinController : public EventWindowController {
 public:
  // Runs when the server has drawn the prize with this key. The roulette then turns to it, but only for a single
  // spin. For a pack of spins, `isSingle` is false, and `key` is that of the last prize.
  using ScrollAction = std::function<void(int key, bool isSingle)>;
  static SpinController& Instance() { return singletons::only<SpinController>(); }

  // Opens the window of the event. `closeAction` runs when the player closes it, or at once if it can't be
  // opened. While the event is only announced, a hint tells when it begins.
  Task<> Init(Ptr<EventInfo> info, Done closeAction);
  // Requests a spin, or a pack of spins, and shows the prizes. This happens one after the other:
  //
  //   1. When the server has answered, `scrollAction` runs. It starts the animation of the roulette.
  //   2. `delay` seconds after the call (and half a second more), the screen with the prize opens.
  //   3. When the player has closed this screen, `completeAction` runs.
  //
  // For a pack there is no animation, and `delay` is 0. If the request fails, neither action runs.
  Task<> OnClickSpin(ChestOpenType type, float delay, ScrollAction scrollAction, Done completeAction);
  // Claims the free spin of the day.
  Task<> OnClickSpinClaim(Done completeAction);
  // Opens the list of all prizes.
  void OnClickInfoAwards();

 private:
  Task<> OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> completeAction) override;
  Task<bool> OpenPopup(Ptr<EventInfo> info);
  Text TopPrefix() const override { return ""; }
};
