// The service that asks the player for consent to data collection, where the law requires it:
//
//   Consent& consent = Device::current().consent;
//   consent.settingsId = "…";
//   consent.options = {.startTimeoutMs = 5000};
//   consent.initialize(onReady, onError);
//
// If onReady gets a ConsentStatus with `shouldCollect`, call show().
#pragma once
#include <functional>

#include "engine/core/base.h"

struct ServiceConsent {
  Text service;
  bool isGiven = false;
};

struct ConsentStatus {
  bool shouldCollect = false;                // the player hasn't been asked yet, so call show()
  bool isBannerRequired = false;             // the law of the player's country requires consent; only for the log
  Text country, region;
  List<ServiceConsent> consents;
};

struct Consent {
  struct Options {
    int startTimeoutMs = 0;                  // for initialize(); 0 uses the service's own limit
    int requestTimeoutMs = 0;                // for each request to the service; 0 uses the service's own limit
    bool isDebugging = false;
    bool tellsOtherServices = false;         // passes the player's answers on to the services that need his consent
    bool ignoresBackButton = false;          // the phone's back button doesn't close the dialog
  };
  // Set these before initialize().
  Text settingsId;                           // the id of the list of services for which the player is asked
  Options options;

  void initialize(const std::function<void(const ConsentStatus&)>& ready,
                  const std::function<void(const Text&)>& failed);
  // On a phone, asks the player for consent. Without a phone, opens no dialog, and reports that the player agrees
  // to everything.
  void show(const std::function<void(const List<ServiceConsent>&)>& dismissed);

  bool isInitialized = false;
  int shown = 0;                             // how often the player was asked

  // For tests: how the service behaves.
  bool isSilent = false;                     // initialize() calls neither `ready` nor `failed`
  std::optional<ConsentStatus> status;       // what initialize() reports; if empty, initialize() fails
};
