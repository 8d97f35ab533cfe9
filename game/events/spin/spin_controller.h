// SpinController runs the spin event, in which the player pays for a spin and the server draws the prize. The
// screen calls it the Kite Fair. GameEventController::Open calls Init, and the buttons of SpinPopup call the
// OnClick… functions.
#pragma once
#include "game/events/event_window_controller.h"
#include "game/events/spin/spin_answers.h"

struct EventInfo;

class SpinController : public EventWindowController {
 public:
  // Shows which prize the server has drawn. `key` is the key of the prize's sector on the roulette. After a
  // single spin, `isSingle` is true, and the roulette turns to the prize. After a pack of spins, `key` belongs to
  // the last prize.
  using ScrollAction = std::function<void(int key, bool isSingle)>;
  static SpinController& Instance() { return singletons::only<SpinController>(); }

  // Opens the window of the event. `closeAction` runs when the player closes it, or at once if it can't be
  // opened. While the event is only announced, a hint tells when it begins.
  Task<> Init(Ptr<EventInfo> info, Done closeAction);
  // Requests a spin, or a pack of spins, and shows the prizes. `type` says how the player pays. The values `pack`
  // and `free_pack` mean a pack of spins, all others a single spin. `delay` is how many seconds the roulette turns,
  // or 0 for a pack.
  //
  //   1. When the server has answered, `scrollAction` runs. For a single spin, it lets the roulette turn.
  //   2. When the roulette has stopped, the screens with the prizes open. For a pack, they open at once.
  //   3. When the player has closed the last screen, `completeAction` runs.
  //
  // If the request fails, neither action runs.
  Task<> OnClickSpin(ChestOpenType type, float delay, ScrollAction scrollAction, Done completeAction);
  // Gives the player the free spin of the day. He uses it later, by OnClickSpin().
  Task<> OnClickSpinClaim(Done completeAction);
  // Opens the list of all prizes.
  void OnClickInfoAwards();

 private:
  Task<> OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> completeAction) override;
  Task<bool> OpenPopup(Ptr<EventInfo> info);
  Text TopPrefix() const override { return ""; }
};
