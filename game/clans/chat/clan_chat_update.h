// While menus are open it asks for new messages of the clan, where the device gets none pushed.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class ClanChatUpdate : public SingletonComponent<ClanChatUpdate> {
 public:
  COMPONENT(ClanChatUpdate, Component);

  void InitMain(const Ptr<MainPack>& /*main*/, bool /*isNowUpdate*/) {}
  static void DeInit() { Instance().stopRoutines(); }
};
