#include "game/shop/shelves/shop_booster_slot.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/booster.h"
#include "game/player/main_server_data.h"
#include "game/services/ads/video_limit.h"
#include "game/shop/offers/profit_pad.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(ShopBoosterSlot);

namespace {
// Returns how many boosters of a kind the player can own, if they are sold for videos. They have no price, so their
// configuration contains this limit in its place.
uint64_t LimitOf(const BoostersConfig& soldForVideo) { return soldForVideo.Price(); }
}  // namespace

Text ShopBoosterSlot::Keyword() const { return _config ? _config->keyword : ""; }

void ShopBoosterSlot::Reset() {
  show(_adsButton, false);
  show(_buyButton, false);
  show(_lockButton, false);
  show(_countSwitch, true);
  show(_profitPad, false);
  show(_limitsSwitch, false);
  show(_amoundResourcePad, false);
  _borderImage->setSprite(_defaultBorder);
  _priceResourcePad->SetOldPrice(0);
}

// Shows the booster, how many of them the player has, and the button that sells one more.
void ShopBoosterSlot::Init(Ptr<BoostersConfig> config) {
  _config = config;
  Reset();

  // If the player's state doesn't contain this booster, the server doesn't sell it.
  auto booster = MainServerData::Own()->GetBooster(config->keyword);
  if (!booster) return;

  booster->ChangeCount.add(this, &ShopBoosterSlot::ShowCount);
  ShowCount(booster->count);
  ShowBooster(*config);
  ShowLock(config->open_level);  // covers the button below
  if (config->BuyType() == ResourceType::ads) SellForVideo(*booster);
  else SellForPrice(*booster);
}

// Shows the icon, the name and the effect in a few words. A tap on the info button opens the description.
void ShopBoosterSlot::ShowBooster(const BoostersConfig& config) {
  auto icon = IconSetting::Icons().boosters.Get(config.BoosterType());
  showSprite(_iconImage, icon);
  SetName(upperCase(LocalizeKey::GetBoosterName(config.keyword)));

  TextArgs vars{config.vars.begin(), config.vars.end()};
  ShowEffect(config.keyword, vars);

  auto description = LocalizeKey::GetBoosterDescr(config.keyword, vars);
  setClick(_infoButton, this, [this, description, icon] { Tooltip::Show(_infoButton->object(), description, icon); });
}

void ShopBoosterSlot::ShowEffect(const Text& keyword, const TextArgs& vars) {
  show(_effectText, true);
  _effectText->setText(JsonLocalization::Localize("Booster." + keyword + "_effect", vars));
}

// Covers the card while the player's level is too low.
void ShopBoosterSlot::ShowLock(int openLevel) {
  auto lockReason = LocalizeKey::GetLockLevel(openLevel);
  show(_lockButton, MainServerData::Own()->profile->level < openLevel);
  _lockText->setText(lockReason);
  setClick(_lockButton, this, [lockReason] { Hint::Show(lockReason); });
}

void ShopBoosterSlot::ShowCount(int32_t count) { _countText->setText(std::to_string(count)); }

void ShopBoosterSlot::SellForVideo(const Booster& booster) {
  show(_adsButton, true);

  uint64_t limit = LimitOf(*_config);
  bool isLimitReached = std::cmp_greater_equal(booster.count, limit);
  if (isLimitReached) return RefuseVideo(_adsButton, LocalizeKey::GetLockBoosterLimit(limit));

  constexpr uint64_t priceInVideos = 1;
  OfferVideo(_adsButton, AdsManager::PlacementType::shop_booster, [this] { Buy(priceInVideos); });
}

// Shows the price. The first few boosters of a day can have a discount.
void ShopBoosterSlot::SellForPrice(const Booster& booster) {
  const auto& settings = *AppSettings::Global();
  uint64_t fullPrice = _config->Price();
  int discountsLeft = settings.boosters_discount_day_limit - booster.CountDiscount;
  bool hasDiscount = settings.boosters_discount_state && booster.IsDiscount && discountsLeft > 0;

  if (hasDiscount) SellAtDiscount(fullPrice, discountsLeft);
  else SetPrice(_config->BuyType(), fullPrice, [this, fullPrice] { Buy(fullPrice); });
}

// Shows the reduced price beside the full one, and how many more boosters the player can buy for it today.
void ShopBoosterSlot::SellAtDiscount(uint64_t fullPrice, int discountsLeft) {
  const auto& settings = *AppSettings::Global();
  _borderImage->setSprite(_discountBorder);
  _priceResourcePad->SetOldPrice(fullPrice);
  _profitPad->SetDiscount(std::to_string(settings.boosters_discount_value));
  _profitPad->Show(OfferBonusType::discount);
  SetLimit(discountsLeft, settings.boosters_discount_day_limit);

  uint64_t price = CalcPriceDiscount(fullPrice, settings.boosters_discount_value);
  SetPrice(_config->BuyType(), price, [this, price] { BuyDiscounted(price); });
}

// Buys the booster at the reduced price. If the discount has ended while the shop was open, shows the full price
// instead.
void ShopBoosterSlot::BuyDiscounted(uint64_t price) {
  bool hasDiscount = MainServerData::Own()->GetBooster(Keyword())->IsDiscount;
  if (hasDiscount) Buy(price);
  else Init(_config);
}

void ShopBoosterSlot::Buy(uint64_t price) {
  auto showNewState = [slot = Ref(this)] {
    if (slot) slot->Init(slot->_config);
  };
  CallIfSet(_buyAction, _config->BoosterType(), price, showNewState);
}

void ShopBoosterSlot::InitBuyArenaRating(const Ptr<MainPack>& main, const ShopAction::Click& buy) {
  const auto& global = *AppSettings::Global();
  Reset();
  _countText->setText(std::to_string(main->GetResource(ResourceType::rating_booster)));
  SetResource(ResourceType::rating_booster, global.arena_rating_booster_buy_cnt);
  show(_amoundResourcePad, true);
  SetPrice(ResourceType::ruby, global.arena_rating_booster_buy_price, buy);
}

AwardType ShopBoosterSlot::ShowGoods(const ShopDatum&) {
  Reset();
  show(_countSwitch, false);
  showSprite(_iconImage, IconSetting::Icons().boosters.GetRandom());
  SetName(upperCase(LocalizeKey::GetBoosterName(AwardType::booster_random)));
  ShowEffect(nameOf(AwardType::booster_random), {});
  return AwardType::booster_random;
}

void ShopBoosterSlot::SetComplete(bool state) {
  ShopSlot::SetComplete(state);
  show(_amoundResourcePad, false);  // boosters are sold singly, so there is no amount
}
