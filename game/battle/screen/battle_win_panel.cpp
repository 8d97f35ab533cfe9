#include "game/battle/screen/battle_win_panel.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/core/sound_manager.h"
#include "game/player/main_server_data.h"
#include "game/services/ads/ads_button.h"
#include "game/ui/resources/charge_resource_pad.h"

// The animation with which the panel appears. Afterwards, the rays behind the coin turn, and the coin pulses.
class WinPanelAnim : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(WinPanelAnim, Component);

  // Starts the animation. `countCoins` is called when the coins become visible.
  void Init(std::function<void()> countCoins);

 private:
  void Shine(const Ref<SceneObject>& target);  // turns the rays
  void Scale(const Ref<SceneObject>& target);  // lets the coin pulse

  REQUIRED_FIELD(coin, Ref<SceneObject>);
  REQUIRED_FIELD(shine, Ref<SceneObject>);
  REQUIRED_FIELD(qty, Ref<SceneObject>);
  REQUIRED_FIELD(belt, Ref<SceneObject>);
  REQUIRED_FIELD(title, Ref<SceneObject>);
  REQUIRED_FIELD(premium, Ref<SceneObject>);
  REQUIRED_FIELD(adsButton, Ref<SceneObject>);
  REQUIRED_FIELD(continueButton, Ref<SceneObject>);
  REQUIRED_FIELD(fromLeft, Ref<SceneObject>);
  REQUIRED_FIELD(fromRight, Ref<SceneObject>);

  Tween mySequence;
};

DESCRIBE_COMPONENT(WinPanelAnim);
DESCRIBE_COMPONENT(BattleWinPanel);

namespace {
constexpr float slideFrom = 1000;  // the distance from which the two sides of the panel slide in
constexpr float roundTime = 1.8f;  // seconds for one turn of the rays, and for one pulse of the coin
constexpr float pulse = 0.15f;     // how much larger the coin gets
constexpr float countDelay = 0.5f, countTime = 1.2f, continueDelay = 1;

Text Title(const BattleWinPanel::Result& result) {
  const auto& event = MainServerData::Own()->current_event;
  switch (result.battleType) {
    case BattleType::eventmap: return event ? LocalizeKey::GetBattleEventMapComplete(event->keyword) : "";
    case BattleType::globalmap: return LocalizeKey::GetBattleMapComplete(nameOf(result.mapType));
    case BattleType::campaign: return LocalizeKey::GetLevelComplete(result.level);
    default: return "";
  }
}

// Returns `percent` per cent of the amount. Halves are rounded to the even number: 2.5 to 2, and 3.5 to 4.
uint64_t RoundedPercent(uint64_t amount, int percent) {
  // `amount * percent / 100` could overflow. So divide by 100 first, and then add the part of the remainder.
  uint64_t remainderTimesPercent = amount % 100 * percent;
  uint64_t whole = amount / 100 * percent + remainderTimesPercent / 100;
  uint64_t fraction = remainderTimesPercent % 100;  // 50 means 0.5

  bool isOdd = whole % 2 == 1;
  bool roundsUp = fraction > 50 || (fraction == 50 && isOdd);
  return roundsUp ? whole + 1 : whole;
}

// Returns `percent` per cent of the amount, rounded down.
uint64_t TruncatedPercent(uint64_t amount, int percent) {
  // Divide by 100 first, as above, so that nothing overflows.
  return amount / 100 * percent + amount % 100 * percent / 100;
}
}  // namespace

// Lets the parts of the panel appear one after the other. The first number in each line below tells after how many
// seconds.
void WinPanelAnim::Init(std::function<void()> countCoins) {
  mySequence.complete();
  mySequence = Sequence(this)
                   .insert(0, scaleFrom(belt, 0.2f, 0.7).ease(Ease::back_in_out))
                   .insert(0, moveXFrom(fromLeft, -slideFrom, 0.8).ease(Ease::cubic_in))
                   .insert(0, moveXFrom(fromRight, slideFrom, 0.8).ease(Ease::cubic_in))
                   .insert(0.5, scaleFrom(shine, 0, 0.8).ease(Ease::back_in_out).then([this] { Shine(shine); }))
                   .insert(0.5, scaleFrom(coin, 0, 0.7).ease(Ease::circ_in).then([this] { Scale(coin); }))
                   .insert(0.8, scaleFrom(title, 0, 0.3).ease(Ease::back_out))
                   .callAt(1.3, std::move(countCoins))
                   .insert(1.3, scaleFrom(qty, 0, 0.5).ease(Ease::back_in_out))
                   .insert(1.6, scaleFrom(premium, 0, 0.3).ease(Ease::back_out))
                   .insert(1.8, scaleFrom(adsButton, 0, 0.2).ease(Ease::back_in_out))
                   .insert(2, scaleFrom(continueButton, 0, 0.2).ease(Ease::back_in_out))
                   .keep();
}

void WinPanelAnim::Shine(const Ref<SceneObject>& target) {
  if (!tween::isRunning(target)) spinTo(target, -360, roundTime).ease(Ease::linear).repeat();
}

void WinPanelAnim::Scale(const Ref<SceneObject>& target) {
  if (!tween::isRunning(target))
    scaleFrom(target, target->scale() + Vec2{pulse, pulse}, roundTime).ease(Ease::linear).backAndForth();
}

void BattleWinPanel::Init(std::function<void()> exitAction) {
  _exitAction = std::move(exitAction);
  show(_firstScreenSwitch, false);
  show(_secondScreenSwitch, false);
  show(_adsButton, false);
  object().setActive(false);
  _resourcePad->Init(ResourceType::coins, 0);
  _premiumResourcePad->Init(ResourceType::coins, 0);
  _awardNotActiveResPad->Init(ResourceType::coins, 0);
}

// Shows the coins of a victory. The button "Continue" leaves the battle, or first offers more coins for a video.
void BattleWinPanel::Show(const Result& result) {
  SoundManager::PlaySound(AppSounds::WinPopup);
  _winCoins = result.coins;
  show(_adsButton, result.hasAds);  // appears with the second screen
  show(_firstScreenSwitch, true);
  show(_secondScreenSwitch, false);
  levelCompleteText->setText(Title(result));

  if (result.hasAds) {
    setClick(_continueButton, this, [this, result] { ShowSecondPanel(result.coins, result.adsAction); });
  } else {
    setClick(_continueButton, this, _exitAction);
  }

  SetPremiumBlock(result.premiumCoins);

  auto countCoins = [this] { start(AddAnimCoins(_winCoins)); };  // runs when the animation shows the counter
  _panelAnim->Init(countCoins);
}

// Shows the extra coins that premium brings for this victory. A player without premium sees what he would get.
void BattleWinPanel::SetPremiumBlock(uint64_t premiumCoins) {
  const auto& premium = MainServerData::Own()->premium;
  bool hasPremium = premium && premium->HasPremium();
  show(_primiumSwitch, hasPremium);
  show(_shineEffect, hasPremium);
  show(_notPrimiumSwitch, !hasPremium);

  // If the server hasn't sent the amount, `premiumCoins` is 0. Then calculate the amount here.
  uint64_t amount = premiumCoins;
  if (amount == 0) amount = RoundedPercent(_winCoins, AppSettings::Global()->premium_wincoins_prcnt);

  if (hasPremium) _premiumResourcePad->Change(amount, countTime);
  else _awardNotActiveResPad->Set(amount);
}

// Lets the counter rise from 0 to the coins of the victory.
Task<> BattleWinPanel::AddAnimCoins(uint64_t coins) {
  _coinsWin = coins;
  co_await seconds(countDelay);
  _resourcePad->Change(coins, countTime);
}

// Offers more coins for a video. `adsAction` is called when the player has watched it.
void BattleWinPanel::ShowSecondPanel(uint64_t coins, const std::function<void()>& adsAction) {
  // Round down like the server, which decides how many coins the player gets.
  uint64_t moreCoins = TruncatedPercent(coins, AppSettings::Global()->battle_ads_win_coins_prcnt());
  _adsResourcePad->Init(ResourceType::coins, moreCoins);
  show(_firstScreenSwitch, false);
  show(_secondScreenSwitch, true);
  show(_adsButton, true);

  auto watched = [self = Ref<BattleWinPanel>(this), adsAction] {
    if (self) self->CompleteVideo(adsAction);
  };
  AdsButton::Create(_adsButton, watched, AdsManager::PlacementType::win_coins);
  setClick(_continueButton, this, _exitAction);
  start(ShowContinueButton());
}

// Replaces the button for the video by a tick, and calls `adsAction`, which brings the coins.
void BattleWinPanel::CompleteVideo(const std::function<void()>& adsAction) {
  show(_adsButton, false);
  show(_checkAdsSwitch, true);
  if (adsAction) adsAction();
}

Task<> BattleWinPanel::ShowContinueButton() {
  show(_continueButton, false);
  co_await seconds(continueDelay);
  show(_continueButton, true);
}

void BattleWinPanel::UpdateClickAds(uint64_t coinsAdded) { _resourcePad->Change(_coinsWin + coinsAdded, 1); }
