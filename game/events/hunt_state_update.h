// HuntStateUpdate moves the current event to its next state (EventState) when the time of the present one is
// over, and runs CurrentEvent::StateTimerAction. It works while the main menu is open, and for all kinds of
// events, not only for the hunt.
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
