#include "game/settings/setting_popup.h"

#include "engine/device/device.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/core/const.h"
#include "game/hero/items/item_controller.h"
#include "game/player/main_pack.h"
#include "game/publisher/consent/user_consent_manager.h"
#include "game/settings/nick_confirm_popup.h"
#include "game/settings/preload_addressable_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/copy_pad.h"
#include "game/ui/widgets/selectable_button.h"

DESCRIBE_COMPONENT(SettingPopup);

namespace {
constexpr int tapsForPreload = 5;  // so many taps on the version open PreloadAddressablePopup

void ReportAction(SettingStatData::ActionType action) { EventController::SettingAction.report(action); }

// Returns whether there is a consent manager whose windows the player can open. If the manager fails, the
// settings must open anyway, with the links to the legal texts.
bool HasConsentManager() {
  try {
    return UserConsentManager::Instance().NeedShowCmpButton();
  } catch (...) {
    logException(std::current_exception(), "consent manager");
    return false;
  }
}
}  // namespace

void SettingPopup::Init(Ptr<MainPack> main) {
  _main = main;
  UpdateSelectSkin();
  if (_idPad) _idPad->Init("#" + _main->profile->id_enc, /*prefix=*/"");  // the "#" is copied, too
  if (_playMarketRow) _playMarketRow->Init();

  setText(_versionText, Application::version);
  _clickVersionCount = 0;  // several taps on the version open a popup for testers
  setClick(_versionButton, this, [this] { OnClickVersion(); });

  show(_adminButton, Const::is_dev);
  setClick(_adminButton, this, [this] { CallIfSet(_adminAction); });

  InitLinks();
  InitConsentButtons();
}

void SettingPopup::InitLinks() {
  setClick(_communityButton, this, [] { Device::current().openLink(AppSettings::Global()->discord_link); });
  setClick(_feedbackButton, this, [] {
    ReportAction(SettingStatData::ActionType::support_mail);
    Device::current().openLink(Const::SUPPORT_MAIL);
  });
  setClick(_privacyPolicyButton, this, [] {
    ReportAction(SettingStatData::ActionType::privacy_policy);
    Device::current().openLink(AppSettings::Global()->privacy_policy_url);
  });
  setClick(_termsButton, this, [] {
    ReportAction(SettingStatData::ActionType::terms_of_use);
    Device::current().openLink(AppSettings::Global()->terms_url);
  });
}

// If there is a consent manager, its two buttons replace the links to the legal texts. For analytics, a click on
// such a button is the same as a click on the link that it replaces.
void SettingPopup::InitConsentButtons() {
  bool hasManager = HasConsentManager();
  show(_privacyPolicyButton, !hasManager);
  show(_termsButton, !hasManager);
  show(_privacySettingsButton, hasManager);
  show(_consentButton, hasManager);

  setClick(_privacySettingsButton, this, [] {
    ReportAction(SettingStatData::ActionType::terms_of_use);
    run(UserConsentManager::Instance().ShowGdprWindow(/*fromSettings=*/true));
  });
  setClick(_consentButton, this, [] {
    ReportAction(SettingStatData::ActionType::privacy_policy);
    run(UserConsentManager::Instance().ShowCmpFromSettings());
  });
}

// Opens PreloadAddressablePopup, a popup for testers, at the fifth tap on the version.
void SettingPopup::OnClickVersion() {
  ++_clickVersionCount;
  if (_clickVersionCount < tapsForPreload) return;

  _clickVersionCount = 0;
  auto popup = PopupManager::Open<PreloadAddressablePopup>();
  if (popup) popup->Init();
}

void SettingPopup::InitSoundSwitch(bool isOn, SwitchAction click) {
  if (_soundSwitch) _soundSwitch->Init(isOn, std::move(click));
}
void SettingPopup::InitMusicSwitch(bool isOn, SwitchAction click) {
  if (_musicSwitch) _musicSwitch->Init(isOn, std::move(click));
}
void SettingPopup::SetClickSelectLanguage(Callback click) { setClick(_languageButton, this, std::move(click)); }
void SettingPopup::SetClickSelectSkin(Callback action) { setClick(_skinButton, this, std::move(action)); }
void SettingPopup::SetClickConnect(PlayMarketRow::AccountAction click) {
  if (_playMarketRow) _playMarketRow->SetClickConnect(std::move(click));
}
void SettingPopup::SetClickDisconnect(PlayMarketRow::AccountAction click) {
  if (_playMarketRow) _playMarketRow->SetClickDisconnect(std::move(click));
}
void SettingPopup::SetClickCopyId(std::function<void(const Text&)> action) {
  if (_idPad) _idPad->SetClick(std::move(action));
}

void SettingPopup::UpdateSelectSkin() {
  auto hero = ItemController::GetPlayer(_main->profile->Skin());
  if (hero) showSprite(_skinImage, hero->Icon());
}

void SettingPopup::InitChangeNick(const Text& nick, NickAction click) {
  _changeNick = std::move(click);
  setText(_nickText, nick);
  setClick(_nickButton, this, [this] { OnClickChangeNick(); });
}

void SettingPopup::OnClickChangeNick() {
  auto popup = PopupManager::Open<NickConfirmPopup>();
  if (!popup) return;

  popup->SetMessage(LocalizeKey::GetChangeNickConfirmText());
  popup->SetTitle(LocalizeKey::GetChangeNickConfirmTitle());

  auto confirm = [this](const Text& nick) { OnClickNickConfirm(nick); };
  bool isFirstChange = _main->profile->nick_chg_cnt == 0;
  if (isFirstChange) popup->InitFree(confirm, LocalizeKey::GetChangeNickConfirmButton());
  else popup->InitPrice(confirm, ResourceType::ruby, AppSettings::Global()->change_nick_price);
}

void SettingPopup::OnClickNickConfirm(const Text& nick) {
  PopupManager::Close<NickConfirmPopup>();
  CallIfSet(_changeNick, nick);
}
