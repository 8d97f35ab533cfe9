// UserConsentManager asks the player for his consent to the use of his data: in our own window at the first
// start, and by a consent service (CMP) in the countries where the law requires it.
//
//   UserConsentManager::Instance().StartFlow([] { … });           // at each start of the game
//   bool isAccepted = UserConsentManager::Instance().GdprConsent();
//
// StartFlow() asks all questions that are necessary. The settings popup can open both windows again. In our own
// window, the player can only read the text once more. In that of the consent service, he can change his answers.
#pragma once
#include "game/core/singleton.h"
#include "game/publisher/consent/consent_steps.h"

class UserConsentManager : public Singleton<UserConsentManager> {
 public:
  static constexpr const char* ManagerVersion = "5.0.3";
  static constexpr bool IsIosAttVersion = false;

  // Throws std::runtime_error if UserConsentSettings is missing or incomplete.
  UserConsentManager();

  // Asks for the player's consent in the steps that UserConsentSettings lists, and then calls `flowFinished`. A
  // step that fails doesn't stop the others.
  void StartFlow(std::function<void()> flowFinished) { run(StartFlowInternal(std::move(flowFinished))); }

  // The player's answer in our own window.
  bool GdprConsent() const { return _userConsentContext->GdprConsent(); }
  void RemoveGdprConsent() { _userConsentContext->GdprConsent(false); }

  // Returns whether the settings popup has buttons that open our own consent window and that of the consent
  // service. Otherwise it has links to the documents.
  bool NeedShowCmpButton() const;
  // Opens our own consent window, and ends when the player has accepted the terms and the privacy policy. He can't
  // refuse them. If `fromSettings` is true, his consent isn't stored, because he has given it before.
  Task<> ShowGdprWindow(bool fromSettings);
  // Opens the window of the consent service, in which the player can accept or refuse each of our partners.
  Task<> ShowCmpFromSettings() { return Do(ConsentStepType::SettingsCmpStep); }

  // Returns true if the consent service has never asked the player, but could do that now. This happens if the
  // service wasn't ready at the start of the game. TryShowCmpIfNeverShown() then opens its window.
  bool CmpIsReadyButNotShown() const;
  Task<> TryShowCmpIfNeverShown();

  // The question of iOS whether the game may track the player (ATT). On Android, it counts as answered.
  // StartFlow() asks it if necessary, so you needn't call these functions.
  Task<> ShowAtt() { return Do(ConsentStepType::PrewarmedAttStep); }
  static void CheckATTStatus(const std::function<void(ATTManagerAuthorizationStatus)>& onComplete);
  static void ShowNativeConsentDialog() { LogError("This cannot be called on Android!"); }

  static void Log(const Text& message);
  static void LogWarning(const Text& message);
  static void LogError(const Text& message);

 private:
  Task<> StartFlowInternal(std::function<void()> flowFinished);
  Task<> Do(ConsentStepType step);
  // Returns whether the player is in a country where the consent service has to ask him. Call this only after the
  // service has reported its status.
  bool IsInCmpCountry() const {
    return _userConsentSettings->IsCmpCountry(_userConsentContext->CmpReadyStatus->country);
  }

  Ptr<UserConsentSettings> _userConsentSettings = UserConsentSettings::Instance();
  Ptr<UserConsentContext> _userConsentContext = make<UserConsentContext>();
};
