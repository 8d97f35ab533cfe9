// Push messages, which the game server sends to this device alone or to all devices that have
// subscribed to a topic.
#pragma once
#include "engine/core/action.h"
#include "engine/task/task.h"

struct Push {
  bool isAvailable = true;
  bool isDelivered = false;  // whether messages can arrive; without a phone, only tests send them, by `received`
  Text token = "local-push-token";
  List<Text> topics;  // those that are subscribed
  Action<const Map<Text, Text>&> received;

  // Returns the token by which the server reaches this device, or an empty text if push messages aren't available.
  Task<Text> fetchToken();
  // Return false if push messages aren't available.
  Task<bool> subscribe(Text topic);
  Task<bool> unsubscribe(Text topic);
};
