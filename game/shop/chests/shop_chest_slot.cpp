#include "game/shop/chests/shop_chest_slot.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/shop/shop_requests.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/dot_progress.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ShopChestSlot);

Text ShopChestSlot::Keyword() const { return _config ? _config->keyword : ""; }

// Shows the name and the picture of the chest, but no button and no timer. The caller shows those that it needs.
void ShopChestSlot::ShowChest(ChestType type, bool isUpperCase) {
  auto name = LocalizeKey::GetChestName(type);
  _nameChest->setText(isUpperCase ? upperCase(name) : name);
  Text description = LocalizeKey::GetChestReview(type);
  setText(_reviewText, description);
  showSprite(_iconImage, IconSetting::Icons().chestIcon.Get(type));
  SetBack(type);
  setClick(_chestButton, this, [this, type] { CallIfSet(_clickInfoAction, type); });

  show(_timerItem, false);
  show(_adsSwitch, false);
  show(_claimButton, false);
  show(_buyButton, false);
}

void ShopChestSlot::Init(const Ptr<ShopChest>& entry) {
  _config = entry;
  ShowChest(entry->ChestType(), /*isUpperCase=*/true);

  if (entry->BuyType() == ResourceType::ruby) SetPrice(ResourceType::ruby, entry->Price(), [this] { Buy(); });
  if (entry->BuyType() == ResourceType::daily) ShowDailyChest();
}

void ShopChestSlot::ShowDailyChest() {
  bool canClaim = ShopServerData::Own()->HasChestDaily();
  ShowNotification(canClaim);
  if (canClaim) ShowClaim();
  else ShowTimer();
}

// Shows the chest that the player earns with videos: how many he has watched, or a button when he has earned it.
void ShopChestSlot::InitAds(const Ptr<ShopChest>& entry, const ShopPack& pack) {
  _config = entry;
  ShowChest(entry->ChestType(), /*isUpperCase=*/false);
  if (_adsIndicator) _adsIndicator->Add<ShopAdsChestIndicatorSignal>();

  bool isLimitReached = pack.ads_chest_day_cnt >= AppSettings::Global()->shop_advert_chest_day_limit();
  if (isLimitReached) return ShowTimer();

  int videosWatched = pack.ads_chest_i;
  bool isEarned = videosWatched >= ShopPack::adsForChest;
  if (isEarned) return ShowClaim();

  show(_adsSwitch, true);
  if (!_adsProgress) return;
  _adsProgress->Init(ShopPack::adsForChest);
  _adsProgress->SetLevel(videosWatched);
}

void ShopChestSlot::ShowClaim() {
  show(_claimButton, true);
  setClick(_claimButton, this, [this] { Buy(); });
}

// Shows the time until the next day, when the player can get the chest again.
void ShopChestSlot::ShowTimer() {
  show(_timerItem, true);
  if (_timerItem) _timerItem->Init(MainServerData::Own()->profile->GetExpTime());
}

void ShopChestSlot::Buy() { CallIfSet(_buyAction, _config->ChestType(), /*isPack=*/false); }

void ShopChestSlot::SetBack(ChestType type) {
  show(_backGadget, type == ChestType::ruby_gadget);
  show(_backEquipment, type == ChestType::ruby_equipment);
  show(_backAdvert, type == ChestType::advert);
  show(_backDaily, type == ChestType::daily);
}

// The arena sells any number of chests, so the card shows no limit.
void ShopChestSlot::InitBuyValorMarks(const Ptr<ShopDatum>& shopData, const ShopAction::Goods& clickBuyResource) {
  Sell(shopData, ResourceType::valor_marks, /*isLimited=*/false, clickBuyResource);
}

AwardType ShopChestSlot::ShowGoods(const ShopDatum& shopData) {
  ShowChest(shopData.ChestType(), /*isUpperCase=*/true);
  RemoveAmount();
  return shopData.AwardType();
}
