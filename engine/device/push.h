// Messages that the game server sends to the device, also to all who listen to a topic.
#pragma once
#include "engine/core/action.h"
#include "engine/task/task.h"

struct Push {
  bool isAvailable = true;
  bool isDelivered = false;  // messages really arrive; here only when a test hands them to `received`
  Text token = "local-push-token";
  List<Text> topics;
  Action<const Map<Text, Text>&> received;

  Task<Text> fetchToken();  // empty when there is none
  Task<bool> subscribe(Text topic);
  Task<bool> unsubscribe(Text topic);
};
