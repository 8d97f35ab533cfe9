// Notifications that the device shows at a set time, also if the game isn't running then:
//
//   Notifications& notifications = Device::current().notifications;
//   notifications.addChannel({"gifts", "Gifts", "Tells when a gift is ready"});      // before the first send()
//   notifications.send(id, {.channel = "gifts", .title = "Kestrow", .text = "Your gift is ready", .time = when});
//   notifications.cancel(id);                                                        // if it is no longer needed
#pragma once
#include "engine/core/action.h"
#include "engine/core/enum.h"

// A group of notifications that the player can turn off in the settings of the phone.
struct NotificationChannel {
  Text id, name, description;
};

struct Notification {
  Text channel, title, text, data;
  Text smallIcon, largeIcon;                 // if empty, the game's own icons are shown
  double time = 0;                           // seconds since 1970
};

// The state of the notification with a certain id:
//   unavailable    the phone doesn't support notifications
//   unknown        none was sent with this id, or it was cancelled
//   scheduled      its time hasn't come yet
//   delivered      the device has shown it
ENUM(NotificationStatus, unavailable, unknown, scheduled, delivered);

struct Notifications {
  void addChannel(NotificationChannel channel);
  NotificationStatus status(int id) const;
  void send(int id, Notification notification);      // replaces an earlier notification with this id
  void cancel(int id) { sent.erase(id); }
  void cancelDisplayed();                    // removes the notifications that the device has already shown

  Action<int> received;                      // called with the id when one is shown while the game is running
  List<NotificationChannel> channels;
  Map<int, Notification> sent;               // by id; the device shows each one when its time has come

  void tellReceived();                       // called in every frame; calls the handlers of `received`

 private:
  double lastCheck_ = 0;                     // when tellReceived() was last called, in seconds since 1970
};
