// The events that the game reports to analytics. Each kind of event is a record that derives from
// StatData. Its fields are the parameters of the event: they are sent under their names, in the order in
// which they are declared here.
//
// To report an event, pass the arguments of its record to the hook in EventController:
//
//   EventController::ShopAction.report(ShopStatData::ActionType::buy, "chests", chest->keyword, "ruby", price);
//
// Analytics accepts only numbers and texts. So enumeration values are stored by their names, and yes or no as 1
// or 0. Some texts hold a list of amounts: "soft:100/hard:5".
#pragma once
#include "engine/core/type.h"
#include "engine/device/ad_info.h"
#include "game/core/enums.h"

struct AwardItem;

// The base of all events.
struct StatData {
  RECORD(StatData);
  virtual ~StatData() = default;
  virtual const Type& dynamicType() const { return type(); }

  // Override this to compute fields of the event just before it is sent.
  virtual void CalculateFinish() {}

  void DebugLog();                       // writes the event and its parameters to the log

  // Returns the name of an award or a resource in analytics: "hard" for rubies, "soft" for coins, or else the
  // name of the enumeration value.
  static Text GetAwardKey(AwardType type);
  static Text GetAwardKey(ResourceType type);
};

// Use this instead of RECORD for a record that derives from StatData.
#define STAT_DATA(T)                                          \
  RECORD(T, StatData)                                         \
  const Type& dynamicType() const override { return type(); } \
  static_assert(true)

// Builds a text that holds a list: StatText().add("soft", 100).add("hard", 5).text is "soft:100/hard:5".
struct StatText {
  Text text;

  StatText& add(const Text& part);       // an empty part is ignored
  template <class Value>
  StatText& add(const Text& key, const Value& value) {
    return add(key + ":" + std::to_string(value));
  }
};

// An amount of a resource or an item has changed.
struct ResourceStatData : StatData {
  STAT_DATA(ResourceStatData);
  FIELD(resource, ResourceType) = ResourceType::none;    // none if the event is about an item
  FIELD(category, CategoryType);
  FIELD(reason, ReasonType);
  FIELD(value, int64_t);                                 // negative if the player has spent it
  FIELD(item_id, Text);
  FIELD(item_level, int32_t) = 0;

  ResourceStatData(ResourceType resource, CategoryType category, ReasonType reason, int64_t value);
  ResourceStatData(Text itemId, CategoryType category, ReasonType reason, int64_t value, int32_t itemLevel);

  static CategoryType GetCategoryByOpenType(ChestOpenType type);
};

// The player has reached a step between the first start of the game and the end of the tutorial. Analytics counts
// how many players reach each step.
struct TechnicalStatData : StatData {
  STAT_DATA(TechnicalStatData);
  FIELD(step_name, Text);
  FIELD(first_start, int32_t);           // 1 at the first start of the game, else 0

  TechnicalStatData(Text stepName, bool firstStart) : step_name(std::move(stepName)), first_start(firstStart) {}
};

// The game has asked the player to rate it.
struct RateUsStatData : StatData {
  STAT_DATA(RateUsStatData);
  FIELD(show_reason, Text);
  FIELD(rate_result, int32_t);           // always 0, because the store doesn't tell the result

  RateUsStatData(Text showReason, int32_t result) : show_reason(std::move(showReason)), rate_result(result) {}
};

// Quests were completed, or their rewards claimed.
struct QuestStatData : StatData {
  MEMBER_ENUM(ActionType, complete, claim);
  STAT_DATA(QuestStatData);
  FIELD(action, Text);
  FIELD(quest_type, Text);
  FIELD(quest_count, int32_t);
  FIELD(rewards, Text);                  // "soft:100/hard:5"

  QuestStatData(ActionType action, Text questType, int32_t questCount, const List<Ptr<AwardItem>>& awards);
};

// The player has taken back the talent points that he had used.
struct TalentResetStatData : StatData {
  STAT_DATA(TalentResetStatData);
  FIELD(value, Text);                    // the price: "hard:50"

  TalentResetStatData(ResourceType type, uint64_t count);
};

// The player has upgraded a talent, or received talent shards.
struct TalentStatData : StatData {
  STAT_DATA(TalentStatData);
  FIELD(action, Text);
  FIELD(talent_name, Text);
  FIELD(talent_level, int32_t);
  FIELD(upgrade_count, int32_t);
  FIELD(shard_balance, int32_t);         // how many talent shards the player has now

  TalentStatData(Text action, const Text& talentName, int32_t talentLevel, int32_t upgradeCount, int32_t shardBalance);
};

// The player has received, upgraded or sold an item, a pair of gloves, a banner or an artifact.
struct InventoryStatData : StatData {
  STAT_DATA(InventoryStatData);
  FIELD(action, Text);
  FIELD(category, Text);
  FIELD(item_id, Text);
  FIELD(reason, Text);
  FIELD(item_level, int32_t);
  FIELD(value, Text);                    // the price that was paid or received: "ruby:50"
  FIELD(rarity, Text);

  InventoryStatData(CategoryType action, AwardType category, Text itemId, ReasonType reason, int32_t itemLevel,
                    Text value, RarityType rarity);
};

// The player has claimed the stars of an achievement.
struct AchievementStatData : StatData {
  MEMBER_ENUM(ActionType, claim_all, claim);
  STAT_DATA(AchievementStatData);
  FIELD(item_name, Text);
  FIELD(item_category, Text);            // the AchievementGroupType name of its group
  FIELD(star_value, int32_t);
  FIELD(achievements_level, int32_t);    // the player's rank
  FIELD(achievements_exp, Text);         // the player's progress to the next rank
  FIELD(action, Text);

  AchievementStatData(const Text& itemName, Text itemCategory, int32_t starValue, int32_t level, Text exp,
                      ActionType action);
};

// The player has changed or used something in the settings.
struct SettingStatData : StatData {
  MEMBER_ENUM(ActionType, music_on, music_off, sound_on, sound_off, language_change, nick_change, skin_change, copy_id,
              privacy_policy, terms_of_use, support_mail, account_signout, account_signin);
  STAT_DATA(SettingStatData);
  FIELD(action, Text);

  explicit SettingStatData(ActionType action) : action(nameOf(action)) {}
};

// The player has reached a new level.
struct LevelUpStatData : StatData {
  STAT_DATA(LevelUpStatData);
  FIELD(level, int32_t);
  FIELD(ruby, uint64_t);                 // how many rubies the player has now
  FIELD(coins, uint64_t);

  LevelUpStatData(int32_t level, uint64_t ruby, uint64_t coins) : level(level), ruby(ruby), coins(coins) {}
};

// The player has bought something for coins, rubies or another currency of the game.
struct VirtualBuyStatData : StatData {
  STAT_DATA(VirtualBuyStatData);
  FIELD(amount, int32_t);
  FIELD(price, int32_t);
  FIELD(currency, Text);
  FIELD(purchaseKey, Text);              // which thing was bought: "hammer"
  FIELD(purchaseType, Text);             // its kind: "Boosters"
  FIELD(prefixKey, Text);                // the kind as the beginning of a key: "boosters_"

  // `type` is the kind of the goods, and `key` the name of one of them: "Boosters" and "hammer". One of the two
  // can be empty: energy has only the key "energy".
  VirtualBuyStatData(const Text& type, const Text& key, uint64_t amount, ResourceType currency, uint64_t price);
};

// A battle on the map is over.
struct BattleMapStatData : StatData {
  STAT_DATA(BattleMapStatData);
  FIELD(level, int32_t);
  FIELD(type_, Text);
  FIELD(result, Text);

  BattleMapStatData(int32_t level, MapType type, BattleResult result)
      : level(level), type_(nameOf(type)), result(nameOf(result)) {}
};

// The part of an offer that OfferStatData reports. These are fields of the offer's configuration.
struct ReportedOffer {
  int32_t off_id;
  Text price;                            // empty in this game
  Text goods, goods_mini;                // what it contains: "coins:500,ruby:20"
  Text expire;                           // how long it is valid: "3 days"
};

// The player has been shown an offer. This is reported when the popup closes, because only then is it known how
// long it was open.
struct OfferStatData : StatData {
  MEMBER_ENUM(ActionType, show);
  MEMBER_ENUM(SourceType, popup, shop, shop_event);
  MEMBER_ENUM(CurrencyType, inapp);
  MEMBER_ENUM(PlacementType, shop, shop_event, link_popup, auto_popup);
  STAT_DATA(OfferStatData);
  FIELD(action, Text);
  FIELD(name, Text);                     // the offer's `price`
  FIELD(id, int32_t);
  FIELD(source, Text);                   // a PlacementType name
  FIELD(content, Text);                  // "coins:500/ruby:20"
  FIELD(currency, Text);                 // always "inapp"
  FIELD(duration, int64_t);              // how long the offer is valid, in seconds
  FIELD(purchase_time, int64_t);         // how long the player can still buy the offer, in seconds
  FIELD(show_duration, int64_t);         // how long the popup was open, in seconds

  // Ignores the parameter `source`. The field `source` gets the name of `placement` instead, which is more exact.
  OfferStatData(const ReportedOffer& offer, ActionType action, SourceType source, int64_t showDuration,
                int64_t purchaseTime, PlacementType placement);
};

// An advertisement has earned money.
struct AdRevenuePaidStatData : StatData {
  STAT_DATA(AdRevenuePaidStatData);
  FIELD(id, Text);

  AdInfo adInfo;

  AdRevenuePaidStatData(Text id, AdInfo info) : id(std::move(id)), adInfo(std::move(info)) {}
};

// The player has used or upgraded something on the map.
struct MapStatData : StatData {
  STAT_DATA(MapStatData);
  FIELD(action, Text);
  FIELD(item_name, Text);
  FIELD(upgrade_type, Text);             // "mining" or "capacity"; empty if nothing was upgraded
  FIELD(item_level, int32_t);
  FIELD(value, Text);                    // what the player has received or paid: "coins:-300"

  MapStatData(Text action, Text itemName, Text upgradeType, int32_t itemLevel, Text value)
      : action(std::move(action)),
        item_name(std::move(itemName)),
        upgrade_type(std::move(upgradeType)),
        item_level(itemLevel),
        value(std::move(value)) {}
};

// Something has happened to a video advertisement. After a request, the result is `success` or `not_available`.
// When the video starts, it is `start`. When it closes, it is `watched`, `clicked` or `canceled`.
struct VideoAdsStatData : StatData {
  MEMBER_ENUM(ResultType, canceled, clicked, watched, success, not_available, start, cancel);
  STAT_DATA(VideoAdsStatData);
  FIELD(ad_type, Text);
  FIELD(placement, Text);
  FIELD(result, Text);
  FIELD(connection, int32_t);            // 1 if the device was online, else 0

  VideoAdsStatData(Text adType, Text placement, ResultType result, bool connection)
      : ad_type(std::move(adType)), placement(std::move(placement)), result(nameOf(result)), connection(connection) {}
};

// The player has opened a page of the main menu.
struct OpenMenuStatData : StatData {
  MEMBER_ENUM(MenuType, home, hero, map, clan, shop, settings, tops, quest);
  MEMBER_ENUM(ReasonType, tap, start);
  STAT_DATA(OpenMenuStatData);
  FIELD(tab_id, Text);                   // a MenuType name
  FIELD(reason, Text);

  OpenMenuStatData(MenuType menu, ReasonType reason) : tab_id(nameOf(menu)), reason(nameOf(reason)) {}
};

// The player has seen or bought something in the shop.
struct ShopStatData : StatData {
  MEMBER_ENUM(ActionType, show, buy);
  STAT_DATA(ShopStatData);
  FIELD(action, Text);
  FIELD(category, Text);
  FIELD(item_id, Text);
  FIELD(purch_type, Text);               // the name of the currency; empty if nothing was bought
  FIELD(value, int64_t);                 // the price

  ShopStatData(ActionType action, Text category, Text itemId, Text purchType, uint64_t value)
      : action(nameOf(action)),
        category(std::move(category)),
        item_id(std::move(itemId)),
        purch_type(std::move(purchType)),
        value(static_cast<int64_t>(value)) {}
};

// The player has done something in a clan.
struct ClanStatData : StatData {
  MEMBER_ENUM(ActionType, create, accept_invite, claim_quest, reset_quest, exit, kick);
  STAT_DATA(ClanStatData);
  FIELD(action, Text);
  FIELD(value, Text);                    // the resources that AddResource() has added: "hard:-50/clan_tokens:10"
  FIELD(clan_lvl, int32_t);
  FIELD(clan_division, Text);
  FIELD(daily_quest_progress, Text);
  FIELD(hard_spend, int32_t) = 0;        // the rubies that the player has spent in the clan so far
  FIELD(soft_spend, int32_t) = 0;        // always 0

  ClanStatData(ActionType action, int32_t clanLevel, Text division, Text questProgress)
      : ClanStatData(nameOf(action), clanLevel, std::move(division), std::move(questProgress)) {}
  ClanStatData(Text action, int32_t clanLevel, Text division, Text questProgress)
      : action(std::move(action)),
        clan_lvl(clanLevel),
        clan_division(std::move(division)),
        daily_quest_progress(std::move(questProgress)) {}

  void AddResource(ResourceType type, int64_t count);    // `count` is negative if the player has spent it
  void AddSpendRuby(int32_t clanSpendRuby) { hard_spend = clanSpendRuby; }
};

// The player has opened a leaderboard, or has a new place in it.
struct TopStatData : StatData {
  MEMBER_ENUM(ActionType, open, new_place);
  STAT_DATA(TopStatData);
  FIELD(action, Text);
  FIELD(lb_type, Text);                  // which leaderboard: "global_wins_day"
  FIELD(place, int32_t);

  TopStatData(ActionType action, Text topType, int32_t place)
      : action(nameOf(action)), lb_type(std::move(topType)), place(place) {}
};

// The player has upgraded the hero's damage or health.
struct UpgradeHeroStatData : StatData {
  MEMBER_ENUM(UpgradeType, damage, hp);
  STAT_DATA(UpgradeHeroStatData);
  FIELD(stat_name, Text);
  FIELD(level, int32_t);
  FIELD(value, uint64_t);                // the damage or health after the upgrade
  FIELD(currency, Text);                 // "soft:-300", or "ads" if the player has watched an advertisement for it

  UpgradeHeroStatData(UpgradeType type, int32_t level, uint64_t value)
      : stat_name(nameOf(type)), level(level), value(value) {}

  // Sets `currency` to the price of the upgrade. For 300 coins, `spend` is -300. For an advertisement, it is 0.
  void AddSpend(int64_t spend);
};

// The player has exchanged his opponents in the arena for others.
struct PvpChangeEnemyStatData : StatData {
  STAT_DATA(PvpChangeEnemyStatData);
  FIELD(currency, Text);                 // the price: "hard:20", or "free"
  FIELD(state, Text);                    // the results against the old opponents: "win:1/none:1"
  FIELD(change_counter, int32_t);

  PvpChangeEnemyStatData(Text state, int32_t changeCounter) : state(std::move(state)), change_counter(changeCounter) {}
  void SetSpendRuby(uint64_t count);
};

// The player has received tickets or keys, or has paid for a battle with them.
struct BattleCurrencyStatData : StatData {
  MEMBER_ENUM(ReasonType, start_level, free, tower_path, ads, chest, buy, event_pass, quest);
  STAT_DATA(BattleCurrencyStatData);
  FIELD(item_id, Text);
  FIELD(reason, Text);
  FIELD(value, int64_t);
  FIELD(currency, Text);                 // the price: "hard:20", or "free"
  FIELD(screen, Text);

  BattleCurrencyStatData(ResourceType item, ReasonType reason, int64_t value, Text screen)
      : item_id(nameOf(item)), reason(nameOf(reason)), value(value), screen(std::move(screen)) {}
  void SetSpend(ResourceType type, uint64_t count);
};

// A chest is ready, or the player has opened it.
struct ChestStatData : StatData {
  MEMBER_ENUM(ChestType, free_chest, buy_chest, ads_chest, reward_chest);
  MEMBER_ENUM(ActionType, ready, open);
  STAT_DATA(ChestStatData);
  FIELD(action, Text);
  FIELD(chest_id, Text);
  FIELD(chest_type, Text);
  FIELD(open_type, Text);                // the name of the resource that it was paid with
  FIELD(value, int64_t);                 // the price
  FIELD(reward, Text);                   // "coins:100/gadget_coil_rare:1"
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
