#include "server/typical_hero.h"

#include "game/config/files/talents_setting_data.h"
#include "game/core/append_to.h"
#include "game/hero/trophies.h"
#include "server/common.h"
#include "server/hero.h"
#include "server/items.h"

namespace {
// What people have reached at a level; between two rows it grows evenly, beyond the last as it did before.
struct Typical {
  int level, health, damage, slots, talentPoints, stars;
};
constexpr Typical typicals[] = {{1, 1, 1, 0, 0, 0},     {5, 4, 3, 0, 0, 0},     {10, 7, 6, 0, 1, 0},
                                {20, 16, 14, 3, 5, 0},  {30, 22, 21, 7, 10, 1}, {50, 38, 36, 15, 20, 2},
                                {60, 47, 45, 19, 25, 3}};
constexpr int rareFrom = 16, legendaryFrom = 45;
constexpr int usualTalents[] = {7, 5, 6, 13, 50, 8, 27, 51};       // in the order in which people learn them
constexpr int usualTalentLevel = 3;
constexpr int usualGloves = 8, usualBanners[] = {4, 6};

int typical(int Typical::* what, int level) {
  const auto* above =
      std::find_if(typicals + 1, std::end(typicals) - 1, [level](const Typical& row) { return row.level >= level; });
  const auto* below = above - 1;
  return below->*what + (above->*what - below->*what) * (level - below->level) / (above->level - below->level);
}

// One piece of each sort that is found at this level, two of rings and bracelets.
List<Ptr<ItemData>> findItems(AwardType family, List<ItemKind> kinds, int level, Dice& dice, int& lastItem) {
  bool isGrand = level >= legendaryFrom && family != AwardType::equipment;
  auto rarity = isGrand ? RarityType::legendary : level >= rareFrom ? RarityType::rare : RarityType::common;
  std::erase_if(kinds, [&](const ItemKind& kind) {
    return kind.chest || kind.level > level || !kind.rarity.has(nameOf(rarity));
  });
  dice.shuffle(kinds);
  Map<Text, int> found;
  List<Ptr<ItemData>> items;
  for (const auto& kind : kinds) {
    int wanted = family == AwardType::jewelry && kind.type_ != nameOf(JewelryType::necklace) ? 2 : 1;
    if (++found[kind.slot + kind.type_] <= wanted) items.push_back(makeItem(family, kind, rarity, level, ++lastItem));
  }
  return items;
}

void upgradeSlots(Profile& hero, int level) {
  for (auto figure : valuesOf<FigureType>())
    if (auto slot = hero.GadgetSlot(figure)) slot->level = std::to_string(level);
  for (auto piece : valuesOf<EquipmentType>())
    if (auto slot = hero.EquipmentSlot(piece)) slot->level = std::to_string(level);
}

Text learnTalents(int points) {
  Text learnt;
  for (int id : usualTalents) {
    const auto& talent = *config<TalentsSettingData>().GetById(id);
    int level = 0;
    while (level < usualTalentLevel && talent.GetPrice(level) <= points) points -= talent.GetPrice(level++);
    if (level > 0) AppendTo(learnt, ',', fmt::format("{}:{}:", id, level));
  }
  return learnt;
}

void earnStars(MainPack& main, int stars) {
  if (stars < 1) return;
  main.gloves.emplace_back(make<GlovesData>(usualGloves))->lvl = stars;
  main.profile->SetGlovesId(usualGloves);
  for (int id : usualBanners) main.banners.push_back(make<BannerData>(BannerData{.id = id, .lvl = stars}));
}

void wear(ItemData& item) {
  item.is_wearing = true;
  item.is_new = false;
}

// The best piece that fits and isn't worn already.
template <class Fits>
Ptr<ItemData> best(const List<Ptr<ItemData>>& items, const Fits& fits) {
  Ptr<ItemData> found;
  for (const auto& item : items)
    if (!item->is_wearing && fits(*item) && (!found || item->damage + item->health > found->damage + found->health))
      found = item;
  return found;
}
}  // namespace

void dress(MainPack& main) {
  EnumExtensions::Foreach<FigureType>([&](FigureType type) {
    if (auto gadget = best(main.gadgets, [type](const ItemData& item) { return item.FigureType() == type; }))
      wear(*gadget);
  });
  for (auto type : {EquipmentType::helmet, EquipmentType::armor, EquipmentType::boots})
    if (auto piece = best(main.equipment, [type](const ItemData& item) { return item.EquipmentType() == type; }))
      wear(*piece);
  for (auto slot : {JewelrySlotType::ring_1, JewelrySlotType::ring_2, JewelrySlotType::bracelet_1,
                    JewelrySlotType::bracelet_2, JewelrySlotType::necklace}) {
    auto jewel = best(main.jewelry,
                      [slot](const ItemData& item) { return item.JewelryType() == Enums::JewelrySlotToType(slot); });
    if (!jewel) continue;
    wear(*jewel);
    jewel->slot = nameOf(slot);
  }
}

void countTalentPoints(MainPack& main, uint64_t unspent) {
  uint64_t spent = 0;
  for (const auto& talent : TalentData(main.tal_data).talentItems)
    for (int step = 0; step < talent->level; ++step)
      spent += static_cast<uint64_t>(config<TalentsSettingData>().GetById(talent->id)->GetPrice(step));
  main.profile->tal_used_pts = spent;
  main.profile->tal_pts = spent + unspent;
}

void makeTypicalHero(MainPack& main, int level, Dice& dice, int& lastItem) {
  static const auto kinds = itemKinds(contentFolder());
  auto& hero = *main.profile;
  hero.level = level;
  hero.health_level = std::to_string(typical(&Typical::health, level));
  hero.damage_level = std::to_string(typical(&Typical::damage, level));
  upgradeSlots(hero, typical(&Typical::slots, level));
  updateHero(hero);
  main.gadgets = findItems(AwardType::gadget, kinds.gadgets, level, dice, lastItem);
  main.equipment = findItems(AwardType::equipment, kinds.equipment, level, dice, lastItem);
  main.jewelry = findItems(AwardType::jewelry, kinds.jewelry, level, dice, lastItem);
  dress(main);
  main.tal_data = learnTalents(typical(&Typical::talentPoints, level));
  countTalentPoints(main, 0);
  earnStars(main, std::min(typical(&Typical::stars, level), mostStars));
}
