#include "game/hero/inventory/upgrade_inventory_row.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/core/string_extensions.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/services/ads/video_limit.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(UpgradeInventoryRow);

struct UpgradeInventoryRow::Stat {
  const Text& level;
  uint64_t value;
  uint64_t valueAfterUpgrade;
  uint64_t price;                                // in coins
  int adsToday;                                  // upgrades that the player got for videos today
  int adsPerDay;
  bool Profile::* paidBeforeFlag;                // whether the player has ever paid for this kind of upgrade
  AdsManager::PlacementType placement;

  bool IsAffordable(const MainPack& main) const { return main.GetResource(ResourceType::coins) >= price; }

  // Returns whether the player can watch a video instead of paying. He can do that a few times a day if he lacks
  // the coins, but never again once he has paid for this kind of upgrade (health or damage).
  bool IsForVideo(const MainPack& main) const {
    bool hasPaidBefore = (*main.profile).*paidBeforeFlag;
    return !IsAffordable(main) && !hasPaidBefore && adsToday < adsPerDay;
  }
};

void UpgradeInventoryRow::InitHitpointUpgrage(const Ptr<MainPack>& main) {
  const auto& hero = *main->profile;
  if (_indicatorUpgrade) _indicatorUpgrade->Add<HomeHealthUpgrade>();
  SetIcon(IconSetting::Icons().rowInfo.Health);
  Init(main, {.level = hero.health_level,
              .value = hero.health,
              .valueAfterUpgrade = hero.health_upgraded,
              .price = hero.health_up_coins,
              .adsToday = hero.ads_upgrade_health_cnt,
              .adsPerDay = AppSettings::Global()->health_ads_upgrade_day_limit(),
              .paidBeforeFlag = &Profile::HasHealthUpgrade,
              .placement = AdsManager::PlacementType::health_up});
}

void UpgradeInventoryRow::InitDamageUpgrage(const Ptr<MainPack>& main) {
  const auto& hero = *main->profile;
  if (_indicatorUpgrade) _indicatorUpgrade->Add<HomeDamageUpgrade>();
  SetIcon(IconSetting::Icons().rowInfo.Damage);
  Init(main, {.level = hero.damage_level,
              .value = hero.damage,
              .valueAfterUpgrade = hero.damage_upgraded,
              .price = hero.damage_up_coins,
              .adsToday = hero.ads_upgrade_damage_cnt,
              .adsPerDay = AppSettings::Global()->damage_ads_upgrade_day_limit(),
              .paidBeforeFlag = &Profile::HasDamageUpgrade,
              .placement = AdsManager::PlacementType::damage_up});
}

// Shows the hero's health or damage, and what its next upgrade brings and costs.
void UpgradeInventoryRow::Init(const Ptr<MainPack>& main, const Stat& stat) {
  uint64_t gain = stat.valueAfterUpgrade > stat.value ? stat.valueAfterUpgrade - stat.value : 0;
  ShowPlayerUpgrade(main->IsMy);
  Level(LocalizeKey::GetLevel(stat.level));
  Value(BigDigitFormat::Get(stat.value));
  AddValue("+" + BigDigitFormat::Get(gain));
  SetCost(ResourceType::coins, stat.price);
  InitStatButton(main, stat);
}

// Sets the button for the upgrade. The player pays with coins or by watching a video.
void UpgradeInventoryRow::InitStatButton(const Ptr<MainPack>& main, const Stat& stat) {
  // An upgrade may not raise the hero's health or damage to a higher level than the player's own.
  int level = StringExtensions::ToInt(stat.level);
  bool isLocked = level >= main->profile->level;
  Text lockHint = LocalizeKey::GetLockLevel(level + 1);
  IsAvailableUpgradeForCoins = !isLocked && stat.IsAffordable(*main);

  bool isForVideo = stat.IsForVideo(*main);
  ShowAdsButton(isForVideo);
  if (isForVideo && isLocked) {
    RefuseVideo(_adsButton, lockHint);
  } else if (isForVideo) {
    OfferVideo(_adsButton, stat.placement, [this] { OnClickUpgrade(); });
  } else {
    InitPaidUpgrade(main, stat);
    Hint::Add(upgrageButton, lockHint, /*isLock=*/isLocked);
  }
}

// Sets up the button for an upgrade that costs coins. When the player has paid for such an upgrade once, he can no
// longer watch a video instead of paying. `paidBeforeFlag` remembers this.
void UpgradeInventoryRow::InitPaidUpgrade(const Ptr<MainPack>& main, const Stat& stat) {
  ResourceButton::Create(upgrageButton, resourcePad, [this, profile = main->profile, flag = stat.paidBeforeFlag] {
    (*profile).*flag = true;
    OnClickUpgrade();
  });
}

// Shows the level and the value of a slot, and what its next upgrade brings and costs. `isWorn` says whether the
// hero wears an item in the slot.
void UpgradeInventoryRow::InitSlotUpgrade(const SlotUpgrade& slot, bool isWorn) {
  ShowAdsButton(false);
  Level(LocalizeKey::GetLevel(slot.level));
  Value(slot.value);
  AddValue(slot.gain);
  SetCost(slot.currency, slot.price);

  // `resourcePad` calls this function each time it has compared the price with the player's tokens. A later call of
  // InitSlotUpgrade() replaces the subscription.
  resourcePad->LowResourceAction.add(this, [this, isWorn](bool hasTooFewTokens) {
    bool canUpgrade = isWorn && !hasTooFewTokens;
    ShowIndicator(canUpgrade);
  });
  ResourceButton::Create(upgrageButton, resourcePad, [this] { OnClickUpgrade(); });
}

void UpgradeInventoryRow::OnClickUpgrade() {
  if (UpgradeAction) UpgradeAction();
}

void UpgradeInventoryRow::SetIcon(const Sprite& sprite) { showSprite(iconImage, sprite); }
void UpgradeInventoryRow::Level(const Text& text) { setText(levelText, text); }
void UpgradeInventoryRow::Value(const Text& text) { setText(valueText, text); }
void UpgradeInventoryRow::AddValue(const Text& text) { setText(addValueText, text); }

void UpgradeInventoryRow::SetCost(ResourceType type, uint64_t count) {
  if (resourcePad) resourcePad->Init(type, count);
}

// Shows either the button for a video (true), or the one with the price.
void UpgradeInventoryRow::ShowAdsButton(bool state) {
  show(_adsButton, state);
  show(upgrageButton, !state);
}

void UpgradeInventoryRow::ShowPlayerUpgrade(bool state) { show(_upgradeSwitch, state); }
void UpgradeInventoryRow::ShowAddValue(bool state) { show(addValueText, state); }
void UpgradeInventoryRow::ShowLevel(bool state) { show(levelText, state); }
void UpgradeInventoryRow::ShowCompleteSwitch(bool state) { show(_completeSwitch, state); }
void UpgradeInventoryRow::ShowIndicator(bool state) { show(_indicatorUpgrade, state); }
