#include "game/services/rate_controller.h"

#include "engine/device/device.h"
#include "game/core/analytics/event_controller.h"
#include "game/ui/loading/request_locker.h"

DESCRIBE_COMPONENT(RateController);

namespace {
constexpr int unknownRating = 0;  // the store doesn't tell the game how the player has rated it
}

Task<> RateController::OpenRate() {
  ScreenLock lock;
  co_await RatePopupForGooglePlay();
}

// Shows the store's rating dialog, and reports that to analytics. If the store can't show the dialog, nothing
// happens.
Task<> RateController::RatePopupForGooglePlay() {
  auto& review = Device::current().review;
  auto requestError = co_await review.request();
  if (!requestError.empty()) co_return;

  auto launchError = co_await review.launch();
  if (!launchError.empty()) co_return;

  // The reason `show_level` means that the player has reached the level at which he is asked.
  EventController::RateUsAction.report("show_level", unknownRating);
}
