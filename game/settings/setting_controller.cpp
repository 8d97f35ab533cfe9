#include "game/settings/setting_controller.h"

#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "engine/task/waits.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_offer_setting_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/sound_manager.h"
#include "game/hero/skins/select_character_block.h"
#include "game/net/session_send_server_data.h"
#include "game/player/main_server_data.h"
#include "game/player/spent.h"
#include "game/pvp/tops/top_controller.h"
#include "game/services/account/game_center.h"
#include "game/services/account/game_center_requests.h"
#include "game/settings/admin_popup.h"
#include "game/settings/language_select_popup.h"
#include "game/settings/nick_merges.h"
#include "game/settings/setting_popup.h"
#include "game/settings/setting_requests.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/shop/offers/offer_controller.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

namespace {
using ActionType = SettingStatData::ActionType;

void Report(ActionType action) { EventController::SettingAction.report(action); }

// Reports that the player has turned a switch on or off. Reports nothing if the state is still the same: when the
// popup opens, each switch calls its action with the present state.
void ReportSwitch(bool wasOn, bool isOn, ActionType turnedOn, ActionType turnedOff) {
  bool hasChanged = isOn != wasOn;
  if (hasChanged) Report(isOn ? turnedOn : turnedOff);
}

// Returns whether this is the id of another player than the one who plays now. An empty id is nobody's.
bool IsOtherPlayer(const Text& profileId) {
  auto session = SessionSendServerData::GetReceive();
  return session && !profileId.empty() && profileId != session->prf_id;
}

// Reports to analytics that the player has paid for a new name. A name that has cost his last rubies isn't
// reported, which is a known gap in the statistics.
void ReportNickPurchase(int64_t rubiesLeft) {
  bool isReported = rubiesLeft > 0;  // `rubiesLeft` is negative if the name was free
  if (!isReported) return;

  uint64_t spent = Spent(ResourceType::ruby, rubiesLeft);
  EventController::VirtualCurrencyPayment.report("Change_nick", /*key=*/"", /*amount=*/1, ResourceType::ruby, spent);
}

// Waits until the popup is closed. Returns whether the player has pressed its button.
Task<bool> WaitForConfirmation(Ref<ConfirmPopup> popup) {
  bool isConfirmed = false;
  co_await untilCalled([&](auto closed) {
    popup->CloseAction.add([popup, closed, &isConfirmed](const Ref<Popup>&) {
      isConfirmed = popup->IsAgree;
      closed();
    });
  });
  co_return isConfirmed;
}

// Starts the game again with the state of the player to whom the account belongs.
void RestartAsOtherPlayer() {
  Report(ActionType::account_signin);  // analytics counts a sign-in only if it loads another player
  MainController::Instance().ResetScena();
}

Task<> CallInNextFrame(SettingController::Callback action) {
  co_await nextFrame();
  action();
}

// Asks the server to connect the player with the account. Returns null if there is no answer.
Task<Ptr<GameCenterPack>> RequestConnection() {
  auto post = make<GameCenterPost>();
  post->google_id = GameCenter::GoogleUserId();
  post->google_token = GameCenter::GoogleTokenId();
  post->gamecenter_id = GameCenter::SocialUserId();

  // Signs the account out if the server doesn't answer. If it stayed signed in, the next start of the game would
  // load the account's player, who may be another one.
  AtScopeExit signOutUnlessAnswered([] { GameCenter::Out(); });
  auto answer = co_await GameCenterSendServerData::Request(post);
  if (answer) signOutUnlessAnswered.dismiss();
  co_return answer;
}

// Asks the server to which player the account belongs. Returns null if there is no answer. Also signs the account
// out, until the player has agreed to use it.
Task<Ptr<GameCenterCheckPack>> RequestOwnerOfAccount() {
  auto post = make<GameCenterCheckPost>();
  post->google_id = GameCenter::GoogleUserId();
  post->gamecenter_id = GameCenter::SocialUserId();

  // The player hasn't agreed yet to use this account. If it stayed signed in, the next start of the game would
  // load the account's player. ConnectAccount() signs in again.
  GameCenter::Out();
  co_return co_await GameCenterCheckSendServerData::Request(post);
}
}  // namespace

void SettingController::Init(const Ref<MainPopup>& mainPopup) {
  _mainPopup = mainPopup;
  _mainData = MainServerData::Own();
  _popup = PopupManager::Open<SettingPopup>();
  if (!_popup) return;

  _popup->Init(_mainData);
  _popup->InitSoundSwitch(AppSettings::SettingsSave()->isOnSound, [this](bool state) { OnClickSwitchSound(state); });
  _popup->InitMusicSwitch(AppSettings::SettingsSave()->isOnMusic, [this](bool state) { OnClickSwitchMusic(state); });
  ShowNick();

  _popup->SetClickSelectLanguage([this] { OnClickSelectLanguage(); });
  _popup->SetClickConnect([this](const Callback& complete) { OnCheckAccount(complete); });
  _popup->SetClickDisconnect([this](const Callback& complete) { OnClickDissconnect(complete); });
  _popup->SetClickAdmin([this] { OnClickAdmin(); });
  _popup->SetClickSelectSkin([this] { OnClickSelectSkin(); });
  _popup->SetClickCopyId([this](const Text& text) { OnClickCopyId(text); });
}

void SettingController::OnClickSwitchSound(bool state) {
  auto save = AppSettings::SettingsSave();
  bool wasOn = std::exchange(save->isOnSound, state);
  ReportSwitch(wasOn, state, ActionType::sound_on, ActionType::sound_off);

  SoundManager::SetSound(state);
  save->SaveToFile();
}

void SettingController::OnClickSwitchMusic(bool state) {
  auto save = AppSettings::SettingsSave();
  bool wasOn = std::exchange(save->isOnMusic, state);
  ReportSwitch(wasOn, state, ActionType::music_on, ActionType::music_off);

  SoundManager::SetMusic(state);
  save->SaveToFile();
}

void SettingController::OnClickCopyId(const Text& text) {
  Device::current().copy(text);
  Hint::Show(LocalizeKey::GetAlertCopyId());

  if (!_isCopyId) {
    _isCopyId = true;
    Report(ActionType::copy_id);
  }
}

void SettingController::OnClickSelectLanguage() {
  auto popup = PopupManager::Open<LanguageSelectPopup>();
  if (popup) popup->Init([this](const Text& lang) { run(OnSelectLanguge(lang)); });
}

Task<> SettingController::OnSelectLanguge(Text lang) {
  Loading loading;
  auto post = make<LanguagePost>();
  post->lang = lang;
  auto answer = co_await LanguageSendServerData::Request(post);

  if (answer && answer->done) {
    Report(ActionType::language_change);
    _mainData->profile->lang = lang;
    co_await JsonLocalization::Instance().SetLanguage(lang);
    if (_mainPopup) _mainPopup->UpdateLanguage();
  }
  PopupManager::Close<LanguageSelectPopup>();
}

Task<> SettingController::OnClickChangeNick(Text nick) {
  bool isNewNick = !nick.empty() && nick != _mainData->profile->nick;
  if (isNewNick) co_await ChangeNick(nick);
  ShowNick();
}

// The player's first change of his name is free. Returns whether he has used this change on another device since
// the popup has offered it here.
Task<bool> SettingController::WasFreeChangeUsedElsewhere() {
  bool wasOfferedForFree = _mainData->profile->nick_chg_cnt == 0;
  if (!wasOfferedForFree) co_return false;

  bool isStillFree = co_await MainController::Instance().IsNickChangeFree();
  co_return !isStillFree;
}

// Changes the player's name on the server, and stores it in the player's state.
Task<> SettingController::ChangeNick(Text nick) {
  bool hasPriceChanged = co_await WasFreeChangeUsedElsewhere();
  if (hasPriceChanged) co_return;  // it would cost rubies now, although the popup has promised that it is free

  auto post = make<ChangeNickPost>();
  post->nick = nick;
  auto answer = co_await ChangeNickSendServerData::Request(post);
  if (!answer || !answer->done) co_return;

  ReportNickPurchase(answer->ruby);
  Report(ActionType::nick_change);
  SetFromChangeNick(*_mainData, *answer, nick);
}

void SettingController::ShowNick() {
  if (!_popup) return;

  auto changeNick = [this](const Text& nick) { run(OnClickChangeNick(nick)); };
  _popup->InitChangeNick(_mainData->profile->nick, changeNick);
}

void SettingController::OnClickSelectSkin() {
  auto popup = PopupManager::Open<SelectCharacterPopup>(/*isOnce=*/true);
  if (!popup) return;

  auto select = [this](const Text& skin, const Callback& complete) { OnSelectSkin(skin, complete); };
  popup->Init(select, /*isGuide=*/false);
}

Task<> SettingController::ChangeSkin(Text skin, Callback complete) {
  _mainData = MainServerData::Own();

  bool isNewSkin = _mainData->profile->skin != skin;
  if (isNewSkin) co_await SaveSkin(skin);
  if (complete) complete();
}

Task<> SettingController::SaveSkin(Text skin) {
  auto post = make<SelectSkinPost>();
  post->skin = skin;
  auto answer = co_await SelectSkinSendServerData::Request(post);
  if (!answer) co_return;

  Report(ActionType::skin_change);
  TopController::IsUpdate = true;  // because the leaderboards show the player's skin
  _mainData->profile->skin = skin;
  if (_popup) _popup->UpdateSelectSkin();
}

void SettingController::FirstRunCheckAccount(const Callback& complete) { run(CallInNextFrame(complete)); }

// Lets the player choose an account, and connects him with it. If the game starts again with the state of another
// player, `complete` doesn't run.
Task<> SettingController::CheckAccount(Callback complete) {
  bool hasChosen = co_await ChooseAccount();
  bool isRestarting = hasChosen && co_await ConnectAccount();
  if (!isRestarting) complete();
}

// Lets the player choose an account. If it belongs to another player, asks whether he wants to continue as that
// player. Returns whether he wants to use the account.
Task<bool> SettingController::ChooseAccount() {
  bool isSignedIn = co_await GameCenter::SingIn();
  if (!isSignedIn) co_return false;

  auto owner = co_await RequestOwnerOfAccount();
  bool hasAnswer = owner != nullptr;
  if (!hasAnswer) co_return false;

  bool belongsToOther = IsOtherPlayer(owner->prf_id);
  if (belongsToOther) co_return co_await ConfirmPlayerConnection(owner);
  co_return true;
}

Task<bool> SettingController::ConfirmPlayerConnection(Ptr<GameCenterCheckPack> other) {
  auto popup = PopupManager::Open<ConfirmPopup>();
  if (!popup) co_return false;

  const auto& ownProfile = *MainServerData::Own()->profile;

  // The popup remembers whether the player has pressed this button or has only closed the popup.
  auto agree = [popup] { popup->Close(); };
  popup->InitFree(agree, JsonLocalization::Fill(LocalizeKey::GetConfirmChangeAccountButton(), {other->nick}));
  popup->SetTitle(LocalizeKey::GetConfirmChangeAccountHeader());
  popup->ShowHeroes({ownProfile.nick, ownProfile.level}, {other->nick, other->level});
  popup->SetMessage(LocalizeKey::GetConfirmChangeAccountReview({other->nick, other->level, ownProfile.nick}));

  // The message says that the player can't get his present hero back. If the other hero isn't better, the colours
  // of the buttons warn him, too.
  bool isOtherBetter = other->level > ownProfile.level;
  if (!isOtherBetter) popup->WarnOfLoss();

  bool hasAgreed = co_await WaitForConfirmation(popup);
  co_return hasAgreed;
}

// Signs in with the account of the platform, and connects the player with it. If the account belongs to another
// player already, starts the game again with the state of that player. Returns whether the game starts again.
Task<bool> SettingController::ConnectAccount() {
  co_await GameCenter::SingIn();  // again, because RequestOwnerOfAccount() has signed the account out
  if (!GameCenter::IsSigned()) co_return false;

  auto answer = co_await RequestConnection();
  bool mustRestart = answer && IsOtherPlayer(answer->prf_id);
  if (mustRestart) RestartAsOtherPlayer();
  co_return mustRestart;
}

void SettingController::OnClickDissconnect(const Callback& complete) {
  GameCenter::Out();
  Report(ActionType::account_signout);

  bool hasFailed = GameCenter::IsSigned();
  if (hasFailed) complete();
  else MainController::Instance().ResetScena();
}

void SettingController::OnClickAdmin() {
  auto popup = PopupManager::Open<AdminPopup>(/*isOnce=*/true);
  if (!popup) return;

  popup->Init(_mainData);
  popup->SetClickReset([this] { run(OnClickReset()); });
  popup->SetClickResetOffers([this] { run(OnClickResetOffers()); });
  popup->SetClickSetLevel([this](int change, const Callback& complete) { run(OnChangeLevel(change, complete)); });
  popup->SetClickRestart([this] { OnClickRestart(); });
}

Task<> SettingController::OnClickReset() {
  auto answer = co_await ResetGameServerData::Request();
  if (!answer) co_return;

  if (_popup) _popup->Close();
  OnClickRestart();
}

Task<> SettingController::OnClickResetOffers() {
  auto answer = co_await ResetOffersServerData::Request();
  if (!answer) co_return;

  AppSettings::OfferSave()->Clear();
  OfferController::Clear();
  PopupManager::CloseAll();
  MainController::Instance().InitMain();
}

// Changes the player's level. Only testers can do that, in AdminPopup. `complete` shows the new level there, so
// it runs only if the server has accepted it.
Task<> SettingController::OnChangeLevel(int change, Callback complete) {
  int level = _mainData->profile->level + change;
  if (level < 1) co_return;

  auto post = make<CampLevelPost>();
  post->level = level;
  auto answer = co_await SetCampLevelSendServerData::Request(post);
  if (!answer || !answer->done) co_return;

  _mainData->profile->level = level;
  complete();
}

// Removes all preferences from the device, and starts the game anew.
void SettingController::OnClickRestart() {
  Preferences::current().eraseAll();
  MainController::Instance().ResetScena();
}
