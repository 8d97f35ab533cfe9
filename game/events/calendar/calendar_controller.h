// CalendarController runs the advent calendar, which has a box with awards for each day. The calendar is
// independent of the events.
//
//   auto& calendar = CalendarController::Instance();
//   calendar.Initialization(main);                            // after each answer to "/main"
//   if (CalendarController::IsAvailable()) calendar.Open();   // when the player taps the banner
#pragma once
#include <functional>

#include "game/core/singleton.h"
#include "game/events/event_info.h"

struct MainPack;

class CalendarController : public Singleton<CalendarController> {
 public:
  static constexpr const char* Key = "calendar";     // the folder of the calendar's pictures
  static bool IsAvailable() { return _isAvailable; }  // whether the player can open the calendar now

  void Initialization(const Ptr<MainPack>& main);
  void Open();

  // Returns the pictures of the calendar, and downloads them first if necessary. Returns null if that fails. `key`
  // is the folder of the pictures, CalendarController::Key. `cancellation` ends the waiting, but not the download.
  // `handler` gets the progress of the download, and may be null.
  Task<Ptr<EventInfo>> GetInfoTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);

 private:
  void Download();
  // Opens the box of a day. `completeAction` runs when the player has seen the awards, but not if the request
  // fails.
  Task<> OnClickBox(int id, std::function<void()> completeAction);

  static inline bool _isAvailable = false;
  Keep<EventAsset> _asset = makeObject<EventAsset>();
  Ptr<MainPack> _main;
};
