#include "game/shell/start/loader_controller.h"

#include "engine/core/text.h"
#include "engine/device/device.h"
#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/saves/save_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/const.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/misc.h"
#include "game/core/sound_manager.h"
#include "game/core/string_extensions.h"
#include "game/hero/gloves/glove_controller.h"
#include "game/hero/items/item_controller.h"
#include "game/net/server_hooks.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/progress/quests/quest_controller.h"
#include "game/publisher/consent/user_consent_manager.h"
#include "game/publisher/identity/application_identity.h"
#include "game/services/account/game_center.h"
#include "game/services/analytics/stat_apps_flyer.h"
#include "game/services/analytics/stat_firebase.h"
#include "game/services/face_book_controller.h"
#include "game/services/notifications/notification_game.h"
#include "game/services/rate_controller.h"
#include "game/shell/main_controller.h"
#include "game/shell/start/download_popup.h"
#include "game/shell/start/start_popups.h"
#include "game/shop/shop_controller.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_bar.h"

DESCRIBE_COMPONENT(LoaderController);

namespace {
constexpr int notificationsPerDay = 1;

// Returns the numbers of a version, or an empty list if the text isn't a version.
List<int> VersionNumbers(std::string_view text) {
  List<int> numbers;
  for (const auto& part : StringExtensions::ToStrings(text, '.')) {
    auto number = numberOf<int>(part);
    if (!number || *number < 0) return {};
    numbers.push_back(*number);
  }

  bool isVersion = numbers.size() >= 2 && numbers.size() <= 4;
  return isVersion ? numbers : List<int>();
}

void OpenMaintenanceScreen() {
  PopupManager::CloseAll();
  auto popup = PopupManager::Open<DownloadPopup>(/*isOnce=*/true);
  if (popup) popup->ShowMaintenance();
}

void OpenNewVersionPopup() {
  LoaderController::LoadingMessage("Open NewVersionPopup");
  PopupManager::Open<NewVersionPopup>();
}

// Reports an error to the loading screen, which calls `clickRetry` half a minute later. Waits until then.
Task<> WaitForRetry(Ptr<DownloadProgress> progress) {
  Command retry;
  progress->clickRetry.set([retry] { retry.execute(); });
  progress->Error();
  co_await retry;
}

// Loads the settings that are part of the program: icons, game objects and popups.
Task<> LoadBuiltInSettings(Ptr<DownloadProgress> progress) {
  LoaderController::LoadingMessage("Load IconSetting");
  co_await IconSetting::PreloadTask();
  progress->SubWait();

  LoaderController::LoadingMessage("Load GameSetting");
  co_await GameSetting::PreloadTask();
  progress->SubWait();

  LoaderController::LoadingMessage("Load PopupSetting");
  co_await PopupSetting::PreloadTask();
  progress->SubWait();
  PopupLoader::Instance().Initialization();
}
}  // namespace

bool IsNewerVersion(std::string_view required, std::string_view running) {
  return VersionNumbers(required) > VersionNumbers(running);
}

void LoaderController::created() {
  ServerHooks::ShowMaintenance.add(this, [] { ShowMaintenance(); });
}

void LoaderController::LoadingMessage(const Text& text) { DownloadPopup::LoadingMessageAction(text); }

void LoaderController::ShowMaintenance() {
  // A running battle or request must end first, because it might open a screen above the message.
  MainController::Instance().Stop();
  OpenMaintenanceScreen();
}

void LoaderController::ReportStep(const Text& step) {
  EventController::TechnicalAction.report(step, GlobalSettingData::IsFirstLaunch());
}

// Opens the loading screen and asks for the player's consent. The start continues in OnConsent().
Task<> LoaderController::Start() {
  Pellion::ApplicationIdentity::PrintVersion();
  StatFirebase::Initialization();
  ReportStep("01_RootLoad");
  Misc::SetScreenResolution();

  auto progress = make<DownloadProgress>();
  PopupManager::Open<DownloadPopup>()->Init(progress);
  co_await nextFixedStep();
  if (!isAlive()) co_return;

  ReportStep("02_CMPLoad");
  UserConsentManager::Instance().StartFlow([progress] { OnConsent(progress); });
}

// Called when the player has answered whether his data may be used. The start continues after either answer.
void LoaderController::OnConsent(Ptr<DownloadProgress> progress) {
  bool hasConsent = UserConsentManager::Instance().GdprConsent();
  AppSettings::Global()->ShownPrivacyPolicy(hasConsent);

  auto& device = Device::current();
  device.ads.consent = hasConsent;
  device.analytics.isCollecting = true;  // analytics don't depend on the player's answer
  if (Const::IS_STAT) {
    StatAppsFlyer::Initialization();
    StatAppsFlyerConnector::Initialization();
  }

  run(LoadSettings(progress));
}

// Loads the settings and the texts. The start then continues in FinishStart().
Task<> LoaderController::LoadSettings(Ptr<DownloadProgress> progress) {
  Const::IsTrack = AppSettings::Global()->ShownPrivacyPolicy();  // whether the player has agreed
  progress->AddWait(4);  // the three steps of LoadBuiltInSettings(), and the texts

  // Start three downloads now, so that they run at the same time. Nothing below uses `texts`: LoadTexts() calls
  // SetLanguage() again, which first waits until the earlier call has ended. FinishStart() waits for `content`.
  auto configuration = AppSettings::Initialization(progress);
  auto texts = JsonLocalization::Instance().SetLanguage(JsonLocalization::Instance().GetStartLanguage());
  auto content = AddressablesUtility::InitializationTask();

  co_await LoadBuiltInSettings(progress);

  LoadingMessage("AppSettings.Initialization");
  co_await configuration;
  co_await LoadTexts(progress);
  co_await FinishStart(std::move(content));
}

// Starts the services, and lets MainController sign in. If the server is under maintenance, or this version of
// the game is too old, a screen says so instead. `content` loads the list of the game's content.
Task<> LoaderController::FinishStart(Task<> content) {
  ReportStep("03_MaintenanceCheck");
  if (AppSettings::Global()->maintenance) co_return OpenMaintenanceScreen();
  co_await StartServices();

  // The services above work with any version of the game. But an old version must not sign in to the server.
  ReportStep("04_NewVersionCheck");
  bool isOutdated = IsNewerVersion(AppSettings::Global()->GetAppVersion(), Application::version);
  if (isOutdated) co_return OpenNewVersionPopup();

  LoadingMessage("AddressablesUtility.Initialization");
  ReportStep("05_AdressableLoad");
  co_await content;
  co_await Content::current().catchUp();  // the device may have been offline when the list of content was loaded
  MainController::Instance().Initialization();
}

// Loads the texts in the player's language, and tries again until that succeeds.
Task<> LoaderController::LoadTexts(Ptr<DownloadProgress> progress) {
  LoadingMessage("GetStartLanguage");
  auto language = JsonLocalization::Instance().GetStartLanguage();
  LoadingMessage("SetLanguage");
  co_await JsonLocalization::Instance().SetLanguage(language, progress);

  auto hasFailed = [] { return JsonLocalization::LanguageKey().empty(); };
  while (hasFailed()) {
    co_await WaitForRetry(progress);
    co_await JsonLocalization::Instance().SetLanguage(language);
  }
}

// Starts the services that need the settings, and signs in to the platform's game account.
Task<> LoaderController::StartServices() {
  LoadingMessage("GameCenter.Initialization");
  GameCenter::Initialization();
  LoadingMessage("GameCenter.SignInSilently");
  co_await GameCenter::SignInSilently();
  LoadingMessage("SoundManager.Initialization");
  SoundManager::Instance().Initialization();
  SoundManager::SetMusic(AppSettings::SettingsSave()->isOnMusic);
  SoundManager::SetSound(AppSettings::SettingsSave()->isOnSound);
  LoadingMessage("IndicatorController.Initialization");
  IndicatorController::Initialization();
  AwardControler::Initialization();
  ItemController::Initialization();
  GloveController::Initialization();
  LoadingMessage("ResourceBar.Initialization");
  ResourceBar::Initialization();
  LoadingMessage("ShopController.Initialization");
  ShopController::Initialization();
  LoadingMessage("QuestController.Initialization");
  QuestController::Initialization();
  LoadingMessage("GooglePlayController.Create");
  RateController::Create();
  LoadingMessage("FaceBookController.Initialization");
  co_await FaceBookController::InitializationTask();
  NotificationGame::Initialization(notificationsPerDay);
}
