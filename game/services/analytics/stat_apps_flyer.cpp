#include "game/services/analytics/stat_apps_flyer.h"

#include "engine/device/device.h"
#include "game/core/analytics/event_controller.h"

void StatAppsFlyer::Initialization() { Device::current().attribution.start(); }

Task<Text> StatAppsFlyer::RunPellionApplicationIdentityTask() { co_return Text(); }

void StatAppsFlyerConnector::Initialization() {
  EventController::AdRevenuePaidAction.add(&Instance(), [](AdRevenuePaidStatData& data) {
    Device::current().attribution.report({.network = data.adInfo.NetworkName, .currency = "USD", .amount = data.adInfo.Revenue});
  });
}
