// The calendar: a present for every day.
#pragma once
#include <functional>

#include "game/core/singleton.h"

struct MainPack;

class CalendarController : public Singleton<CalendarController> {
 public:
  void Initialization(const Ptr<MainPack>& /*main*/) {}
  void Open(const std::function<void()>& complete) {
    if (complete) complete();
  }
};
