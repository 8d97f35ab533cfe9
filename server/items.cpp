#include "server/items.h"

#include <random>

#include "engine/core/json.h"
#include "engine/files/files.h"

DESCRIBE(ItemKind);
DESCRIBE(ItemKinds);

namespace {
// The health of common equipment is `firstValue`, plus `valuePerLevel` for each level. The damage of a gadget is
// three times this health, and the damage of a jewel is a tenth of it.
constexpr uint64_t firstValue = 20, valuePerLevel = 4;
constexpr uint64_t gadgetFactor = 3, jewelDivisor = 10;

// A perk, and its strength in a common, a rare and a legendary item.
struct Perk {
  BonusesType type;
  std::array<double, 3> percents;
};
// The strengths of perks, in per cent for a common, a rare and a legendary item.
constexpr std::array<double, 3> chance{1, 2, 3};       // for perks that work by chance, such as dodging a hit
constexpr std::array<double, 3> increase{2, 4, 6};     // for perks that increase health, damage or healing
constexpr std::array<double, 3> critDamage{4, 7, 10};  // for the perk that increases the damage of critical hits
constexpr std::array<double, 3> coins{4, 8, 12};       // for perks that bring more coins

// The rules for one family of items: gadgets, equipment or jewels.
struct Family {
  AwardType award;
  std::vector<Perk> perks;                 // the perks that an item can have
  ResourceType tokens;                     // the player gets these tokens when he sells an item
  ResourceType legendaryTokens;            // the player gets these tokens for a legendary item
  std::array<uint64_t, 3> prices;          // how many tokens a common, a rare and a legendary item bring
};

const Family& familyOf(AwardType award) {
  using B = BonusesType;
  static const Family families[] = {
      {AwardType::gadget,
       {{B::damage, increase},
        {B::crit_chance, chance},
        {B::add_attack, chance},
        {B::vampiric_hit, chance},
        {B::megaline_damage, increase},
        {B::fight_coins, coins}},
       ResourceType::gadget_tokens,
       ResourceType::gadget_tokens_gold,
       {4, 10, 5}},
      {AwardType::equipment,
       {{B::health, increase},
        {B::block, chance},
        {B::dodge, chance},
        {B::reflection, chance},
        {B::healing_between, increase},
        {B::win_coins, coins}},
       ResourceType::equipment_tokens,
       ResourceType::equipment_tokens_gold,
       {4, 10, 5}},
      {AwardType::jewelry,
       {{B::crit_damage, critDamage},
        {B::gadget_damage_all, increase},
        {B::boss_damage, increase},
        {B::pvp_damage, increase},
        {B::vampiric_heal, increase}},
       ResourceType::jewelry_tokens,
       ResourceType::jewelry_tokens,
       {5, 15, 50}},
  };
  return *std::ranges::find(families, award, &Family::award);
}

// Gives an item one perk if it is common, two if it is rare, and three if it is legendary. `rarity` is 0, 1 or 2.
// `seed` is the item's id, so that an item always gets the same perks.
void addPerks(ItemBonuses& bonuses, const Family& family, size_t rarity, int seed) {
  auto perks = family.perks;
  std::minstd_rand random(static_cast<unsigned>(seed));
  for (size_t i = 0; i <= rarity; ++i) {
    size_t picked = i + random() % (perks.size() - i);     // the perks before `i` are already picked
    std::swap(perks[i], perks[picked]);
    bonuses.AddBonus(nameOf(perks[i].type), perks[i].percents[rarity]);
  }
  bonuses.count = static_cast<int32_t>(bonuses.vars.size());
}
}  // namespace

ItemKinds itemKinds(const Text& content) {
  ItemKinds kinds;
  readData(readFile(content + "/static/items.json"), kinds);
  return kinds;
}

// Gives an item its health or damage. A rare item has one and a half times as much as a common one, and a
// legendary item twice as much. `rarity` is 0, 1 or 2.
static void setStrength(ItemData& item, AwardType award, size_t rarity) {
  uint64_t commonValue = firstValue + valuePerLevel * static_cast<uint64_t>(item.level);
  uint64_t value = commonValue * (2 + rarity) / 2;

  if (award == AwardType::gadget) item.damage = value * gadgetFactor;
  if (award == AwardType::equipment) item.health = value;
  if (award == AwardType::jewelry) item.damage = (value + jewelDivisor / 2) / jewelDivisor;          // rounded
}

Ptr<ItemData> makeItem(AwardType award, const ItemKind& kind, RarityType rarity, int level, int id) {
  const auto& family = familyOf(award);
  auto rarityIndex = static_cast<size_t>(rarity) - 1;      // 0 for `common`, because RarityType begins with `none`

  auto item = make<ItemData>();
  item->id = std::to_string(id);
  item->keyword = kind.keyword;
  item->slot = kind.slot;
  item->type_ = kind.type_;
  item->level = level;
  item->rarity = nameOf(rarity);
  item->what = nameOf(award);
  setStrength(*item, award, rarityIndex);

  bool isLegendary = rarity == RarityType::legendary;
  item->sell_type = nameOf(isLegendary ? family.legendaryTokens : family.tokens);
  item->sell_amount = family.prices[rarityIndex];
  addPerks(item->bonuses, family, rarityIndex, /*seed=*/id);
  return item;
}
