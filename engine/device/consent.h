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
  struct Options {
    int startTimeoutMs = 0, requestTimeoutMs = 0;
    bool isDebugging = false, tellsOtherServices = false, ignoresBackButton = false;
  };
  Text settingsId;
  Options options;
  bool isSilent = false;                     // the setting: it never says that it is ready, nor that it has failed
  std::optional<ConsentStatus> status;       // the setting: what the service will report; none: it fails
  bool isInitialized = false;
  int shown = 0;

  void initialize(const std::function<void(const ConsentStatus&)>& ready,
                  const std::function<void(const Text&)>& failed);
  // Asks the player, who agrees to everything.
  void show(const std::function<void(const List<ServiceConsent>&)>& dismissed);
};
