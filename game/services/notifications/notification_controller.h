// Plans the notifications that call the player back: a rare visitor has come to the map.
#pragma once
#include "game/core/singleton.h"

struct MainPack;

class NotificationController : public Singleton<NotificationController> {
 public:
  void SetMainData(const Ptr<MainPack>& /*main*/) {}
};
