// Attacks with chains and gadgets, and those of bots and bosses: how much damage they do, and how the perks of both
// fighters change it.
#include "server/battle/fight.h"

namespace {
using enum BonusesType;

constexpr double hitsOfFullDamage = 5;         // a hero's `damage` is that of a chain of five figures
constexpr double spreadPercent = 5;            // each hit does up to 5 % more or less
constexpr size_t longChain = 8;                // for the perk `megaline_damage`
constexpr double smallCoinsShare = 1.0 / 200;  // of the battle's coins, for a Wild and for overkill

// Returns the perk whose name consists of these parts, such as "line_damage_" and "fire".
double perkFor(const Fighter& fighter, const Text& prefix, const Text& name) {
  if (name.empty()) return 0;
  return fighter.perk(enumOf<BonusesType>(prefix + name));
}

// Returns the sum of the perks that increase the damage of this chain, in per cent.
double perksForChain(const Fighter& attacker, const TakenChain& chain) {
  double percent = perkFor(attacker, "line_damage_", nameOf(chain.kind));
  bool isLong = chain.figures.size() >= longChain;
  return isLong ? percent + attacker.perk(megaline_damage) : percent;
}

// Returns the damage of one of the hero's hits after his active boosters have increased it.
double withBoosters(const Fight& fight, double damage) {
  if (fight.isActive(BoosterType::rage)) damage *= more(fight.boosterValue(BoosterType::rage));
  if (fight.isActive(BoosterType::clock)) damage *= more(fight.hero.perk(booster_clock_add_damage));
  return damage;
}

// Returns whether this special changes the attacker's health.
bool changesAttacker(HitSpecialType special) {
  return special != HitSpecialType::none && special != HitSpecialType::block && special != HitSpecialType::dodge;
}

// Writes to a hit what else has happened: to `special` if the hero does it, otherwise to `special_opp`. The client
// takes both health fields for the attacker's, so only the attacker's own field is set.
void tellSpecial(BattleArr& action, bool isByHero, HitSpecialType special, const Fighter& attacker) {
  if (special == HitSpecialType::none) return;

  auto& specialField = isByHero ? action.special : action.special_opp;
  specialField = nameOf(special);
  if (!changesAttacker(special)) return;

  bool isHeroAttack = action.ActionType() == ActionType::hit_my;
  auto& healthField = isHeroAttack ? action.health_my : action.health_opp;
  healthField = attacker.health;
}
}  // namespace

// Returns by what the damage of a hit of this colour is multiplied. `percent` is the sum of the perks for this kind of
// attack.
double Fight::damageFactor(const Fighter& attacker, const Fighter& target, FigureType colour, double percent) const {
  percent += perkFor(attacker, "damage_", target.folk) + attacker.perk(damage_grows_before_turn) * battle.cycle;
  if (target.is_champion) percent += attacker.perk(boss_damage);
  if (battle.isAgainstRival()) percent += attacker.perk(pvp_damage);
  double factor = more(percent);

  double latePercent = lateDamagePercent();
  if (latePercent != 0) factor *= more(latePercent + attacker.perk(rage_damage_start));

  bool isWeak = target.weak_to == nameOf(colour);
  if (isWeak) factor *= more(global().battle_boss_double_dam);

  // The artifact `shackles` takes a boss's resistance away for the first attacks.
  bool isShackled = target.is_champion && target.attacks_taken < attacker.artifact(ArtifactType::shackles);
  bool resists = target.resists.has(nameOf(colour)) && !isShackled;
  if (resists) {
    double reduction = target.is_champion ? attacker.perk(boss_resistance_reduction) : 0;
    factor *= less(global().battle_boss_resist * less(reduction));
  }
  return factor;
}

// Decides by the attacker's perks whether a hit is critical, and increases its damage if so.
void Fight::rollCritical(const Fighter& attacker, const Fighter& target, Hit& hit) {
  double odds = attacker.perk(crit_chance) + (target.is_champion ? attacker.perk(boss_crit_chance) : 0);
  bool hasRage = &attacker == &hero && isActive(BoosterType::rage);
  if (hasRage) odds += attacker.perk(booster_rage_crit_chance);
  if (!dice.chance(odds)) return;

  hit.type = HitAttackType::crit;
  hit.damage *= more(global().battle_crit_hit + attacker.perk(crit_damage));
}

bool Fight::rollDodge(const Fighter& attacker, const Fighter& target, bool isBotAttack) {
  bool missesFirstTurn =
      isBotAttack && battle.cycle == 0 && playerBuff(battle, PlayerBuffType::boss_miss_first_turn) != 0;
  if (missesFirstTurn) return true;

  bool isFirstAttack = isBotAttack && attacker.blows_struck == 0;
  if (isFirstAttack && dice.chance(target.artifact(ArtifactType::invisibility_cloak))) return true;

  return dice.chance(target.perk(dodge));
}

// Lets the target dodge, block or reflect the hit. A reflected hit also hurts the attacker, but only a bot or a boss
// can be knocked out by it.
HitSpecialType Fight::defend(Fighter& attacker, Fighter& target, double& damage, bool isBotAttack) {
  if (!target.stands() || orderedResult() != BattleResult::none) return HitSpecialType::none;

  double fullDamage = damage;
  bool hasShield = &target == &hero && isActive(BoosterType::shield);
  if (hasShield) damage *= less(boosterValue(BoosterType::shield));

  if (rollDodge(attacker, target, isBotAttack)) {
    damage = 0;
    return HitSpecialType::dodge;
  }

  if (dice.chance(target.perk(block))) {
    damage *= less(global().battle_block + target.perk(block_reduce));
    return HitSpecialType::block;
  }

  bool isKnockout = std::llround(damage) >= target.health;
  if (isKnockout) return HitSpecialType::none;

  double shieldPercent = hasShield ? target.perk(booster_shield_reflect) : 0;
  bool isShieldReflecting = shieldPercent > 0;
  bool isReflected = isShieldReflecting || dice.chance(target.perk(reflection));
  if (!isReflected) return HitSpecialType::none;

  double percent = isShieldReflecting ? shieldPercent : global().battle_reflection + target.perk(reflection_power);
  int64_t leastHealth = isBotAttack ? 0 : 1;
  attacker.health = std::max<int64_t>(attacker.health - std::llround(fullDamage * percent / 100), leastHealth);
  return isShieldReflecting ? HitSpecialType::shield_reflect : HitSpecialType::reflection;
}

// Changes the damage so that the order "lose" is obeyed, and that a gentle opponent doesn't knock the hero out.
int64_t Fight::limitDamage(int64_t damage, const Fighter& target, bool isHeroAttack) const {
  int64_t knockout = target.health;
  bool mustLose = orderedResult() == BattleResult::lose;
  if (!isHeroAttack && mustLose) return std::max(damage, knockout);

  bool mustSpareTarget = isHeroAttack ? mustLose : battle.is_gentle;
  return mustSpareTarget ? std::min(damage, knockout - 1) : damage;
}

// Takes the damage from the target and adds the hit to the answer.
BattleArr& Fight::landHit(ActionType type, Fighter& attacker, Fighter& target, Hit hit) {
  bool isHeroAttack = &attacker == &hero;
  bool isBotAttack = !isHeroAttack && !battle.isAgainstRival();

  hit.damage *= more(spreadPercent * (2 * dice.share() - 1));
  auto special = defend(attacker, target, hit.damage, isBotAttack);
  int64_t damage = limitDamage(std::llround(hit.damage), target, isHeroAttack);

  auto& action = addAction(type);
  action.type_ = nameOf(hit.type);
  if (hit.effect != FigureType::none) action.effect = nameOf(hit.effect);
  action.damage = static_cast<uint64_t>(damage);
  action.turn = hit.move;
  tellSpecial(action, /*isByHero=*/!isHeroAttack, special, attacker);

  if (isHeroAttack) {
    bool isOverkill = damage > target.health;
    if (isOverkill) action.overkill_coins = earnCoins(coinsOfWin(battle.level) * smallCoinsShare, overkill_coins);
    battle.payback_count += 1 + global().battle_bonus_hit_count.GetByType(hit.effect);
  }

  target.health = std::max<int64_t>(target.health - damage, 0);
  return action;
}

// Heals the attacker after the first hit, by the booster `rage` or by the perk `vampiric_hit`.
void Fight::healAttacker(Fighter& attacker, BattleArr& firstHit) {
  // If the hit was reflected, it already tells the attacker's health, and an action can't tell two values.
  if (firstHit.IsHealthMy() || firstHit.IsHealthOpp()) return;

  bool isHero = &attacker == &hero;
  if (isHero && isActive(BoosterType::rage)) {
    bool isHealed = restoreHealth(attacker, attacker.perk(booster_rage_health));
    if (isHealed) {
      tellSpecial(firstHit, isHero, HitSpecialType::rage_health, attacker);
      return;
    }
  }

  if (!dice.chance(attacker.perk(vampiric_hit))) return;
  bool isHealed = restoreHealth(attacker, global().battle_vampiric_hit * more(attacker.perk(vampiric_heal)));
  if (isHealed) tellSpecial(firstHit, isHero, HitSpecialType::vampiric, attacker);
}

// After the order `win`, the hero's first attack knocks the opponent out.
void Fight::obeyOrderToWin(BattleArr& lastHit) {
  if (orderedResult() != BattleResult::win) return;
  lastHit.damage += static_cast<uint64_t>(opponent().health);
  opponent().health = 0;
}

// Hits once for each figure. A Wild comes last, and its hit counts several times.
void Fight::attackWithChain(Fighter& attacker, Fighter& target, const TakenChain& chain, int move) {
  bool isHero = &attacker == &hero;
  bool hasWild = chain.wild != FigureType::none;
  int64_t healthBefore = target.health;

  double factor = damageFactor(attacker, target, chain.kind, perksForChain(attacker, chain));
  double figureDamage = attacker.damage / hitsOfFullDamage * factor;
  if (chain.kind == FigureType::flask_rage) figureDamage *= 2;
  if (isHero) figureDamage = withBoosters(*this, figureDamage);

  int hitLimit = bossBuff(battle, BossBuffType::boss_fixed_hits);
  ChainAttack attack{.attacker = attacker,
                     .target = target,
                     .figureDamage = figureDamage,
                     .hitsLeft = hitLimit ? hitLimit : INT32_MAX,
                     .move = move};

  auto& firstHit = hitWithFigure(attack, chain.kind);
  healAttacker(attacker, firstHit);
  size_t plainFigures = chain.figures.size() - (hasWild ? 1 : 0);
  for (size_t i = 1; i < plainFigures; ++i) hitWithFigure(attack, chain.kind);
  if (hasWild) {
    auto& action = hitWithFigure(attack, chain.wild);
    if (isHero) action.bonus_coins = earnCoins(coinsOfWin(battle.level) * smallCoinsShare, bonushit_coins);
  }
  if (dice.chance(attacker.perk(add_attack))) hitWithFigure(attack, chain.kind).add_attack = true;

  ++target.attacks_taken;
  chargeGadget(attacker, chain);
  if (!isHero) return;

  obeyOrderToWin(*answer.battle_arr.back());
  hitWithRitualKnife(target, healthBefore - target.health);
}

// Hits the target with one figure of a chain. A Wild does the damage of several hits.
BattleArr& Fight::hitWithFigure(ChainAttack& attack, FigureType figure) {
  int hits = std::min(1 + global().battle_bonus_hit_count.GetByType(figure), attack.hitsLeft);
  attack.hitsLeft -= hits;

  Hit hit{.damage = attack.figureDamage * hits, .effect = figure, .move = attack.move};
  if (FigureKind::IsBonusFigure(figure)) {
    hit.type = HitAttackType::bonus;
    hit.damage *= more(attack.target.is_champion ? attack.attacker.perk(boss_bonus_hit) : 0);
  } else {
    rollCritical(attack.attacker, attack.target, hit);
  }

  bool isHero = &attack.attacker == &hero;
  return landHit(isHero ? ActionType::hit_my : ActionType::hit_opp, attack.attacker, attack.target, hit);
}

// Each figure of a chain charges the gadget of its colour.
void Fight::chargeGadget(Fighter& fighter, const TakenChain& chain) {
  if (!FigureKind::IsColor(chain.kind)) return;

  auto slot = static_cast<size_t>(chain.kind);
  if (fighter.gadgets[slot] <= 0) return;
  fighter.charges[slot] = std::min(fighter.charges[slot] + static_cast<int>(chain.figures.size()), fighter.needs[slot]);
}

// The artifact `ritual_knife` adds a share of the chain's damage.
void Fight::hitWithRitualKnife(Fighter& target, int64_t chainDamage) {
  int64_t damage = chainDamage * hero.artifact(ArtifactType::ritual_knife) / 100;
  if (damage <= 0 || !target.stands()) return;
  if (orderedResult() != BattleResult::none) return;

  target.health = std::max<int64_t>(target.health - damage, 0);
  addAction(ActionType::ritual_knife).health_opp = target.health;
}

// Shoots with the gadget of this colour, sometimes twice, and empties its charge.
void Fight::attackWithGadget(Fighter& attacker, Fighter& target, FigureType colour, int move) {
  bool isHero = &attacker == &hero;
  auto slot = static_cast<size_t>(colour);

  double percent = attacker.perk(gadget_damage_all) + perkFor(attacker, "gadget_damage_", nameOf(colour));
  if (isHero) {
    bool hadBattery = std::erase(battle.boosters_on, nameOf(BoosterType::battery)) > 0;
    if (hadBattery) percent += attacker.perk(booster_battery_gadget_damage);
  }

  auto shoot = [&]() -> BattleArr& {
    double damage = attacker.gadgets[slot] * damageFactor(attacker, target, colour, percent);
    Hit hit{.damage = damage, .effect = colour, .move = move};
    return landHit(isHero ? ActionType::hit_my : ActionType::hit_opp_gadget, attacker, target, hit);
  };
  shoot();
  bool shootsTwice = target.stands() && dice.chance(attacker.perk(gadget_add_attack));
  if (shootsTwice) shoot().double_attack = true;

  if (isHero) obeyOrderToWin(*answer.battle_arr.back());
  attacker.charges[slot] = 0;
  ++target.attacks_taken;
}

BattleArr& Fight::attackHero(double factor) {
  auto& attacker = opponent();
  double damage = attacker.damage * factor * more(lateDamagePercent());
  if (attacker.is_champion) damage *= less(hero.perk(boss_reduction));
  damage += static_cast<double>(hero.health) * bossBuff(battle, BossBuffType::boss_take_health) / 100;

  auto& action = landHit(ActionType::hit_opp, attacker, hero, {.damage = damage});
  ++attacker.blows_struck;
  battle.boosters_used = 0;
  return action;
}
