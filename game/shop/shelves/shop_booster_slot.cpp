#include "game/shop/shelves/shop_booster_slot.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/battle/boosters/booster_use_popup.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/main_server_data.h"
#include "game/services/ads/video_limit.h"
#include "game/shop/offers/profit_pad.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(ShopBoosterSlot);

Text ShopBoosterSlot::Keyword() const { return _config ? _config->keyword : ""; }

void ShopBoosterSlot::Reset() {
  for (const auto& button : {_adsButton, _buyButton, _lockButton}) show(button, false);
  show(_countSwitch, true);
  show(_profitPad, false);
  show(_limitsSwitch, false);
  show(_amoundResourcePad, false);
  _borderImage->setSprite(_defaultBorder);
  _priceResourcePad->SetOldPrice(0);
}

void ShopBoosterSlot::Init(Ptr<BoostersConfig> config) {
  _config = config;
  Reset();
  const auto& main = MainServerData::Own();
  auto booster = main->GetBooster(config->keyword);
  if (!booster) return;
  booster->ChangeCount.add(this, &ShopBoosterSlot::ShowCount);
  ShowCount(booster->count);
  auto icon = IconSetting::Icons().boosters.Get(config->BoosterType());
  showSprite(_iconImage, icon);
  SetName(upperCase(LocalizeKey::GetBoosterName(config->keyword)));

  auto why = LocalizeKey::GetLockLevel(config->open_level);
  show(_lockButton, main->profile->level < config->open_level);
  _lockText->setText(why);
  setClick(_lockButton, this, [why] { Hint::Show(why); });

  if (config->BuyType() == ResourceType::ads) SellForVideo(*booster);
  else SellForPrice(*booster);
  auto about = LocalizeKey::GetBoosterDescr(config->keyword, {config->vars.begin(), config->vars.end()});
  setClick(_infoButton, this, [this, about, icon] { Tooltip::Show(_infoButton->object(), about, icon); });
}

void ShopBoosterSlot::ShowCount(int32_t count) { _countText->setText(std::to_string(count)); }

// Its price is how many of them the player may hold.
void ShopBoosterSlot::SellForVideo(const Booster& booster) {
  show(_adsButton, true);
  auto most = _config->Price();
  if (std::cmp_less(booster.count, most))
    OfferVideo(_adsButton, AdsManager::PlacementType::shop_booster, [this] { Buy(1); });
  else RefuseVideo(_adsButton, LocalizeKey::GetLockBoosterLimit(most));
}

void ShopBoosterSlot::SellForPrice(const Booster& booster) {
  const auto& global = *AppSettings::Global();
  auto price = _config->Price();
  int cheapOnes = global.boosters_discount_day_limit - booster.CountDiscount;
  bool isCheap = global.boosters_discount_state && booster.IsDiscount && cheapOnes > 0;
  if (isCheap) {
    _borderImage->setSprite(_discountBorder);
    _priceResourcePad->SetOldPrice(price);
    _profitPad->SetDiscount(std::to_string(global.boosters_discount_value));
    _profitPad->Show(OfferBonusType::discount);
    SetLimit(cheapOnes, global.boosters_discount_day_limit);
    price = CalcPriceDiscount(price, global.boosters_discount_value);
  }
  // Its day may end while he looks.
  SetPrice(_config->BuyType(), price, [this, price, isCheap] {
    bool isOver = isCheap && !MainServerData::Own()->GetBooster(Keyword())->IsDiscount;
    isOver ? Init(_config) : Buy(price);
  });
}

void ShopBoosterSlot::Buy(uint64_t price) {
  CallIfSet(_buyAction, _config->BoosterType(), price, [self = Ref(this)] {
    if (self) self->Init(self->_config);
  });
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
  return AwardType::booster_random;
}

// A booster is sold alone, so there is no amount to show again.
void ShopBoosterSlot::SetComplete(bool state) {
  ShopSlot::SetComplete(state);
  show(_amoundResourcePad, false);
}
