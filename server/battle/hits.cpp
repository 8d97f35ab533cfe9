// Calculates the damage of all attacks: with chains, with gadgets, and by bots and bosses. The perks of both
// fighters change this damage.
#include "server/battle/fight.h"

namespace {
using enum BonusesType;

constexpr double hitsOfFullDamage = 5;         // a hero's `damage` is the damage of a chain of five figures
constexpr double spreadPercent = 5;            // each hit does up to 5 % more or less
constexpr size_t longChain = 8;                // the shortest chain for which the perk `megaline_damage` works
constexpr double rageFlaskFactor = 2;          // a chain of rage flasks does more damage than one of a colour
constexpr double smallCoinsShare = 1.0 / 200;  // a Wild or an overkill brings this share of the battle's coins

// Returns the value of the perk whose name consists of these parts, for example "line_damage_" and "fire".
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

// Tells the client that something special has happened with a hit, such as a dodge. The action has two fields for
// this: `special` if the hero has done it, and `special_opp` if the opponent has.
void tellSpecial(BattleArr& hit, bool isByHero, HitSpecialType special) {
  if (special == HitSpecialType::none) return;

  auto& field = isByHero ? hit.special : hit.special_opp;
  field = nameOf(special);
}

// Returns how many hits of a chain do damage. A boss can have a buff that limits them.
int hitLimitOfChain(const Battle& battle) {
  int limit = bossBuff(battle, BossBuffType::boss_fixed_hits);
  return limit != 0 ? limit : INT32_MAX;
}

// Returns how many hits a figure is worth. A Wild, which fits every colour, is worth several.
int hitsOf(FigureType figure) { return 1 + global().battle_bonus_hit_count.GetByType(figure); }

// Ends the booster `battery`, which lasts until the hero uses a gadget. Returns by how many per cent it increases
// the damage of this gadget. That is 0 unless the hero has the perk for it.
double useUpBattery(Fight& fight) {
  bool wasActive = std::erase(fight.battle.boosters_on, nameOf(BoosterType::battery)) > 0;
  return wasActive ? fight.hero.perk(booster_battery_gadget_damage) : 0;
}

// Tells the client the attacker's new health, if the hit has changed it. The client itself calculates the health
// of the target.
void tellAttackerHealth(BattleArr& hit, const Fighter& attacker) {
  bool isHeroAttack = hit.ActionType() == ActionType::hit_my;
  auto& field = isHeroAttack ? hit.health_my : hit.health_opp;
  field = attacker.health;
}

// Tells the client how the target has defended itself. A reflected hit has also hurt the attacker.
void tellDefence(BattleArr& hit, const Fighter& attacker, bool isByHero, HitSpecialType defence) {
  tellSpecial(hit, isByHero, defence);
  bool isReflected = defence == HitSpecialType::reflection || defence == HitSpecialType::shield_reflect;
  if (isReflected) tellAttackerHealth(hit, attacker);
}

// Returns whether the target has reflected this hit. Only then does the hit contain a health, that of the attacker.
// Call this before the attacker is healed, because a healing also writes his health to the hit.
bool wasReflected(const BattleArr& hit) { return hit.IsHealthMy() || hit.IsHealthOpp(); }

// Returns by how many per cent a target's resistance lowers the damage. A perk of the attacker weakens the
// resistance of bosses.
double resistPercent(const Fighter& attacker, const Fighter& target) {
  double reduction = target.is_champion ? attacker.perk(boss_resistance_reduction) : 0;
  return global().battle_boss_resist * less(reduction);
}

// Returns the factor by which the target's weakness or resistance to this colour changes the damage.
double colourFactor(const Fighter& attacker, const Fighter& target, FigureType colour) {
  double factor = 1;
  bool isWeak = target.weak_to == nameOf(colour);
  if (isWeak) factor *= more(global().battle_boss_double_dam);

  // The artifact `shackles` takes a boss's resistance away for the first attacks.
  bool isShackled = target.is_champion && target.attacks_taken < attacker.artifact(ArtifactType::shackles);
  bool resists = target.resists.has(nameOf(colour)) && !isShackled;
  if (resists) factor *= less(resistPercent(attacker, target));
  return factor;
}
}  // namespace

// Returns the factor by which perks, a long battle and the target's colours change the damage of a hit. `percent`
// is the sum of the perks that work only for this kind of attack, such as a long chain. This function adds the
// perks that work for every attack.
double Fight::damageFactor(const Fighter& attacker, const Fighter& target, FigureType colour, double percent) const {
  double groupPercent = perkFor(attacker, "damage_", target.folk);  // such as the perk `damage_bandit`
  double growthPercent = attacker.perk(damage_grows_before_turn) * battle.cycle;  // for each round that is over
  percent += groupPercent + growthPercent;
  if (target.is_champion) percent += attacker.perk(boss_damage);
  if (battle.isAgainstRival()) percent += attacker.perk(pvp_damage);

  return more(percent) * rageFactor(attacker) * colourFactor(attacker, target, colour);
}

// Returns the factor by which the attacker's damage has grown in a long battle. Once the damage has begun to grow,
// a perk of the attacker increases it further.
double Fight::rageFactor(const Fighter& attacker) const {
  double ragePercent = longBattlePercent();
  if (ragePercent == 0) return 1;
  return more(ragePercent + attacker.perk(rage_damage_start));
}

// Decides by the attacker's perks whether a hit is critical, and increases its damage if so.
void Fight::rollCritical(const Fighter& attacker, const Fighter& target, Hit& hit) {
  double odds = attacker.perk(crit_chance) + (target.is_champion ? attacker.perk(boss_crit_chance) : 0);
  if (hasBooster(attacker, BoosterType::rage)) odds += attacker.perk(booster_rage_crit_chance);
  if (!dice.chance(odds)) return;

  hit.type = HitAttackType::crit;
  hit.damage *= more(global().battle_crit_hit + attacker.perk(crit_damage));
}

// Lets the target defend itself against a hit. Its shield lowers the damage. It can also dodge, block or reflect
// the hit.
Fight::DefendedHit Fight::defend(Fighter& attacker, const Fighter& target, double fullDamage) {
  bool canDefend = target.stands() && !isResultOrderedByTest();
  if (!canDefend) return {HitSpecialType::none, fullDamage};

  // less(30) is the factor 0.7, which takes away 30 % of the damage.
  bool hasShield = hasBooster(target, BoosterType::shield);
  double damage = hasShield ? fullDamage * less(boosterValue(BoosterType::shield)) : fullDamage;

  if (rollDodge(attacker, target)) return {HitSpecialType::dodge, 0};

  bool isBlocked = dice.chance(target.perk(block));
  if (isBlocked) {
    double blockedPercent = global().battle_block + target.perk(block_reduce);
    return {HitSpecialType::block, damage * less(blockedPercent)};
  }

  // A target that is knocked out can't reflect the hit, so one hit never knocks out both fighters.
  bool isKnockout = std::llround(damage) >= target.health;
  if (isKnockout) return {HitSpecialType::none, damage};

  // A reflected hit hurts the target as usual. It also hurts the attacker, by a share of the damage that the hit
  // would have done without a shield.
  HitSpecialType reflected = tryReflect(attacker, target, fullDamage);
  return {reflected, damage};
}

bool Fight::rollDodge(const Fighter& attacker, const Fighter& target) {
  // A buff and an artifact can protect the player's hero, but only from bots and bosses.
  if (isBot(attacker)) {
    bool isFirstRound = battle.cycle == 0;
    if (isFirstRound && playerBuff(battle, PlayerBuffType::boss_miss_first_turn) != 0) return true;

    bool isFirstAttack = attacker.blows_struck == 0;
    if (isFirstAttack && dice.chance(target.artifact(ArtifactType::invisibility_cloak))) return true;
  }

  return dice.chance(target.perk(dodge));
}

// Lets the target reflect the hit. With the perk `booster_shield_reflect`, an active booster `shield` reflects
// every hit. Otherwise, the perk `reflection` decides by chance.
HitSpecialType Fight::tryReflect(Fighter& attacker, const Fighter& target, double damage) {
  bool doesShieldReflect = hasBooster(target, BoosterType::shield) && target.perk(booster_shield_reflect) > 0;
  if (doesShieldReflect) {
    hurtByReflection(attacker, damage, target.perk(booster_shield_reflect));
    return HitSpecialType::shield_reflect;
  }

  if (!dice.chance(target.perk(reflection))) return HitSpecialType::none;
  hurtByReflection(attacker, damage, global().battle_reflection + target.perk(reflection_power));
  return HitSpecialType::reflection;
}

// Hurts the attacker by `percent` of the damage. A reflected hit can knock out a bot or a boss, but never a hero.
void Fight::hurtByReflection(Fighter& attacker, double damage, double percent) {
  int64_t leastHealth = isBot(attacker) ? 0 : 1;
  attacker.health = std::max<int64_t>(attacker.health - std::llround(damage * percent / 100), leastHealth);
}

// Returns how much of the damage the target really takes. Some battles can't knock out the hero. If a test has
// ordered that the player loses, the next attack knocks out the hero, and no hit knocks out the opponent.
int64_t Fight::limitDamage(int64_t damage, const Fighter& target) const {
  int64_t knockoutDamage = target.health;
  int64_t gentleDamage = std::min(damage, knockoutDamage - 1);

  if (!isHero(target)) return isLossOrderedByTest() ? gentleDamage : damage;
  if (isLossOrderedByTest()) return std::max(damage, knockoutDamage);
  return battle.is_gentle ? gentleDamage : damage;
}

// Lowers the target's health by the hit's damage, and adds the hit to the answer.
BattleArr& Fight::landHit(ActionType type, Fighter& attacker, Fighter& target, Hit hit) {
  double randomFactor = more(spreadPercent * (2 * dice.share() - 1));
  auto defended = defend(attacker, target, hit.damage * randomFactor);
  int64_t damage = limitDamage(std::llround(defended.damage), target);

  auto& action = addHit(type, hit, damage);
  tellDefence(action, attacker, /*isByHero=*/isHero(target), defended.defence);

  if (isHero(attacker)) {
    earnOverkill(action, /*extraDamage=*/damage - target.health);

    int& hitsSinceCounterattack = battle.payback_count;
    hitsSinceCounterattack += hitsOf(hit.effect);
  }

  target.health = std::max<int64_t>(target.health - damage, 0);
  return action;
}

// Adds an action that tells the client about a hit.
BattleArr& Fight::addHit(ActionType type, const Hit& hit, int64_t damage) {
  auto& action = addAction(type);
  action.type_ = nameOf(hit.type);
  if (hit.effect != FigureType::none) action.effect = nameOf(hit.effect);
  action.damage = static_cast<uint64_t>(damage);
  action.turn = hit.move;
  return action;
}

// Pays some coins if a hit of the hero has done more damage than the opponent had health.
void Fight::earnOverkill(BattleArr& hit, int64_t extraDamage) {
  if (extraDamage <= 0) return;
  double coins = static_cast<double>(coinsOfWin(battle.level)) * smallCoinsShare;
  hit.overkill_coins = earnCoins(coins, /*perk=*/overkill_coins);
}

// Heals the attacker by the first hit of his chain, if he has a perk for it and the target hasn't reflected the
// hit.
void Fight::healAfterFirstHit(Fighter& attacker, BattleArr& firstHit) {
  if (wasReflected(firstHit)) return;

  auto healing = tryHealByHit(attacker);
  if (healing == HitSpecialType::none) return;

  tellSpecial(firstHit, /*isByHero=*/isHero(attacker), healing);
  tellAttackerHealth(firstHit, attacker);
}

// Heals the attacker if the booster `rage` or the perk `vampiric_hit` allows it. Returns which of the two has
// healed him, or `none`.
HitSpecialType Fight::tryHealByHit(Fighter& attacker) {
  double ragePercent = hasBooster(attacker, BoosterType::rage) ? attacker.perk(booster_rage_health) : 0;
  bool isHealedByRage = restoreHealth(attacker, ragePercent);
  if (isHealedByRage) return HitSpecialType::rage_health;

  bool isVampiric = dice.chance(attacker.perk(vampiric_hit));
  if (!isVampiric) return HitSpecialType::none;

  double healedPercent = global().battle_vampiric_hit * more(attacker.perk(vampiric_heal));
  bool isHealed = restoreHealth(attacker, healedPercent);
  return isHealed ? HitSpecialType::vampiric : HitSpecialType::none;
}

// Hits the target once for each figure of the chain, and charges the attacker's gadget of the chain's colour.
void Fight::attackWithChain(Fighter& attacker, Fighter& target, const TakenChain& chain, int move) {
  int64_t healthBefore = target.health;
  ChainAttack attack{.attacker = attacker,
                     .target = target,
                     .figureDamage = damageOfFigure(attacker, target, chain),
                     .hitsLeft = hitLimitOfChain(battle),
                     .move = move};
  hitWithAllFigures(attack, chain);
  ++target.attacks_taken;
  chargeGadget(attacker, chain);

  if (!isHero(attacker)) return;
  knockOutIfOrderedByTest();
  hitWithRitualKnife(target, /*chainDamage=*/healthBefore - target.health);
}

// Returns the damage of each figure in the chain, before chance and the target's defence change it.
double Fight::damageOfFigure(const Fighter& attacker, const Fighter& target, const TakenChain& chain) const {
  double factor = damageFactor(attacker, target, chain.kind, perksForChain(attacker, chain));
  double damage = attacker.damage / hitsOfFullDamage * factor;
  if (chain.kind == FigureType::flask_rage) damage *= rageFlaskFactor;
  return isHero(attacker) ? withBoosters(*this, damage) : damage;
}

// Hits with the figures of the chain's colour, and then with the Wild if there is one. A perk can add one hit.
void Fight::hitWithAllFigures(ChainAttack& attack, const TakenChain& chain) {
  bool hasWild = chain.wild != FigureType::none;
  size_t colouredFigures = chain.figures.size() - (hasWild ? 1 : 0);

  auto& firstHit = hitWithColour(attack, chain.kind);
  healAfterFirstHit(attack.attacker, firstHit);
  for (size_t hits = 1; hits < colouredFigures; ++hits) hitWithColour(attack, chain.kind);

  if (hasWild) hitWithWild(attack, chain.wild);

  bool hasExtraHit = dice.chance(attack.attacker.perk(add_attack));
  if (hasExtraHit) hitWithColour(attack, chain.kind).add_attack = true;
}

// Hits the target with one figure of the chain's colour. If the chain has reached its limit of hits, this hit does
// no damage, but the client still needs an action for it.
BattleArr& Fight::hitWithColour(ChainAttack& attack, FigureType colour) {
  int hits = attack.applyHitLimitOfBoss(1);
  Hit hit{.damage = attack.figureDamage * hits, .effect = colour, .move = attack.move};
  rollCritical(attack.attacker, attack.target, hit);
  return landChainHit(attack, hit);
}

// Hits the target with the Wild of a chain. A Wild does the damage of several hits, and brings the hero some
// coins.
void Fight::hitWithWild(ChainAttack& attack, FigureType wild) {
  int hits = attack.applyHitLimitOfBoss(hitsOf(wild));  // fewer if a buff of the boss limits the hits of a chain
  double perkPercent = attack.target.is_champion ? attack.attacker.perk(boss_bonus_hit) : 0;
  double damage = attack.figureDamage * hits * more(perkPercent);  // more(5) is 1.05
  auto& action =
      landChainHit(attack, {.damage = damage, .type = HitAttackType::bonus, .effect = wild, .move = attack.move});

  if (isHero(attack.attacker)) {
    double coins = static_cast<double>(coinsOfWin(battle.level)) * smallCoinsShare;
    action.bonus_coins = earnCoins(coins, /*perk=*/bonushit_coins);
  }
}

BattleArr& Fight::landChainHit(const ChainAttack& attack, const Hit& hit) {
  auto type = isHero(attack.attacker) ? ActionType::hit_my : ActionType::hit_opp;
  return landHit(type, attack.attacker, attack.target, hit);
}

// Charges the fighter's gadget of the chain's colour by one for each figure.
void Fight::chargeGadget(Fighter& fighter, const TakenChain& chain) {
  if (!FigureKind::IsColor(chain.kind)) return;

  auto slot = static_cast<size_t>(chain.kind);
  if (!fighter.hasGadget(slot)) return;
  fighter.charges[slot] = std::min(fighter.charges[slot] + static_cast<int>(chain.figures.size()), fighter.needs[slot]);
}

// If a test has ordered a win, the last hit of the hero's attack takes all of the opponent's health. Call this
// right after this hit.
void Fight::knockOutIfOrderedByTest() {
  if (!isWinOrderedByTest()) return;

  auto& lastHit = *answer.battle_arr.back();
  lastHit.damage += static_cast<uint64_t>(opponent().health);
  opponent().health = 0;
}

// Hits the target once more if the hero has the artifact `ritual_knife`. This hit does a share of the chain's
// damage.
void Fight::hitWithRitualKnife(Fighter& target, int64_t chainDamage) {
  int64_t damage = chainDamage * hero.artifact(ArtifactType::ritual_knife) / 100;
  if (damage <= 0 || !target.stands()) return;
  if (isLossOrderedByTest()) return;  // the knife could knock out the opponent

  target.health = std::max<int64_t>(target.health - damage, 0);
  addAction(ActionType::ritual_knife).health_opp = target.health;
}

// Shoots with the gadget of this colour, and empties its charge. A perk gives the chance of a second shot. If a
// rival attacks, `move` is 1 or 2, because he has two moves in each round. If the hero attacks, `move` is 0.
void Fight::attackWithGadget(Fighter& attacker, Fighter& target, FigureType colour, int move) {
  double percent = attacker.perk(gadget_damage_all) + perkFor(attacker, "gadget_damage_", nameOf(colour));
  if (isHero(attacker)) percent += useUpBattery(*this);  // the booster `battery` can strengthen this attack

  hitWithGadget(attacker, target, colour, percent, move);
  bool shootsTwice = target.stands() && dice.chance(attacker.perk(gadget_add_attack));
  if (shootsTwice) hitWithGadget(attacker, target, colour, percent, move).double_attack = true;
  if (isHero(attacker)) knockOutIfOrderedByTest();

  attacker.charges[static_cast<size_t>(colour)] = 0;
  ++target.attacks_taken;
}

// Hits the target once with the gadget of this colour. `percent` is the sum of the perks for this gadget.
BattleArr& Fight::hitWithGadget(Fighter& attacker, Fighter& target, FigureType colour, double percent, int move) {
  double gadgetDamage = attacker.gadgets[static_cast<size_t>(colour)];
  double damage = gadgetDamage * damageFactor(attacker, target, colour, percent);
  auto type = isHero(attacker) ? ActionType::hit_my : ActionType::hit_opp_gadget;
  return landHit(type, attacker, target, {.damage = damage, .effect = colour, .move = move});
}

BattleArr& Fight::attackHero(double factor) {
  auto& attacker = opponent();
  double damage = attacker.damage * factor * more(longBattlePercent());
  if (attacker.is_champion) damage *= less(hero.perk(boss_reduction));

  // With this buff, a boss also takes a share of the health that the hero has now.
  double shareOfHeroHealth = static_cast<double>(hero.health) * bossBuff(battle, BossBuffType::boss_take_health) / 100;
  damage += shareOfHeroHealth;

  auto& action = landHit(ActionType::hit_opp, attacker, hero, {.damage = damage});
  ++attacker.blows_struck;
  battle.allowNewBoosters();
  return action;
}
