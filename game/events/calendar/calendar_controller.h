// CalendarController runs the calendar, which gives the player an award for every day. The calendar is
// independent of the events. Call Initialization() after each answer to "/main". It also starts to download the
// calendar's pictures. Call Open() when the player taps the banner.
#pragma once
#include <functional>

#include "game/core/singleton.h"
#include "game/events/event_info.h"

struct MainPack;

class CalendarController : public Singleton<CalendarController> {
 public:
  static constexpr const char* Key = "calendar";  // its pictures are loaded by this key, like those of an event
  static inline bool IsAvailable = false;         // the calendar runs, and the player's level is high enough

  void Initialization(const Ptr<MainPack>& main);
  void Open();

  // Waits until the pictures of the calendar have been downloaded. Returns null if the download fails.
  Task<Ptr<EventInfo>> GetInfoTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);

  // Opens the box of a day. `completeAction` runs when the player has seen the awards, but not if the request
  // fails.
  Task<> OnClickBox(int id, std::function<void()> completeAction);

 private:
  void Download();

  Keep<EventAsset> _asset = makeObject<EventAsset>();
  Ptr<MainPack> _main;
};
