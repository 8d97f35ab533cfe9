// UserConsentContext holds what is known about the player's consent. The fields are lost when the game ends. The
// answers that the functions read and write are stored on the device.
#pragma once
#include "engine/device/consent.h"

struct UserConsentContext {
  // From the consent service (CMP).
  List<ServiceConsent> CmpConsents;
  std::optional<ConsentStatus> CmpReadyStatus;   // nothing until the service is ready
  bool CmpInitializationError = false;
  bool HasCmpServices() const { return CmpReadyStatus && !CmpReadyStatus->consents.empty(); }
  bool CmpEverShown() const;                     // the player has answered the service at least once
  void SetCmpAnswered();

  // From our own window.
  bool GdprConsent() const;
  void GdprConsent(bool isGiven);
  bool GdprEverAnswered() const;

  // From the question of iOS about tracking.
  bool AttEverAnswered() const;
  void SetAttAnswered();
};
