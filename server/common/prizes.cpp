#include "engine/core/text.h"
#include "game/config/files/chests_setting_data.h"
#include "game/core/find.h"
#include "server/common.h"
#include "server/common/useful_prizes.h"
#include "server/items.h"

using StringExtensions::ToStrings;

namespace {
// The usual amount of a resource in a prize. It grows with the player's level.
struct Growth {
  RECORD(Growth);
  FIELD(keyword, Text);
  FIELD(first, double) = 0;
  FIELD(per_level, double) = 0;
};
// The rarities of the items in a chest, or the gifts for an occasion. `keyword` names the chest or the occasion.
struct PrizeRow {
  RECORD(PrizeRow);
  FIELD(keyword, Text);
  FIELD(values, List<Text>);
};
// The file content/static/prizes.json.
struct PrizeTables {
  RECORD(PrizeTables);
  FIELD(amounts, List<Ptr<Growth>>);
  FIELD(rarity_odds, List<int>);           // how many per cent of the items are common, rare and legendary
  FIELD(chest_items, List<Ptr<PrizeRow>>);                 // the rarity of each item in a chest
  FIELD(gifts, List<Ptr<PrizeRow>>);       // see gift()
  FIELD(tower_perks, List<Text>);
  Text FileName() const { return "prizes"; }
};
DESCRIBE(Growth);
DESCRIBE(PrizeRow);
DESCRIBE(PrizeTables);

// The prizes that a test has ordered for the player's next win, by the order `prize`.
struct OrderedPrizes {
  RECORD(OrderedPrizes);
  FIELD(prizes, Text);
};
STATE(promise, OrderedPrizes);

constexpr int levelSpread = 2;             // an item's level differs from the wanted one by up to 2

// Returns the usual amount of a resource in a prize at this level, or 1 if the settings don't give any.
uint64_t amountAt(AwardType type, int level) {
  auto growth = FindFirst(config<PrizeTables>().amounts, &Growth::keyword, nameOf(type));
  if (!growth) return 1;
  return static_cast<uint64_t>(growth->first + growth->per_level * level);
}

// The text of one prize, such as "coins:500" or "gadget:rare:fire:lantern". The parts of an item are the award
// (`gadget`), the rarity (`rare`), the slot or type (`fire`), and the keyword (`lantern`).
struct PrizeText {
  explicit PrizeText(const Text& text) : text(text), parts(ToStrings(text, ':')) {}

  Text part(int index) const { return ListExtensions::GetByIndex(parts, index); }  // returns "" if there is none
  // Returns whether the name of the prize contains this word: "gadget_rare" contains "rare".
  bool nameHas(std::string_view word) const { return parts[0].contains(word); }

  // Returns gadget, equipment or jewelry if the prize is an item, else none.
  AwardType itemFamily() const {
    if (nameHas("token") || nameHas("upgrade")) return AwardType::none;
    if (nameHas("jewelry")) return AwardType::jewelry;
    if (nameHas("gadget")) return AwardType::gadget;
    if (nameHas("equipment")) return AwardType::equipment;
    return AwardType::none;
  }

  bool isItem() const { return itemFamily() != AwardType::none; }

  RarityType rarity() const {
    for (auto rarity : {RarityType::common, RarityType::rare, RarityType::legendary})
      if (nameHas(nameOf(rarity)) || part(1) == nameOf(rarity)) return rarity;
    return RarityType::none;
  }

  Text text;
  List<Text> parts;
};

[[noreturn]] void refuse(const PrizeText& prize) { throw Refusal("unknown_prize", "there is no prize " + prize.text); }

// --- Items ---

// Picks the rarity of an item at random.
RarityType rollRarity(Dice& dice) {
  int draw = dice.below(100);
  int rarity = 0;                          // RarityType::none; the first odds are for the next value, `common`
  for (int percent : config<PrizeTables>().rarity_odds) {
    ++rarity;
    draw -= percent;
    if (draw < 0) break;
  }
  return static_cast<RarityType>(rarity);
}

// Returns whether an item of this kind can be the prize. In "gadget:rare:fire:lantern", part 2 is the slot
// `fire`, and part 3 is the keyword `lantern`. Both can be left out.
bool fits(const ItemKind& kind, const PrizeText& prize, RarityType rarity) {
  Text slotOrType = prize.part(2);
  if (!slotOrType.empty() && kind.slot != slotOrType && kind.type_ != slotOrType) return false;
  if (!kind.rarity.has(nameOf(rarity))) return false;

  // If a kind of item comes only from one chest, the prize's text must name the kind by its keyword.
  Text keyword = prize.part(3);
  return keyword.empty() ? !kind.chest : kind.keyword == keyword;
}

// Returns the kinds of items that can be this prize at this level. If the level is too low for all of them,
// returns those with the lowest level.
List<ItemKind> kindsFor(const PrizeText& prize, RarityType rarity, int level) {
  static const auto all = itemKinds(contentFolder());
  List<ItemKind> kinds;
  switch (prize.itemFamily()) {
    case AwardType::gadget: kinds = all.gadgets; break;
    case AwardType::equipment: kinds = all.equipment; break;
    default: kinds = all.jewelry;
  }

  std::erase_if(kinds, [&](const ItemKind& kind) { return !fits(kind, prize, rarity); });
  if (kinds.empty()) refuse(prize);

  int lowestLevel = std::ranges::min_element(kinds, {}, &ItemKind::level)->level;
  int levelLimit = std::max(level, lowestLevel);           // so that at least one kind is left
  std::erase_if(kinds, [levelLimit](const ItemKind& kind) { return kind.level > levelLimit; });
  return kinds;
}

const List<Ptr<ItemData>>& itemsOf(const MainPack& main, AwardType family) {
  if (family == AwardType::gadget) return main.gadgets;
  return family == AwardType::equipment ? main.equipment : main.jewelry;
}

// Returns whether the item is worn in the same slot as items of this kind. For gadgets, the slot is their element.
// For equipment and jewels, it is their type.
bool isWornInSamePlace(AwardType family, const ItemData& item, const ItemKind& kind) {
  return family == AwardType::gadget ? item.slot == kind.slot : item.type_ == kind.type_;
}

// Returns whether the player owns an item for the same slot that he can wear at his level.
bool hasWearableItem(const Player& player, AwardType family, const ItemKind& kind) {
  return std::ranges::any_of(itemsOf(player.main, family), [&](const auto& item) {
    return isWornInSamePlace(family, *item, kind) && item->level <= player.level();
  });
}

// Picks the level of a new item. It can be too high for the player. But if he has nothing to wear in this slot, he
// gets an item that he can wear at once.
int rollItemLevel(Player& player, AwardType family, const ItemKind& kind, int level) {
  int itemLevel = std::max(1, level + player.dice.between(-levelSpread, levelSpread));
  bool canBeTooHigh = hasWearableItem(player, family, kind);
  return canBeTooHigh ? itemLevel : std::min(itemLevel, player.level());
}

// If the prize's text contains bonuses, gives them to the item. An example is
// "equipment:rare:helmet:sailcloth::(health=5)".
void setBonuses(ItemData& item, const PrizeText& prize) {
  auto described = ChestInfoAward(prize.text).ItemData;
  if (!described) return;

  item.bonuses.vars = described->bonuses.vars;
  item.bonuses.count = static_cast<int32_t>(item.bonuses.vars.size());
}

// Makes the item that the prize's text describes. What the text leaves open is decided by chance.
Ptr<AwardItem> rollItem(Player& player, const PrizeText& prize, int level) {
  auto family = prize.itemFamily();
  auto rarity = prize.rarity();
  if (rarity == RarityType::none) rarity = rollRarity(player.dice);
  auto kind = player.dice.pick(kindsFor(prize, rarity, level));
  int itemLevel = rollItemLevel(player, family, kind, level);

  ++player.last_item;
  auto item = makeItem(family, kind, rarity, itemLevel, player.last_item);
  setBonuses(*item, prize);
  return make<AwardItem>(family, item);
}

// --- Other prizes ---

// Picks a random kind of booster that is open at this level. If none is open yet, picks one of those that open
// first.
BoosterType rollBooster(Dice& dice, int level) {
  int highestLevel = std::max(level, global().boosters_open_level);
  List<BoosterType> open;
  for (const auto& booster : global().boosters_config)
    if (booster->open_level <= highestLevel) open.push_back(booster->BoosterType());
  return dice.pick(open);
}

// Returns the amount of a prize. `amountIndex` is the part of the text in which it stands: 1 in "coins:500", and 2
// in "booster:hammer:2". The amount can also depend on the level:
//
//   coins  coins:0  coins:dynamic         the usual amount at this level
//   coins:dynamic:2  coins_dollar:2       twice the usual amount
uint64_t amountOf(const PrizeText& prize, int amountIndex, AwardType type, int level) {
  uint64_t usualAmount = amountAt(type, level);
  bool isDynamic = prize.part(amountIndex) == "dynamic";
  Text numberText = isDynamic ? prize.part(amountIndex + 1) : prize.part(amountIndex);
  if (numberText.empty()) return usualAmount;

  auto number = numberOf<uint32_t>(numberText);
  if (!number) refuse(prize);
  if (*number == 0) return usualAmount;

  bool isFactor = isDynamic || prize.nameHas("_dollar");
  return isFactor ? *number * usualAmount : *number;
}

// Makes the jewel for a text such as "jewelry_item:ring1". It belongs to the collection of the present season
// pass.
Ptr<AwardItem> rollSeasonJewel(Player& player, const PrizeText& prize, int level) {
  Text keyword = player.main.current_battlepass->set_keyword + "_" + prize.part(1);  // such as "kraken_ring1"
  Text jewel = "jewelry:legendary::" + keyword;  // the type is left open
  return rollItem(player, PrizeText(jewel), level);
}

// Makes the award for a text such as "booster:hammer:2", which means two hammers.
Ptr<AwardItem> boosterAward(const PrizeText& prize, int level) {
  Text keyword = prize.part(1);
  if (!global().GetBooster(keyword)) refuse(prize);
  uint64_t amount = amountOf(prize, /*amountIndex=*/2, AwardType::booster, level);
  return make<AwardItem>(AwardType::booster, keyword, amount);
}

// Makes the award for a text such as "booster_random:2", which means two boosters of one random kind.
Ptr<AwardItem> randomBoosterAward(Dice& dice, const PrizeText& prize, int level) {
  auto booster = rollBooster(dice, level);
  uint64_t amount = amountOf(prize, /*amountIndex=*/1, AwardType::booster_random, level);
  return make<AwardItem>(AwardType::booster, nameOf(booster), amount);
}

// Makes the award for the text "tower_perk:1", which means a random perk of the tower.
Ptr<AwardItem> towerPerkAward(Dice& dice) {
  auto perk = dice.pick(config<PrizeTables>().tower_perks);
  return make<AwardItem>(AwardType::tower_perk, enumOf<BonusesType>(perk));
}

// Makes the award for a text such as "skin:diver".
Ptr<AwardItem> skinAward(const PrizeText& prize) {
  auto skin = make<AwardItem>(AwardType::skin);
  skin->value = prize.part(1);
  return skin;
}

// Returns whether the prize's text begins with a known name, such as "coins" or "gadget_rare".
bool hasKnownName(const PrizeText& prize) {
  Text name = prize.part(0);
  if (enumOf<AwardType>(name) != AwardType::none) return true;

  // Names that contain the rarity of an item, such as "gadget_rare", have an enum of their own.
  return prize.isItem() && enumOf<ExtAwardType>(name) != ExtAwardType::none;
}

// Makes the awards for one prize text, such as "coins:100" or "booster:clock:2". Throws a Refusal if there is no
// such prize.
Awards rollPrize(GameServer& server, const PrizeText& prize, int level) {
  if (!hasKnownName(prize)) refuse(prize);

  auto& player = server.player;
  auto type = Enums::FixAwardType(enumOf<AwardType>(prize.part(0)));  // "coins_dollar" becomes `coins`
  if (type == AwardType::jewelry_item) return {rollSeasonJewel(player, prize, level)};
  if (prize.isItem()) return {rollItem(player, prize, level)};

  switch (type) {
    case AwardType::chest: return loot(server, enumOf<ChestType>(prize.part(1)), level);
    case AwardType::booster: return {boosterAward(prize, level)};
    case AwardType::booster_random: return {randomBoosterAward(player.dice, prize, level)};
    case AwardType::tower_perk: return {towerPerkAward(player.dice)};
    case AwardType::skin: return {skinAward(prize)};
    default: return {make<AwardItem>(type, amountOf(prize, /*amountIndex=*/1, type, level))};
  }
}

// Returns whether the player has a use for all of these prizes.
bool isUseful(GameServer& server, const Text& prizes) {
  auto awards = rollPreview(server, prizes, 0);
  return useful(server.player, awards).size() == awards.size();
}

// Picks a random item with this rarity. If the list has no such item, picks one whose rarity is the nearest to it.
PrizeText pickItem(Dice& dice, List<PrizeText> items, RarityType rarity) {
  auto distance = [rarity](const PrizeText& item) {
    return std::abs(static_cast<int>(item.rarity()) - static_cast<int>(rarity));
  };
  int nearest = INT32_MAX;
  for (const auto& item : items) nearest = std::min(nearest, distance(item));

  std::erase_if(items, [&](const PrizeText& item) { return distance(item) > nearest; });
  return dice.pick(items);
}

// Returns the rarity of each item in a chest. A chest that isn't in the settings has one item.
List<Text> rollRarities(Dice& dice, ChestType chest) {
  auto row = FindFirst(config<PrizeTables>().chest_items, &PrizeRow::keyword, nameOf(chest));
  if (row) return row->values;
  return {nameOf(rollRarity(dice))};
}

// Chooses the items for a chest from `possibleItems`.
Awards rollItemsOfChest(GameServer& server, ChestType chest, const List<PrizeText>& possibleItems, int level) {
  Awards items;
  auto& dice = server.player.dice;
  for (const auto& rarity : rollRarities(dice, chest)) {
    auto item = pickItem(dice, possibleItems, enumOf<RarityType>(rarity));
    append(items, roll(server, item.text, level));
  }
  return items;
}

// Picks one of the box's prizes for which the player has a use. If a test has ordered prizes, returns these.
Awards rollContents(GameServer& server, const BoxRules& box) {
  auto orderedPrizes = takeOrderedPrizes(server);
  if (!orderedPrizes.empty()) return orderedPrizes;

  auto prizes = box.prizes;
  std::erase_if(prizes, [&](const Text& prize) { return !isUseful(server, prize); });
  return roll(server, server.player.dice.pick(prizes));
}

// Takes the payment for `count` boxes. `way` says how the player pays. Free boxes cost nothing here, and the
// caller counts them.
void payBoxes(Player& player, const BoxRules& box, ChestOpenType way, int count) {
  bool isPack = way == ChestOpenType::pack && box.pack > 0;
  bool isFree = way == ChestOpenType::free && box.hasFree;

  if (way == ChestOpenType::ruby || isPack) pay(player, ResourceType::ruby, static_cast<uint64_t>(box.price * count));
  else if (way == ChestOpenType::ads) useToday(player, box.videosKey, box.videosADay);
  else if (!isFree) throw Refusal("no_box", nameOf(way));
}
}  // namespace

uint64_t coinsOfWin(int level) { return amountAt(AwardType::coins, level); }

void append(Awards& awards, const Awards& more) { awards.insert(awards.end(), more.begin(), more.end()); }

uint64_t takeOut(Awards& awards, AwardType type) {
  uint64_t sum = 0;
  for (const auto& award : awards)
    if (award->AwardType == type) sum += award->Value();

  std::erase_if(awards, [type](const auto& award) { return award->AwardType == type; });
  return sum;
}

// Adds up resources and boosters. All other awards, such as items, stay as they are.
Awards addedUp(const Awards& awards) {
  Awards sums;
  for (const auto& award : awards) {
    bool canBeAdded = award->ResourceType != ResourceType::none || award->AwardType == AwardType::booster;
    auto sameKind = std::ranges::find_if(
        sums, [&](const auto& sum) { return sum->type_ == award->type_ && sum->keyword == award->keyword; });

    if (canBeAdded && sameKind != sums.end()) {
      // Makes a new award, because the old one still belongs to `awards`.
      uint64_t sum = (*sameKind)->Value() + award->Value();
      *sameKind = make<AwardItem>(award->AwardType, award->keyword, sum);
    } else {
      sums.push_back(award);
    }
  }
  return sums;
}

Awards roll(GameServer& server, const Text& prizes, int level) {
  Awards awards;
  for (const auto& prize : ToStrings(prizes, ';')) {
    if (prize.empty()) continue;
    int prizeLevel = level ? level : server.player.level();
    append(awards, rollPrize(server, PrizeText(prize), prizeLevel));
  }
  return awards;
}

Awards rollPreview(GameServer& server, const Text& prizes, int64_t seed, int level) {
  // roll() changes the player's random numbers (`dice`) and the number of his last item. A preview must change
  // nothing, so both are restored afterwards.
  auto& player = server.player;
  auto dice = player.dice;
  auto lastItem = player.last_item;

  player.dice = Dice(static_cast<uint64_t>(seed));
  auto awards = roll(server, prizes, level);

  player.dice = dice;
  player.last_item = lastItem;
  return awards;
}

Awards loot(GameServer& server, ChestType chest, int level) {
  auto info = config<ChestsSettingData>().GetByType(chest);
  if (!info) throw Refusal("unknown_chest", nameOf(chest));

  auto prizesOrderedByTest = takeOrderedPrizes(server);
  if (!prizesOrderedByTest.empty()) return prizesOrderedByTest;

  // The preview lists what the chest can contain. The player gets all resources and boosters in this list, but only
  // some of the items.
  Awards awards;
  List<PrizeText> possibleItems;
  for (const auto& text : ToStrings(info->chest_preview, ';')) {
    PrizeText prize(text);
    bool areGloves = prize.part(0) == nameOf(AwardType::gloves);
    if (areGloves) continue;  // the player gets them only after a number of chests

    if (prize.isItem()) possibleItems.push_back(prize);
    else append(awards, roll(server, text, level));
  }

  if (!possibleItems.empty()) append(awards, rollItemsOfChest(server, chest, possibleItems, level));
  return awards;
}

Awards useful(const Player& player, Awards awards) {
  std::erase_if(awards, [&](const auto& award) { return !isUseful(player.main, *award); });
  return awards;
}

// Returns the player's gift for an occasion. Each occasion has a list of gifts, and `giftNumber` picks one,
// beginning with 1. If the player has no use for this gift, he gets the next useful one.
Awards gift(GameServer& server, const Text& occasion, int giftNumber) {
  auto gifts = FindFirst(config<PrizeTables>().gifts, &PrizeRow::keyword, occasion)->values;
  size_t picked = static_cast<size_t>(giftNumber - 1) % gifts.size();
  std::ranges::rotate(gifts, gifts.begin() + static_cast<std::ptrdiff_t>(picked));  // now the picked gift is the first

  auto useful = std::ranges::find_if(gifts, [&](const Text& text) { return isUseful(server, text); });
  return roll(server, useful == gifts.end() ? gifts.back() : *useful);
}

Awards takeOrderedPrizes(GameServer& server) {
  auto prizes = std::exchange(server.player.state<OrderedPrizes>().prizes, "");
  return roll(server, prizes);
}

ChestOpenType wayToOpen(const Text& name) {
  constexpr auto unknown = ChestOpenType::opened;  // a ChestOpenType, but not a way to open a box
  auto way = enumOf(name, unknown);
  if (way == unknown) throw Refusal("no_box", name);
  return way;
}

Awards openBox(GameServer& server, const BoxRules& box, ChestOpenType way, PaidPack& answer) {
  int count = way == ChestOpenType::pack ? box.pack : 1;
  payBoxes(server.player, box, way, count);
  writeRubies(server.player, answer);

  // Grants the prizes of each box before the next one is opened, because a prize can make later prizes useless.
  // For example, material for gloves is useless once the gloves have their last star.
  Awards awards;
  for (int i = 0; i < count; ++i) append(awards, grant(server, rollContents(server, box)));
  return awards;
}

// The test order `give PRIZES` gives the player these prizes now.
ORDER("give", GameServer& server, OrderWords& words) { give(server, words.rest()); }

// The test order `prize PRIZES` sets the prizes of the next chest, box, spin or won battle.
ORDER("prize", GameServer& server, OrderWords& words) {
  auto prizes = words.rest();
  roll(server, prizes);  // throws now if a prize is misspelt
  server.player.state<OrderedPrizes>().prizes = prizes;
}
