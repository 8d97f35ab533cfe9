// While menus are open it moves the current event on to its next state when the time has come, and tells who listens.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class HuntStateUpdate : public SingletonComponent<HuntStateUpdate> {
 public:
  COMPONENT(HuntStateUpdate, Component);

  void Init(const Ptr<MainPack>& main);
  void DeInit() { stopRoutines(); }

 private:
  Task<> FollowStates(Ptr<MainPack> main);
};
