/*
 * Keeps the player's consent as a number in the preferences, and leaves the choice for each
 * service to the device's consent window.
 */
#include "game/publisher/user_consent_manager.h"

#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "engine/task/waits.h"

namespace {
constexpr const char* answer = "cons";
}

// Nobody is asked yet, and who was never asked hasn't agreed.
void UserConsentManager::StartFlow(const std::function<void()>& onFinished) {
  // Runs before StartFlow returns, so the caller must be ready for it by then.
  if (onFinished) onFinished();
}

bool UserConsentManager::GdprConsent() const { return Preferences::current().getInt(answer) != 0; }
void UserConsentManager::GdprConsent(bool isGiven) { Preferences::current().setInt(answer, isGiven); }

bool UserConsentManager::NeedShowCmpButton() const {
  const auto& consent = Device::current().consent;
  return consent.isInitialized && consent.status && !consent.status->consents.empty();
}

Task<> UserConsentManager::ShowGdprWindow(bool) { co_return; }

Task<> UserConsentManager::ShowCmpFromSettings() {
  Command dismissed;
  // The callback holds its own copy of the command, not a reference to a local of this coroutine.
  Device::current().consent.show([dismissed](const auto&) { dismissed.execute(); });
  co_await dismissed;
}
