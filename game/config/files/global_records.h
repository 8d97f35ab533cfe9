// The records inside the global settings: prices, limits and awards as game design writes them. Where a value is a text
// that stands for something else, an operation of that name reads it; what can't be read is none or 0.
#pragma once
#include <functional>

#include "engine/core/type.h"
#include "game/core/enums.h"
#include "game/core/string_extensions.h"

struct AwardItem;
struct ItemData;

// "ruby,150": a currency and an amount.
ResourceType CurrencyOfPrice(const Text& price);
uint64_t AmountOfPrice(const Text& price);

// "coins:500": a kind of award and an amount; a kind that there isn't gives an award of type none.
Ptr<AwardItem> AwardOfText(const Text& text);

// --- General ---

// The oldest version of the application that may still play, by platform: "1.4.0".
struct AppVersions {
  RECORD(AppVersions);
  FIELD(windows, Text);
  FIELD(android, Text);
  FIELD(ios, Text);
};

struct GameLanguage {
  RECORD(GameLanguage);
  FIELD(keyword, Text);  // in saves and in the profile: "EN"
  FIELD(locale, Text);  // the stem of the language's files: "English"
  FIELD(name, Text);  // as the player reads it
};

// A push topic and the condition for joining it.
struct NotificationTopic {
  RECORD(NotificationTopic);
  FIELD(topic, Text);
  FIELD(level, int) = 0;
  FIELD(level_var, Text);  // the key whose value is the level: "hunt_open_level"
  FIELD(clan_level, int) = 0;
  std::optional<int> rating;  // not part of the file yet
};

// Energy for one battle, by the place on the map.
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

struct BattleCrystalsSlotEffects {
  RECORD(BattleCrystalsSlotEffects);
  FIELD(_1, Text);
  FIELD(_2, Text);
  FIELD(_3, Text);
  FIELD(_4, Text);
  FIELD(_5, Text);
};

// Hits of the bonus figures.
struct BattleBonusHitCount {
  RECORD(BattleBonusHitCount);
  FIELD(X3, int) = 0;
  FIELD(X5, int) = 0;
  FIELD(X9, int) = 0;

  int GetByType(FigureType figure) const;
};

struct BoostersConfig {
  RECORD(BoostersConfig);
  FIELD(keyword, Text);
  FIELD(vars, List<int>);
  FIELD(price_format, Text);
  FIELD(open_level, int) = 0;

  ::BoosterType BoosterType() const { return enumOf<::BoosterType>(keyword); }
  ResourceType BuyType() const;
  uint64_t Price() const { return AmountOfPrice(price_format); }
};

// --- Hero ---

// The campaign level that opens a gadget slot.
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

// The campaign level that opens an equipment slot.
struct EquipmentTypeFromCampLevel {
  RECORD(EquipmentTypeFromCampLevel);
  FIELD(helmet, int) = 0;
  FIELD(armor, int) = 0;
  FIELD(boots, int) = 0;

  bool IsLock(EquipmentType type, int level) const;
};

// The campaign level that opens the jewelry slots of a kind.
struct JewelryTypeFromCampLevel {
  RECORD(JewelryTypeFromCampLevel);
  FIELD(ring, int) = 0;
  FIELD(necklace, int) = 0;
  FIELD(bracelet, int) = 0;

  int GetByType(JewelryType type) const;
};

// What a jewelry box may hold.
struct JewelryBoxValues {
  RECORD(JewelryBoxValues);
  FIELD(legendary_part, uint64_t) = 0;
  FIELD(rare_jewelry, uint64_t) = 0;
  FIELD(common_jewelry, uint64_t) = 0;
  FIELD(coins_dollar, Text);
  FIELD(tal_pcs, uint64_t) = 0;
  FIELD(jewelry_tokens, uint64_t) = 0;

  uint64_t GetByType(AwardType award) const;
  // In the order in which they are shown.
  void ForeachAwards(const std::function<void(AwardType, uint64_t)>& action) const;
};

// A jewelry collection and the banner or gloves that it unlocks.
struct JewelryCollectionData {
  RECORD(JewelryCollectionData);
  FIELD(id, int) = 0;
  FIELD(keyword, Text);
  FIELD(banner_id, int) = -1;
  FIELD(gloves_id, int) = -1;

  bool IsBanner() const { return banner_id >= 0; }
  bool IsGloves() const { return gloves_id >= 0; }
};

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
  FIELD(keyword, Text);
  FIELD(price_format, Text);
  FIELD(special, bool) = false;
  FIELD(min_level, int) = 0;
  FIELD(pack, int) = 0;

  ::ChestType ChestType() const { return enumOf<::ChestType>(keyword); }
  ResourceType BuyType() const { return CurrencyOfPrice(price_format); }
  uint64_t Price() const { return AmountOfPrice(price_format); }
  bool HasPack() const { return pack > 0; }
  bool IsSpecial() const { return special; }
};

struct ShopCoinsList {
  RECORD(ShopCoinsList);
  FIELD(key, Text);
  FIELD(price, int) = 0;
};

struct ShopResource {
  RECORD(ShopResource);
  FIELD(key, Text);
  FIELD(amount, Text);
  FIELD(price, Text);
  FIELD(bestval, Text);

  uint64_t Price() const { return StringExtensions::ToUlong(price); }
  uint64_t Amount() const { return StringExtensions::ToUlong(amount); }
  bool BonusType() const { return !bestval.empty(); }  // wears the best-value badge
};

// A bundle of tokens sold for rubies.
struct TokenPrice {
  RECORD(TokenPrice);
  FIELD(key, Text);
  FIELD(price, uint64_t) = 0;
  FIELD(amount, uint64_t) = 0;
  FIELD(bestval, Text);

  bool BonusType() const { return !bestval.empty(); }
};

// Amounts in a workshop box.
struct WorkshopBoxLut {
  RECORD(WorkshopBoxLut);
  FIELD(resources, int) = 0;
  FIELD(coins, int) = 0;
  FIELD(boosters, int) = 0;

  int Get(AwardType award) const;
};

// The player level from which each kind of timed map activity comes.
struct GlobalmapTimeactivitiesFromLevel {
  RECORD(GlobalmapTimeactivitiesFromLevel);
  FIELD(common, int) = 0;
  FIELD(rare, int) = 0;
  FIELD(invasion, int) = 0;
  FIELD(enemy_workshop, int) = 0;
  FIELD(takeover, int) = 0;
  FIELD(takeover_main, int) = 0;

  int OpenLevel() const { return common; }
  int Level(MapIconType mapIcon) const;
};

// --- Tower ---

// The tower of a weekday, its stone and its bonus.
struct TowerAmpsInfo {
  RECORD(TowerAmpsInfo);
  FIELD(key, Text);
  FIELD(color, Text);
  FIELD(res, Text);
  FIELD(amp, Text);

  ::TowerType TowerType() const { return enumOf<::TowerType>(res); }
  int DayType() const { return StringExtensions::ToInt(key); }
  ::BonusesType BonusesType() const { return enumOf<::BonusesType>(amp); }
};

// One level of the tower path: "coins:10;ruby:2" for everybody and for masters.
struct TowerPathData {
  RECORD(TowerPathData);
  FIELD(level, int) = 0;
  FIELD(adept, Text);
  FIELD(master, Text);

  List<Ptr<AwardItem>> AdeptAwards;
  List<Ptr<AwardItem>> MasterAwards;
  void Init();
};

// --- Leaderboards, arena, duels, clans ---

struct TopsAward {
  RECORD(TopsAward);
  FIELD(place, Text);
  FIELD(to, int) = 0;
  FIELD(ruby, uint64_t) = 0;
  FIELD(stars, uint64_t) = 0;

  int Place() const { return StringExtensions::ToInt(place); }
};

struct ClanTopAward {
  RECORD(ClanTopAward);
  FIELD(place, Text);
  FIELD(prestige_marks, uint64_t) = 0;

  int Place() const { return StringExtensions::ToInt(place); }
};

// Weekly awards of the arena and the tower.
struct ArenaWeekTopAward {
  RECORD(ArenaWeekTopAward);
  FIELD(place, Text);
  FIELD(tickets, int) = 0;
  FIELD(stars, int) = 0;

  int Place() const { return StringExtensions::ToInt(place); }
};

struct ArenaShop {
  RECORD(ArenaShop);
  FIELD(keyword, Text);
  FIELD(limit, int) = 0;
  FIELD(price, int) = 0;
};

struct DuelsShopData {
  RECORD(DuelsShopData);
  FIELD(keyword, Text);
  FIELD(value, Text);
  FIELD(limit, int) = 0;
  FIELD(price, int) = 0;

  ::AwardType AwardType() const { return enumOf<::AwardType>(keyword); }
  uint64_t Count() const { return StringExtensions::ToUlong(value, 1); }
};

struct DuelsEndAward {
  RECORD(DuelsEndAward);
  FIELD(rating, int) = 0;
  FIELD(tokens, int) = 0;
};

// The duel season's award for the places from `place` to `to`.
struct DuelsTopsAward {
  RECORD(DuelsTopsAward);
  FIELD(place, Text);
  FIELD(to, int) = 0;
  FIELD(emblem, Text);
  FIELD(tokens, uint64_t) = 0;

  int Place() const { return StringExtensions::ToInt(place); }
  DuelEmblemType EmblemType() const { return enumOf<DuelEmblemType>(emblem); }
};

// The two colours of a clan emblem.
struct EmblemColor {
  Color _first, _second;
};

// --- Events ---

struct HuntBossWeaking {
  RECORD(HuntBossWeaking);
  FIELD(keyword, Text);
  FIELD(stack_count, int) = 0;
  FIELD(price, int) = 0;
  FIELD(value, int) = 0;
};

struct EventTopsAwards {
  RECORD(EventTopsAwards);
  FIELD(place, Text);
  FIELD(tal_pcs, int) = 0;
  FIELD(stars, int) = 0;

  int Place() const { return StringExtensions::ToInt(place); }
};

// One level of an event pass.
struct EventPassesInfo {
  RECORD(EventPassesInfo);
  FIELD(key, Text);
  FIELD(type_, Text);
  FIELD(gold_parts, int) = 0;
  FIELD(hunt_tokens, int) = 0;
  FIELD(hunt_trophy, int) = 0;
  FIELD(ruby, int) = 0;
  FIELD(stars, int) = 0;
  FIELD(gadget, Text);  // "gadget:rare:fire:pistol"
  FIELD(skins, Text);  // "diver,puffin"
  FIELD(gloves_resource, int) = 0;
  FIELD(event_tickets, int) = 0;
  FIELD(common_resource, int) = 0;

  Ptr<ItemData> Gadget;  // set by Init
  EventPassType PassType() const { return enumOf<EventPassType>(type_); }
  List<Text> Skins() const { return StringExtensions::ToStrings(skins, ','); }
  void Init();
};

// A sector of the spin wheel.
struct SpinDrawAwards {
  RECORD(SpinDrawAwards);
  FIELD(key, int) = 0;
  FIELD(award, Text);
  FIELD(draw, int) = 0;

  Ptr<AwardItem> Item;  // set by Init
  void Init();
};

struct SpinEventOfferInfo {
  RECORD(SpinEventOfferInfo);
  FIELD(key, Text);
  FIELD(goods, Text);  // "skin:diver,coins:5"

  List<Text> Skins;  // set by Init
  List<Text> GetSkinType() const;
  void Init() { Skins = GetSkinType(); }
};
