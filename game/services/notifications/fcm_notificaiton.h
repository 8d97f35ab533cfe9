// The topics whose messages are pushed to this player's device.
#pragma once
#include "game/core/singleton.h"

class FcmNotificaiton : public Singleton<FcmNotificaiton> {
 public:
  void Init(int /*level*/) {}
};
