/*
 * Moves an event through its states in one routine that sleeps between them.
 */
#include "game/events/hunt_state_update.h"

#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(HuntStateUpdate);

void HuntStateUpdate::Init(const Ptr<MainPack>& main) {
  // Ends an earlier routine; two of them would advance the event twice.
  DeInit();
  start(FollowStates(main));
}

Task<> HuntStateUpdate::FollowStates(Ptr<MainPack> main) {
  constexpr double extraSeconds = 1;  // so that the server has also reached the next state
  auto event = main->current_event;
  while (event->State() != EventState::none) {
    co_await realSeconds(event->GetExpTime() + extraSeconds);
    event->SetNexState();
    event->StateTimerAction();
  }
}
