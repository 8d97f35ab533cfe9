// Notifications that the device shows by itself, at a time that the game has set.
#pragma once
#include "engine/core/action.h"
#include "engine/core/enum.h"

struct NotificationChannel {
  Text id, name, description;
};

struct Notification {
  Text channel, title, text, data;
  Text smallIcon, largeIcon;                 // empty: the usual ones
  double time = 0;                           // seconds since 1970
};

ENUM(NotificationStatus, unavailable, unknown, scheduled, delivered);

struct Notifications {
  List<NotificationChannel> channels;
  Map<int, Notification> sent;               // by id; those whose time has come are on display
  Action<int> received;                      // one came while the game runs

  void addChannel(NotificationChannel channel);
  NotificationStatus status(int id) const;
  void send(int id, Notification notification);      // in place of an earlier one
  void cancel(int id) { sent.erase(id); }
  void cancelDisplayed();

  void tellReceived();                       // every frame

 private:
  double told_ = 0;
};
