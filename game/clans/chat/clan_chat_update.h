// Asks the server for new messages of the clan at regular intervals: often while the chat is shown, less often
// elsewhere. If the device gets the messages as push notifications, this class does nothing.
#pragma once
#include "game/core/singleton_component.h"

struct LiveClan;
struct MainPack;

class ClanChatUpdate : public SingletonComponent<ClanChatUpdate> {
 public:
  COMPONENT(ClanChatUpdate, Component);

  // Starts to ask for new messages now and then, for the red dot. Call this when the player is in a menu, but not
  // in the chat. If `isNowUpdate` is true, the first request is sent immediately.
  void InitMain(const Ptr<MainPack>& main, bool isNowUpdate);
  // Starts to ask for new messages of this clan often. Call this when its chat is shown.
  void InitClan(const Ptr<LiveClan>& data);
  // Stops asking for new messages.
  static void DeInit() { Instance().Stop(); }

 private:
  enum class Pace { none, slow, fast };  // how often the server is asked

  void PollForRedDot(bool startsNow);
  void Start(Pace pace, int delay);
  void Stop();
  Task<> CheckNewMessage(int delay);

  Pace _pace = Pace::none;
};
