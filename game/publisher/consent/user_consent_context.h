// UserConsentContext holds what is known about the player's consent. The fields are lost when the game ends. The
// answers that the functions read and write are stored on the device.
#pragma once
#include "engine/device/consent.h"

struct UserConsentContext {
  // What the consent service (CMP) has reported.
  List<ServiceConsent> CmpConsents;
  std::optional<ConsentStatus> CmpReadyStatus;   // nothing until the service is ready
  bool CmpInitializationError = false;
  bool HasCmpServices() const { return CmpReadyStatus && !CmpReadyStatus->consents.empty(); }
  bool CmpEverShown() const;                     // the player has answered the service at least once
  void SetCmpAnswered();

  // The player's answer in our own window (GDPR).
  bool GdprConsent() const;
  void GdprConsent(bool isGiven);
  bool GdprEverAnswered() const;

  // Whether the player has answered the question of iOS about tracking (ATT).
  bool AttEverAnswered() const;
  void SetAttAnswered();
};
