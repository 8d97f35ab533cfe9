// Notifications that the device shows at a later time, while the game isn't running.
#pragma once
#include "engine/core/action.h"
#include "engine/core/enum.h"

ENUM(NotificationChannelType, default_, map);

class NotificationGame {
 public:
  using ChannelType = NotificationChannelType;
  static constexpr ChannelType DEFAULT_CHANEL_ID = ChannelType::default_;

  // Only the first call has an effect. From then on, notifications that arrive while the game runs are cancelled.
  static void Initialization(int notificationPerDay);
  // Schedules a notification in `expireSecond` seconds. It replaces an earlier one with the same id.
  static void SetNotification(int id, const Text& title, const Text& text, double expireSecond, ChannelType type);
  static void Cancel(int id);
  // Sets the icons of all later notifications. An empty text means the icon of the device.
  static void SetDefaultIcons(const Text& small, const Text& large);
  static void CreateChannel(const Text& id, const Text& name, const Text& description);
  static bool HasChanel(std::string_view id);

  static inline Action<const Text&> LogAction;

 private:
  static inline Text _smallIcon, _largeIcon;
  static inline int _notificationPerDay = 0;
};
