// Moves the current event to its next state (EventState) when the time of the present state is over. Then runs
// CurrentEvent::StateTimerAction, so that the screens show the new state. This happens while the main menu is open.
// In spite of its name, the class is for all kinds of events.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class HuntStateUpdate : public SingletonComponent<HuntStateUpdate> {
 public:
  COMPONENT(HuntStateUpdate, Component);

  void Init(const Ptr<MainPack>& main);  // call this when the main menu opens
  void DeInit() { stopRoutines(); }      // call this when it closes

 private:
  Task<> FollowStates(Ptr<MainPack> main);
};
