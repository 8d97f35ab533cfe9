#include "game/events/hunt_state_update.h"

#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(HuntStateUpdate);

void HuntStateUpdate::Init(const Ptr<MainPack>& main) {
  DeInit();
  start(FollowStates(main));
}

// A second later than the server, so that it has moved on too.
Task<> HuntStateUpdate::FollowStates(Ptr<MainPack> main) {
  auto event = main->current_event;
  while (event->State() != EventState::none) {
    co_await realSeconds(event->GetExpTime() + 1.0);
    event->SetNexState();
    event->StateTimerAction();
  }
}
