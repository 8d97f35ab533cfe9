// Push messages, which the game server sends to this device alone or to all devices that have subscribed to a topic:
//
//   Push& push = Device::current().push;
//   push.received.add(this, [](const Map<Text, Text>& values) { … });
//   Text token = co_await push.fetchToken();      // the game server needs it to reach this device
//   co_await push.subscribe("news");
#pragma once
#include "engine/core/action.h"
#include "engine/task/task.h"

struct Push {
  // Called with the values of each message. Without a phone, no messages arrive.
  Action<const Map<Text, Text>&> received;
  // The game sets this when the first message has arrived. It then relies on further messages, instead of asking
  // the server regularly.
  bool isDelivered = false;

  // Returns the text by which the game server reaches this device. Empty if push messages aren't available.
  Task<Text> fetchToken();
  // Both return false if push messages aren't available.
  Task<bool> subscribe(Text topic);
  Task<bool> unsubscribe(Text topic);

  bool isAvailable = true;
  Text token = "local-push-token";           // what fetchToken() returns
  List<Text> topics;                         // those to which this device has subscribed
};
