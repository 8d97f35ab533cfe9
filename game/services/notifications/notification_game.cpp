#include "game/services/notifications/notification_game.h"

#include "engine/core/clock.h"
#include "engine/device/device.h"

namespace {
Notifications& Service() { return Device::current().notifications; }

// Returns a line for the log, such as "Scheduled id:3" for the notification 3 and the status `scheduled`.
Text Describe(NotificationStatus status, int id) {
  auto name = nameOf(status);
  name[0] = static_cast<char>(std::toupper(name[0]));
  return name + " id:" + std::to_string(id);
}
}  // namespace

void NotificationGame::Initialization(int notificationPerDay) {
  bool isInitialized = !Service().received.empty();
  if (isInitialized) return;

  _notificationPerDay = notificationPerDay;
  LogAction("Notification Initialization");
  Service().cancelDisplayed();
  Service().received.set(Cancel);  // so that no notification is shown while the game is running
}

void NotificationGame::Cancel(int id) { Service().cancel(id); }

void NotificationGame::SetDefaultIcons(const Text& small, const Text& large) {
  _smallIcon = small;
  _largeIcon = large;
}

bool NotificationGame::HasChanel(std::string_view id) {
  const auto& channels = Service().channels;
  return std::any_of(channels.begin(), channels.end(), [&](const auto& channel) { return channel.id == id; });
}

void NotificationGame::CreateChannel(const Text& id, const Text& name, const Text& description) {
  if (HasChanel(id)) return;
  LogAction("Create channel id:" + id + " name:" + name + " description:" + description);
  Service().addChannel({id, name, description});
}

// Schedules a notification, which appears after `expireSecond` seconds. If the device doesn't allow notifications,
// does nothing.
void NotificationGame::SetNotification(int id, const Text& title, const Text& text, double expireSecond,
                                       ChannelType type) {
  auto channel = nameOf(type);
  CreateChannel(channel, Application::product, channel + " notifications");
  auto statusBefore = Service().status(id);  // of an earlier notification with this id
  if (statusBefore == NotificationStatus::unavailable) return;

  Service().send(id, {.channel = channel,
                      .title = title,
                      .text = text,
                      .data = std::to_string(id),
                      .smallIcon = _smallIcon,
                      .largeIcon = _largeIcon,
                      .time = gameClock.wall() + expireSecond});

  // The log tells the status before: "Unknown id:3" for a new notification, and "Scheduled id:3" if it has replaced
  // one that was scheduled already.
  LogAction(Describe(statusBefore, id));
}
