// The calendar, which runs beside the events: a present for every day.
#pragma once
#include <functional>

#include "game/core/singleton.h"
#include "game/events/event_info.h"

struct MainPack;

class CalendarController : public Singleton<CalendarController> {
 public:
  static constexpr const char* Key = "calendar";
  static inline bool IsAvailable = false;

  // After every "/main".
  void Initialization(const Ptr<MainPack>& main);
  void Download();
  Task<Ptr<EventInfo>> GetInfoTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);
  void Open();
  // `completeAction` runs when the present has been seen; not without an answer.
  Task<> OnClickBox(int id, std::function<void()> completeAction);

 private:
  Keep<EventAsset> _asset = makeObject<EventAsset>();
  Ptr<MainPack> _main;
};
