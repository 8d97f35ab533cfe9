#include "server/typical_hero.h"

#include "game/config/files/talents_setting_data.h"
#include "game/core/append_to.h"
#include "game/core/hero_slots.h"
#include "game/hero/trophies.h"
#include "server/common.h"
#include "server/hero.h"
#include "server/items.h"

namespace {
// The usual progress of players at some levels. typicalValue() calculates the values for all other levels.
struct TypicalProgress {
  int level;
  int health, damage, slots;  // the levels of the hero's upgrades
  int talentPoints;
  int stars;                  // of the hero's gloves and banners
};
constexpr TypicalProgress progressTable[] = {{1, 1, 1, 0, 0, 0},     {5, 4, 3, 0, 0, 0},     {10, 7, 6, 0, 1, 0},
                                             {20, 16, 14, 3, 5, 0},  {30, 22, 21, 7, 10, 1}, {50, 38, 36, 15, 20, 2},
                                             {60, 47, 45, 19, 25, 3}};
constexpr int rareFrom = 16, legendaryFrom = 45;           // the levels from which players have such items
constexpr int usualTalents[] = {7, 5, 6, 13, 50, 8, 27, 51};  // in the order in which players learn them
constexpr int usualTalentLevel = 3;
constexpr int usualGloves = 8, usualBanners[] = {4, 6};

// Returns the usual value of players with this level. `value` is the column of progressTable, for example
// &TypicalProgress::health. Between two rows, the value grows evenly. After the last row, it goes on growing at
// the same speed.
int typicalValue(int TypicalProgress::* value, int level) {
  const auto* firstUpper = progressTable + 1;
  const auto* lastUpper = std::end(progressTable) - 1;
  const auto* upper =
      std::find_if(firstUpper, lastUpper, [level](const TypicalProgress& row) { return row.level >= level; });
  const auto* lower = upper - 1;

  int levels = upper->level - lower->level;
  int gain = upper->*value - lower->*value;
  return lower->*value + gain * (level - lower->level) / levels;
}

RarityType typicalRarity(AwardType family, int level) {
  bool canBeLegendary = family != AwardType::equipment;
  if (level >= legendaryFrom && canBeLegendary) return RarityType::legendary;
  return level >= rareFrom ? RarityType::rare : RarityType::common;
}

// Returns whether players of this level usually have items of this kind and rarity.
bool isUsual(const ItemKind& kind, RarityType rarity, int level) {
  bool isOnlyInOneChest = kind.chest;      // a usual player hasn't found such an item
  return !isOnlyInOneChest && kind.level <= level && kind.rarity.has(nameOf(rarity));
}

// Returns how many items of this kind a hero can wear: two rings, two bracelets, and one of every other kind.
int mostWorn(AwardType family, const ItemKind& kind) {
  bool isWornTwice = family == AwardType::jewelry && kind.type_ != nameOf(JewelryType::necklace);
  return isWornTwice ? 2 : 1;
}

// Makes the items of one family that a hero of this level wears. `family` is gadget, equipment or jewelry.
List<Ptr<ItemData>> makeItems(AwardType family, List<ItemKind> kinds, int level, Dice& dice, int& lastItemId) {
  auto rarity = typicalRarity(family, level);
  std::erase_if(kinds, [&](const ItemKind& kind) { return !isUsual(kind, rarity, level); });
  dice.shuffle(kinds);

  Map<Text, int> wornBySlot;
  List<Ptr<ItemData>> items;
  for (const auto& kind : kinds) {
    Text slot = kind.slot + kind.type_;    // one of the two is empty: gadgets have a slot, and other items a type
    int& worn = wornBySlot[slot];
    bool isSlotFull = worn == mostWorn(family, kind);
    if (isSlotFull) continue;

    ++worn;
    ++lastItemId;
    items.push_back(makeItem(family, kind, rarity, level, lastItemId));
  }
  return items;
}

void upgradeSlots(Profile& hero, int level) {
  for (auto element : HeroSlots::gadgets) hero.GadgetSlot(element)->level = std::to_string(level);
  for (auto type : HeroSlots::equipment) hero.EquipmentSlot(type)->level = std::to_string(level);
}

// Spends the points on the talents that players usually learn first. Returns the talents as text, for example
// "7:3:,5:1:". Each talent has an id, a level, and a type, which is empty here.
Text learnTalents(int points) {
  Text learnt;
  for (int id : usualTalents) {
    const auto& talent = *config<TalentsSettingData>().GetById(id);
    int level = 0;
    while (level < usualTalentLevel) {
      int nextLevelPrice = talent.GetPrice(level);
      if (nextLevelPrice > points) break;
      points -= nextLevelPrice;
      ++level;
    }
    if (level > 0) AppendTo(learnt, ',', fmt::format("{}:{}:", id, level));
  }
  return learnt;
}

// Gives the hero gloves and banners, each with this number of stars.
void addGlovesAndBanners(MainPack& main, int stars) {
  if (stars < 1) return;
  main.gloves.emplace_back(make<GlovesData>(usualGloves))->lvl = stars;
  main.profile->SetGlovesId(usualGloves);
  for (int id : usualBanners) main.banners.push_back(make<BannerData>(BannerData{.id = id, .lvl = stars}));
}

void wear(ItemData& item) {
  item.is_wearing = true;
  item.is_new = false;
}

// Returns the best item that isn't worn yet and for which fits(item) is true, or null.
template <class Fits>
Ptr<ItemData> bestNotWorn(const List<Ptr<ItemData>>& items, const Fits& fits) {
  Ptr<ItemData> best;
  for (const auto& item : items) {
    if (item->is_wearing || !fits(*item)) continue;
    bool isBetter = !best || item->damage + item->health > best->damage + best->health;
    if (isBetter) best = item;
  }
  return best;
}
}  // namespace

// Lets a hero who wears nothing yet wear the best item in each slot. There are two slots for rings, so the second
// one gets the second best ring.
void dress(MainPack& main) {
  for (auto element : HeroSlots::gadgets) {  // there is a slot for each element
    auto gadget = bestNotWorn(main.gadgets, [element](const ItemData& item) { return item.FigureType() == element; });
    if (gadget) wear(*gadget);
  }

  for (auto type : HeroSlots::equipment) {
    auto piece = bestNotWorn(main.equipment, [type](const ItemData& item) { return item.EquipmentType() == type; });
    if (piece) wear(*piece);
  }

  for (auto slot : HeroSlots::jewelry) {
    auto type = Enums::JewelrySlotToType(slot);
    auto jewel = bestNotWorn(main.jewelry, [type](const ItemData& item) { return item.JewelryType() == type; });
    if (!jewel) continue;
    wear(*jewel);
    jewel->slot = nameOf(slot);
  }
}

void countTalentPoints(MainPack& main, uint64_t unspent) {
  uint64_t spent = 0;
  TalentData talents(main.tal_data);
  for (const auto& learnt : talents.talentItems) {
    const auto& talent = *config<TalentsSettingData>().GetById(learnt->id);
    for (int level = 0; level < learnt->level; ++level) spent += static_cast<uint64_t>(talent.GetPrice(level));
  }
  main.profile->tal_used_pts = spent;
  main.profile->tal_pts = spent + unspent;
}

void makeTypicalHero(MainPack& main, int level, Dice& dice, int& lastItemId) {
  static const auto kinds = itemKinds(contentFolder());
  auto& hero = *main.profile;
  hero.level = level;
  hero.health_level = std::to_string(typicalValue(&TypicalProgress::health, level));
  hero.damage_level = std::to_string(typicalValue(&TypicalProgress::damage, level));
  upgradeSlots(hero, typicalValue(&TypicalProgress::slots, level));
  updateHero(hero);

  main.gadgets = makeItems(AwardType::gadget, kinds.gadgets, level, dice, lastItemId);
  main.equipment = makeItems(AwardType::equipment, kinds.equipment, level, dice, lastItemId);
  main.jewelry = makeItems(AwardType::jewelry, kinds.jewelry, level, dice, lastItemId);
  dress(main);

  main.tal_data = learnTalents(typicalValue(&TypicalProgress::talentPoints, level));
  countTalentPoints(main, 0);
  addGlovesAndBanners(main, std::min(typicalValue(&TypicalProgress::stars, level), mostStars));
}
