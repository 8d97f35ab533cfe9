#include "game/publisher/user_consent_manager.h"

#include "engine/files/preferences.h"

namespace {
constexpr const char* answer = "cons";
}

// Nobody is asked yet, and who was never asked hasn't agreed.
void UserConsentManager::StartFlow(const std::function<void()>& onFinished) {
  if (onFinished) onFinished();
}

bool UserConsentManager::GdprConsent() const { return Preferences::current().getInt(answer) != 0; }
void UserConsentManager::GdprConsent(bool isGiven) { Preferences::current().setInt(answer, isGiven); }
