// The panel after a defeat. The player can leave the battle, or let his fighter get up again: for a video, for rubies
// or with premium.
//
//   panel->Init(leaveBattle);
//   panel->ShowRevive(main, canPay, revive);      // after a defeat; `revive` gets what the player has chosen
//   panel->Close();                               // the fighter gets up
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class LocalizedText;
class ResourcePad;
class TimerItem;
struct MainPack;

class BattleLosePanel : public Component {
 public:
  using Revive = std::function<void(ResourceType paidWith)>;  // called with `ads`, `ruby` or `premium`
  COMPONENT(BattleLosePanel, Component);

  void Init(std::function<void()> exitAction);  // `exitAction` leaves the battle
  // Opens the panel. If `canPay` is false, the fighter has already got up too often in this battle. Then a video or
  // rubies don't help any more, but only premium.
  void ShowRevive(Ptr<MainPack> main, bool canPay, Revive reviveAction);
  void Close() { object().setActive(false); }
  void Refresh() {
    if (object().isActiveSelf()) SetPanel();
  }

 private:
  void SetPanel();
  void ShowKeptCoins();
  void ShowAllWays(bool hasPremium);
  void ShowOnlyPremium(bool hasPremium);
  void ShowPaidRevive();
  void ShowPremiumRevive(const Ref<Button>& button, const Ref<LocalizedText>& text);

  REQUIRED_FIELD(continueButton, Ref<Button>);
  REQUIRED_FIELD(_keptCoinsSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_keptCoinsPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_droneLockSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_limitReviveBlock, Ref<SceneObject>);     // offers all ways to revive the fighter
  REQUIRED_FIELD(_limitAdsButton, Ref<Button>);
  REQUIRED_FIELD(_limitBuyButton, Ref<Button>);
  REQUIRED_FIELD(_limitResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_limitPremiumReviveButton, Ref<Button>);
  REQUIRED_FIELD(_limitPremiumReviveLocalize, Ref<LocalizedText>);
  REQUIRED_FIELD(_unlimitReviveBlock, Ref<SceneObject>);   // offers only premium
  REQUIRED_FIELD(_unlimitPremiumSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_unlimitPremiumReviveButton, Ref<Button>);
  REQUIRED_FIELD(_unlimitPremiumReviveLocalize, Ref<LocalizedText>);
  REQUIRED_FIELD(_premiumReviveTimer, Ref<TimerItem>);

  Ptr<MainPack> _main;
  Revive _reviveClickAction;
  bool _hasRevive = false;  // the player can revive his fighter for a video or rubies
};
