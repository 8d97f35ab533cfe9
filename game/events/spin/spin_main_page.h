// The main page of the spin event: the roulette, the buttons that start a spin, and the progress of the event's
// banner.
#pragma once
#include "game/core/enums.h"
#include "game/ui/popups/popup_page.h"

class BannerProgressBlock;
class Button;
class LocalizedText;
class ProgressBar;
class ResourcePad;
class Roulette;
class TimerItem;
struct MainPack;
struct SpinPack;

// The buttons that start a spin, and how many more battles the player must win for the next free spin.
//
//   footer->Init(main, data);             // shows the battles
//   footer->UpdateButtons(data, main);    // shows the buttons; call this again after each spin
class SpinButtonsFooter : public Component {
 public:
  COMPONENT(SpinButtonsFooter, Component);

  void Init(const MainPack& main, const SpinPack& data);
  // Shows the buttons for free spins, or those that cost rubies if the player has no free spins.
  void UpdateButtons(const SpinPack& data, MainPack& main);
  // Sets the action that starts a spin, or a pack of spins. `type` says how the player pays.
  void SetClick(std::function<void(ChestOpenType type)> action) { _clickSpinAction = std::move(action); }

 private:
  void ShowWinProgress(const MainPack& main, const SpinPack& data);
  void UpdateFreeButtons(uint64_t freeSpins);
  void UpdateBuyButtons(bool isShown);
  std::function<void()> ClickAction(ChestOpenType type);

  REQUIRED_FIELD(_adsButton, Ref<Button>);

  // Free spins. The texts show how many the player has, and how many a pack needs.
  REQUIRED_FIELD(_freeButton, Ref<Button>);
  REQUIRED_FIELD(_freeCountButtonLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_freePackButton, Ref<Button>);
  REQUIRED_FIELD(_freePackCountButtonLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_freePackButtonLocText, Ref<LocalizedText>);

  // Spins for rubies, with their prices.
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_resourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyPackButton, Ref<Button>);
  REQUIRED_FIELD(_resourcePackPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyPackButtonLocText, Ref<LocalizedText>);

  // The player sees either the progress to the next free spin, or a text with a timer.
  REQUIRED_FIELD(_progressSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_spinProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_spinProgressLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);              // contains the two texts and their timers:
  REQUIRED_FIELD(_freeProgressCompleteSwitch, Ref<SceneObject>);  // "all free spins of today are earned"
  REQUIRED_FIELD(_completeSpinProgressTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_freeProgressEndSwitch, Ref<SceneObject>);  // "the event ends"
  REQUIRED_FIELD(_endSpinTimer, Ref<TimerItem>);

  std::function<void(ChestOpenType type)> _clickSpinAction;
};

class SpinMainPage : public PopupPage {
 public:
  COMPONENT(SpinMainPage, PopupPage);

  void Init(const Ptr<SpinPack>& data, const Ptr<MainPack>& main);

  void OnOpen() override;
  void OnRefresh() override { OnOpen(); }

 private:
  void ClickSpin(ChestOpenType type);
  void ScrollAfterOpen(int prizeKey, bool isSingle);
  void OnOpenComplete();
  void UpdateButtons();
  void UpdateBannerinfo();

  REQUIRED_FIELD(_roulette, Ref<Roulette>);
  REQUIRED_FIELD(_infoAwardsButton, Ref<Button>);
  REQUIRED_FIELD(_bannerProgress, Ref<BannerProgressBlock>);
  REQUIRED_FIELD(_bannerProgressLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_spinFooter, Ref<SpinButtonsFooter>);

  Ptr<SpinPack> _data;
  Ptr<MainPack> _main;
  int _prizeKey = 4;  // the sector that was drawn last; the page opens with this one at the centre
};
