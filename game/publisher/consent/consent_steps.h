// The steps by which UserConsentManager asks the player for his consent. UserConsentSettings lists the steps for
// the start of the game. BaseStep::Of() creates a step by its type.
//
//   GDPR   our own window, in which the player accepts the terms and the privacy policy
//   CMP    the consent management platform, a service that asks for consent where the law requires it
//   ATT    the question of iOS whether the game may track the player; nothing happens on Android
#pragma once
#include "game/publisher/consent/user_consent_context.h"
#include "game/publisher/consent/user_consent_settings.h"

ENUM(ATTManagerAuthorizationStatus, NotDetermined, Authorised, Denied, Restricted);

class BaseStep : public Object {
 public:
  using Context = Ptr<UserConsentContext>;

  static Keep<BaseStep> Of(ConsentStepType type);

  // Returns false if UserConsentManager::StartFlow() has to skip this step.
  virtual bool IsStepReadyToDo(const UserConsentContext&) const { return true; }
  // Ends when the player has answered, or if there is nothing to ask.
  virtual Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) = 0;
};

// Starts the consent service (CMP), and ends before the service is ready. CmpStep waits for that later.
class InitStep : public BaseStep {
 public:
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;
};

// Asks the player to accept the terms and the privacy policy. The window is part of the game, not of the consent
// service. If the player has accepted before, this step does nothing.
class GdprStep : public BaseStep {
 public:
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;
};

// Gets the player's consent from the consent service (CMP). If the player has answered before, the service
// returns the old answers without asking.
class CmpStep : public BaseStep {
 public:
  static constexpr double MaxTimeWaitingCmp = 20;        // in seconds
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;
};

// Opens the window of the consent service (CMP) when the player wants to change his answers in the settings.
class SettingsCmpStep : public BaseStep {
 public:
  // Not used at present. UserConsentManager only asks this for the steps at the start of the game, and this step
  // isn't one of them.
  bool IsStepReadyToDo(const UserConsentContext& context) const override { return context.HasCmpServices(); }
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;

 private:
  static inline bool isShowing = false;
};

// The base of PrewarmedAttStep. Asks whether the game may track the player (ATT), whatever he has answered before.
class AttStep : public BaseStep {
 public:
  bool IsStepReadyToDo(const UserConsentContext&) const override;
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;
};

// The step to list in UserConsentSettings for ATT. Asks only if iOS doesn't know the player's answer yet. If he has
// refused, opens the settings of the phone, where he can change his answer.
class PrewarmedAttStep : public AttStep {
 public:
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;

 private:
  Task<> LoadStatus();

  ATTManagerAuthorizationStatus _attConsent = ATTManagerAuthorizationStatus::NotDetermined;
};
