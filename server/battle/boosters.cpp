// What the player does between two turns: boosters, the rocket, getting up.
#include "server/battle/fight.h"

namespace {
using enum BonusesType;

constexpr int gettingUpPercent = 50;

FigureType colourOf(const Text& name) {
  auto colour = enumOf(name, FigureType::none);
  if (!FigureKind::IsColor(colour)) throw Refusal("unknown_colour", name);
  return colour;
}

// From stock, else at its price.
void takeBooster(Player& player, const BoostersConfig& booster, BattleBoosterPack& answer) {
  if (auto& held = boosterStock(player, booster.BoosterType()); held > 0) {
    --held;
    return;
  }
  if (payBooster(player, booster)) answer.bd_day_count = player.main.bd_day_count;
  if (booster.BuyType() == ResourceType::ruby) writeRubies(player, answer);
}

// A booster's answer can't tell of a win, so the last opponent keeps his last point.
void takeHealth(Fight& fight, BonusesType perk, BattleBoosterPack& answer) {
  double percent = fight.hero.perk(perk);
  if (percent <= 0) return;
  auto& opponent = fight.opponent();
  bool isLast = &opponent == &fight.battle.opponents.back() || fight.rigged() != BattleResult::none;
  answer.health_opp = opponent.health = std::max<int64_t>(opponent.health - opponent.share(percent), isLast ? 1 : 0);
}

void swingHammer(Fight& fight, BattleBoosterPack& answer) {
  auto canBreak = [](const Square& square) {
    return FigureKind::IsSoftBlock(square.token) || square.token == FigureType::stone;
  };
  for (int swing = 0; swing < fight.boosterValue(BoosterType::hammer); ++swing)
    for (auto at : fight.grid.where(canBreak)) {
      answer.sb_history.push_back(textOf(Cells{at}));
      fight.payFor({fight.grid.hit(at)});
    }
  fight.grid.settle(fight.chance);
  if (!answer.sb_history.empty()) takeHealth(fight, booster_hammer_health_take, answer);
}

void paint(Fight& fight, FigureType from, FigureType to) {
  fight.grid.paint(from, to);
  List<FigureType> others(std::begin(colours), std::end(colours));
  std::erase_if(others, [=](FigureType colour) { return colour == from || colour == to; });
  fight.dice.shuffle(others);
  others.resize(std::min(others.size(), static_cast<size_t>(fight.hero.perk(booster_paint_random))));
  for (auto colour : others) fight.grid.paint(colour, to);
}

void charge(Fighter& hero, FigureType colour) {
  if (hero.gadgets[static_cast<size_t>(colour)] == 0) throw Refusal("no_gadget", nameOf(colour));
  for (size_t slot = 0; slot < hero.gadgets.size(); ++slot) {
    int added = slot == static_cast<size_t>(colour) ? hero.needs[slot]
                                                    : static_cast<int>(hero.perk(booster_battery_reload_gadget));
    if (hero.gadgets[slot] > 0) hero.charges[slot] = std::min(hero.charges[slot] + added, hero.needs[slot]);
  }
}

void useBooster(Fight& fight, BoosterType type, const BattleBoosterPost& post, BattleBoosterPack& answer) {
  switch (type) {
    case BoosterType::hammer: return swingHammer(fight, answer);
    case BoosterType::aidkit:
      fight.restore(fight.hero, fight.boosterValue(type));
      return takeHealth(fight, booster_aidkit_reduce_opp, answer);
    case BoosterType::vortex:
      fight.grid.shuffle(fight.chance);
      fight.put({FigureType::X3}, static_cast<int>(fight.hero.perk(booster_vortex_x3_bonus)));
      return;
    case BoosterType::paint: return paint(fight, colourOf(post.from), colourOf(post.to));
    case BoosterType::battery: charge(fight.hero, colourOf(post.slot)); [[fallthrough]];
    default: fight.battle.boosters_on.push_back(nameOf(type));
  }
}

void payRocket(Player& player, BattleAirstrikePack& answer) {
  auto& rockets = stock(player, ResourceType::airstrikes);
  auto price = static_cast<uint64_t>(global().airstrike_use_price);
  bool isCheap = player.main.profile->airstrike_day_cnt++ < global().airstrike_discount_count;
  if (rockets > 0) --rockets;
  else payRubies(player, isCheap ? discounted(price, global().airstrike_day_discount) : price, answer);
  answer.airstrikes = static_cast<int64_t>(rockets);
}

// premium goes beyond the battle's limit.
void payGettingUp(Fight& fight, ResourceType currency) {
  auto& player = fight.server.player;
  auto& answer = fight.answer;
  if (currency == ResourceType::premium) {
    if (!hasPremium(player) || player.main.premium->revive_day_cnt >= global().premium_revive_day_limit)
      throw Refusal("no_premium");
    answer.premium_revive_day_cnt = ++player.main.premium->revive_day_cnt;
    return;
  }
  if (fight.battle.revives >= global().battle_revive_max) throw Refusal("revive_limit");
  auto& videos = player.main.profile->ads_revive_day_cnt;
  if (currency == ResourceType::ruby) payRubies(player, global().revive_price, answer);
  else if (currency == ResourceType::ads && global().IsAdsDayRevive(videos)) answer.ads_revive_day_cnt = ++videos;
  else throw Refusal("no_" + nameOf(currency));
}
}  // namespace

ENDPOINT("/battle/use_booster", BattleBoosterPost, BattleBoosterPack) {
  Fight fight(server);
  auto booster = global().GetBooster(post.keyword);
  if (!booster) throw Refusal("unknown_booster", post.keyword);
  if (fight.battle.boosters_used++ >= global().boosters_turn_use_limit) throw Refusal("booster_limit");
  takeBooster(server.player, *booster, answer);
  useBooster(fight, booster->BoosterType(), post, answer);
  count(server, Feat::booster);
  answer.done = true;
  answer.booster_heal = fight.opponent().stands() && fight.restore(fight.hero, fight.hero.perk(booster_heal));
  answer.health_my = fight.hero.health;
  fight.settleFall();
  auto step = fight.finish();
  answer.ret_map = step.ret_map;
  answer.ret_map_ext = step.ret_map_ext;
  answer.gadgets_load = step.gadgets_load;
  answer.battle_arr = step.battle_arr;
  answer.coins = step.coins;
}

// The client makes the hit itself, from the health that is left.
ENDPOINT("/battle/airstrike", NoForm, BattleAirstrikePack) {
  Fight fight(server);
  auto& battle = fight.battle;
  bool isOffered = !battle.isAgainstRival() && battle.kind != BattleType::hunt &&
                   global().airstrike_rivals_arr.has(battle.index + 1);
  if (!isOffered || battle.rockets++ >= global().airstrike_battle_use_count) throw Refusal("no_airstrike");
  payRocket(server.player, answer);
  auto& opponent = fight.opponent();
  answer.health_opp = opponent.health =
      std::max<int64_t>(opponent.health - opponent.share(global().airstrike_damage_from_health), 0);
  ++opponent.attacks_taken;
  fight.settleFall();
  // What the two answers have in common, they call alike.
  auto step = fight.finish();
  step.ruby = answer.ruby;
  readData(writeJson(step), answer);
}

ENDPOINT("/battle/revive", BattleRevivePost, BattleStepPack) {
  Fight fight(server, BattleStage::lost);
  auto& battle = fight.battle;
  if (battle.isAgainstRival()) throw Refusal("revive_limit");
  payGettingUp(fight, enumOf<ResourceType>(post.currency));
  battle.stage = BattleStage::running;
  battle.boosters_used = 0;
  battle.boosters_on.clear();
  auto& action = fight.act(ActionType::revive);
  action.revive = ++battle.revives;
  action.health_my = fight.hero.health = fight.hero.share(gettingUpPercent);
  fight.answer.valid = true;
  answer = fight.finish();
}
