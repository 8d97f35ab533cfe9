// The player's settings: sound, language, name, look, account. It opens the settings screen, asks the server, and
// brings the screen up to date. An answer may come when the screen is gone.
#pragma once
#include <functional>

#include "engine/task/task.h"

class MainPopup;
class SettingPopup;
struct GameCenterCheckPack;
struct MainPack;

class SettingController : public Object {
 public:
  using Callback = std::function<void()>;

  // Opens the settings.
  void Init(const Ref<MainPopup>& mainPopup);
  // `complete` runs when all is over, whatever came of it.
  void OnSelectSkin(const Text& skin, const Callback& complete) { run(ChangeSkin(skin, complete)); }
  void FirstRunCheckAccount(const Callback& complete);
  void OnCheckAccount(const Callback& complete) { run(CheckAccount(complete)); }
  void OnClickDissconnect(const Callback& complete);

 private:
  void OnClickSwitchSound(bool state);
  void OnClickSwitchMusic(bool state);
  void OnClickCopyId(const Text& text);
  void OnClickSelectLanguage();
  Task<> OnSelectLanguge(Text lang);
  Task<> OnClickChangeNick(Text nick);
  void ShowNick();
  void OnClickSelectSkin();
  Task<> ChangeSkin(Text skin, Callback complete);

  Task<> CheckAccount(Callback complete);
  // Asks whether to go on as the player whose account it is.
  void ConfirmPlayerConnection(const GameCenterCheckPack& player, std::function<void(bool isAgree)> complete);
  Task<> ConnectAccount(Callback complete);

  // For testers.
  void OnClickAdmin();
  Task<> OnClickReset();
  Task<> OnClickResetOffers();
  Task<> OnChangeLevel(int change, Callback complete);
  void OnClickRestart();

  Ref<SettingPopup> _popup;
  Ptr<MainPack> _mainData;
  Ref<MainPopup> _mainPopup;
  bool _isCopyId = false;                                    // reported once
};
