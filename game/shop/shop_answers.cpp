#include "game/shop/shop_answers.h"

#include "engine/core/text.h"
#include "game/config/app_settings.h"
#include "game/config/files/chests_setting_data.h"
#include "game/core/find.h"
#include "game/core/if_sent.h"
#include "game/core/string_extensions.h"

DESCRIBE(BuyCoinsPost);
DESCRIBE(BuyCoinsPack);
DESCRIBE(BuyEnergyPost);
DESCRIBE(BuyEnergyPack);
DESCRIBE(BuyTicketsPost);
DESCRIBE(BuyTicketsPack);
DESCRIBE(AdsTokensDayCount);
DESCRIBE(BuyTokenPost);
DESCRIBE(BuyTokenPack);
DESCRIBE(BuyJewelryTokenPost);
DESCRIBE(BuyJewelryTokenPack);
DESCRIBE(BuyChestPost);
DESCRIBE(BuyChestPack);
DESCRIBE(BuyBoosterPost);
DESCRIBE(BuyBoosterPack);
DESCRIBE(JewelryBoxOpenPost);
DESCRIBE(JewelryBoxOpenPack);
DESCRIBE(ShopClaimStarInfo);
DESCRIBE(ShopClaimStarPack);
DESCRIBE(ShopCoinsOffer);
DESCRIBE(ShopTokensOffer);
DESCRIBE(ShopSpecialChest);
DESCRIBE(ShopPack);

namespace {
// Sets the bonuses of equipment in a special chest. The server doesn't send them, because they are in the
// configuration of the chest.
void SetConfiguredBonuses(ItemData& equipment, ChestType chestType) {
  auto config = AppSettings::Chests()->GetByType(chestType);
  if (!config) return;

  auto entry = config->FindEquipmentData(equipment.EquipmentType(), equipment.RarityType(), equipment.keyword);
  if (entry) equipment.bonuses = entry->bonuses;
}

void SetKind(ItemData& item, AwardType kind) {
  item.what = nameOf(kind);
  item.InitWhatAward();
}

// Adds what the server doesn't send about an item in a special chest: whether it is a gadget or equipment, and the
// bonuses of equipment. Gadgets have no bonuses in the configuration of the chests.
void PrepareItem(ItemData& item, ChestType chestType) {
  bool isEquipment = item.EquipmentType() != EquipmentType::none;
  if (isEquipment) {
    SetConfiguredBonuses(item, chestType);
    return SetKind(item, AwardType::equipment);
  }

  bool isGadget = item.FigureType() != FigureType::none;  // only gadgets belong to a colour of figures
  if (isGadget) SetKind(item, AwardType::gadget);
}

// Some special chests belong to a pair of gloves, which gains a star after a number of chests. If such a chest was
// opened, the server lists the new number among the awards.
void SetChestsOpenedForGloves(ShopSpecialChest& chest, const List<Ptr<AwardItem>>& awards) {
  for (const auto& award : awards) {
    bool isNumberOfChests = award->AwardType == AwardType::gloves_done;
    if (isNumberOfChests) chest.gloves_done = StringExtensions::ToUlong(award->value);
  }
}
}  // namespace

int32_t AdsTokensDayCount::GetByType(ResourceType type) const {
  switch (type) {
    case ResourceType::gadget_tokens:
    case ResourceType::gadget_tokens_gold: return gadget_tokens_ads;
    case ResourceType::equipment_tokens:
    case ResourceType::equipment_tokens_gold: return equipment_tokens_ads;
    default: return 0;
  }
}

void AdsTokensDayCount::SetFromBuyToken(const AdsTokensDayCount& answer) {
  TakeIfSent(gadget_tokens_ads, answer.gadget_tokens_ads);
  TakeIfSent(equipment_tokens_ads, answer.equipment_tokens_ads);
}

void BuyChestPack::Init() {
  for (const auto& award : items) award->Init();

  // The server sends some awards as `items_arr`, in another format. Add them to `items`, so that callers find all
  // awards there.
  for (const auto& packedAwards : items_arr) {
    packedAwards->Init();
    for (const auto& award : packedAwards->GetAwards()) items.push_back(award);
  }
}

void JewelryBoxOpenPack::Init() {
  for (const auto& prize : prize_ret) prize->Init();
  prize_ret = AwardItem::Unpacked(prize_ret);  // the server sends several jewels as a single award
  if (talent_points_add <= 0) return;

  auto award = make<AwardItem>(AwardType::talent_pts, talent_points_add);
  award->IsHowSubResource = true;  // only shown: SetFromEventOpenJewelryChest() adds the points
  prize_ret.push_back(award);
}

// Returns the currency in `price_format`, which is a text such as "ruby,100". Returns `none` if the text has no
// price, or if the shop doesn't accept the currency.
ResourceType ShopTokensOffer::BuyType() const {
  auto currencyAndPrice = StringExtensions::ToStrings(price_format, ',');
  bool hasPrice = currencyAndPrice.size() >= 2 && numberOf<uint64_t>(currencyAndPrice[1]).has_value();
  if (!hasPrice) return ::ResourceType::none;

  auto currency = enumOf(currencyAndPrice[0], ::ResourceType::none);
  switch (currency) {
    case ::ResourceType::ruby:
    case ::ResourceType::coins:
    case ::ResourceType::ads: return currency;
    default: return ::ResourceType::none;
  }
}

uint64_t ShopTokensOffer::Price() const { return AmountOfPrice(price_format); }

void ShopSpecialChest::Init() {
  OpenLimits = StringExtensions::ToInts(gloves_open_limits, ',');
  for (const auto& item : lut_buffer) PrepareItem(*item, ChestType());
}

int ShopSpecialChest::GetLimitByLevel(int level) const {
  if (OpenLimits.empty()) return 0;

  int lastIndex = static_cast<int>(OpenLimits.size()) - 1;
  return OpenLimits[std::clamp(level, 0, lastIndex)];
}

void ShopPack::Init() {
  for (const auto& chest : chests_special) chest->Init();
}

List<Ptr<ShopTokensOffer>> ShopPack::GetTokens(ResourceType plain, ResourceType golden) const {
  List<Ptr<ShopTokensOffer>> offers;
  for (const auto& offer : shop_tokens) {
    auto type = offer->ResourceType();
    if (type == plain || type == golden) offers.push_back(offer);
  }
  return offers;
}

List<Ptr<ShopTokensOffer>> ShopPack::GetGadgetTokens() const {
  return GetTokens(ResourceType::gadget_tokens, ResourceType::gadget_tokens_gold);
}

List<Ptr<ShopTokensOffer>> ShopPack::GetEquipmentTokens() const {
  return GetTokens(ResourceType::equipment_tokens, ResourceType::equipment_tokens_gold);
}

Ptr<ShopTokensOffer> ShopPack::GetShopTokenByKey(std::string_view key) const {
  return FindFirst(shop_tokens, &ShopToken::key, key);
}

// Updates the player's progress towards the stars that the shop gives him for spent rubies. If a number is -1, it
// hasn't changed.
void ShopPack::SetStarsForRubies(int64_t rubiesSpent, int64_t starsToClaim) {
  TakeIfSent(rb_spent, rubiesSpent);
  TakeIfSent(rb_stars, starsToClaim);
}

// Updates the shop's data after the purchase of a chest. Numbers that the answer doesn't contain stay the same.
void ShopPack::SetFromBuyChest(const BuyChestPack& answer, ChestType type) {
  TakeIfSent(ads_chest_i, answer.ads_chest_i);
  TakeIfSent(ads_chest_day_cnt, answer.ads_chest_day_cnt);
  TakeIfSent(daily_chest, answer.daily_chest);
  SetStarsForRubies(answer.rb_spent, answer.rb_stars);

  auto specialChest = FindFirst(chests_special, &ChestsSpecial::chest_key, nameOf(type));
  if (specialChest) SetChestsOpenedForGloves(*specialChest, answer.items);
}

void ShopPack::SetFromBuyBooster(const BuyBoosterPack& answer, std::string_view keyword) {
  auto config = AppSettings::Global()->GetBooster(keyword);
  bool wasVideoWatched = config && config->BuyType() == ResourceType::ads;
  if (wasVideoWatched) ++ads_chest_i;  // each video counts towards the next free chest
  SetStarsForRubies(answer.rb_spent, answer.rb_stars);
}

void ShopPack::SetFromBuyToken(const BuyTokenPack& answer, std::string_view key) {
  auto offer = GetShopTokenByKey(key);
  bool wasVideoWatched = offer && offer->BuyType() == ResourceType::ads;
  if (wasVideoWatched) ++ads_chest_i;  // each video counts towards the next free chest
  SetStarsForRubies(answer.rb_spent, answer.rb_stars);
  ads_tokens_day_cnt.SetFromBuyToken(answer.ads_tokens_day_cnt);
}
