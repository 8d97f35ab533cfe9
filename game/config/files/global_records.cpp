#include "game/config/files/global_records.h"

#include "game/core/field_named.h"
#include "game/core/item_data.h"

DESCRIBE(AppVersions);
DESCRIBE(GameLanguage);
DESCRIBE(NotificationTopic);
DESCRIBE(EnergyPrice);
DESCRIBE(BattleCrystalsSlotEffects);
DESCRIBE(BattleBonusHitCount);
DESCRIBE(BoostersConfig);
DESCRIBE(GadgetSlotFromCampLevel);
DESCRIBE(EquipmentTypeFromCampLevel);
DESCRIBE(JewelryTypeFromCampLevel);
DESCRIBE(JewelryBoxValues);
DESCRIBE(JewelryCollectionData);
DESCRIBE(JewelrySellPriceData);
DESCRIBE(ShopChest);
DESCRIBE(ShopCoinsList);
DESCRIBE(ShopResource);
DESCRIBE(TokenPrice);
DESCRIBE(WorkshopBoxLut);
DESCRIBE(GlobalmapTimeactivitiesFromLevel);
DESCRIBE(TowerAmpsInfo);
DESCRIBE(TowerPathData);
DESCRIBE(TopsAward);
DESCRIBE(ClanTopAward);
DESCRIBE(ArenaWeekTopAward);
DESCRIBE(ArenaShop);
DESCRIBE(DuelsShopData);
DESCRIBE(DuelsEndAward);
DESCRIBE(DuelsTopsAward);
DESCRIBE(HuntBossWeaking);
DESCRIBE(EventTopsAwards);
DESCRIBE(EventPassesInfo);
DESCRIBE(SpinDrawAwards);
DESCRIBE(SpinEventOfferInfo);

namespace {
// Returns whether a slot is still locked for a player of this level. The fields of `levels` are the levels that
// open the slots: with `fire` = 6, the slot `fire` opens at level 6.
template <class Record, class Kind>
bool IsLockedIn(const Record& levels, Kind kind, int level) {
  const int* openLevel = FieldNamed<int>(levels, nameOf(kind));
  return !openLevel || level < *openLevel;  // a slot without a field is always locked
}

// Reads a list of awards: "coins:10;ruby:2".
List<Ptr<AwardItem>> AwardsOf(const Text& texts) {
  List<Ptr<AwardItem>> awards;
  for (const auto& text : StringExtensions::ToStrings(texts, ';')) {
    if (!text.empty()) awards.push_back(AwardOfText(text));
  }
  return awards;
}
}  // namespace

ResourceType CurrencyOfPrice(const Text& price) {
  return ListExtensions::GetEnumByInidex<ResourceType>(StringExtensions::ToStrings(price, ','), 0);
}
uint64_t AmountOfPrice(const Text& price) {
  return ListExtensions::GetUlongByInidex(StringExtensions::ToStrings(price, ','), 1);
}

Ptr<AwardItem> AwardOfText(const Text& text) {
  auto parts = StringExtensions::ToStrings(text, ':');
  auto type = ListExtensions::GetEnumByInidex<AwardType>(parts, 0);
  return make<AwardItem>(Enums::FixAwardType(type), ListExtensions::GetUlongByInidex(parts, 1));
}

uint64_t EnergyPrice::Get(MapIconType mapIcon) const {
  if (mapIcon == MapIconType::main_baza) return baza;      // the main base has no price of its own
  return ValueOf<uint64_t>(*this, mapIcon);
}

int BattleBonusHitCount::GetByType(FigureType figure) const { return ValueOf<int>(*this, figure); }

ResourceType BoostersConfig::BuyType() const {
  auto currency = CurrencyOfPrice(price_format);
  bool isSold = currency == ResourceType::ruby || currency == ResourceType::coins || currency == ResourceType::ads;
  return isSold ? currency : ResourceType::none;
}

int GadgetSlotFromCampLevel::LockLevel(FigureType figure) const { return ValueOf<int>(*this, figure); }

bool GadgetSlotFromCampLevel::IsLock(FigureType figure, int level) const { return IsLockedIn(*this, figure, level); }
bool EquipmentTypeFromCampLevel::IsLock(EquipmentType type, int level) const { return IsLockedIn(*this, type, level); }

int JewelryTypeFromCampLevel::GetByType(JewelryType type) const { return ValueOf<int>(*this, type); }

uint64_t JewelryBoxValues::GetByType(AwardType award) const { return ValueOf<uint64_t>(*this, award); }

void JewelryBoxValues::ForeachAwards(const std::function<void(AwardType, uint64_t)>& action) const {
  for (auto award : {AwardType::legendary_part, AwardType::rare_jewelry, AwardType::common_jewelry, AwardType::coins,
                     AwardType::tal_pcs, AwardType::jewelry_tokens})
    action(award, GetByType(award));
}

int JewelrySellPriceData::GetBuRarity(RarityType rarity) const { return ValueOf<int>(*this, rarity); }

// Returns how many awards of this kind a box from the workshop contains.
int WorkshopBoxLut::Get(AwardType award) const {
  switch (award) {
    case AwardType::coins: return coins;
    case AwardType::booster:
    case AwardType::booster_random: return boosters;
    case AwardType::common_resource: return resources;
    default: return 0;
  }
}

// Returns the campaign level from which this activity appears on the map. For activities without such a level,
// returns 0.
int GlobalmapTimeactivitiesFromLevel::Level(MapIconType mapIcon) const {
  switch (mapIcon) {
    case MapIconType::invasion:
    case MapIconType::invasion_boss: return invasion;
    case MapIconType::gold_mine:
    case MapIconType::gadget:
    case MapIconType::equipment: return common;
    case MapIconType::gold_mine_rare:
    case MapIconType::gadget_rare:
    case MapIconType::equipment_rare: return rare;
    case MapIconType::enemy_workshop: return enemy_workshop;
    case MapIconType::takeover: return takeover;
    case MapIconType::takeover_main: return takeover_main;
    default: return 0;
  }
}

void TowerPathData::Init() {
  MasterAwards = AwardsOf(master);
  AdeptAwards = AwardsOf(adept);
}

// Reads the gadget that belongs to the pass: "gadget:legendary:electro:eel_jar".
void EventPassesInfo::Init() {
  auto parts = StringExtensions::ToStrings(gadget, ':');
  if (parts.size() < 4) return;      // no gadget in this pass

  Gadget = make<ItemData>();
  Gadget->rarity = parts[1];
  Gadget->type_ = parts[2];
  Gadget->keyword = parts[3];
  Gadget->InitGadget();
}

void SpinDrawAwards::Init() { Item = AwardItem::GetFromConfigString(award); }

// Returns the names of the skins in `goods`: "diver" for "skin:diver,free_spins:10".
List<Text> SpinEventOfferInfo::GetSkinType() const {
  List<Text> skins;
  for (const auto& item : StringExtensions::ToStrings(goods, ',')) {
    auto parts = StringExtensions::ToStrings(item, ':');
    auto kind = ListExtensions::GetByIndex(parts, 0);
    auto name = ListExtensions::GetByIndex(parts, 1);
    if (kind == "skin" && !name.empty()) skins.push_back(name);
  }
  return skins;
}
