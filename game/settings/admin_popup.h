// A popup for testers, which only development builds have. It opens from the settings. Testers can reset their
// game or their offers here, start the game again, and change their level.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class Label;
struct MainPack;

class AdminPopup : public Popup {
 public:
  COMPONENT(AdminPopup, Popup);
  using Callback = std::function<void()>;
  // Changes the player's level by `change`, and calls `complete` when the server has accepted it.
  using LevelCallback = std::function<void(int change, Callback complete)>;

  void Init(Ptr<MainPack> main);
  // Set what the buttons do.
  void SetClickReset(Callback click) { _resetAction = std::move(click); }              // resets the player's game
  void SetClickResetOffers(Callback click) { _resetOffersAction = std::move(click); }  // resets his offers
  void SetClickRestart(Callback click) { _restartAction = std::move(click); }          // starts the game again
  void SetClickSetLevel(LevelCallback click) { _setLevelAction = std::move(click); }

 private:
  void InitChangeLevel();
  void OnClickReset();
  void OnClickResetOffers();

  FIELD(_resetButton, Ref<Button>);
  FIELD(_resetOffersButton, Ref<Button>);
  FIELD(_testAdsButton, Ref<Button>);
  FIELD(_restartButton, Ref<Button>);
  FIELD(_levelButtons, List<Ref<Button>>);  // they change the level by 1, -1, 10, -10, 50, -50
  FIELD(_levelText, Ref<Label>);

  Ptr<MainPack> _main;
  Callback _resetAction, _resetOffersAction, _restartAction;
  LevelCallback _setLevelAction;
};
