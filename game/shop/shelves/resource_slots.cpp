/*
 * Fills the cards that sell coins, tokens, tickets, trophies and other resources. The Init
 * functions show the goods and also set up the button that sells them. ShowGoods() only shows the
 * goods of a ShopDatum and returns their type, so the price is left to its caller. Jewelry tokens
 * and BuyResourceSlot get their buy action as a parameter. The other cards look it up in a field
 * when they are tapped, so it can be set after Init().
 */
#include "game/shop/shelves/resource_slots.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/events/game_event_controller.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/services/ads/video_limit.h"
#include "game/shop/shop_answers.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(ShopCoinSlot);
DESCRIBE_COMPONENT(ShopTokenSlot);
DESCRIBE_COMPONENT(ShopResourceSlot);
DESCRIBE_COMPONENT(ShopTicketSlot);
DESCRIBE_COMPONENT(ShopTrophySlot);
DESCRIBE_COMPONENT(BuyResourceSlot);
DESCRIBE_COMPONENT(BuyTowerKeySlot);

namespace {
// Only plain tokens have a placement for videos. Golden tokens, like all other resources, give
// `none`.
AdsManager::PlacementType PlacementOf(ResourceType tokens) {
  using Placement = AdsManager::PlacementType;
  switch (tokens) {
    case ResourceType::gadget_tokens: return Placement::gadget_tokens;
    case ResourceType::equipment_tokens: return Placement::equipment_tokens;
    default: return Placement::none;
  }
}

// Returns the name of a resource. Each event has its own names for its tickets and its material.
Text NameOnCard(ResourceType type) {
  bool isNamedByEvent = type == ResourceType::event_tickets || type == ResourceType::gloves_resource;
  if (isNamedByEvent) return upperCase(GameEventController::GetResourceName(nameOf(type)));
  return LocalizeKey::GetResourceName(type);
}
}  // namespace

void ShopCoinSlot::Init(const ShopCoinsOffer& offer) {
  _key = offer.key;
  object().name = "coins_" + _key;
  SetBundle(ResourceType::coins, IconSetting::Icons().shopIcon.coins, offer.key, offer.bestval);
  SetAmount(ResourceType::coins, offer.amount);
  // The lambda reads _key on the tap, so after another Init() the button sells the new offer.
  SetPrice(ResourceType::ruby, offer.price, [this] { CallIfSet(_buyAction, _key); });
}

AwardType ShopCoinSlot::ShowGoods(const ShopDatum& shopData) {
  SetResource(ResourceType::coins, shopData.Amount());
  showSprite(_iconImage, IconSetting::Icons().shopIcon.coins.GetForArena());
  return AwardType::coins;
}

// Shows tokens for gadgets or equipment, and the button that sells them for a video, rubies or coins.
void ShopTokenSlot::Init(const Ptr<ShopTokensOffer>& offer) {
  _offer = offer;
  auto tokens = offer->ResourceType();
  auto currency = offer->BuyType();
  bool isForVideo = currency == ResourceType::ads;

  SetResource(tokens, offer->amount);
  _backColor->Set(isForVideo ? currency : tokens);  // all cards for videos have the same colour
  show(_adsButton, isForVideo);
  show(_buyButton, false);  // SetPrice() shows it again

  auto buy = [this, currency] { CallIfSet(_buyAction, _offer->key, currency); };
  bool hasPrice = currency != ResourceType::none;  // without a valid price, the card has no button
  // A card for a video never reaches SetPrice(), so its buy button stays hidden and only the video
  // button shows.
  if (isForVideo) OfferVideo(_adsButton, PlacementOf(tokens), buy);
  else if (hasPrice) SetPrice(currency, offer->Price(), buy);
}

// Call this after Init(), which sets _offer and offers the video. This function can only refuse
// the video. To offer it again, Init() has to run again.
void ShopTokenSlot::SetAllowBuy(const ShopPack& pack) {
  bool isForVideo = _offer && _offer->BuyType() == ResourceType::ads;
  if (!isForVideo) return;

  uint64_t dailyLimit = _offer->Price();  // for goods that cost a video, Price() means this limit
  int takenToday = pack.ads_tokens_day_cnt.GetByType(_offer->ResourceType());
  // The count is signed and the limit is unsigned, so a plain >= would turn a negative count into
  // a huge one. With a limit of 3, the video is still offered after 2 and refused after 3.
  bool isLimitReached = std::cmp_greater_equal(takenToday, dailyLimit);
  if (isLimitReached) RefuseVideo(_adsButton, LocalizeKey::GetAlertDayAdsLimit(dailyLimit));
}

// Clan and jewelry tokens share this path. The price is always in rubies, and the coloured back
// that Init() uses is hidden.
void ShopTokenSlot::SellBundle(ResourceType type, const BundleIcons& icons, const TokenPrice& entry,
                               std::function<void()> buy) {
  show(_backColor, false);
  SetBundle(type, icons, entry.key, entry.bestval);
  SetAmount(type, entry.amount);
  SetPrice(ResourceType::ruby, entry.price, std::move(buy));
}

void ShopTokenSlot::InitBuyClanTokens(const Ptr<TokenPrice>& entry) {
  // Kept so that BuyClanTokensPopup::SetClickBuy() can find the key of this card. _clickAction
  // itself has no parameter.
  _clanTokenInfo = entry;
  SellBundle(ResourceType::clan_tokens, IconSetting::Icons().shopIcon.clanToken, *entry,
             [this] { CallIfSet(_clickAction); });
}

void ShopTokenSlot::InitBuyJewelryTokens(const TokenPrice& entry, const ShopAction::Key& click) {
  // Copies the action and the key, because the button outlives both references. Unlike for clan
  // tokens, the action can't be changed later without another call.
  SellBundle(ResourceType::jewelry_tokens, IconSetting::Icons().shopIcon.jewelry, entry,
             [click, key = entry.key] { CallIfSet(click, key); });
}

void ShopTokenSlot::InitBuyHuntTokens() {
  const auto& global = *AppSettings::Global();
  SetResource(ResourceType::hunt_tokens, global.hunt_tokens_buy_count);
  // Uses the same _clickAction as the card for clan tokens, so one card can serve only one of the
  // two at a time.
  SetPrice(ResourceType::ruby, global.hunt_tokens_buy_price, [this] { CallIfSet(_clickAction); });
}

AwardType ShopTokenSlot::ShowGoods(const ShopDatum& shopData) {
  SetResource(shopData.ResourceType(), shopData.Amount());
  _backColor->Set(shopData.ResourceType());
  return shopData.AwardType();
}

// Shows a resource or a random item. Returns the type of these goods, which the caller needs to sell them.
AwardType ShopResourceSlot::ShowGoods(const ShopDatum& shopData) {
  auto goods = shopData.AwardType();
  SetName(goods == AwardType::none ? "" : LocalizeKey::GetResourceName(goods));

  auto resource = shopData.ResourceType();
  bool isResource = resource != ResourceType::none;  // false for a random item
  if (isResource) {
    SetPicture(resource, shopData.Amount());
    SetAmount(resource, shopData.Amount());
  }

  bool isRandomItem = goods == AwardType::gadget_random || goods == AwardType::equipment_random;
  if (isRandomItem) ShowRandomItem(shopData);
  return goods;
}

void ShopResourceSlot::ShowRandomItem(const ShopDatum& shopData) {
  RemoveAmount();

  // The type in shopData only tells a gadget from a piece of equipment. The exact type, such as a
  // legendary one, comes from this string. If it gives no award, the card keeps its picture and
  // effect text, but the amount is already gone.
  auto award = AwardItem::GetFromConfigString(shopData.value);
  if (!award) return;

  showSprite(_iconImage, IconSetting::Icons().awardIcons.Get(award->AwardType));
  bool isLegendary = award->AwardType == AwardType::gadget_random_legendary ||
                     award->AwardType == AwardType::equipment_random_legendary;
  // Runs for other rarities too, so a card that is filled again doesn't keep the word from an
  // earlier legendary item.
  show(_effectText, isLegendary);
  if (isLegendary) setText(_effectText, LocalizeKey::GetRarityName(RarityType::legendary));
}

void ShopTicketSlot::InitBuyRuby() {
  const auto& global = *AppSettings::Global();
  SetResource(ResourceType::tickets, global.arena_tickets_ruby_buy_cnt);
  SetPrice(ResourceType::ruby, global.arena_tickets_ruby_buy_price, [this] { CallIfSet(_buyAction); });
}

AwardType ShopTicketSlot::ShowGoods(const ShopDatum& shopData) {
  SetResource(ResourceType::tickets, shopData.Amount());
  return AwardType::tickets;
}

void ShopTrophySlot::Init(const ShopResource& entry) {
  SetBundle(ResourceType::hunt_trophy, IconSetting::Icons().shopIcon.trophy, entry.key, entry.bestval);
  SetAmount(ResourceType::hunt_trophy, entry.Amount());
  // The key is copied because `entry` may be gone by the time of the tap, while the action is
  // looked up only then.
  SetPrice(ResourceType::ruby, entry.Price(), [this, key = entry.key] { CallIfSet(_buyAction, key); });
}

// Shows an amount of the card's resource, and the button that sells it for rubies.
void BuyResourceSlot::Init(uint64_t count, uint64_t price, std::function<void()> click) {
  // The card sells the resource in its own _type, which the caller can't pass in. The caller has
  // to choose a template that fits, as BuyResourcePopup::GetPrefabs() does.
  SetPicture(_type, count);
  SetName(NameOnCard(_type));
  SetAmount(_type, count);
  SetPrice(ResourceType::ruby, price, std::move(click));
}
