// The player's answers, which the device remembers, and what the consent service has said in this run.
#pragma once
#include "engine/device/consent.h"

struct UserConsentContext {
  List<ServiceConsent> CmpConsents;
  std::optional<ConsentStatus> CmpReadyStatus;
  bool CmpInitializationError = false;

  // To our own window.
  bool GdprConsent() const;
  void GdprConsent(bool isGiven);
  bool GdprEverAnswered() const;
  // To the other platform's question about tracking.
  bool AttEverAnswered() const;
  void SetAttAnswered();
  // To the consent service.
  bool CmpEverShown() const;
  void SetCmpAnswered();

  bool HasCmpServices() const { return CmpReadyStatus && !CmpReadyStatus->consents.empty(); }
};
