// The popup that sells energy, for rubies or for a video. It also shows the player's energy on a gauge, and the
// time until the next point.
#pragma once
#include "engine/motion/tween.h"
#include "game/ui/popups/popup.h"

class Animator;
class Button;
class LocalizedText;
class ResourcePad;
class TimerItem;
struct MainPack;

class BuyEnergyPopup : public Popup {
 public:
  COMPONENT(BuyEnergyPopup, Popup);

  void Init(const Ptr<MainPack>& main);
  // `currency` is `ruby`, or `ads` if the player has watched a video.
  void SetClickBuy(std::function<void(ResourceType currency)> action) { _clickBuyAction = std::move(action); }

  void OnRefresh() override { ShowEnergy(); }
  void destroyed() override { _doRotate.kill(); }

 private:
  void ChangeResource(ResourceType type, uint64_t total);
  void ShowEnergy();
  void ShowAdsButton(bool isFull);
  void TurnArrow(uint64_t energy);

  // These parts show how much energy the player has.
  REQUIRED_FIELD(_energyResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_energyArrow, Ref<SceneObject>);  // the arrow of the gauge
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nextEnergytimer, Ref<TimerItem>);
  REQUIRED_FIELD(_animator, Ref<Animator>);

  // These parts sell energy.
  REQUIRED_FIELD(_addEnergyResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_useText, Ref<LocalizedText>);  // says for how many battles this energy is enough
  REQUIRED_FIELD(_priceResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_adsButtonSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_adsButton, Ref<Button>);

  Ptr<MainPack> _main;
  std::function<void(ResourceType)> _clickBuyAction;
  Tween _doRotate;
};
