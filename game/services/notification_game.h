// Notifications that call the player back to the game.
#pragma once

class NotificationGame {
 public:
  static void Initialization(int notificationPerDay);
};
