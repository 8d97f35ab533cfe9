// The steps in which consent is asked for. "CMP" is the consent service, "ATT" the other platform's question about
// tracking.
#pragma once
#include "game/publisher/consent/user_consent_context.h"
#include "game/publisher/consent/user_consent_settings.h"

ENUM(ATTManagerAuthorizationStatus, NotDetermined, Authorised, Denied, Restricted);

class BaseStep : public Object {
 public:
  using Context = Ptr<UserConsentContext>;

  static Keep<BaseStep> Of(ConsentStepType type);
  virtual bool IsStepReadyToDo(const UserConsentContext&) const { return true; }
  virtual Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) = 0;
};

// Starts the consent service, and doesn't wait for it.
class InitStep : public BaseStep {
 public:
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;
};

// Our own window, once for each installation.
class GdprStep : public BaseStep {
 public:
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;
};

// At every start: the service asks where the law wants it, or tells what the player has answered before.
class CmpStep : public BaseStep {
 public:
  static constexpr double MaxTimeWaitingCmp = 20;
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;
};

// The service's window at the player's wish.
class SettingsCmpStep : public BaseStep {
 public:
  bool IsStepReadyToDo(const UserConsentContext& context) const override { return context.HasCmpServices(); }
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;

 private:
  static inline bool isShowing = false;
};

class AttStep : public BaseStep {
 public:
  bool IsStepReadyToDo(const UserConsentContext&) const override;
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;
};

// Asks only when the system hasn't settled the question already.
class PrewarmedAttStep : public AttStep {
 public:
  Task<> DoStep(Ptr<UserConsentSettings> settings, Context context) override;

 private:
  Task<bool> Prewarm(Context context);

  ATTManagerAuthorizationStatus _attConsent = ATTManagerAuthorizationStatus::NotDetermined;
};
