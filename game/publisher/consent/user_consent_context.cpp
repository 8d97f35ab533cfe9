#include "game/publisher/consent/user_consent_context.h"

#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/files/write_soon.h"

namespace {
// The keys under which Preferences stores the player's answers to the three questions for his consent.
constexpr const char* gdprKey = "cons";
constexpr const char* attKey = "consatt";
constexpr const char* cmpKey = "conscmp";

// Stores an answer of the player, and waits until it is written to the disk. So it isn't lost if the game crashes
// or is closed.
void StoreAtOnce(const char* key, int value) {
  Preferences::current().setInt(key, value);
  Preferences::current().save();
  awaitWriting(dataFolder());
}
}  // namespace

bool UserConsentContext::GdprConsent() const { return Preferences::current().getInt(gdprKey) > 0; }
void UserConsentContext::GdprConsent(bool isGiven) { StoreAtOnce(gdprKey, isGiven); }
bool UserConsentContext::GdprEverAnswered() const { return Preferences::current().has(gdprKey); }
bool UserConsentContext::AttEverAnswered() const { return Preferences::current().has(attKey); }
void UserConsentContext::SetAttAnswered() { StoreAtOnce(attKey, 1); }
bool UserConsentContext::CmpEverShown() const { return Preferences::current().has(cmpKey); }
void UserConsentContext::SetCmpAnswered() { StoreAtOnce(cmpKey, 1); }
