#include "game/shop/shelves/shop_slot.h"

#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/shop/offers/profit_pad.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(ShopSlotBackColor);
DESCRIBE_COMPONENT(ShopSlot);
DESCRIBE_COMPONENT(IDuelShopSlot);

void ShopSlotBackColor::Set(RarityType rarity) {
  _backImage->setColor(GameSetting::Colors().shopBackground.Get(rarity));
}
void ShopSlotBackColor::Set(ResourceType resource) {
  _backImage->setColor(GameSetting::Colors().shopBackground.Get(resource));
}
void ShopSlotBackColor::Set(AwardType award) { _backImage->setColor(GameSetting::Colors().shopBackground.Get(award)); }

void ShopSlot::ShowNotification(bool state) { show(_indicator, state); }

void ShopSlot::SetLimit(int current, int max) {
  show(_limitsSwitch, true);
  setText(_limitsText, fmt::format("{}/{}", current, max));
}

void ShopSlot::SetComplete(bool state) {
  show(_completeSwitch, state);
  show(_buyButton, !state);
  show(_amoundResourcePad, !state);
  _iconImage->setColor(state ? styleColor("locked_tint") : Color{});
}

void ShopSlot::SetName(const Text& name) {
  setText(_nameText, name);
  show(_nameText, !name.empty());
}

void ShopSlot::SetAmount(ResourceType type, uint64_t amount) {
  if (_amoundResourcePad) _amoundResourcePad->Init(type, amount);
}

void ShopSlot::RemoveAmount() {
  show(_amoundResourcePad, false);
  _amoundResourcePad = nullptr;  // so that SetComplete() doesn't show it again
}

void ShopSlot::SetResource(ResourceType type, uint64_t amount) {
  SetPicture(type, amount);
  SetName(LocalizeKey::GetResourceName(type));
  SetAmount(type, amount);
}

// Shows the icon of the resource. A large amount is shown as a heap, which consists of several copies of the icon.
void ShopSlot::SetPicture(ResourceType type, uint64_t amount) {
  const auto& icons = IconSetting::Icons();
  auto largeIcon = icons.resourceScreen.Get(type);
  auto icon = largeIcon ? largeIcon : icons.resourcePad.Get(type);
  showSprite(_iconImage, icon);

  bool isHeap = _smallestHeap > 0 && std::cmp_greater_equal(amount, _smallestHeap);
  for (const auto& image : _heapImages) {
    image->setSprite(icon);
    show(image, isHeap);
  }
}

// Shows one of several offers for the same resource. `key` selects its picture. `badge` is a text that praises the
// offer, such as "15%".
void ShopSlot::SetBundle(ResourceType type, const BundleIcons& icons, const Text& key, const Text& badge) {
  showSprite(_iconImage, icons.Get(key));
  setText(_nameText, "");  // an offer has no name of its own, only its resource has one
  setText(_goodsText, LocalizeKey::GetResourceName(type));

  if (!_profitPad) return;
  _profitPad->SetProfit(badge);
  _profitPad->Show(badge.empty() ? OfferBonusType::none : OfferBonusType::profit);
}

void ShopSlot::SetPrice(ResourceType currency, uint64_t price, std::function<void()> buy) {
  show(_buyButton, true);
  _priceResourcePad->Init(currency, price);
  ResourceButton::Create(_buyButton, _priceResourcePad, std::move(buy));
}

void IDuelShopSlot::InitBuyValorMarks(const Ptr<ShopDatum>& shopData, const ShopAction::Goods& clickBuyResource) {
  Sell(shopData, ResourceType::valor_marks, /*isLimited=*/true, clickBuyResource);
}

void IDuelShopSlot::InitBuyTrophies(const Ptr<ShopDatum>& shopData, const ShopAction::Goods& clickBuyResource) {
  Sell(shopData, ResourceType::trophies, /*isLimited=*/true, clickBuyResource);
}

// Shows the goods, and a button that buys them. If `isLimited` is true, also shows how many are left, now and after
// each purchase.
void IDuelShopSlot::Sell(const Ptr<ShopDatum>& shopData, ResourceType currency, bool isLimited,
                         const ShopAction::Goods& buy) {
  auto showStock = [card = Ref(this), shopData, isLimited] {
    if (card && isLimited) card->ShowStock(*shopData);
  };

  auto goods = ShowGoods(*shopData);
  auto price = static_cast<uint64_t>(std::max(shopData->price, 0));  // a faulty price below 0 would become huge
  SetPrice(currency, price, [buy, goods, showStock] { CallIfSet(buy, goods, /*complete=*/showStock); });
  showStock();
}

// Shows how many of the goods are left, or that they are sold out.
void IDuelShopSlot::ShowStock(const ShopDatum& shopData) {
  SetLimit(shopData.Available(), shopData.limit);
  SetComplete(!shopData.CanBuy());
}

void IDuelShopSlot::CalculateTrophiesIndicator() {
  uint64_t trophies = MainServerData::Own()->GetResource(ResourceType::trophies);
  bool isAvailable = ShopData && ShopData->CanBuy();
  bool canPay = isAvailable && std::cmp_greater_equal(trophies, ShopData->price);
  ShowNotification(canPay);
}
