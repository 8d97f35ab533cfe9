// What the game reports to analytics. Every kind of event is one record whose fields, in their order, are the event's
// parameters: numbers and texts. A feature fills a record and raises the hook of its kind in EventController.
#pragma once
#include "engine/core/type.h"
#include "engine/device/ad_info.h"
#include "game/core/enums.h"

struct AwardItem;

struct StatData {
  RECORD(StatData);
  virtual ~StatData() = default;
  virtual const Type& dynamicType() const { return type(); }
  virtual void CalculateFinish() {}                // brings computed parameters up to date before sending

  void DebugLog();
  // "hard" for rubies, "soft" for coins, else the kind's name.
  static Text GetAwardKey(AwardType type);
  static Text GetAwardKey(ResourceType type);
};

#define STAT_DATA(T)                                          \
  RECORD(T, StatData)                                         \
  const Type& dynamicType() const override { return type(); } \
  static_assert(true)

// Lists and pairs inside one parameter: "soft:100/hard:5".
struct StatText {
  Text text;
  StatText& add(const Text& part);
  template <class Value>
  StatText& add(const Text& key, const Value& value) {
    return add(key + ":" + std::to_string(value));
  }
};

struct ResourceStatData : StatData {
  using CategoryType = ::CategoryType;
  using ReasonType = ::ReasonType;
  STAT_DATA(ResourceStatData);
  FIELD(resource, ResourceType) = ResourceType::none;
  FIELD(category, ::CategoryType);
  FIELD(reason, ::ReasonType);
  FIELD(value, int64_t);
  FIELD(item_id, Text);
  FIELD(item_level, int32_t) = 0;

  ResourceStatData(ResourceType resource, ::CategoryType category, ::ReasonType reason, int64_t value);
  ResourceStatData(Text itemId, ::CategoryType category, ::ReasonType reason, int64_t value, int32_t itemLevel);
  static ::CategoryType GetCategoryByOpenType(ChestOpenType type);
};

// A step of the start-up funnel.
struct TechnicalStatData : StatData {
  STAT_DATA(TechnicalStatData);
  FIELD(step_name, Text);
  FIELD(first_start, int32_t);

  TechnicalStatData(Text stepName, bool firstStart) : step_name(std::move(stepName)), first_start(firstStart) {}
};

struct RateUsStatData : StatData {
  STAT_DATA(RateUsStatData);
  FIELD(show_reason, Text);
  FIELD(rate_result, int32_t);

  RateUsStatData(Text showReason, int32_t result) : show_reason(std::move(showReason)), rate_result(result) {}
};

struct QuestStatData : StatData {
  MEMBER_ENUM(ActionType, complete, claim);
  STAT_DATA(QuestStatData);
  FIELD(action, Text);
  FIELD(quest_type, Text);
  FIELD(quest_count, int32_t);
  FIELD(rewards, Text);

  QuestStatData(ActionType action, Text questType, int32_t questCount, const List<Ptr<AwardItem>>& awards);
};

struct TalentResetStatData : StatData {
  STAT_DATA(TalentResetStatData);
  FIELD(value, Text);

  TalentResetStatData(ResourceType type, uint64_t count);
};

struct TalentStatData : StatData {
  STAT_DATA(TalentStatData);
  FIELD(action, Text);
  FIELD(talent_name, Text);
  FIELD(talent_level, int32_t);
  FIELD(upgrade_count, int32_t);
  FIELD(shard_balance, int32_t);

  TalentStatData(Text action, const Text& talentName, int32_t talentLevel, int32_t upgradeCount, int32_t shardBalance);
};

struct InventoryStatData : StatData {
  STAT_DATA(InventoryStatData);
  FIELD(action, Text);
  FIELD(category, Text);
  FIELD(item_id, Text);
  FIELD(reason, Text);
  FIELD(item_level, int32_t);
  FIELD(value, Text);
  FIELD(rarity, Text);

  InventoryStatData(CategoryType action, AwardType category, Text itemId, ReasonType reason, int32_t itemLevel,
                    Text value, RarityType rarity);
};

struct AchievementStatData : StatData {
  MEMBER_ENUM(ActionType, claim_all, claim);
  STAT_DATA(AchievementStatData);
  FIELD(item_name, Text);
  FIELD(item_category, Text);
  FIELD(star_value, int32_t);
  FIELD(achievements_level, int32_t);
  FIELD(achievements_exp, Text);
  FIELD(action, Text);

  AchievementStatData(const Text& itemName, Text itemCategory, int32_t starValue, int32_t level, Text exp,
                      ActionType action);
};

struct SettingStatData : StatData {
  MEMBER_ENUM(ActionType, music_on, music_off, sound_on, sound_off, language_change, nick_change, skin_change, copy_id,
              privacy_policy, terms_of_use, support_mail, account_signout, account_signin);
  STAT_DATA(SettingStatData);
  FIELD(action, Text);

  explicit SettingStatData(ActionType action) : action(nameOf(action)) {}
};

struct LevelUpStatData : StatData {
  STAT_DATA(LevelUpStatData);
  FIELD(level, int32_t);
  FIELD(ruby, uint64_t);
  FIELD(coins, uint64_t);

  LevelUpStatData(int32_t level, uint64_t ruby, uint64_t coins) : level(level), ruby(ruby), coins(coins) {}
};

// A purchase for the game's own currencies.
struct VirtualBuyStatData : StatData {
  STAT_DATA(VirtualBuyStatData);
  FIELD(amount, int32_t);
  FIELD(price, int32_t);
  FIELD(currency, Text);
  FIELD(purchaseKey, Text);
  FIELD(purchaseType, Text);
  FIELD(prefixKey, Text);

  VirtualBuyStatData(const Text& type, const Text& key, uint64_t amount, ResourceType currency, uint64_t price);
};

struct BattleMapStatData : StatData {
  STAT_DATA(BattleMapStatData);
  FIELD(level, int32_t);
  FIELD(type_, Text);
  FIELD(result, Text);

  BattleMapStatData(int32_t level, MapType type, BattleResult result)
      : level(level), type_(nameOf(type)), result(nameOf(result)) {}
};

// What analytics wants to know of an offer: the server's id and the texts of its configuration.
struct ReportedOffer {
  int32_t off_id;
  Text price, goods, goods_mini, expire;
};

struct OfferStatData : StatData {
  MEMBER_ENUM(ActionType, show);
  MEMBER_ENUM(SourceType, popup, shop, shop_event);
  MEMBER_ENUM(CurrencyType, inapp);
  MEMBER_ENUM(PlacementType, shop, shop_event, link_popup, auto_popup);
  STAT_DATA(OfferStatData);
  FIELD(action, Text);
  FIELD(name, Text);
  FIELD(id, int32_t);
  FIELD(source, Text);
  FIELD(content, Text);
  FIELD(currency, Text);
  FIELD(duration, int64_t);
  FIELD(purchase_time, int64_t);
  FIELD(show_duration, int64_t);

  OfferStatData(const ReportedOffer& offer, ActionType action, SourceType source, int64_t showDuration,
                int64_t purchaseTime, PlacementType placement);
};

// What an advertisement has earned.
struct AdRevenuePaidStatData : StatData {
  STAT_DATA(AdRevenuePaidStatData);
  FIELD(id, Text);

  AdInfo adInfo;

  AdRevenuePaidStatData(Text id, AdInfo info) : id(std::move(id)), adInfo(std::move(info)) {}
};

struct MapStatData : StatData {
  STAT_DATA(MapStatData);
  FIELD(action, Text);
  FIELD(item_name, Text);
  FIELD(upgrade_type, Text);
  FIELD(item_level, int32_t);
  FIELD(value, Text);

  MapStatData(Text action, Text itemName, Text upgradeType, int32_t itemLevel, Text value)
      : action(std::move(action)),
        item_name(std::move(itemName)),
        upgrade_type(std::move(upgradeType)),
        item_level(itemLevel),
        value(std::move(value)) {}
};

struct VideoAdsStatData : StatData {
  MEMBER_ENUM(ResultType, canceled, clicked, watched, success, not_available, start, cancel);
  STAT_DATA(VideoAdsStatData);
  FIELD(ad_type, Text);
  FIELD(placement, Text);
  FIELD(result, Text);
  FIELD(connection, int32_t);

  VideoAdsStatData(Text adType, Text placement, ResultType result, bool connection)
      : ad_type(std::move(adType)), placement(std::move(placement)), result(nameOf(result)), connection(connection) {}
};

struct OpenMenuStatData : StatData {
  MEMBER_ENUM(MenuType, home, hero, map, clan, shop, settings, tops, quest);
  MEMBER_ENUM(ReasonType, tap, start);
  STAT_DATA(OpenMenuStatData);
  FIELD(tab_id, Text);
  FIELD(reason, Text);

  OpenMenuStatData(MenuType menu, ReasonType reason) : tab_id(nameOf(menu)), reason(nameOf(reason)) {}
};

struct ShopStatData : StatData {
  MEMBER_ENUM(ActionType, show, buy);
  STAT_DATA(ShopStatData);
  FIELD(action, Text);
  FIELD(category, Text);
  FIELD(item_id, Text);
  FIELD(purch_type, Text);
  FIELD(value, int64_t);

  ShopStatData(ActionType action, Text category, Text itemId, Text purchType, uint64_t value)
      : action(nameOf(action)),
        category(std::move(category)),
        item_id(std::move(itemId)),
        purch_type(std::move(purchType)),
        value(static_cast<int64_t>(value)) {}
};

struct ClanStatData : StatData {
  MEMBER_ENUM(ActionType, create, accept_invite, claim_quest, reset_quest, exit, kick);
  STAT_DATA(ClanStatData);
  FIELD(action, Text);
  FIELD(value, Text);
  FIELD(clan_lvl, int32_t);
  FIELD(clan_division, Text);
  FIELD(daily_quest_progress, Text);
  FIELD(hard_spend, int32_t) = 0;
  FIELD(soft_spend, int32_t) = 0;

  ClanStatData(ActionType action, int32_t clanLevel, Text division, Text questProgress)
      : ClanStatData(nameOf(action), clanLevel, std::move(division), std::move(questProgress)) {}
  ClanStatData(Text action, int32_t clanLevel, Text division, Text questProgress)
      : action(std::move(action)),
        clan_lvl(clanLevel),
        clan_division(std::move(division)),
        daily_quest_progress(std::move(questProgress)) {}

  void AddResource(ResourceType type, int64_t count);      // spent amounts are negative
  void AddSpendRuby(int32_t clanSpendRuby) { hard_spend = clanSpendRuby; }
};

struct TopStatData : StatData {
  MEMBER_ENUM(ActionType, open, new_place);
  STAT_DATA(TopStatData);
  FIELD(action, Text);
  FIELD(lb_type, Text);
  FIELD(place, int32_t);

  TopStatData(ActionType action, Text topType, int32_t place)
      : action(nameOf(action)), lb_type(std::move(topType)), place(place) {}
};

struct UpgradeHeroStatData : StatData {
  MEMBER_ENUM(UpgradeType, damage, hp);
  STAT_DATA(UpgradeHeroStatData);
  FIELD(stat_name, Text);
  FIELD(level, int32_t);
  FIELD(value, uint64_t);
  FIELD(currency, Text);

  UpgradeHeroStatData(UpgradeType type, int32_t level, uint64_t value)
      : stat_name(nameOf(type)), level(level), value(value) {}
  void AddSpend(int64_t spend);  // coins after the upgrade minus coins before; none spent: an ad paid
};

struct PvpChangeEnemyStatData : StatData {
  STAT_DATA(PvpChangeEnemyStatData);
  FIELD(currency, Text);
  FIELD(state, Text);
  FIELD(change_counter, int32_t);

  PvpChangeEnemyStatData(Text state, int32_t changeCounter) : state(std::move(state)), change_counter(changeCounter) {}
  void SetSpendRuby(uint64_t count);
};

struct BattleCurrencyStatData : StatData {
  MEMBER_ENUM(ReasonType, start_level, free, tower_path, ads, chest, buy, event_pass, quest);
  STAT_DATA(BattleCurrencyStatData);
  FIELD(item_id, Text);
  FIELD(reason, Text);
  FIELD(value, int64_t);
  FIELD(currency, Text);
  FIELD(screen, Text);

  BattleCurrencyStatData(ResourceType item, ReasonType reason, int64_t value, Text screen)
      : item_id(nameOf(item)), reason(nameOf(reason)), value(value), screen(std::move(screen)) {}
  void SetSpend(ResourceType type, uint64_t count);
};

struct ChestStatData : StatData {
  MEMBER_ENUM(ChestType, free_chest, buy_chest, ads_chest, reward_chest);
  MEMBER_ENUM(ActionType, ready, open);
  STAT_DATA(ChestStatData);
  FIELD(action, Text);
  FIELD(chest_id, Text);
  FIELD(chest_type, Text);
  FIELD(open_type, Text);
  FIELD(value, int64_t);
  FIELD(reward, Text);
  FIELD(screen, Text);

  ChestStatData(ActionType action, ChestType type, Text chestId, Text openType, int64_t value, Text screen)
      : action(nameOf(action)),
        chest_id(std::move(chestId)),
        chest_type(nameOf(type)),
        open_type(std::move(openType)),
        value(value),
        screen(std::move(screen)) {}
  void SetRewards(const List<Ptr<AwardItem>>& awards);
};
