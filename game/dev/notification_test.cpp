/*
 * Sends a test notification for each button and shows the latest log line as the status.
 */
#include "game/dev/notification_test.h"

#include "engine/draw/label.h"
#include "engine/ui/text_input.h"
#include "game/core/string_extensions.h"
#include "game/services/notifications/notification_game.h"

DESCRIBE_COMPONENT(NotificationTest);

void NotificationTest::started() {
  _statusText->setText("start");
  // Subscribed before Initialization(), so that lines logged during it appear too.
  NotificationGame::LogAction.add(this, [this](const Text& line) { _statusText->setText(line); });
  NotificationGame::Initialization(1);
  _iconButton->onClick.set(this, [this] { Send(1, "icon_0", "icon_1"); });
  _plainButton->onClick.set(this, [this] { Send(2, "", ""); });
}

void NotificationTest::Send(int id, const Text& smallIcon, const Text& largeIcon) {
  // The icons are defaults that outlast one call, so each Send() sets them again before its
  // notification, even to empty texts.
  NotificationGame::SetDefaultIcons(smallIcon, largeIcon);
  NotificationGame::SetNotification(id, "test", "timer:" + _timeInput->text() + " sec",
                                    StringExtensions::ToInt(_timeInput->text(), 1), NotificationChannelType::map);
}
