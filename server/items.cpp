#include "server/items.h"

#include <random>

#include "engine/core/json.h"
#include "engine/files/files.h"

DESCRIBE(ItemKind);
DESCRIBE(ItemKinds);

namespace {
constexpr uint64_t firstValue = 20, valuePerLevel = 4;
constexpr uint64_t gadgetPower = 3, jewelShare = 10;

// A perk and its size in a common, a rare and a legendary piece, in per cent.
struct Perk {
  BonusesType type;
  std::array<double, 3> sizes;
};
constexpr std::array<double, 3> chance{1, 2, 3}, amount{2, 4, 6}, strong{4, 7, 10}, coins{4, 8, 12};

// What sets the three families apart.
struct Family {
  AwardType award;
  std::vector<Perk> perks;
  ResourceType tokens;                     // for which a piece is sold
  ResourceType legendaryTokens;
  std::array<uint64_t, 3> prices;
};

const Family& familyOf(AwardType award) {
  using B = BonusesType;
  static const Family families[] = {
      {AwardType::gadget,
       {{B::damage, amount},
        {B::crit_chance, chance},
        {B::add_attack, chance},
        {B::vampiric_hit, chance},
        {B::megaline_damage, amount},
        {B::fight_coins, coins}},
       ResourceType::gadget_tokens,
       ResourceType::gadget_tokens_gold,
       {4, 10, 5}},
      {AwardType::equipment,
       {{B::health, amount},
        {B::block, chance},
        {B::dodge, chance},
        {B::reflection, chance},
        {B::healing_between, amount},
        {B::win_coins, coins}},
       ResourceType::equipment_tokens,
       ResourceType::equipment_tokens_gold,
       {4, 10, 5}},
      {AwardType::jewelry,
       {{B::crit_damage, strong},
        {B::gadget_damage_all, amount},
        {B::boss_damage, amount},
        {B::pvp_damage, amount},
        {B::vampiric_heal, amount}},
       ResourceType::jewelry_tokens,
       ResourceType::jewelry_tokens,
       {5, 15, 50}},
  };
  return *std::find_if(std::begin(families), std::end(families),
                       [award](const Family& family) { return family.award == award; });
}

// As many different perks as the rarity counts.
void addPerks(ItemBonuses& bonuses, const Family& family, size_t rarity, int id) {
  auto perks = family.perks;
  std::minstd_rand random(static_cast<unsigned>(id));
  for (size_t i = 0; i <= rarity; ++i) {
    std::swap(perks[i], perks[i + random() % (perks.size() - i)]);
    bonuses.AddBonus(nameOf(perks[i].type), perks[i].sizes[rarity]);
  }
  bonuses.count = static_cast<int32_t>(bonuses.vars.size());
}
}  // namespace

ItemKinds itemKinds(const Text& content) {
  ItemKinds kinds;
  readData(readFile(content + "/static/items.json"), kinds);
  return kinds;
}

Ptr<ItemData> makeItem(AwardType award, const ItemKind& kind, RarityType rarity, int level, int id) {
  const auto& family = familyOf(award);
  auto step = static_cast<size_t>(rarity) - 1;
  auto value = (firstValue + valuePerLevel * static_cast<uint64_t>(level)) * (2 + step) / 2;
  auto item = make<ItemData>();
  item->id = std::to_string(id);
  item->keyword = kind.keyword;
  item->slot = kind.slot;
  item->type_ = kind.type_;
  item->level = level;
  item->rarity = nameOf(rarity);
  item->what = nameOf(award);
  if (award == AwardType::gadget) item->damage = value * gadgetPower;
  if (award == AwardType::equipment) item->health = value;
  if (award == AwardType::jewelry) item->damage = (value + jewelShare / 2) / jewelShare;
  item->sell_type = nameOf(rarity == RarityType::legendary ? family.legendaryTokens : family.tokens);
  item->sell_amount = family.prices[step];
  addPerks(item->bonuses, family, step, id);
  return item;
}
