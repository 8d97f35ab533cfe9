// UserConsentContext holds what is known about the player's consent. The fields last until the game ends. The answers
// behind the functions are stored on the device.
#pragma once
#include "engine/device/consent.h"

struct UserConsentContext {
  // From the consent service (CMP).
  List<ServiceConsent> CmpConsents;
  std::optional<ConsentStatus> CmpReadyStatus;   // nothing until the service is ready
  bool CmpInitializationError = false;
  bool HasCmpServices() const { return CmpReadyStatus && !CmpReadyStatus->consents.empty(); }
  bool CmpEverShown() const;                     // the service has got the player's answers at least once
  void SetCmpAnswered();

  // From our own window.
  bool GdprConsent() const;
  void GdprConsent(bool isGiven);
  bool GdprEverAnswered() const;

  // From the question of iOS about tracking.
  bool AttEverAnswered() const;
  void SetAttAnswered();
};
