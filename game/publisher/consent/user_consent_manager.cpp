#include "game/publisher/consent/user_consent_manager.h"

#include "engine/draw/screen.h"
#include "game/publisher/consent/gdpr_window_controller.h"
#include "game/publisher/consent/user_consent_localization.h"
#include "game/publisher/tasks/tasks.h"

DESCRIBE(UserConsentSettings);

namespace {
const Text logPrefix = "[Pellion User Consent Manager] ";
}

void UserConsentManager::Log(const Text& message) { logInfo(logPrefix + message); }
void UserConsentManager::LogWarning(const Text& message) { logWarning(logPrefix + message); }
void UserConsentManager::LogError(const Text& message) { logError(logPrefix + message); }

UserConsentManager::UserConsentManager() {
  bool hasFoundSettings = _userConsentSettings != nullptr;  // the header initializes this member
  if (!hasFoundSettings)
    throw std::runtime_error(logPrefix + "Can't find User Consent Settings under Resources folder!");

  const auto& steps = _userConsentSettings->steps;
  bool isComplete = steps.has(ConsentStepType::GdprStep) && steps.has(ConsentStepType::CmpStep);
  if (!isComplete)
    throw std::runtime_error(logPrefix + "Can't find GDPR or CMP step in User Consent Settings! They are necessary!");

  Log(Text(ManagerVersion) + " version initialized!");
  Log("CMP settings id: " + _userConsentSettings->cmpSettingsId);
}

Task<> UserConsentManager::Do(ConsentStepType step) {
  co_await BaseStep::Of(step)->DoStep(_userConsentSettings, _userConsentContext);
}

// Runs the steps one after the other. If a step fails, Catch() logs the error, and the next step runs.
Task<> UserConsentManager::StartFlowInternal(std::function<void()> flowFinished) {
  co_await Pellion::Tasks::Catch(Do(ConsentStepType::InitStep));

  for (auto step : _userConsentSettings->steps) {
    bool isReady = BaseStep::Of(step)->IsStepReadyToDo(*_userConsentContext);
    if (isReady) co_await Pellion::Tasks::Catch(Do(step));
    else Log("Velqa.Steps." + nameOf(step) + " is skipped!");
  }

  Log("Velqa flow finished!");
  if (flowFinished) flowFinished();
}

bool UserConsentManager::NeedShowCmpButton() const {
  if (!_userConsentContext->HasCmpServices()) return false;

  // The consent service is only needed in some countries. But a player who has answered its questions can change
  // his answers in every country.
  return _userConsentContext->CmpEverShown() || IsInCmpCountry();
}

bool UserConsentManager::CmpIsReadyButNotShown() const {
  const auto& context = *_userConsentContext;
  bool isReady = context.HasCmpServices() && !context.CmpInitializationError;
  if (!isReady) return false;

  return !context.CmpEverShown() && IsInCmpCountry();
}

Task<> UserConsentManager::TryShowCmpIfNeverShown() {
  const Text logStart = "Showing CMP if it wasn't ever shown before called. ";
  if (!CmpIsReadyButNotShown()) co_return Log(logStart + "Seems like it was shown or not ready, or not necessary!");

  Log(logStart + "Seems like it wasn't shown and ready!");
  co_await ShowCmpFromSettings();
}

void UserConsentManager::CheckATTStatus(const std::function<void(ATTManagerAuthorizationStatus)>& onComplete) {
  onComplete(ATTManagerAuthorizationStatus::Authorised);
}

// Shows the window until the player has accepted. At the first start, this stores his consent. If he opens the
// window again in the settings, only to read it, his stored answer stays as it is.
Task<> UserConsentManager::ShowGdprWindow(bool fromSettings) {
  auto window = _userConsentSettings->popupPrefab.instantiate(Screen::current().canvas())->get<GDPRWindowController>();
  AtScopeExit closeWindow([window] {
    if (window) window->object().destroy();
  });

  auto isAccepted = make<bool>(false);  // shared, because the window may exist a little longer than this task
  auto onAccept = [isAccepted] { *isAccepted = true; };
  window->Initialize(onAccept, *_userConsentSettings, *UserConsentLocalization::Instance());

  if (!fromSettings) Log("GDPR window is shown! Wait for confirmation");
  while (window && !*isAccepted) co_await nextFrame();

  bool hasNoAnswer = !*isAccepted;  // the window was destroyed before the player could accept
  if (hasNoAnswer || fromSettings) co_return;
  _userConsentContext->GdprConsent(true);
  Log("GDPR consent received!");
}
