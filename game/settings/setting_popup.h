// The settings: sound, language, the player's name, skin and account, and links to support and legal texts.
//
// SettingController opens the popup. It sets a callback for each setting, which carries out the change.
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
  using SwitchAction = std::function<void(bool isOn)>;
  using NickAction = std::function<void(Text nick)>;
  COMPONENT(SettingPopup, Popup);

  void Init(Ptr<MainPack> main);
  void InitSoundSwitch(bool isOn, SwitchAction click);
  void InitMusicSwitch(bool isOn, SwitchAction click);
  // Shows the player's name. `click` gets the new name when the player has typed one.
  void InitChangeNick(const Text& nick, NickAction click);
  void SetClickSelectLanguage(Callback click);
  void SetClickConnect(PlayMarketRow::AccountAction click);
  void SetClickDisconnect(PlayMarketRow::AccountAction click);
  // Sets the action of the button for developers, which only appears in their builds.
  void SetClickAdmin(Callback click) { _adminAction = std::move(click); }
  void SetClickSelectSkin(Callback action);
  void SetClickCopyId(std::function<void(const Text& id)> action);
  // Shows the player's present skin.
  void UpdateSelectSkin();

 private:
  void OnClickChangeNick();
  void OnClickNickConfirm(const Text& nick);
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

  // If there is a consent manager, these buttons replace _privacyPolicyButton and _termsButton.
  FIELD(_privacySettingsButton, Ref<Button>);
  FIELD(_consentButton, Ref<Button>);

  FIELD(_versionText, Ref<Label>);
  FIELD(_versionButton, Ref<Button>);
  FIELD(_adminButton, Ref<Button>);

  Ptr<MainPack> _main;
  NickAction _changeNick;
  Callback _adminAction;
  int _clickVersionCount = 0;
};
