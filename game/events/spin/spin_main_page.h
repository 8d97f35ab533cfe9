// The main page of the spin event: the roulette, the progress of the event's banner, and the buttons that spin.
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

// The buttons that spin, and how many more battles the player must win for the next free spin.
class SpinButtonsFooter : public Component {
 public:
  COMPONENT(SpinButtonsFooter, Component);

  void Init(const MainPack& main, const SpinPack& data);
  // Shows the buttons for free spins, or those that cost rubies if the player has no free spins. `spinTime` is how
  // many seconds the animation of a single spin takes. Packs have none.
  void UpdateButtons(const SpinPack& data, MainPack& main, float spinTime);
  // The action gets the time of the animation: `spinTime` for single spins, and 0 for packs.
  void SetClick(std::function<void(ChestOpenType, float spinTime)> action) { _clickSpinAction = std::move(action); }

 private:
  void ShowWinProgress(const MainPack& main, const SpinPack& data);
  std::function<void()> ClickAction(ChestOpenType type, float spinTime);

  REQUIRED_FIELD(_freeButton, Ref<Button>);
  REQUIRED_FIELD(_freePackButton, Ref<Button>);
  REQUIRED_FIELD(_adsButton, Ref<Button>);
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_buyPackButton, Ref<Button>);
  REQUIRED_FIELD(_freeCountButtonLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_freePackCountButtonLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_freePackButtonLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_buyPackButtonLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_resourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_resourcePackPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_spinProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_spinProgressLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_progressSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_freeProgressCompleteSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_freeProgressEndSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_completeSpinProgressTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_endSpinTimer, Ref<TimerItem>);

  std::function<void(ChestOpenType, float)> _clickSpinAction;
};

class SpinMainPage : public PopupPage {
 public:
  COMPONENT(SpinMainPage, PopupPage);

  void Init(const Ptr<SpinPack>& data, const Ptr<MainPack>& main);

  void OnOpen() override;
  void OnRefresh() override { OnOpen(); }

 private:
  void ClickSpin(ChestOpenType type, float spinTime);
  void ScrollAfterOpen(int index, bool isScroll);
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
  int _lastIndex = 4;  // the key of the sector at the centre
};
