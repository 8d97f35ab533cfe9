#include "game/battle/screen/battle_lose_panel.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/sound_manager.h"
#include "game/player/main_pack.h"
#include "game/services/ads/ads_button.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(BattleLosePanel);

void BattleLosePanel::Init(std::function<void()> exitAction) {
  setClick(continueButton, this, std::move(exitAction));
  Close();
}

void BattleLosePanel::ShowRevive(Ptr<MainPack> main, bool canPay, Revive reviveAction) {
  _main = std::move(main);
  _hasRevive = canPay;
  _reviveClickAction = std::move(reviveAction);
  object().setActive(true);
  SoundManager::PlaySound(AppSounds::LosePopup);
  SetPanel();
}

// Shows how the player can let his fighter get up again: for a video, for rubies or with premium. If the fighter has
// already got up too often in this battle, only premium is offered.
void BattleLosePanel::SetPanel() {
  ShowKeptCoins();

  bool hasPremium = _main->premium && _main->premium->HasPremium();
  show(_limitReviveBlock, _hasRevive);
  show(_unlimitReviveBlock, !_hasRevive);
  if (_hasRevive) ShowAllWays(hasPremium);
  else ShowOnlyPremium(hasPremium);
}

// Shows the coins for the opponents that the player has beaten in this battle, which he keeps after the defeat.
void BattleLosePanel::ShowKeptCoins() {
  uint64_t coins = _main->profile->coins;
  uint64_t coinsBefore = _main->StartBattleCoins;
  bool hasWonCoins = coins > coinsBefore;

  show(_keptCoinsSwitch, hasWonCoins);
  if (hasWonCoins) _keptCoinsPad->Init(ResourceType::coins, coins - coinsBefore);
}

// Shows a button that revives the fighter for a video or for rubies. A player with premium also gets a button that
// revives him without either.
void BattleLosePanel::ShowAllWays(bool hasPremium) {
  ShowPaidRevive();
  show(_limitPremiumReviveButton, hasPremium);
  if (hasPremium) ShowPremiumRevive(_limitPremiumReviveButton, _limitPremiumReviveLocalize);
}

// Shows the button with which a player with premium revives his fighter. A player without premium sees a lock
// instead.
void BattleLosePanel::ShowOnlyPremium(bool hasPremium) {
  show(_unlimitPremiumSwitch, hasPremium);
  show(_droneLockSwitch, !hasPremium);
  if (!hasPremium) return;

  ShowPremiumRevive(_unlimitPremiumReviveButton, _unlimitPremiumReviveLocalize);
  int secondsToNextDay = _main->profile->GetExpTime();  // when the daily limit of premium starts again
  _premiumReviveTimer->Init(secondsToNextDay);
}

// Shows the button that revives the fighter for a video. If the player has watched all videos of this day, shows
// the button that revives him for rubies instead.
void BattleLosePanel::ShowPaidRevive() {
  const auto& settings = *AppSettings::Global();
  bool hasVideo = settings.IsAdsDayRevive(_main->profile->ads_revive_day_cnt);
  show(_limitAdsButton, hasVideo);
  show(_limitBuyButton, !hasVideo);
  if (hasVideo) {
    AdsButton::Create(_limitAdsButton, std::bind(_reviveClickAction, ResourceType::ads),
                      AdsManager::PlacementType::revive);
    return;
  }

  _limitResPad->Init(ResourceType::ruby, settings.revive_price);
  ResourceButton::Create(_limitBuyButton, _limitResPad, std::bind(_reviveClickAction, ResourceType::ruby));
}

void BattleLosePanel::ShowPremiumRevive(const Ref<Button>& button, const Ref<LocalizedText>& text) {
  int limit = AppSettings::Global()->premium_revive_day_limit;
  int remaining = std::max(limit - _main->premium->revive_day_cnt, 0);
  text->SetValue(remaining);
  setClick(button, this, std::bind(_reviveClickAction, ResourceType::premium));
  Hint::Add(button, LocalizeKey::GetDayReviveLimit(limit), remaining < 1);
}
