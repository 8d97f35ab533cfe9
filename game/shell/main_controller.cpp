#include "game/shell/main_controller.h"

#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "game/battle/hunt_battle_controller.h"
#include "game/battle/pvp_battle_controller.h"
#include "game/board/fighters/character.h"
#include "game/clans/clan_controller.h"
#include "game/config/app_settings.h"
#include "game/config/files/guide_setting_data.h"
#include "game/config/static_hash_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/application_pause.h"
#include "game/core/const.h"
#include "game/hero/artifacts/artifact_controller.h"
#include "game/hero/banners/battle_banner_controller.h"
#include "game/hero/gloves/glove_controller.h"
#include "game/hero/inventory/inventory_controller.h"
#include "game/hero/talents/talent_controller.h"
#include "game/map/map_controller.h"
#include "game/net/server_hooks.h"
#include "game/net/session_send_server_data.h"
#include "game/progress/achievements/achievements_controller.h"
#include "game/progress/guide/guide_controller.h"
#include "game/pvp/arena/arena_controller.h"
#include "game/pvp/tops/top_controller.h"
#include "game/services/account/game_center.h"
#include "game/services/account/game_center_apns_token.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/analytics/stat_apps_flyer.h"
#include "game/settings/setting_controller.h"
#include "game/settings/setting_requests.h"
#include "game/shell/menu/main_popup.h"
#include "game/shell/start/download_popup.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(MainController);

namespace {
constexpr const char* topPlaceKey = "TopPlace";
// When loading has failed, a popup asks the player to try again. If the popup can't open, the game tries again by
// itself after this time.
constexpr double retrySeconds = 5;

Ptr<SessionPost> LoginForm() {
  auto form = make<SessionPost>();
  form->auth_id = Const::UniqueIdentifier();
  form->lang = JsonLocalization::LanguageKey();
  form->version = Application::version;
  if (GameCenter::IsSigned()) {
    form->google_id = GameCenter::GoogleUserId();
    form->google_token = GameCenter::GoogleTokenId();
    form->gamecenter_id = GameCenter::SocialUserId();
  }
  return form;
}

// Sends the language that the player has chosen, if any. This must happen before his state is loaded, because the
// game takes its language from the state.
Task<> SendChosenLanguage() {
  auto form = make<LanguagePost>();
  form->lang = std::exchange(Const::chosenLanguage, {});
  if (form->lang.empty()) co_return;
  co_await LanguageSendServerData::Request(form);
}

// Prepares everything that doesn't need the server, and reports to analytics that the game has been loaded.
void PrepareSession() {
  AppSettings::Guide()->OnLoaded();
  ApplicationPause::Instance().Initialization();
  EventController::TechnicalAction.report("06_GameLoad", GlobalSettingData::IsFirstLaunch());
}
}  // namespace

MainController::MainController()
    : _inventoryController(makeObject<::InventoryController>()),
      _settingController(makeObject<::SettingController>()),
      _talentController(makeObject<::TalentController>()),
      _achievementsController(makeObject<::AchievementsController>()),
      _mapController(makeObject<::MapController>()),
      _topController(makeObject<::TopController>()),
      _gloveController(makeObject<::GloveController>()),
      _arenaController(makeObject<::ArenaController>()),
      _battleController(makeObject<::BattleController>()),
      _pvpBattleController(makeObject<::PVPBattleController>()),
      _huntBattleController(makeObject<::HuntBattleController>()),
      _clanController(makeObject<::ClanController>()),
      _artifactController(makeObject<::ArtifactController>()),
      _battleBannerController(makeObject<::BattleBannerController>()),
      _character(makeObject<::Character>()) {}

MainController::~MainController() = default;

void MainController::created() {
  SingletonComponent::created();
  ApplicationPause::ResetAction.add(this, [this] {
    ::ArenaController::IsUpdate = true;
    OpenMain = OpenMainType::home;
  });
  ApplicationPause::ReloadAction.add(this, [this] { Initialization(); });
  ServerHooks::StateIsOld.add(this, [this] { run(Refresh()); });
}

int MainController::TopPlace() { return Preferences::current().getInt(topPlaceKey); }
void MainController::TopPlace(int place) { Preferences::current().setInt(topPlaceKey, place); }

void MainController::Initialization() {
  Stop();
  _signIn = start(SignIn());
}

void MainController::Stop() {
  ::BattleController::Abandon();
  GuideController::Stop();
  _signIn.stop();
  StopLoading();
  ServerRequest::EndSession();
}

// Tries to sign in until it succeeds, and asks the player before each new try.
Task<> MainController::SignIn() {
  bool hasStartScreen = static_cast<bool>(PopupManager::Get<DownloadPopup>());
  Loading loading(/*isNeeded=*/!hasStartScreen);

  while (true) {
    bool isSignedIn = co_await Succeeds(EnterSession());
    if (isSignedIn) break;
    co_await AskToRetry();  // its popup is above the loading screen
  }

  PopupManager::CloseAll();
  InitMain();
}

// Logs in and sends the chosen language. At the first start of the game, also waits for FirstRunCheckAccount(),
// which does nothing at present.
Task<> MainController::EnterSession() {
  PrepareSession();
  co_await GetSession();
  run(SetFirebaseToken());  // nothing waits for this
  co_await SendChosenLanguage();

  if (!GameCenter::GetFirstRun()) co_return;
  co_await untilCalled([this](auto done) { _settingController->FirstRunCheckAccount(done); });
}

// Runs a task and returns true if it has ended without an exception. Exceptions are logged. Only SessionOver is
// thrown again, so that the calling task ends, too.
Task<bool> MainController::Succeeds(Task<> flow) {
  try {
    co_await flow;
    co_return true;
  } catch (const SessionOver&) {
    throw;
  } catch (...) {
    logException(std::current_exception(), "hub");
  }
  co_return false;
}

// Returns a function that a coroutine calls after it has waited. That function returns true if the menu hasn't been
// closed or replaced meanwhile.
std::function<bool()> MainController::RememberMenu() const {
  bool wasOpen = static_cast<bool>(_mainPopup);
  return [this, menu = _mainPopup, wasOpen] {
    // When the menu closes, `menu` and `_mainPopup` both become null. So it isn't enough to compare them.
    bool isClosed = wasOpen && !menu;
    return _mainPopup == menu && !isClosed;
  };
}

// Logs in. If the server doesn't answer, the player is asked before the next try. This function repeats only the
// login. SignIn() would also repeat PrepareSession(), which reports to analytics that the game has been loaded.
Task<> MainController::GetSession() {
  auto answer = co_await SessionSendServerData::Request(LoginForm());
  while (!answer) {
    GameCenter::IsGameCenterConnected = false;  // can only be true on iOS
    co_await AskToRetry();
    answer = co_await SessionSendServerData::Request(LoginForm());
  }

  // The publisher's services know the player by this id.
  auto identity = co_await StatAppsFlyer::RunPellionApplicationIdentityTask();
  AdsManager::Initialization(answer->prf_id, identity);
  co_await OverrideGlobal(answer);
}

// Tells the player that something has failed, and waits until he has closed the popup. Then the caller tries
// again.
Task<> MainController::AskToRetry() {
  auto popup = PopupManager::Open<ConfirmPopup>();
  if (!popup) {
    co_await realSeconds(retrySeconds);
    co_return;
  }

  popup->useCloseButton = false;
  PopupManager::ShowBackButton();  // shows or hides the button as useCloseButton says
  popup->SetTitle(JsonLocalization::Localize("Global.AuthGCServerErorr.Header"));
  popup->SetMessage(JsonLocalization::Localize("Global.AuthGCServerErorr.Text"));
  popup->InitFree([popup] { popup->Close(); }, JsonLocalization::Localize("Global.AuthGCServerErorr.Button"));
  co_await popup->CloseTask();
}

// If the server has selected this player for an A/B test, loads the settings of the test. They replace the common
// settings.
Task<> MainController::OverrideGlobal(Ptr<SessionData> answer) {
  if (answer->ab_var.empty()) co_return;

  auto progress = make<DownloadProgress>();
  auto popup = PopupManager::Get<DownloadPopup>();
  if (popup) popup->Init(progress);
  co_await AppSettings::HashData()->OverrideSetting(answer->ab_var, progress);
}

// Sends the device's token for push notifications to the server, unless it was sent before. "Firebase" and "Apns"
// in the names below both stand for push notifications.
Task<> MainController::SetFirebaseToken() {
  auto earlierAnswer = GameCenterApnsToken::GetReceive();
  bool isSent = earlierAnswer && earlierAnswer->done;
  if (isSent) co_return;

  auto pushToken = co_await GameCenter::GetToken();
  if (pushToken.empty()) co_return;

  auto form = make<ApnsTokenPost>();
  form->token = pushToken;
  co_await GameCenterApnsToken::Request(form, /*isSilent=*/true);
}
