// The panel after a victory. It shows the coins that the player has won, and those that premium adds. If the
// player can get more coins for a video, a second screen offers that.
//
//   panel->Init(leaveBattle);
//   panel->Show(result);                 // its button "Continue" opens the second screen, or leaves the battle
//
// When the player has watched the video, the panel calls `result.adsAction`. This callback must request the
// additional coins from the server, and let them fly from AdsResourcePad() to the player's coins.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class ChargeResourcePad;
class Label;
class ResourcePad;
class WinPanelAnim;

class BattleWinPanel : public Component {
 public:
  struct Result {
    uint64_t coins = 0;                       // for the victory, without premium
    uint64_t premiumCoins = 0;                // what premium adds to `coins`; if 0, the panel calculates it
    int level = 0;                            // only for BattleType::campaign: the campaign level that was won
    BattleType battleType = BattleType::none;
    MapIconType mapType = MapIconType::none;  // only for BattleType::globalmap: the kind of place that was won
    std::function<void()> adsAction;          // called by the panel when the player has watched the video
    bool hasAds = false;                      // the player can get more coins for a video
  };
  COMPONENT(BattleWinPanel, Component);

  void Init(std::function<void()> exitAction);  // `exitAction` leaves the battle
  void Show(const Result& result);
  // Adds the coins for a video to the counter on the first screen. Not used, because the second screen is visible
  // by then.
  void UpdateClickAds(uint64_t coinsAdded);
  // Returns the counter that shows how many coins the player can get for a video.
  const Ref<ChargeResourcePad>& AdsResourcePad() const { return _adsResourcePad; }

 private:
  void ShowSecondPanel(uint64_t coins, const std::function<void()>& adsAction);
  void CompleteVideo(const std::function<void()>& adsAction);
  void SetPremiumBlock(uint64_t premiumCoins);
  Task<> AddAnimCoins(uint64_t coins);
  Task<> ShowContinueButton();

  REQUIRED_FIELD(_adsButton, Ref<Button>);
  REQUIRED_FIELD(levelCompleteText, Ref<Label>);
  REQUIRED_FIELD(_panelAnim, Ref<WinPanelAnim>);
  REQUIRED_FIELD(_resourcePad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_adsResourcePad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_premiumResourcePad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_primiumSwitch, Ref<SceneObject>);     // shown to players with premium
  REQUIRED_FIELD(_notPrimiumSwitch, Ref<SceneObject>);  // shown to all others
  REQUIRED_FIELD(_awardNotActiveResPad, Ref<ResourcePad>);
  FIELD(_shineEffect, Ref<SceneObject>);
  REQUIRED_FIELD(_firstScreenSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_secondScreenSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_continueButton, Ref<Button>);
  REQUIRED_FIELD(_checkAdsSwitch, Ref<SceneObject>);

  uint64_t _winCoins = 0;  // the coins for the victory, which Show has received
  uint64_t _coinsWin = 0;  // the number on the counter of the first screen: 0, and later _winCoins
  std::function<void()> _exitAction;
};
