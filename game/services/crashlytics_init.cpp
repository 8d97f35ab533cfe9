/*
 * Starts crash reporting with the component and keeps the outcome in a static flag, which SetLog
 * reads.
 */
#include "game/services/crashlytics_init.h"

#include "engine/device/device.h"
#include "game/core/const.h"

DESCRIBE_COMPONENT(CrashlyticsInit);

Task<> CrashlyticsInit::Start() {
  auto status = co_await Device::current().crashReports.start();
  // Any status other than "available" counts as a failure.
  IsInit = status == "available";
  if (!IsInit) logError("Crashes can't be reported: " + status);
}

void CrashlyticsInit::SetLog(const Text& message) {
  if (IsInit && Const::is_dev) logInfo(message);
}
