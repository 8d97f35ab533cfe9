// What the player can do besides the turns: use boosters and the airstrike, and buy a revival after a defeat.
#include "server/battle/fight.h"

namespace {
using enum BonusesType;

constexpr int revivedPercent = 50;  // of the full health

FigureType colourOf(const Text& name) {
  auto colour = enumOf(name, FigureType::none);
  if (!FigureKind::IsColor(colour)) throw Refusal("unknown_colour", name);
  return colour;
}

// Counts one more booster in this turn. Throws a Refusal if the player has used too many. The opponent's attack
// sets the number back to 0.
void countBoosterOfTurn(Battle& battle) {
  if (battle.boosters_used >= global().boosters_turn_use_limit) throw Refusal("booster_limit");
  ++battle.boosters_used;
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

// A booster must not end the battle, because its answer can't tell the client that the battle is over. If a test
// has ordered the result of the battle, only an attack may knock out an opponent.
bool canBoosterKnockOut(const Fight& fight) {
  bool isLastOpponent = fight.battle.index + 1 == std::ssize(fight.battle.opponents);
  bool isResultOrdered = fight.orderedResult() != BattleResult::none;
  return !isLastOpponent && !isResultOrdered;
}

// Some perks let a booster also take health from the opponent. Takes this health.
void takeOpponentHealth(Fight& fight, BonusesType perk, BattleBoosterPack& answer) {
  double percent = fight.hero.perk(perk);
  if (percent <= 0) return;

  auto& opponent = fight.opponent();
  int64_t leastHealth = canBoosterKnockOut(fight) ? 0 : 1;
  opponent.health = std::max(opponent.health - opponent.shareOfHealth(percent), leastHealth);
  answer.health_opp = opponent.health;
}

// Hits one block or stone, and adds the hit to the answer.
void hitWithHammer(Fight& fight, CellPosition at, BattleBoosterPack& answer) {
  answer.sb_history.push_back(textOf(Cells{at}));
  auto broken = fight.grid.hit(at);
  if (!broken.isEmpty()) fight.payForBroken({broken});
}

// Hits each soft block and each stone as often as the booster's value says.
void useHammer(Fight& fight, BattleBoosterPack& answer) {
  auto canBreak = [](const Square& square) {
    return FigureKind::IsSoftBlock(square.token) || square.token == FigureType::stone;
  };
  double hitsForEach = fight.boosterValue(BoosterType::hammer);
  for (int hits = 0; hits < hitsForEach; ++hits) {
    for (auto at : fight.grid.where(canBreak)) hitWithHammer(fight, at, answer);
  }
  fight.grid.settle(fight.dice);

  bool hasHit = !answer.sb_history.empty();
  if (hasHit) takeOpponentHealth(fight, booster_hammer_health_take, answer);
}

// Gives all figures of the colour `from` the colour `to`. With a perk, the figures of some random other colours
// get the colour `to` as well.
void usePaint(Fight& fight, FigureType from, FigureType to) {
  fight.grid.paint(from, to);

  List<FigureType> otherColours(std::begin(colours), std::end(colours));
  std::erase_if(otherColours, [=](FigureType colour) { return colour == from || colour == to; });
  fight.dice.shuffle(otherColours);

  auto extraColours = static_cast<size_t>(fight.hero.perk(booster_paint_random));
  otherColours.resize(std::min(otherColours.size(), extraColours));
  for (auto colour : otherColours) fight.grid.paint(colour, to);
}

// Charges the gadget of this colour fully. If the hero has the perk for it, also charges the other gadgets in
// part.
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
  takeOpponentHealth(fight, booster_aidkit_reduce_opp, answer);
}

// Shuffles the board. A perk adds some Wilds (`X3`).
void useVortex(Fight& fight) {
  fight.grid.shuffle(fight.dice);
  fight.put({FigureType::X3}, static_cast<int>(fight.hero.perk(booster_vortex_x3_bonus)));
}

// The first four boosters work once. All others stay active: the battery until the player uses a gadget, and the
// rest until the opponent's turn is over.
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

// The perk `booster_heal` heals the hero after each booster, unless the booster has knocked the opponent out.
void healByBoosterPerk(Fight& fight, BattleBoosterPack& answer) {
  if (!fight.opponent().stands()) return;
  answer.booster_heal = fight.restoreHealth(fight.hero, fight.hero.perk(booster_heal));
}

// Copies the present board, coins and charges of the gadgets into the answer. `battle_arr` tells what has
// happened after a knockout, such as that the next opponent has come.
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

// Takes an airstrike from the player's stock. If there is none, the player pays rubies. The first airstrikes of a
// day are cheaper. Airstrikes from the stock also count as airstrikes of the day.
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

// Premium gives the player some revivals each day, even when the battle's limit is reached.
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

void payRevive(Fight& fight, ResourceType currency) {
  if (currency == ResourceType::premium) return payReviveWithPremium(fight);  // has a limit of its own
  if (fight.battle.revives >= global().battle_revive_max) throw Refusal("revive_limit");

  switch (currency) {
    case ResourceType::ruby: return payRubies(fight.server.player, global().revive_price, fight.answer);
    case ResourceType::ads: return payReviveWithVideo(fight);
    default: throw Refusal("no_" + nameOf(currency));
  }
}

// An airstrike can win the battle. The answer to a winning airstrike then needs the same prizes as the answer to
// a winning chain.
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

ENDPOINT("/battle/use_booster", BattleBoosterPost, BattleBoosterPack) {
  Fight fight(server);
  auto booster = global().GetBooster(post.keyword);
  if (!booster) throw Refusal("unknown_booster", post.keyword);
  countBoosterOfTurn(fight.battle);  // throws a Refusal if this turn has had its boosters

  takeBooster(server.player, *booster, answer);
  useBooster(fight, booster->BoosterType(), post, answer);
  count(server, Feat::booster);

  healByBoosterPerk(fight, answer);
  answer.done = true;
  answer.health_my = fight.hero.health;

  fight.handleKnockout();  // can bring the next opponent
  copyStep(fight.finish(), answer);
}

// An airstrike takes a part of the opponent's health. The answer contains only the opponent's remaining health,
// from which the client calculates the damage.
ENDPOINT("/battle/airstrike", NoForm, BattleAirstrikePack) {
  Fight fight(server);
  checkAirstrike(fight.battle);
  ++fight.battle.rockets;  // counts the airstrikes of this battle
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

ENDPOINT("/battle/revive", BattleRevivePost, BattleStepPack) {
  Fight fight(server, BattleStage::lost);
  auto& battle = fight.battle;
  if (battle.isAgainstRival()) throw Refusal("revive_limit");  // these battles have no revivals
  payRevive(fight, enumOf<ResourceType>(post.currency));

  battle.stage = BattleStage::running;
  battle.boosters_used = 0;
  battle.boosters_on.clear();
  ++battle.revives;
  fight.hero.health = fight.hero.shareOfHealth(revivedPercent);

  auto& action = fight.addAction(ActionType::revive);
  action.revive = battle.revives;
  action.health_my = fight.hero.health;
  fight.answer.valid = true;
  answer = fight.finish();
}
