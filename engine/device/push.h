// Push messages, which the game server sends to this device alone or to all devices that have
// subscribed to a topic.
#pragma once
#include "engine/core/action.h"
#include "engine/task/task.h"

struct Push {
  bool isAvailable = true;
  bool isDelivered = false;  // set by the game when a message has arrived, because then others will arrive, too
  Text token = "local-push-token";
  List<Text> topics;  // those to which this device has subscribed
  Action<const Map<Text, Text>&> received;  // called with the values of each message; without a phone, none arrives

  // Returns the token by which the server reaches this device, or an empty text if push messages aren't available.
  Task<Text> fetchToken();
  // Return false if push messages aren't available.
  Task<bool> subscribe(Text topic);
  Task<bool> unsubscribe(Text topic);
};
