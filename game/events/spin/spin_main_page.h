// The counter of the spin event: the kites above it, and on it the banner, the pulls for wins and the ways to pull.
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

class SpinButtonsFooter : public Component {
 public:
  COMPONENT(SpinButtonsFooter, Component);

  void Init(const MainPack& main, const SpinPack& data);
  // Free pulls are used up before rubies are asked for. Single pulls take `spinTime`, packs none.
  void UpdateButtons(const SpinPack& data, MainPack& main, float spinTime);
  void SetClick(std::function<void(ChestOpenType, float spinTime)> action) { _clickSpinAction = std::move(action); }

 private:
  std::function<void()> Pull(ChestOpenType type, float spinTime);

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
  int _lastIndex = 4;                      // the key at the centre
};
