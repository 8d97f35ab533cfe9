#include "game/battle/boosters/booster_use_popup.h"

#include "game/battle/battle_send_server_data.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/player/booster.h"
#include "game/player/main_server_data.h"
#include "game/progress/guide/guide_target_arrow.h"
#include "game/services/ads/ads_button.h"
#include "game/shop/offers/profit_pad.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(BoosterReviewBlock);
DESCRIBE_COMPONENT(BoosterUseItem);
DESCRIBE_COMPONENT(BoosterUsePopup);

namespace {
constexpr uint64_t priceWithoutPurchase = 1;  // passed to UseBoosterAction if the player doesn't buy the booster
}

void BoosterReviewBlock::Init(const BoostersConfig& config, const Ptr<Booster>& booster) {
  auto vars = config.vars;
  if (!vars.empty()) vars[0] += BoosterTalentBonus(config.keyword);  // a talent can make the booster stronger

  setText(nameText, LocalizeKey::GetBoosterName(config.keyword));
  setText(reviewText, LocalizeKey::GetBoosterDescr(config.keyword, {vars.begin(), vars.end()}));
  setText(countText, std::to_string(booster ? booster->count : 0));
  showSprite(iconImage, IconSetting::Icons().boosters.Get(config.BoosterType()));
}

void BoosterReviewBlock::Init(const Text& keyword) {
  Init(*AppSettings::Global()->GetBooster(keyword), MainServerData::Own()->GetBooster(keyword));
}

// Shows one booster with its button. A lock covers both until the player reaches a certain level. A player who owns
// such a booster can use it earlier.
void BoosterUseItem::Init(const Ptr<BoostersConfig>& config, const Ptr<Booster>& booster,
                          const Ptr<BattleData>& battleData, UseBoosterAction useBoosterAction) {
  _config = config;
  _battleData = battleData;
  _useBoosterAction = std::move(useBoosterAction);
  reviewBlock->Init(*config, booster);
  Reset();

  bool ownsOne = booster && booster->count > 0;
  bool hasLevel = MainServerData::Own()->profile->level >= config->open_level;
  bool isAvailable = hasLevel || ownsOne;
  if (!isAvailable) ShowLock();

  // The hint explains the booster in general, without the player's talent, which can make it stronger.
  setClick(_iconButton, this, [config] {
    Hint::Show(LocalizeKey::GetBoosterDescr(config->keyword, {config->vars.begin(), config->vars.end()}));
  });
  SetButton(booster, ownsOne);
}

// Shows a single button: to use a booster that the player owns, to get one for a video, or to buy one.
void BoosterUseItem::SetButton(const Ptr<Booster>& booster, bool ownsOne) {
  if (_config->BuyType() == ResourceType::none) return;
  if (ownsOne) SetUseButton();
  else if (_config->BuyType() == ResourceType::ads) SetVideoButton();
  else SetBuyButton(booster);
}

bool BoosterUseItem::IsLocked() const { return isShown(_lockSwitch); }

// Covers the booster and its button with a lock, so that the player can't press the button. The lock says at
// which level the booster becomes available.
void BoosterUseItem::ShowLock() {
  auto reason = LocalizeKey::GetLockLevel(_config->open_level);
  show(_lockSwitch, true);
  setText(_lockText, reason);
  setClick(_lockButton, this, [reason] { Hint::Show(reason); });
}

void BoosterUseItem::Reset() {
  for (const auto& button : {freeButton, buyButton, useButton}) show(button, false);
  show(_profitPad, false);
  show(_lockSwitch, false);
  show(_uselessSwitch, false);
  show(_limitsSwitch, false);
  setClick(_lockButton, this, nullptr);
  resourcePad->SetOldPrice(0);
  _borderImage->setSprite(_defaultBorder);
}

// Returns the function that a button calls to use this booster.
std::function<void()> BoosterUseItem::UseAction(uint64_t price, BoosterUseType useType) const {
  return [action = _useBoosterAction, type = _config->BoosterType(), price, useType] { action(type, price, useType); };
}

void BoosterUseItem::SetUseButton() {
  show(useButton, true);
  GuideTargetArrow::Create(useButton->object(), "button_" + _config->keyword);
  setClick(useButton, this, UseAction(priceWithoutPurchase, BoosterUseType::use));
  SetLockHints();
}

void BoosterUseItem::SetVideoButton() {
  show(freeButton, true);
  if (!freeButton) return;
  AdsButton::Create(freeButton, UseAction(priceWithoutPurchase, BoosterUseType::ads),
                    AdsManager::PlacementType::battle_booster);
}

// Shows the button to buy the booster, at a lower price if it has a discount today.
void BoosterUseItem::SetBuyButton(const Ptr<Booster>& booster) {
  const auto& global = *AppSettings::Global();
  bool isOnSale = global.boosters_discount_state && booster && booster->IsDiscount && !IsLocked();
  bool hasDiscount = isOnSale && booster->CountDiscount < global.boosters_discount_day_limit;

  uint64_t price = _config->Price();
  if (hasDiscount) {
    price = CalcPriceDiscount(price, global.boosters_discount_value);
    ShowDiscount(booster->CountDiscount);
  }

  show(buyButton, true);
  resourcePad->Init(_config->BuyType(), price);
  ResourceButton::Create(buyButton, resourcePad, UseAction(price, BoosterUseType::buy));
  SetLockHints();
}

// Shows the old price, the discount in per cent, and how many boosters the player can still buy at the discount.
void BoosterUseItem::ShowDiscount(int usedToday) {
  const auto& global = *AppSettings::Global();
  _borderImage->setSprite(_discountBorder);
  resourcePad->SetOldPrice(_config->Price());
  _profitPad->SetDiscount(std::to_string(global.boosters_discount_value));
  show(_profitPad, true);
  SetLimit(global.boosters_discount_day_limit - usedToday, global.boosters_discount_day_limit);
}

void BoosterUseItem::SetLimit(int current, int max) {
  show(_limitsSwitch, true);
  setText(_limitsText, fmt::format("{}/{}", current, max));
}

// Locks the buttons of first aid and of the hammer while they would be useless. A locked button only shows a hint.
void BoosterUseItem::SetLockHints() {
  auto type = _config->BoosterType();
  bool canBeUseless = type == BoosterType::aidkit || type == BoosterType::hammer;
  if (!canBeUseless) return;

  bool isAidKitUseless = type == BoosterType::aidkit && _battleData->Player->IsFullHitpoint();
  bool isHammerUseless = type == BoosterType::hammer && _battleData->IsLockHammer();  // there is nothing to break
  bool isUseless = isAidKitUseless || isHammerUseless;
  for (const auto& button : {useButton, buyButton})
    Hint::Add(button, LocalizeKey::GetAlertLockUseBooster(), /*isLock=*/isUseless);

  // If the player's level is too low, a picture of a lock covers the booster. It would also cover the explanation.
  bool isCovered = IsLocked();
  show(_uselessSwitch, isUseless && !isCovered);
  setText(_uselessText, JsonLocalization::Localize("Booster." + _config->keyword + "_useless"));
}

void BoosterUsePopup::Init(const Ptr<MainPack>& profileData, const Ptr<BattleData>& battleData,
                           const UseBoosterAction& useBoosterAction) {
  itemBox->destroyChildren();
  for (const auto& config : AppSettings::Global()->boosters_config) {
    auto row = boosterItemPrefab.instantiate(itemBox);
    row->object().name = config->keyword;
    row->Init(config, profileData->GetBooster(config->keyword), battleData, useBoosterAction);
  }
}
