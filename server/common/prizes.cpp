// From a text to awards.
#include "engine/core/text.h"
#include "game/config/files/chests_setting_data.h"
#include "game/core/find.h"
#include "server/common.h"
#include "server/common/useful_prizes.h"
#include "server/items.h"

using StringExtensions::ToStrings;

namespace {
// content/static/prizes.json
struct Growth {
  RECORD(Growth);
  FIELD(keyword, Text);
  FIELD(first, double) = 0;
  FIELD(per_level, double) = 0;
};
struct PrizeRow {
  RECORD(PrizeRow);
  FIELD(keyword, Text);
  FIELD(values, List<Text>);
};
struct PrizeTables {
  RECORD(PrizeTables);
  FIELD(amounts, List<Ptr<Growth>>);
  FIELD(rarity_odds, List<int>);
  FIELD(chest_items, List<Ptr<PrizeRow>>);         // the rarity of each item; other chests hold one, by the odds
  FIELD(gifts, List<Ptr<PrizeRow>>);               // in turn
  FIELD(tower_perks, List<Text>);
  Text FileName() const { return "prizes"; }
};
DESCRIBE(Growth);
DESCRIBE(PrizeRow);
DESCRIBE(PrizeTables);

struct Promise {
  RECORD(Promise);
  FIELD(prizes, Text);
};
STATE(promise, Promise);

constexpr int levelSpread = 2;

uint64_t amountAt(AwardType type, int level) {
  auto growth = FindFirst(config<PrizeTables>().amounts, &Growth::keyword, nameOf(type));
  return growth ? static_cast<uint64_t>(growth->first + growth->per_level * level) : 1;
}

// One prize: "gadget:rare:fire".
struct Line {
  explicit Line(const Text& text) : text(text), parts(ToStrings(text, ':')) {}
  Text operator[](int index) const { return ListExtensions::GetByIndex(parts, index); }
  bool has(std::string_view word) const { return parts[0].contains(word); }

  // Of an item; else none.
  AwardType family() const {
    if (has("token") || has("upgrade")) return AwardType::none;
    if (has("jewelry")) return AwardType::jewelry;
    return has("gadget") ? AwardType::gadget : has("equipment") ? AwardType::equipment : AwardType::none;
  }
  RarityType rarity() const {
    for (auto rarity : {RarityType::common, RarityType::rare, RarityType::legendary})
      if (has(nameOf(rarity)) || (*this)[1] == nameOf(rarity)) return rarity;
    return RarityType::none;
  }

  Text text;
  List<Text> parts;
};

[[noreturn]] void refuse(const Line& line) { throw Refusal("unknown_prize", "there is no prize " + line.text); }

RarityType rollRarity(Dice& dice) {
  int draw = dice.below(100), rarity = 0;
  for (int odds : config<PrizeTables>().rarity_odds) {
    ++rarity;
    if ((draw -= odds) < 0) break;
  }
  return static_cast<RarityType>(rarity);
}

// Kinds that are found at this level; for who is too young for all of them, the first ones.
List<ItemKind> kindsFor(const Line& line, RarityType rarity, int level) {
  static const auto all = itemKinds(contentFolder());
  auto family = line.family();
  auto kinds = family == AwardType::gadget ? all.gadgets : family == AwardType::equipment ? all.equipment : all.jewelry;
  std::erase_if(kinds, [&](const ItemKind& kind) {
    if (!line[2].empty() && kind.slot != line[2] && kind.type_ != line[2]) return true;
    return !kind.rarity.has(nameOf(rarity)) || (line[3].empty() ? kind.chest : kind.keyword != line[3]);
  });
  if (kinds.empty()) refuse(line);
  int first = std::min_element(kinds.begin(), kinds.end(), [](const auto& a, const auto& b) {
                return a.level < b.level;
              })->level;
  std::erase_if(kinds, [&](const ItemKind& kind) { return kind.level > std::max(level, first); });
  return kinds;
}

// Does he own a piece of this slot that he can wear?
bool isSupplied(const Player& player, AwardType family, const ItemKind& kind) {
  const auto& main = player.main;
  const auto& items = family == AwardType::gadget      ? main.gadgets
                      : family == AwardType::equipment ? main.equipment
                                                       : main.jewelry;
  return std::ranges::any_of(items, [&](const auto& item) {
    return item->type_ == kind.type_ && (kind.slot.empty() || item->slot == kind.slot) && item->level <= player.level();
  });
}

Ptr<AwardItem> rollItem(Player& player, const Line& line, int level) {
  auto rarity = line.rarity() == RarityType::none ? rollRarity(player.dice) : line.rarity();
  auto kind = player.dice.pick(kindsFor(line, rarity, level));
  int itemLevel = std::max(1, level + player.dice.between(-levelSpread, levelSpread));
  if (!isSupplied(player, line.family(), kind)) itemLevel = std::min(itemLevel, player.level());
  auto item = makeItem(line.family(), kind, rarity, itemLevel, ++player.last_item);
  if (auto described = ChestInfoAward(line.text).ItemData) {
    item->bonuses.vars = described->bonuses.vars;
    item->bonuses.count = static_cast<int32_t>(item->bonuses.vars.size());
  }
  return make<AwardItem>(line.family(), item);
}

BoosterType rollBooster(Dice& dice, int level) {
  List<BoosterType> open;
  for (const auto& booster : global().boosters_config)
    if (booster->open_level <= std::max(level, global().boosters_open_level)) open.push_back(booster->BoosterType());
  return dice.pick(open);
}

uint64_t amountOf(const Line& line, int index, AwardType type, int level) {
  if (!line[index].empty() && line[index] != "dynamic" && !numberOf<uint32_t>(line[index])) refuse(line);
  auto stated = StringExtensions::ToUlong(line[index]);
  if (stated == 0) return amountAt(type, level);
  return line.has("_dollar") ? stated * amountAt(type, level) : stated;
}

Awards rollLine(GameServer& server, const Line& line, int level) {
  auto& player = server.player;
  auto type = Enums::FixAwardType(enumOf<AwardType>(line[0]));
  if (type == AwardType::jewelry_item) {
    auto keyword = player.main.current_battlepass->set_keyword + "_" + line[1];
    return {rollItem(player, Line("jewelry:legendary::" + keyword), level)};
  }
  if (type == AwardType::none && enumOf<ExtAwardType>(line[0]) == ExtAwardType::none) refuse(line);
  if (line.family() != AwardType::none) return {rollItem(player, line, level)};
  switch (type) {
    case AwardType::chest: return loot(server, enumOf<ChestType>(line[1]), level);
    case AwardType::booster:
      if (!global().GetBooster(line[1])) refuse(line);
      return {make<AwardItem>(type, line[1], amountOf(line, 2, type, level))};
    case AwardType::booster_random:
      return {
          make<AwardItem>(AwardType::booster, nameOf(rollBooster(player.dice, level)), amountOf(line, 1, type, level))};
    case AwardType::tower_perk:
      return {make<AwardItem>(type, enumOf<BonusesType>(player.dice.pick(config<PrizeTables>().tower_perks)))};
    case AwardType::skin: {
      auto skin = make<AwardItem>(type);
      skin->value = line[1];
      return {skin};
    }
    default: return {make<AwardItem>(type, amountOf(line, 1, type, level))};
  }
}

bool isUseful(GameServer& server, const Text& prizes) {
  auto awards = rollAside(server, prizes, 0);
  return useful(server.player, awards).size() == awards.size();
}

// One of the item lines, of this rarity if there is such a one, else of the nearest.
Line pickItem(Dice& dice, List<Line> lines, RarityType rarity) {
  auto distance = [rarity](const Line& line) {
    return std::abs(static_cast<int>(line.rarity()) - static_cast<int>(rarity));
  };
  int nearest = INT32_MAX;
  for (const auto& line : lines) nearest = std::min(nearest, distance(line));
  std::erase_if(lines, [&](const Line& line) { return distance(line) > nearest; });
  return dice.pick(lines);
}
}  // namespace

uint64_t coinsOfWin(int level) { return amountAt(AwardType::coins, level); }

void append(Awards& awards, const Awards& more) { awards.insert(awards.end(), more.begin(), more.end()); }

uint64_t takeOut(Awards& awards, AwardType type) {
  uint64_t sum = 0;
  std::erase_if(awards, [&](const auto& award) { return award->AwardType == type && (sum += award->Value(), true); });
  return sum;
}

Awards addedUp(const Awards& awards) {
  Awards sums;
  for (const auto& award : awards) {
    bool isAmount = award->ResourceType != ResourceType::none || award->AwardType == AwardType::booster;
    auto same = std::ranges::find_if(
        sums, [&](const auto& sum) { return sum->type_ == award->type_ && sum->keyword == award->keyword; });
    if (!isAmount || same == sums.end()) sums.push_back(award);
    else *same = make<AwardItem>(award->AwardType, award->keyword, (*same)->Value() + award->Value());
  }
  return sums;
}

Awards roll(GameServer& server, const Text& prizes, int level) {
  Awards awards;
  for (const auto& line : ToStrings(prizes, ';'))
    if (!line.empty()) append(awards, rollLine(server, Line(line), level ? level : server.player.level()));
  return awards;
}

Awards rollAside(GameServer& server, const Text& prizes, int64_t seed, int level) {
  auto& player = server.player;
  auto dice = std::exchange(player.dice, Dice(static_cast<uint64_t>(seed)));
  auto lastItem = player.last_item;
  auto awards = roll(server, prizes, level);
  player.dice = dice;
  player.last_item = lastItem;
  return awards;
}

Awards loot(GameServer& server, ChestType chest, int level) {
  auto info = config<ChestsSettingData>().GetByType(chest);
  if (!info) throw Refusal("unknown_chest", nameOf(chest));
  auto awards = promised(server);
  if (!awards.empty()) return awards;
  List<Line> items;
  for (const auto& text : ToStrings(info->chest_preview, ';')) {
    Line line(text);
    if (line.family() != AwardType::none) items.push_back(line);
    else if (line[0] != nameOf(AwardType::gloves)) append(awards, roll(server, text, level));
  }
  if (items.empty()) return awards;
  auto& dice = server.player.dice;
  auto fixed = FindFirst(config<PrizeTables>().chest_items, &PrizeRow::keyword, nameOf(chest));
  for (const auto& rarity : fixed ? fixed->values : List<Text>{nameOf(rollRarity(dice))})
    append(awards, roll(server, pickItem(dice, items, enumOf<RarityType>(rarity)).text, level));
  return awards;
}

Awards useful(const Player& player, Awards awards) {
  std::erase_if(awards, [&](const auto& award) { return !isUseful(player.main, *award); });
  return awards;
}

Awards gift(GameServer& server, const Text& occasion, int turn) {
  const auto& turns = FindFirst(config<PrizeTables>().gifts, &PrizeRow::keyword, occasion)->values;
  auto atTurn = [&](size_t later) { return turns[(static_cast<size_t>(turn - 1) + later) % turns.size()]; };
  size_t later = 0;
  while (later + 1 < turns.size() && !isUseful(server, atTurn(later))) ++later;
  return roll(server, atTurn(later));
}

Awards promised(GameServer& server) { return roll(server, std::exchange(server.player.state<Promise>().prizes, "")); }

Awards openBox(GameServer& server, const BoxRules& box, ChestOpenType way, PaidPack& answer) {
  auto& player = server.player;
  int boxes = way == ChestOpenType::pack ? box.pack : 1;
  bool isBought = way == ChestOpenType::ruby || (way == ChestOpenType::pack && box.pack > 0);
  if (isBought) pay(player, ResourceType::ruby, static_cast<uint64_t>(box.price * boxes));
  else if (way == ChestOpenType::ads) useToday(player, box.name, box.videosADay);
  else if (way != ChestOpenType::free || !box.hasFree) throw Refusal("no_box", nameOf(way));
  tellRubies(player, answer);
  Awards awards;
  for (int i = 0; i < boxes; ++i) {
    auto prizes = box.prizes;              // what the box before has completed takes no more from this one
    std::erase_if(prizes, [&](const Text& prize) { return !isUseful(server, prize); });
    auto inside = promised(server);
    append(awards, grant(server, inside.empty() ? roll(server, player.dice.pick(prizes)) : inside));
  }
  return awards;
}

// give PRIZES: now.
ORDER("give") { give(server, words.rest()); }

// prize PRIZES: with the next draw or won battle.
ORDER("prize") {
  auto prizes = words.rest();
  roll(server, prizes);                    // a misspelt one is refused now, not then
  server.player.state<Promise>().prizes = prizes;
}
