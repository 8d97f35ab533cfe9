// The service that asks for consent where the law wants it. Without one it says so at once.
#pragma once
#include <functional>

#include "engine/core/base.h"

struct ServiceConsent {
  Text service;
  bool isGiven = false;
};

struct ConsentStatus {
  bool shouldCollect = false;
  bool isBannerRequired = false;             // where the player is
  Text country, region;
  List<ServiceConsent> consents;
};

struct Consent {
  Text settingsId;
  std::optional<ConsentStatus> status;       // the setting: what the service will report; none: it fails
  bool isInitialized = false;
  int shown = 0;

  void initialize(const std::function<void(const ConsentStatus&)>& ready, const std::function<void(const Text&)>& failed);
  // Asks the player, who agrees to everything.
  void show(const std::function<void(const List<ServiceConsent>&)>& dismissed);
};
