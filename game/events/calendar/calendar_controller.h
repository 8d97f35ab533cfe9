// CalendarController runs the advent calendar, which has a box with awards for each day. The calendar is
// independent of the events.
//
//   auto& calendar = CalendarController::Instance();
//   calendar.Initialization(main);                            // after each answer to "/main"
//   if (CalendarController::IsAvailable) calendar.Open();     // when the player taps the banner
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

  // Returns the pictures of the calendar, and downloads them first if necessary. Returns null if that fails.
  // `key` is the constant above.
  Task<Ptr<EventInfo>> GetInfoTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);

  // Opens the box of a day. `completeAction` runs when the player has seen the awards, but not if the request
  // fails.
  Task<> OnClickBox(int id, std::function<void()> completeAction);

 private:
  void Download();  // starts to download the pictures

  Keep<EventAsset> _asset = makeObject<EventAsset>();
  Ptr<MainPack> _main;
};
