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

// Whether an account belongs to somebody else than who plays now.
bool IsOther(const Text& profileId) {
  auto session = SessionSendServerData::GetReceive();
  return session && !profileId.empty() && profileId != session->prf_id;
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
  _popup->SetClickSelectLanguage([this] { OnClickSelectLanguage(); });
  ShowNick();
  _popup->SetClickConnect([this](const Callback& complete) { OnCheckAccount(complete); });
  _popup->SetClickDisconnect([this](const Callback& complete) { OnClickDissconnect(complete); });
  _popup->SetClickAdmin([this] { OnClickAdmin(); });
  _popup->SetClickSelectSkin([this] { OnClickSelectSkin(); });
  _popup->SetClickCopyId([this](const Text& text) { OnClickCopyId(text); });
}

// The switches also tell their state when the screen opens: that is no change.
void SettingController::OnClickSwitchSound(bool state) {
  auto save = AppSettings::SettingsSave();
  if (std::exchange(save->isOnSound, state) != state) Report(state ? ActionType::sound_on : ActionType::sound_off);
  SoundManager::SetSound(state);
  save->SaveToFile();
}

void SettingController::OnClickSwitchMusic(bool state) {
  auto save = AppSettings::SettingsSave();
  if (std::exchange(save->isOnMusic, state) != state) Report(state ? ActionType::music_on : ActionType::music_off);
  SoundManager::SetMusic(state);
  save->SaveToFile();
}

void SettingController::OnClickCopyId(const Text& text) {
  Device::current().copy(text);
  Hint::Show(LocalizeKey::GetAlertCopyId());
  if (!std::exchange(_isCopyId, true)) Report(ActionType::copy_id);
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
  bool hasPrice = _mainData->profile->nick_chg_cnt != 0;
  if (!nick.empty() && nick != _mainData->profile->nick &&
      (hasPrice || co_await MainController::Instance().IsNickFree())) {
    auto post = make<ChangeNickPost>();
    post->nick = nick;
    auto answer = co_await ChangeNickSendServerData::Request(post);
    if (answer && answer->done) {
      if (answer->ruby > 0)
        EventController::VirtualCurrencyPayment.report("Change_nick", "", 1, ResourceType::ruby,
                                                       Spent(ResourceType::ruby, answer->ruby));
      Report(ActionType::nick_change);
      SetFromChangeNick(*_mainData, *answer, nick);
    }
  }
  ShowNick();
}

void SettingController::ShowNick() {
  if (_popup)
    _popup->InitChangeNick(_mainData->profile->nick, [this](const Text& nick) { run(OnClickChangeNick(nick)); });
}

void SettingController::OnClickSelectSkin() {
  auto popup = PopupManager::Open<SelectCharacterPopup>(true);
  if (popup) popup->Init([this](const Text& skin, const Callback& complete) { OnSelectSkin(skin, complete); }, false);
}

Task<> SettingController::ChangeSkin(Text skin, Callback complete) {
  _mainData = MainServerData::Own();
  if (_mainData->profile->skin != skin) {
    auto post = make<SelectSkinPost>();
    post->skin = skin;
    if (co_await SelectSkinSendServerData::Request(post)) {
      Report(ActionType::skin_change);
      TopController::IsUpdate = true;            // the leaderboards show the old one
      _mainData->profile->skin = skin;
      if (_popup) _popup->UpdateSelectSkin();
    }
  }
  if (complete) complete();
}

void SettingController::FirstRunCheckAccount(const Callback& complete) {
  run([](this auto, Callback complete) -> Task<> {
    co_await nextFrame();
    complete();
  }(complete));
}

Task<> SettingController::CheckAccount(Callback complete) {
  if (!co_await GameCenter::SingIn()) co_return complete();
  auto post = make<GameCenterCheckPost>();
  post->google_id = GameCenter::GoogleUserId();
  post->gamecenter_id = GameCenter::SocialUserId();
  GameCenter::Out();  // it may be somebody else's: until he has agreed, no login must bring it
  auto answer = co_await GameCenterCheckSendServerData::Request(post);
  if (!answer) co_return complete();
  if (!IsOther(answer->prf_id)) co_return co_await ConnectAccount(complete);
  ConfirmPlayerConnection(*answer, [this, complete](bool isAgree) {
    if (isAgree) return run(ConnectAccount(complete));
    complete();
  });
}

void SettingController::ConfirmPlayerConnection(const GameCenterCheckPack& player, std::function<void(bool)> complete) {
  auto popup = PopupManager::Open<ConfirmPopup>();
  if (!popup) return complete(false);
  popup->InitFree([popup] { popup->Close(); }, LocalizeKey::GetConfirmChangeAccountButton());
  popup->SetTitle(LocalizeKey::GetConfirmChangeAccountHeader());
  popup->SetMessage(LocalizeKey::GetConfirmChangeAccountReview({player.nick, player.level}));
  popup->WarnOfLoss();
  popup->CloseAction.add([popup, complete](const Ref<Popup>&) { complete(popup->IsAgree); });
}

// An account that belongs to somebody else brings his state to this device.
Task<> SettingController::ConnectAccount(Callback complete) {
  co_await GameCenter::SingIn();
  if (!GameCenter::IsSigned()) co_return complete();
  auto post = make<GameCenterPost>();
  post->google_id = GameCenter::GoogleUserId();
  post->google_token = GameCenter::GoogleTokenId();
  post->gamecenter_id = GameCenter::SocialUserId();
  Ptr<GameCenterPack> answer;
  {
    AtScopeExit signOut([] { GameCenter::Out(); });  // until it is linked, no login may bring the account
    answer = co_await GameCenterSendServerData::Request(post);
    if (answer) signOut.dismiss();
  }
  if (!answer || !IsOther(answer->prf_id)) co_return complete();
  Report(ActionType::account_signin);
  MainController::Instance().ResetScena();
}

void SettingController::OnClickDissconnect(const Callback& complete) {
  GameCenter::Out();
  Report(ActionType::account_signout);
  if (GameCenter::IsSigned()) complete();
  else MainController::Instance().ResetScena();
}

void SettingController::OnClickAdmin() {
  auto popup = PopupManager::Open<AdminPopup>(true);
  if (!popup) return;
  popup->Init(_mainData);
  popup->SetClickReset([this] { run(OnClickReset()); });
  popup->SetClickResetOffers([this] { run(OnClickResetOffers()); });
  popup->SetClickSetLevel([this](int change, const Callback& complete) { run(OnChangeLevel(change, complete)); });
  popup->SetClickRestart([this] { OnClickRestart(); });
}

Task<> SettingController::OnClickReset() {
  if (!co_await ResetGameServerData::Request()) co_return;
  if (_popup) _popup->Close();
  OnClickRestart();
}

Task<> SettingController::OnClickResetOffers() {
  if (!co_await ResetOffersServerData::Request()) co_return;
  AppSettings::OfferSave()->Clear();
  OfferController::Clear();
  PopupManager::CloseAll();
  MainController::Instance().InitMain();
}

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

void SettingController::OnClickRestart() {
  Preferences::current().eraseAll();
  MainController::Instance().ResetScena();
}
