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
  for (const auto& datum : items_arr) {
    datum->Init();
    for (const auto& award : datum->GetAwards()) items.push_back(award);
  }
}

void JewelryBoxOpenPack::Init() {
  for (const auto& prize : prize_ret) prize->Init();
  prize_ret = AwardItem::Unpacked(prize_ret);
  if (talent_points_add > 0)
    prize_ret.emplace_back(make<AwardItem>(AwardType::talent_pts, talent_points_add))->IsHowSubResource = true;
}

ResourceType ShopTokensOffer::BuyType() const {
  auto parts = StringExtensions::ToStrings(price_format, ',');
  if (parts.size() < 2 || !numberOf<uint64_t>(parts[1])) return ::ResourceType::none;
  auto currency = enumOf(parts[0], ::ResourceType::none);
  bool isSold =
      currency == ::ResourceType::ruby || currency == ::ResourceType::coins || currency == ::ResourceType::ads;
  return isSold ? currency : ::ResourceType::none;
}

uint64_t ShopTokensOffer::Price() const { return AmountOfPrice(price_format); }

void ShopSpecialChest::Init() {
  OpenLimits = StringExtensions::ToInts(gloves_open_limits, ',');
  auto config = AppSettings::Chests()->GetByType(ChestType());
  for (const auto& item : lut_buffer) {
    if (item->EquipmentType() != EquipmentType::none) {
      auto described =
          config ? config->FindEquipmentData(item->EquipmentType(), item->RarityType(), item->keyword) : nullptr;
      if (described) item->bonuses = described->bonuses;
      item->what = nameOf(AwardType::equipment);
    } else if (item->FigureType() != FigureType::none) {
      item->what = nameOf(AwardType::gadget);
    } else {
      continue;
    }
    item->InitWhatAward();
  }
}

int ShopSpecialChest::GetLimitByLevel(int level) const {
  return OpenLimits.empty() ? 0 : OpenLimits[std::clamp(level, 0, static_cast<int>(OpenLimits.size()) - 1)];
}

void ShopPack::Init() {
  for (const auto& chest : chests_special) chest->Init();
}

List<Ptr<ShopTokensOffer>> ShopPack::GetTokens(ResourceType plain, ResourceType golden) const {
  auto offers = shop_tokens;
  std::erase_if(offers,
                [&](const auto& offer) { return offer->ResourceType() != plain && offer->ResourceType() != golden; });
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

void ShopPack::SetSpent(int64_t spent, int64_t stars) {
  TakeIfSent(rb_spent, spent);
  TakeIfSent(rb_stars, stars);
}

void ShopPack::SetFromBuyChest(const BuyChestPack& answer, ChestType type) {
  TakeIfSent(ads_chest_i, answer.ads_chest_i);
  TakeIfSent(ads_chest_day_cnt, answer.ads_chest_day_cnt);
  TakeIfSent(daily_chest, answer.daily_chest);
  SetSpent(answer.rb_spent, answer.rb_stars);
  auto special = FindFirst(chests_special, &ChestsSpecial::chest_key, nameOf(type));
  if (!special) return;
  for (const auto& award : answer.items)
    if (award->AwardType == AwardType::gloves_done) special->gloves_done = StringExtensions::ToUlong(award->value);
}

void ShopPack::SetFromBuyBooster(const BuyBoosterPack& answer, std::string_view keyword) {
  auto config = AppSettings::Global()->GetBooster(keyword);
  if (config && config->BuyType() == ResourceType::ads) ++ads_chest_i;
  SetSpent(answer.rb_spent, answer.rb_stars);
}

void ShopPack::SetFromBuyToken(const BuyTokenPack& answer, std::string_view key) {
  auto offer = GetShopTokenByKey(key);
  if (offer && offer->BuyType() == ResourceType::ads) ++ads_chest_i;
  SetSpent(answer.rb_spent, answer.rb_stars);
  ads_tokens_day_cnt.SetFromBuyToken(answer.ads_tokens_day_cnt);
}
