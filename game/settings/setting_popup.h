// The settings screen: sounds, language, the player's name, look and account, and the ways to help and to the small
// print. It shows what it is given and tells what was touched; SettingController does the rest.
#pragma once
#include "game/services/account/play_market_row.h"
#include "game/ui/popups/popup.h"

class CopyPad;
class Label;
class SelectableButton;
struct MainPack;

class SettingPopup : public Popup {
 public:
  using Callback = std::function<void()>;
  using SwitchAction = std::function<void(bool)>;
  using TextAction = std::function<void(Text)>;
  COMPONENT(SettingPopup, Popup);

  void Init(Ptr<MainPack> main);
  void InitSoundSwitch(bool isOn, SwitchAction click);
  void InitMusicSwitch(bool isOn, SwitchAction click);
  // Shows the name; `click` gets the next one that the player types.
  void InitChangeNick(const Text& nick, TextAction click);
  void SetClickSelectLanguage(Callback click);
  void SetClickConnect(PlayMarketRow::AccountAction click);
  void SetClickDisconnect(PlayMarketRow::AccountAction click);
  void SetClickAdmin(Callback click) { _adminAction = std::move(click); }
  void SetClickSelectSkin(Callback action);
  void SetClickCopyId(std::function<void(const Text&)> action);
  void UpdateSelectSkin();

  void OnClickChangeNick();
  void OnClickNickConfirm(const Text& nick);

 private:
  void InitLinks();
  void InitConsentButtons();
  void OnClickVersion();

  FIELD(_soundSwitch, Ref<SelectableButton>);
  FIELD(_musicSwitch, Ref<SelectableButton>);
  FIELD(_languageButton, Ref<Button>);
  FIELD(_nickButton, Ref<Button>);
  FIELD(_nickText, Ref<Label>);
  FIELD(_skinButton, Ref<Button>);
  FIELD(_skinImage, Ref<Image>);
  FIELD(_playMarketRow, Ref<PlayMarketRow>);
  FIELD(_idPad, Ref<CopyPad>);
  FIELD(_communityButton, Ref<Button>);
  FIELD(_feedbackButton, Ref<Button>);
  FIELD(_privacyPolicyButton, Ref<Button>);
  FIELD(_termsButton, Ref<Button>);
  FIELD(_privacySettingsButton, Ref<Button>);    // the consent manager's, in place of the two above
  FIELD(_consentButton, Ref<Button>);
  FIELD(_versionText, Ref<Label>);
  FIELD(_versionButton, Ref<Button>);
  FIELD(_adminButton, Ref<Button>);

  Ptr<MainPack> _main;
  TextAction _changeNick;
  Callback _adminAction;
  int _clickVersionCount = 0;
};
