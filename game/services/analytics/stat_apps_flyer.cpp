#include "game/services/analytics/stat_apps_flyer.h"

#include "engine/device/device.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/const.h"
#include "game/publisher/identity/application_identity.h"

namespace {
// The currency and the country that are sent for all advertisements, wherever the player lives.
constexpr const char* currency = "USD";
constexpr const char* country = "US";

// Returns true for the levels that are reported: 6, then 10, 15, 20 … 140, then 160, 180, 200, and then 300, 400
// … 900.
bool IsMilestone(int level) {
  if (level < 10) return level == 6;
  if (level <= 140) return level % 5 == 0;
  if (level <= 200) return level % 20 == 0;
  return level <= 900 && level % 100 == 0;
}

// Returns the name of the service that has chosen this advertisement (the mediation). Usually, this is the game's
// own advertisement service. But some networks choose their advertisements themselves.
const Text& MediationOf(const AdInfo& ad) {
  bool isMediation = Device::current().attribution.mediations.has(ad.network);
  return isMediation ? ad.network : Const::adPlatform;
}
}  // namespace

void StatAppsFlyer::Initialization() {
  auto& attribution = Device::current().attribution;
  attribution.initialize(Const::attributionKey, Const::storeId);
  attribution.isDebugging = Const::is_dev;
  attribution.start();
  EventController::AdRevenuePaidAction.add(&Instance(), &StatAppsFlyer::AdRevenuePaidAction);
  EventController::LevelUp.add(&Instance(), &StatAppsFlyer::LevelUpEvent);
}

Task<Text> StatAppsFlyer::RunPellionApplicationIdentityTask() {
  auto answer = co_await Pellion::ApplicationIdentity::RequestAsync();
  if (answer.IsFailure()) {
    logError("Something went wrong : " + answer.Message);
    co_return Text();
  }

  Text playerId = answer.Result;    // the publisher's id for this player
  logInfo("Application Id : ***");  // the id itself must not appear in the log
  Device::current().attribution.user = playerId;
  co_return playerId;
}

void StatAppsFlyer::LevelUpEvent(LevelUpStatData& data) {
  if (!IsMilestone(data.level)) return;
  auto level = std::to_string(data.level);
  Device::current().attribution.log("af_level_achieved_" + level, {{"af_level", level}});
}

// Reports the revenue of an advertisement to analytics, which counts it as a purchase.
void StatAppsFlyer::AdRevenuePaidAction(AdRevenuePaidStatData& data) {
  const auto& ad = data.adInfo;
  if (ad.revenue < 0) return;

  auto& device = Device::current();
  device.analytics.log("purchase", {{"value", ad.revenue},
                                    {"currency", currency},
                                    {"location", device.ads.country},  // where the player is
                                    {"networkName", ad.network},
                                    {"adUnitIdentifier", ad.unit}});
}

void StatAppsFlyerConnector::Initialization() {
  EventController::AdRevenuePaidAction.add(&Instance(), &StatAppsFlyerConnector::AppsAdEvent);
  EventController::AdRevenuePaidAction.add(&Instance(), &StatAppsFlyerConnector::FireBaseAdEvent);
}

// Reports the revenue of an advertisement to the attribution service.
void StatAppsFlyerConnector::AppsAdEvent(AdRevenuePaidStatData& data) {
  const auto& ad = data.adInfo;
  if (ad.revenue < 0) return;

  Device::current().attribution.report({.network = ad.networkPlacement,
                                        .mediation = MediationOf(ad),
                                        .currency = currency,
                                        .amount = ad.revenue,
                                        .details = {{"country", country},  // always "US"
                                                    {"ad_unit", ad.unit},
                                                    {"ad_type", ad.format},
                                                    {"placement", ad.placement},
                                                    {"creativeIdentifier", ad.creative},
                                                    {"af_quantity", "1"}}});
}

// Reports the revenue of an advertisement to the analytics service.
void StatAppsFlyerConnector::FireBaseAdEvent(AdRevenuePaidStatData& data) {
  const auto& ad = data.adInfo;
  Device::current().analytics.log("ad_impression", {{"ad_platform", Const::adPlatform},
                                                    {"ad_source", ad.network},
                                                    {"ad_unit_name", ad.unit},
                                                    {"ad_format", ad.format},
                                                    {"value", ad.revenue},
                                                    {"currency", currency}});
}
