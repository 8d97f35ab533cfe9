// The structs that are used in the global settings, for example for prices, limits and awards. Some of their
// fields are texts with a special format, such as the price "ruby,150". Each of these fields has a function that
// reads it, for example BoostersConfig::Price() for `price_format`. If the text has a wrong format, the function
// returns 0 or `none`.
#pragma once
#include <functional>

#include "engine/core/type.h"
#include "game/core/enums.h"
#include "game/core/string_extensions.h"

struct AwardItem;
struct ItemData;

// Return the currency and the amount of a price such as "ruby,150".
ResourceType CurrencyOfPrice(const Text& price);
uint64_t AmountOfPrice(const Text& price);

// Reads a text with an award and its amount: "coins:500". If the award is unknown, the result has the type
// `none`.
Ptr<AwardItem> AwardOfText(const Text& text);

// --- General ---

// The oldest version of the game that can still be played on each platform: "1.4.0".
struct AppVersions {
  RECORD(AppVersions);
  FIELD(windows, Text);
  FIELD(android, Text);
  FIELD(ios, Text);
};

struct GameLanguage {
  RECORD(GameLanguage);
  FIELD(keyword, Text);                   // the key in saves and in the player's profile: "EN"
  FIELD(locale, Text);                    // the first part of the names of the language's files: "English"
  FIELD(name, Text);                      // the name that the player reads
};

// A topic of push notifications. A player gets the notifications after reaching a certain level, clan level or
// arena rating. Each topic has only one of these conditions.
struct NotificationTopic {
  RECORD(NotificationTopic);
  FIELD(topic, Text);
  FIELD(level, int) = 0;                  // the player's level
  FIELD(level_var, Text);                 // the global setting that holds the player's level: "hunt_open_level"
  FIELD(clan_level, int) = 0;             // the level of the player's clan
  std::optional<int> rating;              // the player's rating in the arena; the file doesn't have it yet
};

// The energy that a battle costs, for the campaign and for each kind of place on the global map.
struct EnergyPrice {
  RECORD(EnergyPrice);
  FIELD(campaign, uint64_t) = 0;
  FIELD(baza, uint64_t) = 0;
  FIELD(boss, uint64_t) = 0;
  FIELD(gold_mine, uint64_t) = 0;
  FIELD(gadget, uint64_t) = 0;
  FIELD(equipment, uint64_t) = 0;
  FIELD(gold_mine_rare, uint64_t) = 0;
  FIELD(gadget_rare, uint64_t) = 0;
  FIELD(equipment_rare, uint64_t) = 0;
  FIELD(invasion, uint64_t) = 0;
  FIELD(invasion_boss, uint64_t) = 0;
  FIELD(enemy_workshop, uint64_t) = 0;
  FIELD(takeover_main, uint64_t) = 0;
  FIELD(takeover, uint64_t) = 0;

  uint64_t Get(MapIconType mapIcon) const;
};

// --- Battle ---

// The elements of the five gadget slots, such as "fire". The settings file contains them, but nothing uses them.
struct BattleCrystalsSlotEffects {
  RECORD(BattleCrystalsSlotEffects);
  FIELD(_1, Text);
  FIELD(_2, Text);
  FIELD(_3, Text);
  FIELD(_4, Text);
  FIELD(_5, Text);
};

// A bonus figure in a chain counts as several hits. These are the additional hits, for example 2 for X3.
struct BattleBonusHitCount {
  RECORD(BattleBonusHitCount);
  FIELD(X3, int) = 0;
  FIELD(X5, int) = 0;
  FIELD(X9, int) = 0;

  int GetByType(FigureType figure) const;
};

struct BoostersConfig {
  RECORD(BoostersConfig);
  FIELD(keyword, Text);                   // a BoosterType name
  FIELD(vars, List<int>);                 // what the booster does, for instance health in per cent: [35]
  FIELD(price_format, Text);              // "ruby,10"; "ads,1" = for an advertisement
  FIELD(open_level, int) = 0;             // the campaign level at which the player gets the booster

  ::BoosterType BoosterType() const { return enumOf<::BoosterType>(keyword); }
  // Returns how the player pays for the booster: with rubies, with coins or by watching an advertisement (`ads`).
  // Returns `none` if the booster isn't for sale.
  ResourceType BuyType() const;
  uint64_t Price() const { return AmountOfPrice(price_format); }
};

// --- Hero ---

// The campaign level that opens the gadget slot of each element.
struct GadgetSlotFromCampLevel {
  RECORD(GadgetSlotFromCampLevel);
  FIELD(fire, int) = 0;
  FIELD(ice, int) = 0;
  FIELD(poison, int) = 0;
  FIELD(electro, int) = 0;
  FIELD(beast, int) = 0;

  bool IsLock(FigureType figure, int level) const;
  int LockLevel(FigureType figure) const;
};

// The campaign level that opens each equipment slot.
struct EquipmentTypeFromCampLevel {
  RECORD(EquipmentTypeFromCampLevel);
  FIELD(helmet, int) = 0;
  FIELD(armor, int) = 0;
  FIELD(boots, int) = 0;

  bool IsLock(EquipmentType type, int level) const;
};

// The campaign level that opens the slots for each kind of jewelry.
struct JewelryTypeFromCampLevel {
  RECORD(JewelryTypeFromCampLevel);
  FIELD(ring, int) = 0;
  FIELD(necklace, int) = 0;
  FIELD(bracelet, int) = 0;

  int GetByType(JewelryType type) const;
};

// The possible contents of a jewelry box, with their amounts.
struct JewelryBoxValues {
  RECORD(JewelryBoxValues);
  FIELD(legendary_part, uint64_t) = 0;
  FIELD(rare_jewelry, uint64_t) = 0;
  FIELD(common_jewelry, uint64_t) = 0;
  FIELD(coins_dollar, Text);
  FIELD(tal_pcs, uint64_t) = 0;
  FIELD(jewelry_tokens, uint64_t) = 0;

  uint64_t GetByType(AwardType award) const;
  // Calls `action` for each award that a box can contain, in the order of the shop. The amount of coins is 0,
  // because it depends on the player's level.
  void ForeachAwards(const std::function<void(AwardType award, uint64_t amount)>& action) const;
};

// A collection of five jewels. A player who has all of them gets a banner or a pair of gloves.
struct JewelryCollectionData {
  RECORD(JewelryCollectionData);
  FIELD(id, int) = 0;
  FIELD(keyword, Text);
  FIELD(banner_id, int) = -1;             // -1 = none
  FIELD(gloves_id, int) = -1;             // -1 = none

  bool IsBanner() const { return banner_id >= 0; }
  bool IsGloves() const { return gloves_id >= 0; }
};

// The jewelry tokens that the player gets for selling a jewel.
struct JewelrySellPriceData {
  RECORD(JewelrySellPriceData);
  FIELD(common, int) = 0;
  FIELD(rare, int) = 0;
  FIELD(legendary, int) = 0;

  int GetBuRarity(RarityType rarity) const;
};

// --- Shop and map ---

struct ShopChest {
  RECORD(ShopChest);
  FIELD(keyword, Text);                   // a ChestType name
  FIELD(price_format, Text);              // "ruby,280"
  FIELD(special, bool) = false;           // the shop shows the chest on a banner of its own
  FIELD(min_level, int) = 0;              // the campaign level from which the shop sells the chest
  FIELD(pack, int) = 0;                   // chests in a pack; 0 = not sold in packs

  ::ChestType ChestType() const { return enumOf<::ChestType>(keyword); }
  ResourceType BuyType() const { return CurrencyOfPrice(price_format); }
  uint64_t Price() const { return AmountOfPrice(price_format); }
  bool HasPack() const { return pack > 0; }
  bool IsSpecial() const { return special; }
};

// Not used.
struct ShopCoinsList {
  RECORD(ShopCoinsList);
  FIELD(key, Text);
  FIELD(price, int) = 0;
};

// A bundle of trophies that the player buys for rubies.
struct ShopResource {
  RECORD(ShopResource);
  FIELD(key, Text);                       // "1", "2" or "3", the largest bundle
  FIELD(amount, Text);                    // "35"
  FIELD(price, Text);                     // "120"
  FIELD(bestval, Text);                   // how much cheaper than the smallest bundle: "15%", or ""

  uint64_t Price() const { return StringExtensions::ToUlong(price); }
  uint64_t Amount() const { return StringExtensions::ToUlong(amount); }
  bool BonusType() const { return !bestval.empty(); }  // whether the bundle has the badge with `bestval`
};

// A bundle of tokens that the player buys for rubies.
struct TokenPrice {
  RECORD(TokenPrice);
  FIELD(key, Text);                       // "1", "2" or "3", the largest bundle
  FIELD(price, uint64_t) = 0;
  FIELD(amount, uint64_t) = 0;
  FIELD(bestval, Text);                   // how much cheaper than the smallest bundle: "15%", or ""

  bool BonusType() const { return !bestval.empty(); }
};

// The contents of a workshop box: how many awards of each kind the player gets.
struct WorkshopBoxLut {
  RECORD(WorkshopBoxLut);
  FIELD(resources, int) = 0;              // pieces for gloves: AwardType::common_resource
  FIELD(coins, int) = 0;
  FIELD(boosters, int) = 0;

  int Get(AwardType award) const;
};

// The campaign level from which each kind of timed activity appears on the global map.
struct GlobalmapTimeactivitiesFromLevel {
  RECORD(GlobalmapTimeactivitiesFromLevel);
  FIELD(common, int) = 0;                 // gold_mine, gadget and equipment
  FIELD(rare, int) = 0;                   // the same three with the ending "_rare"
  FIELD(invasion, int) = 0;
  FIELD(enemy_workshop, int) = 0;
  FIELD(takeover, int) = 0;
  FIELD(takeover_main, int) = 0;

  int OpenLevel() const { return common; }
  int Level(MapIconType mapIcon) const;
};

// --- Tower ---

// An amplifier of the tower. It raises one of the hero's bonuses, and the player improves it with stones. Each
// day from Monday to Saturday has its own amplifier. On Sunday, the player chooses one of these.
struct TowerAmpsInfo {
  RECORD(TowerAmpsInfo);
  FIELD(key, Text);                       // the weekday: "1" for Monday
  FIELD(color, Text);                     // "FF5A36"
  FIELD(res, Text);                       // the stone, a TowerType name: "red_stone"
  FIELD(amp, Text);                       // the bonus, a BonusesType name: "line_damage_fire"

  ::TowerType TowerType() const { return enumOf<::TowerType>(res); }
  int DayType() const { return StringExtensions::ToInt(key); }
  ::BonusesType BonusesType() const { return enumOf<::BonusesType>(amp); }
};

// One step of the tower path. The path has awards for won battles in the tower.
struct TowerPathData {
  RECORD(TowerPathData);
  FIELD(level, int) = 0;                  // the step's number, from 1
  FIELD(adept, Text);                     // awards for everybody: "coins:10;ruby:2"
  FIELD(master, Text);                    // more awards, for players with TowerData::path_master

  List<Ptr<AwardItem>> AdeptAwards;       // set by Init
  List<Ptr<AwardItem>> MasterAwards;      // set by Init
  void Init();
};

// --- Leaderboards, arena, duels, clans ---

// The awards for the places from `place` to `to` on a leaderboard.
struct TopsAward {
  RECORD(TopsAward);
  FIELD(place, Text);                     // "4"
  FIELD(to, int) = 0;
  FIELD(ruby, uint64_t) = 0;
  FIELD(stars, uint64_t) = 0;

  int Place() const { return StringExtensions::ToInt(place); }
};

// The award for a clan at a place in a weekly leaderboard.
struct ClanTopAward {
  RECORD(ClanTopAward);
  FIELD(place, Text);
  FIELD(prestige_marks, uint64_t) = 0;

  int Place() const { return StringExtensions::ToInt(place); }
};

// The awards for a place in the weekly leaderboards of the arena and the tower.
struct ArenaWeekTopAward {
  RECORD(ArenaWeekTopAward);
  FIELD(place, Text);
  FIELD(tickets, int) = 0;
  FIELD(stars, int) = 0;

  int Place() const { return StringExtensions::ToInt(place); }
};

// Not used.
struct ArenaShop {
  RECORD(ArenaShop);
  FIELD(keyword, Text);
  FIELD(limit, int) = 0;
  FIELD(price, int) = 0;
};

// Something that the duel shop sells for trophies.
struct DuelsShopData {
  RECORD(DuelsShopData);
  FIELD(keyword, Text);                   // an AwardType name
  FIELD(value, Text);                     // the amount, "50", or what exactly it is: "warrior", "gadget:legendary"
  FIELD(limit, int) = 0;                  // how often a player can buy it in one season
  FIELD(price, int) = 0;                  // in trophies

  ::AwardType AwardType() const { return enumOf<::AwardType>(keyword); }
  uint64_t Count() const { return StringExtensions::ToUlong(value, 1); }
};

// The rating and the tokens that a clan gets at the end of a duel.
struct DuelsEndAward {
  RECORD(DuelsEndAward);
  FIELD(rating, int) = 0;
  FIELD(tokens, int) = 0;                 // clan tokens
};

// The award for the clans at the places from `place` to `to` in a duel season.
struct DuelsTopsAward {
  RECORD(DuelsTopsAward);
  FIELD(place, Text);                     // "6"
  FIELD(to, int) = 0;
  FIELD(emblem, Text);                    // a DuelEmblemType name
  FIELD(tokens, uint64_t) = 0;            // clan tokens

  int Place() const { return StringExtensions::ToInt(place); }
  DuelEmblemType EmblemType() const { return enumOf<DuelEmblemType>(emblem); }
};

// The two colours of a clan emblem.
struct EmblemColor {
  Color _first, _second;
};

// --- Events ---

// In the event "hunt", the player can buy effects that weaken the boss. This is one of them.
struct HuntBossWeaking {
  RECORD(HuntBossWeaking);
  FIELD(keyword, Text);                   // a DebuffBossType name
  FIELD(stack_count, int) = 0;            // how often the player can buy it against one boss
  FIELD(price, int) = 0;                  // in hunt tokens
  FIELD(value, int) = 0;                  // how much weaker the boss gets each time, in per cent
};

// The awards for a place in the daily leaderboards of events.
struct EventTopsAwards {
  RECORD(EventTopsAwards);
  FIELD(place, Text);
  FIELD(tal_pcs, int) = 0;
  FIELD(stars, int) = 0;

  int Place() const { return StringExtensions::ToInt(place); }
};

// The contents of an event pass. The fields of the type `int` are amounts of resources.
struct EventPassesInfo {
  RECORD(EventPassesInfo);
  FIELD(key, Text);
  FIELD(type_, Text);                     // an EventPassType name
  FIELD(gold_parts, int) = 0;
  FIELD(hunt_tokens, int) = 0;
  FIELD(hunt_trophy, int) = 0;
  FIELD(ruby, int) = 0;
  FIELD(stars, int) = 0;
  FIELD(gadget, Text);                    // rarity, element and keyword: "gadget:legendary:electro:eel_jar"
  FIELD(skins, Text);                     // "diver,puffin"
  FIELD(gloves_resource, int) = 0;
  FIELD(event_tickets, int) = 0;
  FIELD(common_resource, int) = 0;

  Ptr<ItemData> Gadget;                   // set by Init; null if there is none
  EventPassType PassType() const { return enumOf<EventPassType>(type_); }
  List<Text> Skins() const { return StringExtensions::ToStrings(skins, ','); }
  void Init();
};

// A sector of the wheel in the event "spin".
struct SpinDrawAwards {
  RECORD(SpinDrawAwards);
  FIELD(key, int) = 0;                    // the sector's number, from 1
  FIELD(award, Text);                     // "gadget_tokens:15"
  FIELD(draw, int) = 0;                   // the probability, compared with the other sectors

  Ptr<AwardItem> Item;                    // the award; set by Init
  void Init();
};

// An offer in the event "spin".
struct SpinEventOfferInfo {
  RECORD(SpinEventOfferInfo);
  FIELD(key, Text);
  FIELD(goods, Text);                     // "skin:diver,free_spins:10"

  List<Text> Skins;                       // the names of the skins among the goods; set by Init
  void Init() { Skins = GetSkinType(); }

 private:
  List<Text> GetSkinType() const;
};
