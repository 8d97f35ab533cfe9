#include "game/core/analytics/stat_data.h"

#include <algorithm>

#include "engine/core/language.h"
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "game/core/item_data.h"
#include "game/core/string_extensions.h"
#include "game/core/time_units.h"

DESCRIBE(StatData);
DESCRIBE(ResourceStatData);
DESCRIBE(TechnicalStatData);
DESCRIBE(RateUsStatData);
DESCRIBE(QuestStatData);
DESCRIBE(TalentResetStatData);
DESCRIBE(TalentStatData);
DESCRIBE(InventoryStatData);
DESCRIBE(AchievementStatData);
DESCRIBE(SettingStatData);
DESCRIBE(LevelUpStatData);
DESCRIBE(VirtualBuyStatData);
DESCRIBE(BattleMapStatData);
DESCRIBE(OfferStatData);
DESCRIBE(AdRevenuePaidStatData);
DESCRIBE(MapStatData);
DESCRIBE(VideoAdsStatData);
DESCRIBE(OpenMenuStatData);
DESCRIBE(ShopStatData);
DESCRIBE(ClanStatData);
DESCRIBE(TopStatData);
DESCRIBE(UpgradeHeroStatData);
DESCRIBE(PvpChangeEnemyStatData);
DESCRIBE(BattleCurrencyStatData);
DESCRIBE(ChestStatData);

namespace {
// Returns a name in the form that analytics uses: "strong_lunch" for "Strong lunch".
Text AsKey(Text name) {
  std::replace(name.begin(), name.end(), ' ', '_');
  return lowered(name);
}

// Returns the amount, or 0 if an int32_t can't hold it.
int32_t OrZero(uint64_t amount) { return amount <= INT32_MAX ? static_cast<int32_t>(amount) : 0; }

// Returns the part of a purchase's name that precedes the key: "boosters_" for the type "Boosters" and the key
// "hammer". Without a key, there is no "_".
Text PrefixOf(const Text& type, const Text& key) {
  if (type.empty()) return "";
  return lowered(type) + (key.empty() ? "" : "_");
}

Text PriceText(ResourceType type, uint64_t count) {
  if (count == 0) return "free";
  return StatText().add(StatData::GetAwardKey(type), count).text;
}

// Reads a duration such as "3 days", and returns it in seconds. If the text has another unit, or no
// whole number, the result is 0.
int64_t DurationOf(const Text& expire) {
  auto start = expire.find_first_of("0123456789");
  bool isInDays = expire.contains("day");
  if (start == Text::npos || !isInDays) return 0;

  auto end = expire.find_first_not_of("0123456789.", start);
  Text number = expire.substr(start, end - start);
  while (number.ends_with('.')) number.pop_back();       // for a text such as "days: 3."

  int64_t days = StringExtensions::ToInt(number);        // 0 for "1.5"
  return days * secondsOfDay;
}

// Returns an award as analytics expects it: "coins:100" or "gadget_coil_rare:1". Some awards aren't
// reported, and give an empty text.
Text RewardText(const AwardItem& award) {
  const auto& item = award.data;
  switch (award.AwardType) {
    case AwardType::gadget:
    case AwardType::equipment:
      if (!item) return "";
      return nameOf(award.AwardType) + "_" + item->keyword + "_" + nameOf(item->RarityType()) + ":1";
    case AwardType::gloves: return item ? "gloves_" + item->keyword + ":1" : "";
    case AwardType::gloves_done: return "";  // no award, but the number of opened chests, which is sent with them
    default: return nameOf(award.AwardType) + ":" + std::to_string(award.Value());
  }
}
}  // namespace

StatText& StatText::add(const Text& part) {
  if (part.empty()) return *this;
  if (!text.empty()) text += '/';
  text += part;
  return *this;
}

void StatData::DebugLog() {
  CalculateFinish();  // fills the fields that are computed just before the event is sent

  Text parameters;
  eachField(dynamicType(), this, [&](const Field& field, const StatData* record) {
    if (!parameters.empty()) parameters += ", ";
    parameters += upperCase(field.name) + ":" + textOf(field.in(record), field.type());
  });
  logInfo(Text(dynamicType().name) + "{" + parameters + "}");
}

Text StatData::GetAwardKey(AwardType type) {
  if (type == AwardType::ruby) return "hard";
  if (type == AwardType::coins) return "soft";
  return nameOf(type);
}

Text StatData::GetAwardKey(ResourceType type) {
  if (type == ResourceType::ruby) return "hard";
  if (type == ResourceType::coins) return "soft";
  return nameOf(type);
}

ResourceStatData::ResourceStatData(ResourceType resource, CategoryType category, ReasonType reason, int64_t value)
    : resource(resource), category(category), reason(reason), value(value) {}
ResourceStatData::ResourceStatData(Text itemId, CategoryType category, ReasonType reason, int64_t value,
                                   int32_t itemLevel)
    : category(category), reason(reason), value(value), item_id(std::move(itemId)), item_level(itemLevel) {}

CategoryType ResourceStatData::GetCategoryByOpenType(ChestOpenType type) {
  switch (type) {
    case ChestOpenType::free: return CategoryType::collect;
    case ChestOpenType::ruby:
    case ChestOpenType::pack: return CategoryType::buy;
    case ChestOpenType::ads: return CategoryType::ad_watch;
    default: return CategoryType::none;
  }
}

QuestStatData::QuestStatData(ActionType action, Text questType, int32_t questCount, const List<Ptr<AwardItem>>& awards)
    : action(nameOf(action)), quest_type(std::move(questType)), quest_count(questCount) {
  StatText text;
  for (const auto& award : awards) text.add(GetAwardKey(award->AwardType), award->Value());
  rewards = text.text;
}

TalentResetStatData::TalentResetStatData(ResourceType type, uint64_t count)
    : value(StatText().add(GetAwardKey(type), count).text) {}

TalentStatData::TalentStatData(Text action, const Text& talentName, int32_t talentLevel, int32_t upgradeCount,
                               int32_t shardBalance)
    : action(std::move(action)),
      talent_name(AsKey(talentName)),
      talent_level(talentLevel),
      upgrade_count(upgradeCount),
      shard_balance(shardBalance) {}

InventoryStatData::InventoryStatData(CategoryType action, AwardType category, Text itemId, ReasonType reason,
                                     int32_t itemLevel, Text value, RarityType rarity)
    : action(nameOf(action)),
      category(nameOf(category)),
      item_id(std::move(itemId)),
      reason(nameOf(reason)),
      item_level(itemLevel),
      value(std::move(value)),
      rarity(nameOf(rarity)) {}

AchievementStatData::AchievementStatData(const Text& itemName, Text itemCategory, int32_t starValue, int32_t level,
                                         Text exp, ActionType action)
    : item_name(AsKey(itemName)),
      item_category(std::move(itemCategory)),
      star_value(starValue),
      achievements_level(level),
      achievements_exp(std::move(exp)),
      action(nameOf(action)) {}

// For a hammer, `type` is "Boosters" and `key` is "hammer". `purchaseType` is then "Boosters", and `prefixKey` is
// "boosters_", the beginning of the full name "boosters_hammer". Energy has no type, so its `purchaseType` is its
// own key "energy", and its `prefixKey` is empty.
VirtualBuyStatData::VirtualBuyStatData(const Text& type, const Text& key, uint64_t amount, ResourceType currency,
                                       uint64_t price)
    : amount(OrZero(amount)),
      price(OrZero(price)),
      currency(nameOf(currency)),
      purchaseKey(key),
      purchaseType(type.empty() ? key : type),
      prefixKey(PrefixOf(type, key)) {}

// The SourceType isn't reported, because `placement` is more exact.
OfferStatData::OfferStatData(const ReportedOffer& offer, ActionType action, SourceType, int64_t showDuration,
                             int64_t purchaseTime, PlacementType placement)
    : action(nameOf(action)),
      name(offer.price),                 // always empty in this game
      id(offer.off_id),
      source(nameOf(placement)),
      currency(nameOf(CurrencyType::inapp)),
      duration(DurationOf(offer.expire)),
      purchase_time(purchaseTime),
      show_duration(showDuration) {
  StatText text;
  for (const auto& goods : {offer.goods, offer.goods_mini}) {
    for (const auto& part : StringExtensions::ToStrings(goods, ',')) text.add(part);
  }
  content = text.text;
}

void ClanStatData::AddResource(ResourceType type, int64_t count) {
  StatText resources{value};  // continues the list
  resources.add(GetAwardKey(type), count);
  value = resources.text;
}

void UpgradeHeroStatData::AddSpend(int64_t spend) {
  bool isPaidWithCoins = spend < 0;
  if (isPaidWithCoins) currency = StatText().add(GetAwardKey(ResourceType::coins), spend).text;
  else currency = nameOf(ResourceType::ads);
}

void PvpChangeEnemyStatData::SetSpendRuby(uint64_t count) { currency = PriceText(ResourceType::ruby, count); }
void BattleCurrencyStatData::SetSpend(ResourceType type, uint64_t count) { currency = PriceText(type, count); }

void ChestStatData::SetRewards(const List<Ptr<AwardItem>>& awards) {
  StatText text;
  for (const auto& award : awards) text.add(RewardText(*award));
  reward = text.text;
}
