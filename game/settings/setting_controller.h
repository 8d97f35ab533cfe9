// SettingController opens SettingPopup and carries out what the player changes there: sound, language, name, skin
// and account. It sends the changes to the server, and then updates the popup if it is still open.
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

  // Opens SettingPopup.
  void Init(const Ref<MainPopup>& mainPopup);

  // Changes the player's skin. `complete` always runs at the end.
  void OnSelectSkin(const Text& skin, const Callback& complete) { run(ChangeSkin(skin, complete)); }

  // OnCheckAccount() connects the player with an account of the platform, and OnClickDissconnect() ends this
  // connection. `complete` runs at the end, except if the game starts anew with the state of another player.
  void OnCheckAccount(const Callback& complete) { run(CheckAccount(complete)); }
  void OnClickDissconnect(const Callback& complete);
  // Only calls `complete`, in the next frame. MainController calls this at the first start of the game. In spite
  // of its name, it checks nothing, because the player can connect an account later in the settings.
  void FirstRunCheckAccount(const Callback& complete);

 private:
  void OnClickSwitchSound(bool state);
  void OnClickSwitchMusic(bool state);
  void OnClickCopyId(const Text& text);
  void OnClickSelectLanguage();
  Task<> OnSelectLanguge(Text lang);
  Task<> OnClickChangeNick(Text nick);
  Task<bool> WasFreeChangeUsedElsewhere();
  Task<> ChangeNick(Text nick);
  void ShowNick();
  void OnClickSelectSkin();
  Task<> ChangeSkin(Text skin, Callback complete);
  Task<> SaveSkin(Text skin);

  Task<> CheckAccount(Callback complete);
  Task<bool> ChooseAccount();
  // Asks whether the player wants to continue as `other`, to whom the account belongs. Returns his answer.
  Task<bool> ConfirmPlayerConnection(Ptr<GameCenterCheckPack> other);
  Task<bool> ConnectAccount();

  // For testers.
  void OnClickAdmin();
  Task<> OnClickReset();
  Task<> OnClickResetOffers();
  Task<> OnChangeLevel(int change, Callback complete);
  void OnClickRestart();

  Ref<SettingPopup> _popup;
  Ptr<MainPack> _mainData;
  Ref<MainPopup> _mainPopup;
  bool _isCopyId = false;  // the player has copied his id; analytics gets only the first copy
};
