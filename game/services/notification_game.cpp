/*
 * Clears the displayed notifications on initialization and schedules no new ones.
 */
#include "game/services/notification_game.h"

#include "engine/device/device.h"

void NotificationGame::Initialization([[maybe_unused]] int notificationPerDay) { Device::current().notifications.cancelDisplayed(); }
