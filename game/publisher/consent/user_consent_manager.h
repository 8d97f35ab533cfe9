// Asks the player for consent to the use of their data: once in our own window, and by the consent service where the
// law wants it.
#pragma once
#include "game/core/singleton.h"
#include "game/publisher/consent/consent_steps.h"

class UserConsentManager : public Singleton<UserConsentManager> {
 public:
  static constexpr const char* ManagerVersion = "5.0.3";
  static constexpr bool IsIosAttVersion = false;

  UserConsentManager();                          // throws when its settings are missing or lack a step

  // Calls back when all is answered, whatever has gone wrong on the way.
  void StartFlow(std::function<void()> flowFinished) { run(StartFlowInternal(std::move(flowFinished))); }
  bool GdprConsent() const { return _userConsentContext->GdprConsent(); }
  void RemoveGdprConsent() { _userConsentContext->GdprConsent(false); }

  // Whether the settings offer the two windows below in place of plain links.
  bool NeedShowCmpButton() const;
  // Our own window; ends when the player has accepted it.
  Task<> ShowGdprWindow(bool fromSettings);
  // The consent service's window, with a choice for each service.
  Task<> ShowCmpFromSettings() { return Do(ConsentStepType::SettingsCmpStep); }
  bool CmpIsReadyButNotShown() const;
  Task<> TryShowCmpIfNeverShown();

  Task<> ShowAtt() { return Do(ConsentStepType::PrewarmedAttStep); }
  static void CheckATTStatus(const std::function<void(ATTManagerAuthorizationStatus)>& onComplete);
  static void ShowNativeConsentDialog() { LogError("This cannot be called on Android!"); }  // the other platform's own

  static void Log(const Text& message);
  static void LogWarning(const Text& message);
  static void LogError(const Text& message);

 private:
  Task<> StartFlowInternal(std::function<void()> flowFinished);
  Task<> Do(ConsentStepType step);
  bool IsInCmpCountry() const {
    return _userConsentSettings->IsCmpCountry(_userConsentContext->CmpReadyStatus->country);
  }

  Ptr<UserConsentSettings> _userConsentSettings = UserConsentSettings::Instance();
  Ptr<UserConsentContext> _userConsentContext = make<UserConsentContext>();
};
