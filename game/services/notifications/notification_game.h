// Notifications that the device shows at a later time, while the game isn't running:
//
//   NotificationGame::SetNotification(id, title, text, /*expireSecond=*/3600, NotificationChannelType::map);
//   NotificationGame::Cancel(id);
#pragma once
#include "engine/core/action.h"
#include "engine/core/enum.h"

// The channels of notifications. The user can switch off each of them in the settings of the device. The device
// uses these names as ids.
ENUM(NotificationChannelType, default_, map);

class NotificationGame {
 public:
  using ChannelType = NotificationChannelType;
  static constexpr ChannelType DEFAULT_CHANEL_ID = ChannelType::default_;

  // Call this at the start of the game. From then on, notifications aren't shown while the game is running. Later
  // calls do nothing. `notificationPerDay` isn't used, so there is no limit.
  static void Initialization(int notificationPerDay);
  // Makes the device show a notification after `expireSecond` seconds. Replaces an earlier notification with this
  // id.
  static void SetNotification(int id, const Text& title, const Text& text, double expireSecond, ChannelType type);
  static void Cancel(int id);
  // Sets the names of the icons for notifications that are scheduled after this call. An empty name stands for
  // the device's own icon.
  static void SetDefaultIcons(const Text& small, const Text& large);

  // Called with a line for each step, for tests. The line of SetNotification() tells the state before the call:
  // "Unknown id:3" if there was no notification with this id, or "Scheduled id:3" if there was one, which is
  // replaced now.
  static inline Action<const Text&> LogAction;

 private:
  static void CreateChannel(const Text& id, const Text& name, const Text& description);
  static bool HasChanel(std::string_view id);

  static inline Text _smallIcon, _largeIcon;
  static inline int _notificationPerDay = 0;
};
