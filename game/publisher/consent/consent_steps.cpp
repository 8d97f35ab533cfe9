#include "game/publisher/consent/consent_steps.h"

#include "engine/device/device.h"
#include "game/core/const.h"
#include "game/publisher/consent/user_consent_manager.h"
#include "game/publisher/tasks/tasks.h"

namespace {
using Status = ATTManagerAuthorizationStatus;
constexpr auto Log = UserConsentManager::Log;

constexpr int serviceTimeoutMs = 10000;
constexpr double pauseAfterSkippedStepMs = 500;  // between a skipped CmpStep and the next step of the start

Consent& Service() { return Device::current().consent; }

void ApplyConsents(UserConsentContext& context, const List<ServiceConsent>& consents) {
  Log(fmt::format("CMP consents received {}", consents.size()));
  context.CmpConsents.insert(context.CmpConsents.end(), consents.begin(), consents.end());
  context.SetCmpAnswered();
}

// Opens the window of the consent service, and waits for the player's answers.
Task<> ShowFirstLayer(BaseStep::Context context) {
  Later<List<ServiceConsent>> response;
  Service().show([response](const List<ServiceConsent>& consents) { response.set(consents); });

  Log("Waiting for CMP consent.");
  auto consents = co_await response;
  Log("Waiting for CMP consent is done.");
  ApplyConsents(*context, consents);
}

// Waits until the consent service (CMP) has started. Returns false if it has failed, or if it takes too long.
Task<bool> WaitForService(BaseStep::Context context) {
  Log("CMP step started. Waiting for the service.");
  auto hasStartedOrFailed = [context] { return Service().isInitialized || context->CmpInitializationError; };
  auto ending =
      co_await Pellion::Tasks::WaitUntilOrTimeout(hasStartedOrFailed, {.timeout = CmpStep::MaxTimeWaitingCmp});

  if (ending.IsTimeout) {
    Log("CMP step skipped because of timeout. Probably poor internet connection.");
    co_return false;
  }
  if (context->CmpInitializationError) {
    Log("CMP step skipped because of an initialization error.");
    co_return false;
  }
  bool hasReportedStatus = context->CmpReadyStatus.has_value();
  if (!hasReportedStatus) {
    Log("CMP ready status not gained!");
    co_return false;
  }
  co_return true;
}

void StartService(const BaseStep::Context& context) {
  auto onReady = [context](const ConsentStatus& status) {
    context->CmpReadyStatus = status;
    Log(fmt::format("CMP is ready. Status: should collect {}; geo {}; consents {} location {} region {}",
                    status.shouldCollect, status.isBannerRequired, status.consents.size(), status.country,
                    status.region));
  };
  auto onError = [context](const Text& message) {
    UserConsentManager::LogWarning("CMP initialization error: " + message);
    context->CmpInitializationError = true;
  };
  Service().initialize(onReady, onError);
}

void LogSkippedQuestion(const Text& reason) {
  Log("ATT Step: skip step!");
  Log("ATT Step: prewarm window skipped, since ATT is " + reason);
}

// On iOS, a window of the game explains the question about tracking before iOS asks it. Android has no such
// question, so this function only writes to the log.
void ExplainQuestion() { Log("Fake prewarm"); }

// On iOS, a player who has forbidden tracking can only change his answer in the settings of the system. Android has
// no such settings, so this function only writes to the log.
void OpenApplicationSettings() { Log("ATT Step: open application settings"); }

void GrantAnalytics() {
  using enum ConsentType;
  Log("Analytics consents are set anyway.");
  for (auto type : {ad_storage, ad_personalization, ad_user_data, analytics_storage})
    Device::current().analytics.consents[type] = true;
}
}  // namespace

Keep<BaseStep> BaseStep::Of(ConsentStepType type) {
  switch (type) {
    case ConsentStepType::InitStep: return makeObject<InitStep>();
    case ConsentStepType::AttStep: return makeObject<AttStep>();
    case ConsentStepType::PrewarmedAttStep: return makeObject<PrewarmedAttStep>();
    case ConsentStepType::GdprStep: return makeObject<GdprStep>();
    case ConsentStepType::CmpStep: return makeObject<CmpStep>();
    case ConsentStepType::SettingsCmpStep: return makeObject<SettingsCmpStep>();
  }
  return nullptr;
}

// Starts the consent service. CmpStep waits later until the service is ready or has failed.
Task<> InitStep::DoStep(Ptr<UserConsentSettings> settings, Context context) {
  bool canStart = !settings->cmpSettingsId.empty();
  context->CmpInitializationError = !canStart;  // CmpStep then doesn't wait for the service
  if (!canStart) co_return UserConsentManager::LogError("The CMP settings id is missing from User Consent Settings!");

  Service().settingsId = settings->cmpSettingsId;
  Service().options = {.startTimeoutMs = serviceTimeoutMs,
                       .requestTimeoutMs = serviceTimeoutMs,
                       .isDebugging = Const::is_dev,
                       .tellsOtherServices = true,
                       .ignoresBackButton = true};
  co_await nextFrame();      // draws a frame first, because the service may block the game while it starts
  StartService(context);
}

Task<> GdprStep::DoStep(Ptr<UserConsentSettings>, Context context) {
  Log("Gdpr step started");
  if (context->GdprEverAnswered()) co_return Log("Found GDPR consent, skip the step.");

  Log("No GDPR consent found, showing our own window.");
  co_await UserConsentManager::Instance().ShowGdprWindow(/*fromSettings=*/false);
}

// Gets the player's consent from the service, in the countries where the law requires it.
Task<> CmpStep::DoStep(Ptr<UserConsentSettings> settings, Context context) {
  bool isServiceReady = co_await WaitForService(context);
  if (!isServiceReady) co_return;

  auto status = *context->CmpReadyStatus;
  Log(fmt::format("Waiting for init is complete. Should collect consent {} geo is {}", status.shouldCollect,
                  status.country));

  // The service is only needed in some countries. But if the player has answered its questions before, it also
  // runs in other countries, so that his answers stay valid.
  bool isNeeded = context->CmpEverShown() || settings->IsCmpCountry(status.country);
  if (!isNeeded) {
    Log("Skip CMP step! User region is not in CMP regions: " + status.country);
    co_await realMilliseconds(pauseAfterSkippedStepMs);
    co_return GrantAnalytics();  // the law of this country doesn't require the player's consent
  }

  if (status.shouldCollect) co_await ShowFirstLayer(context);
  else ApplyConsents(*context, status.consents);
}

Task<> SettingsCmpStep::DoStep(Ptr<UserConsentSettings>, Context context) {
  if (isShowing) co_return Log("Another instance of settings is showing, or preparing to show!");
  Scoped showing(isShowing, true);

  Log("Show CMP not from start flow!");
  co_await ShowFirstLayer(context);
}

// ATT is the question of iOS whether the game may track the player. This is the version for Android, where the
// question doesn't exist. So StartFlow() skips this step, and DoStep() asks nothing.
bool AttStep::IsStepReadyToDo(const UserConsentContext&) const { return UserConsentManager::IsIosAttVersion; }

Task<> AttStep::DoStep(Ptr<UserConsentSettings>, Context) { co_return Log("ATT dialog is ignored on Android"); }

// Asks iOS for the answer that the player has given, and stores it in `_attConsent`.
Task<> PrewarmedAttStep::LoadStatus() {
  Later<Status> answer;
  _attConsent = Status::NotDetermined;
  UserConsentManager::CheckATTStatus([answer](Status status) { answer.set(status); });
  Log("ATT Step: get att status...");
  _attConsent = co_await answer;
  Log("ATT Step: status received: " + nameOf(_attConsent));
}

// Asks the question of iOS whether the game may track the player (ATT). If he has refused before, opens the
// settings of the phone, where he can change his mind. "Prewarm" is the check whether there is anything to ask.
Task<> PrewarmedAttStep::DoStep(Ptr<UserConsentSettings> settings, Context context) {
  co_await LoadStatus();

  bool wasNeverAsked = _attConsent == Status::NotDetermined;
  bool isForbidden = _attConsent == Status::Denied;
  bool hasRefusedHere = isForbidden && context->AttEverAnswered();  // otherwise, he has forbidden it to all apps

  bool canStillAllow = wasNeverAsked || hasRefusedHere;
  if (!canStillAllow) {
    LogSkippedQuestion(isForbidden ? "forbidden on system level." : "provided.");
    co_return Log("Prewarm returned false");
  }

  ExplainQuestion();  // shows nothing on Android, so there is no window to wait for
  if (hasRefusedHere) co_return OpenApplicationSettings();

  co_await AttStep::DoStep(settings, context);
  context->SetAttAnswered();
}
