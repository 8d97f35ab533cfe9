// What the player can do besides the turns: use boosters and the airstrike, and buy a revival after a defeat.
#include "server/battle/fight.h"

namespace {
using enum BonusesType;

constexpr int revivedPercent = 50;  // the health of a revived hero, in per cent of his full health

// Returns the colour with this name. Throws a Refusal if there is none.
FigureType colourOf(const Text& name) {
  auto colour = enumOf(name, FigureType::none);
  if (!FigureKind::IsColor(colour)) throw Refusal("unknown_colour", name);
  return colour;
}

// Throws a Refusal if the player has already used as many boosters in this turn as are allowed.
void checkBoosterLimit(const Battle& battle) {
  if (battle.boosters_used >= global().boosters_turn_use_limit) throw Refusal("booster_limit");
}

// Takes a booster from the player's stock. If there is none, the player pays its price.
void takeBooster(Player& player, const BoostersConfig& booster, BattleBoosterPack& answer) {
  auto& inStock = boosterStock(player, booster.BoosterType());
  if (inStock > 0) {
    --inStock;
    return;
  }

  bool usedDiscount = payBooster(player, booster);
  if (usedDiscount) answer.bd_day_count = player.main.bd_day_count;
  if (booster.BuyType() == ResourceType::ruby) writeRubies(player, answer);
}

// Returns whether a booster can take the opponent's last health. It can't if this would end the battle, because
// the answer to a booster can't say that the battle is over.
bool canBoosterKnockOut(const Fight& fight) {
  bool isLastOpponent = fight.battle.index + 1 == std::ssize(fight.battle.opponents);
  return !isLastOpponent && !fight.isResultOrderedByTest();
}

// Takes health from the opponent if the hero has this perk for a booster. The perk says how many per cent.
void hurtOpponentByPerk(Fight& fight, BonusesType perk, BattleBoosterPack& answer) {
  double percent = fight.hero.perk(perk);
  if (percent <= 0) return;

  auto& opponent = fight.opponent();
  int64_t leastHealth = canBoosterKnockOut(fight) ? 0 : 1;
  opponent.health = std::max(opponent.health - opponent.shareOfHealth(percent), leastHealth);
  answer.health_opp = opponent.health;
}

// Hits one block or stone, and adds its cell to the list of hits in the answer.
void hitWithHammer(Fight& fight, CellPosition at, BattleBoosterPack& answer) {
  auto& hitCells = answer.sb_history;
  hitCells.push_back(textOf(Cells{at}));

  auto broken = fight.grid.hit(at);
  if (!broken.isEmpty()) fight.payForBroken({broken});
}

// Hits each soft block and each stone several times. The value of the booster says how often.
void useHammer(Fight& fight, BattleBoosterPack& answer) {
  auto canBreak = [](const Square& square) {
    return FigureKind::IsSoftBlock(square.token) || square.token == FigureType::stone;
  };
  bool hasTarget = !fight.grid.where(canBreak).empty();
  double hitsForEach = fight.boosterValue(BoosterType::hammer);
  for (int hits = 0; hits < hitsForEach; ++hits) {
    for (auto at : fight.grid.where(canBreak)) hitWithHammer(fight, at, answer);
  }
  fight.grid.settle(fight.dice);

  if (hasTarget) hurtOpponentByPerk(fight, booster_hammer_health_take, answer);
}

// Gives all figures of the colour `from` the colour `to`. With a perk, some random other colours are repainted,
// too.
void usePaint(Fight& fight, FigureType from, FigureType to) {
  fight.grid.paint(from, to);

  List<FigureType> otherColours(std::begin(colours), std::end(colours));
  std::erase_if(otherColours, [=](FigureType colour) { return colour == from || colour == to; });
  fight.dice.shuffle(otherColours);

  auto extraColours = static_cast<size_t>(fight.hero.perk(booster_paint_random));
  otherColours.resize(std::min(otherColours.size(), extraColours));
  for (auto colour : otherColours) fight.grid.paint(colour, to);
}

// Charges the gadget of this colour fully. If the hero has a perk for it, his other gadgets are charged a little,
// too.
void useBattery(Fighter& hero, FigureType colour) {
  auto chosenSlot = static_cast<size_t>(colour);  // each colour has a slot of its own
  if (!hero.hasGadget(chosenSlot)) throw Refusal("no_gadget", nameOf(colour));

  int chargeOfOthers = static_cast<int>(hero.perk(booster_battery_reload_gadget));
  for (size_t slot = 0; slot < hero.gadgets.size(); ++slot) {
    if (!hero.hasGadget(slot)) continue;
    int added = slot == chosenSlot ? hero.needs[slot] : chargeOfOthers;
    hero.charges[slot] = std::min(hero.charges[slot] + added, hero.needs[slot]);
  }
}

void useAidKit(Fight& fight, BattleBoosterPack& answer) {
  fight.restoreHealth(fight.hero, fight.boosterValue(BoosterType::aidkit));
  hurtOpponentByPerk(fight, booster_aidkit_reduce_opp, answer);
}

// Shuffles the board. With a perk, some figures become Wilds (`X3`), which fit every colour.
void useVortex(Fight& fight) {
  fight.grid.shuffle(fight.dice);
  fight.put({FigureType::X3}, static_cast<int>(fight.hero.perk(booster_vortex_x3_bonus)));
}

// Uses a booster. Four kinds have their whole effect at once. All others stay active: the battery until the player
// uses a gadget, and the rest until the opponent's turn is over.
void useBooster(Fight& fight, BoosterType type, const BattleBoosterPost& post, BattleBoosterPack& answer) {
  switch (type) {
    case BoosterType::hammer: return useHammer(fight, answer);
    case BoosterType::aidkit: return useAidKit(fight, answer);
    case BoosterType::vortex: return useVortex(fight);
    case BoosterType::paint: return usePaint(fight, colourOf(post.from), colourOf(post.to));
    default: break;
  }

  // The battery charges a gadget at once. It also stays active, because a perk lets it increase the damage of the
  // next gadget.
  if (type == BoosterType::battery) useBattery(fight.hero, colourOf(post.slot));
  fight.battle.boosters_on.push_back(nameOf(type));
}

// Heals the hero after a booster, if he has the perk `booster_heal` and the booster hasn't knocked the opponent
// out.
void healByBoosterPerk(Fight& fight, BattleBoosterPack& answer) {
  if (!fight.opponent().stands()) return;
  answer.booster_heal = fight.restoreHealth(fight.hero, fight.hero.perk(booster_heal));
}

// Copies the present board, the coins and the charges of the gadgets into the answer. `battle_arr` tells the
// client what else has happened, for example that the next opponent has come.
void copyStep(const BattleStepPack& step, BattleBoosterPack& answer) {
  answer.ret_map = step.ret_map;
  answer.ret_map_ext = step.ret_map_ext;
  answer.gadgets_load = step.gadgets_load;
  answer.battle_arr = step.battle_arr;
  answer.coins = step.coins;
}

// Throws a Refusal if the player can't use an airstrike now.
void checkAirstrike(const Battle& battle) {
  bool hasAirstrikes = !battle.isAgainstRival() && battle.kind != BattleType::hunt;
  bool isOffered = hasAirstrikes && global().airstrike_rivals_arr.has(battle.index + 1);
  if (!isOffered) throw Refusal("no_airstrike");
  if (battle.rockets >= global().airstrike_battle_use_count) throw Refusal("no_airstrike");
}

// Takes an airstrike from the player's stock. If there is none, he pays rubies. The first airstrikes of a day have
// a discount. An airstrike from the stock uses up one of these discounts, too.
void payAirstrike(Player& player, BattleAirstrikePack& answer) {
  auto& inStock = stock(player, ResourceType::airstrikes);
  auto& strikesToday = player.main.profile->airstrike_day_cnt;
  bool hasDiscount = strikesToday < global().airstrike_discount_count;
  ++strikesToday;

  if (inStock > 0) {
    --inStock;
  } else {
    auto fullPrice = static_cast<uint64_t>(global().airstrike_use_price);
    auto price = hasDiscount ? discounted(fullPrice, global().airstrike_day_discount) : fullPrice;
    payRubies(player, price, answer);
  }
  answer.airstrikes = static_cast<int64_t>(inStock);
}

// Takes one of the free revivals that a player with premium has each day. He can use them even if the limit of the
// battle is reached.
void payReviveWithPremium(Fight& fight) {
  auto& player = fight.server.player;
  const auto& premium = player.main.premium;
  bool hasRevivalsLeft = hasPremium(player) && premium->revive_day_cnt < global().premium_revive_day_limit;
  if (!hasRevivalsLeft) throw Refusal("no_premium");

  ++premium->revive_day_cnt;
  fight.answer.premium_revive_day_cnt = premium->revive_day_cnt;
}

void payReviveWithVideo(Fight& fight) {
  auto& videosToday = fight.server.player.main.profile->ads_revive_day_cnt;
  if (!global().IsAdsDayRevive(videosToday)) throw Refusal("no_ads");

  ++videosToday;
  fight.answer.ads_revive_day_cnt = videosToday;
}

// Takes the payment for a revival. Throws a Refusal if the player can't pay in this way.
void payRevive(Fight& fight, ResourceType currency) {
  if (currency == ResourceType::premium) return payReviveWithPremium(fight);  // has a limit for each day instead
  if (fight.battle.revives >= global().battle_revive_max) throw Refusal("revive_limit");

  switch (currency) {
    case ResourceType::ruby: return payRubies(fight.server.player, global().revive_price, fight.answer);
    case ResourceType::ads: return payReviveWithVideo(fight);
    default: throw Refusal("no_" + nameOf(currency));
  }
}

// Copies the prizes of a won battle into the answer, because an airstrike can win the battle.
void copyPrizes(const BattleStepPack& step, BattleAirstrikePack& answer) {
  answer.awards = step.awards;
  answer.box_mode = step.box_mode;
  answer.ads_box_day_cnt = step.ads_box_day_cnt;
  answer.jewelry_mode = step.jewelry_mode;
  answer.jewelry_box = step.jewelry_box;
  answer.tower_id = step.tower_id;
  answer.tower_box_loot = step.tower_box_loot;
  answer.tower_box_free_open_add = step.tower_box_free_open_add;
}
}  // namespace

ENDPOINT("/battle/use_booster", GameServer& server, const BattleBoosterPost& post, BattleBoosterPack& answer) {
  Fight fight(server);
  auto booster = global().GetBooster(post.keyword);
  if (!booster) throw Refusal("unknown_booster", post.keyword);
  checkBoosterLimit(fight.battle);

  ++fight.battle.boosters_used;
  takeBooster(server.player, *booster, answer);
  useBooster(fight, booster->BoosterType(), post, answer);
  count(server, Feat::booster);

  healByBoosterPerk(fight, answer);
  answer.done = true;
  answer.health_my = fight.hero.health;

  fight.handleKnockout();
  copyStep(fight.finish(), answer);
}

// Takes a part of the opponent's health by an airstrike. The answer contains only the health that the opponent has
// left, from which the client calculates the damage.
ENDPOINT("/battle/airstrike", GameServer& server, const NoForm&, BattleAirstrikePack& answer) {
  Fight fight(server);
  checkAirstrike(fight.battle);
  int& airstrikesUsed = fight.battle.rockets;
  ++airstrikesUsed;
  payAirstrike(server.player, answer);

  auto& opponent = fight.opponent();
  int64_t damage = opponent.shareOfHealth(global().airstrike_damage_from_health);
  opponent.health = std::max<int64_t>(opponent.health - damage, 0);
  answer.health_opp = opponent.health;
  ++opponent.attacks_taken;
  fight.handleKnockout();

  auto step = fight.finish();
  answer.battle_arr = step.battle_arr;
  answer.coins = step.coins;
  copyPrizes(step, answer);
}

ENDPOINT("/battle/revive", GameServer& server, const BattleRevivePost& post, BattleStepPack& answer) {
  Fight fight(server, BattleStage::lost);
  auto& battle = fight.battle;
  if (battle.isAgainstRival()) throw Refusal("revive_limit");  // these battles have no revivals
  payRevive(fight, enumOf<ResourceType>(post.currency));

  battle.stage = BattleStage::running;
  battle.allowNewBoosters();
  battle.boosters_on.clear();
  ++battle.revives;
  fight.hero.health = fight.hero.shareOfHealth(revivedPercent);

  auto& action = fight.addAction(ActionType::revive);
  action.revive = battle.revives;
  action.health_my = fight.hero.health;
  fight.answer.valid = true;
  answer = fight.finish();
}
