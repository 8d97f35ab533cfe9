/*
 * Runs the start of the game as one chain: screen resolution, settings and texts, login, then a
 * battle. Start() awaits each stage before the next, so the login finds the settings loaded, and
 * the battle is requested after the login and the player's data.
 */
#include "game/dev/loader_test.h"

#include "engine/device/device.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/const.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/misc.h"
#include "game/core/sound_manager.h"
#include "game/net/session_send_server_data.h"
#include "game/player/main_server_data.h"
#include "game/shell/start/download_popup.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_bar.h"

DESCRIBE_COMPONENT(LoaderTest);

namespace {
// Loads the settings and texts that the game needs before the login, and opens the popup that shows the progress.
Task<> LoadGame() {
  auto progress = make<DownloadProgress>();
  // The popup and the loading steps below share this progress object. The popup stays open until
  // StartBattle() has a battle.
  PopupManager::Open<DownloadPopup>()->Init(progress);
  PopupLoader::Instance().Initialization();
  progress->AddWait();
  co_await AppSettings::Initialization(progress);
  co_await JsonLocalization::Instance().SetLanguage(JsonLocalization::Instance().GetStartLanguage(), progress);
  SoundManager::Instance().Initialization();
  ResourceBar::Initialization();
  co_await AddressablesUtility::InitializationTask();
}

Task<> LogIn() {
  auto login = make<SessionPost>();
  login->auth_id = Const::UniqueIdentifier();
  login->version = Application::version;
  co_await SessionSendServerData::Request(login);
  co_await MainServerData::Request();
}
}  // namespace

Task<> LoaderTest::Start() {
  // Set before the first co_await, so everything that loads later already sees it.
  isTest = true;
  Misc::SetScreenResolution();
  co_await LoadGame();
  co_await LogIn();
  co_await StartBattle();
}

Task<> LoaderTest::StartBattle() {
  auto battle = co_await BattleSendServerData::Request();
  // Without a battle the run ends here, with a line in the log and the popup still open.
  if (!HasBattle(battle)) co_return logInfo("Error get BattleData");

  PopupManager::Close<DownloadPopup>();
  battle->battle_data->SetBattleType(BattleType::campaign, "test", /*levelNumber=*/0);
  co_await _battleController->Initialization(battle);
}
