// Notifications that the device shows by itself to call the player back to the game.
#pragma once
#include "engine/core/action.h"
#include "engine/core/enum.h"

ENUM(NotificationChannelType, default_, map);

class NotificationGame {
 public:
  using ChannelType = NotificationChannelType;
  static constexpr ChannelType DEFAULT_CHANEL_ID = ChannelType::default_;

  // Once per run; nothing is shown over the running game.
  static void Initialization(int notificationPerDay);
  // Shown after so many seconds, in place of an earlier one with the same id.
  static void SetNotification(int id, const Text& title, const Text& text, double expireSecond, ChannelType type);
  static void Cancel(int id);
  static void SetDefaultIcons(const Text& small, const Text& large);     // of later ones; empty: the device's own
  static void CreateChannel(const Text& id, const Text& name, const Text& description);
  static bool HasChanel(std::string_view id);

  static inline Action<const Text&> LogAction;

 private:
  static inline Text _smallIcon, _largeIcon;
  static inline int _notificationPerDay = 0;
};
