// While menus are open it asks for new messages of the clan, where the device gets none pushed: often while the chat is
// shown, less often elsewhere.
#pragma once
#include "game/core/singleton_component.h"

struct LiveClan;
struct MainPack;

class ClanChatUpdate : public SingletonComponent<ClanChatUpdate> {
 public:
  COMPONENT(ClanChatUpdate, Component);

  void InitMain(const Ptr<MainPack>& main, bool isNowUpdate);
  void InitClan(const Ptr<LiveClan>& data);
  void Stop();
  static void DeInit() { Instance().Stop(); }

 private:
  enum class Pace { none, main, chat };

  void Start(Pace pace, int delay);
  Task<> CheckNewMessage(int delay);

  Pace _pace = Pace::none;
};
