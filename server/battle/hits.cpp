// Chains, gadgets and blows: how hard they hit, and what the perks of both sides make of them.
#include "server/battle/fight.h"

namespace {
using enum BonusesType;

constexpr double hitsOfFullDamage = 5, spreadPercent = 5;
constexpr double smallCoinsShare = 1.0 / 200;      // for a Wild, and for a hit beyond the last point
constexpr size_t longChain = 8;

// "line_damage_" and fire, "damage_" and a folk.
double perkFor(const Fighter& fighter, const Text& prefix, const Text& name) {
  return name.empty() ? 0 : fighter.perk(enumOf<BonusesType>(prefix + name));
}

bool changesAttacker(HitSpecialType special) {
  return special != HitSpecialType::none && special != HitSpecialType::block && special != HitSpecialType::dodge;
}

// The client gives the attacker both health fields, so only his own is told.
void tellSpecial(BattleArr& action, bool isHeros, HitSpecialType special, const Fighter& attacker) {
  if (special == HitSpecialType::none) return;
  (isHeros ? action.special : action.special_opp) = nameOf(special);
  if (changesAttacker(special))
    (action.ActionType() == ActionType::hit_my ? action.health_my : action.health_opp) = attacker.health;
}
}  // namespace

// What a hit of this colour is multiplied by; `percent` are the perks of its kind of attack.
double Fight::strength(const Fighter& attacker, const Fighter& target, FigureType colour, double percent) const {
  percent += perkFor(attacker, "damage_", target.folk) + attacker.perk(damage_grows_before_turn) * battle.cycle;
  if (target.is_champion) percent += attacker.perk(boss_damage);
  if (battle.isAgainstRival()) percent += attacker.perk(pvp_damage);
  double factor = more(percent);
  if (double late = latePercent()) factor *= more(late + attacker.perk(rage_damage_start));
  if (target.weak_to == nameOf(colour)) factor *= more(global().battle_boss_double_dam);
  bool isInIrons = target.is_champion && target.attacks_taken < attacker.artifact(ArtifactType::shackles);
  if (target.resists.has(nameOf(colour)) && !isInIrons)
    factor *=
        less(global().battle_boss_resist * less(target.is_champion ? attacker.perk(boss_resistance_reduction) : 0));
  return factor;
}

void Fight::rollCritical(const Fighter& attacker, const Fighter& target, Hit& hit) {
  double odds = attacker.perk(crit_chance) + (target.is_champion ? attacker.perk(boss_crit_chance) : 0);
  if (&attacker == &hero && isOn(BoosterType::rage)) odds += attacker.perk(booster_rage_crit_chance);
  if (!dice.chance(odds)) return;
  hit.type = HitAttackType::crit;
  hit.damage *= more(global().battle_crit_hit + attacker.perk(crit_damage));
}

// Only an opponent's blow can bounce back hard enough to fell him.
HitSpecialType Fight::defend(Fighter& attacker, Fighter& target, double& damage, bool isBlow) {
  if (!target.stands() || rigged() != BattleResult::none) return HitSpecialType::none;
  bool hasLid = &target == &hero && isOn(BoosterType::shield);
  double whole = damage;
  if (hasLid) damage *= less(boosterValue(BoosterType::shield));
  bool isFirstBlow = isBlow && attacker.blows_struck == 0;
  bool isLateStart = isBlow && battle.cycle == 0 && pick(battle, PlayerBuffType::boss_miss_first_turn);
  if (isLateStart || (isFirstBlow && dice.chance(target.artifact(ArtifactType::invisibility_cloak))) ||
      dice.chance(target.perk(dodge))) {
    damage = 0;
    return HitSpecialType::dodge;
  }
  if (dice.chance(target.perk(block))) {
    damage *= less(global().battle_block + target.perk(block_reduce));
    return HitSpecialType::block;
  }
  bool isPolished = hasLid && target.perk(booster_shield_reflect) > 0;
  if (std::llround(damage) >= target.health || !(isPolished || dice.chance(target.perk(reflection))))
    return HitSpecialType::none;
  double percent =
      isPolished ? target.perk(booster_shield_reflect) : global().battle_reflection + target.perk(reflection_power);
  attacker.health = std::max<int64_t>(attacker.health - std::llround(whole * percent / 100), isBlow ? 0 : 1);
  return isPolished ? HitSpecialType::shield_reflect : HitSpecialType::reflection;
}

BattleArr& Fight::land(ActionType type, Fighter& attacker, Fighter& target, Hit hit) {
  bool isHeros = &attacker == &hero;
  hit.damage *= more(spreadPercent * (2 * dice.share() - 1));
  auto special = defend(attacker, target, hit.damage, !isHeros && !battle.isAgainstRival());
  auto damage = std::llround(hit.damage);
  if (!isHeros && rigged() == BattleResult::lose) damage = std::max<long long>(damage, target.health);
  else if (isHeros ? rigged() == BattleResult::lose : battle.is_gentle)
    damage = std::min<long long>(damage, target.health - 1);

  auto& action = act(type);
  action.type_ = nameOf(hit.type);
  if (hit.effect != FigureType::none) action.effect = nameOf(hit.effect);
  action.damage = static_cast<uint64_t>(damage);
  action.turn = hit.move;
  tellSpecial(action, !isHeros, special, attacker);
  if (isHeros && damage > target.health)
    action.overkill_coins = earn(coinsOfWin(battle.level) * smallCoinsShare, overkill_coins);
  if (isHeros) battle.payback_count += 1 + global().battle_bonus_hit_count.GetByType(hit.effect);
  target.health = std::max<int64_t>(target.health - damage, 0);
  return action;
}

void Fight::helpHimself(Fighter& attacker, BattleArr& firstHit) {
  bool isHeros = &attacker == &hero;
  // The hit that bounced has told his health already; it can't tell two.
  if (firstHit.IsHealthMy() || firstHit.IsHealthOpp()) return;
  if (isHeros && isOn(BoosterType::rage) && restore(attacker, attacker.perk(booster_rage_health)))
    tellSpecial(firstHit, isHeros, HitSpecialType::rage_health, attacker);
  else if (dice.chance(attacker.perk(vampiric_hit)) &&
           restore(attacker, global().battle_vampiric_hit * more(attacker.perk(vampiric_heal))))
    tellSpecial(firstHit, isHeros, HitSpecialType::vampiric, attacker);
}

void Fight::obeyOrderToWin(BattleArr& lastHit) {
  if (rigged() == BattleResult::win) lastHit.damage += static_cast<uint64_t>(std::exchange(opponent().health, 0));
}

// One hit for each figure; the Wild's comes last and counts as many as it says.
void Fight::strikeChain(Fighter& attacker, Fighter& target, const TakenChain& chain, int move) {
  bool isHeros = &attacker == &hero, hasWild = chain.wild != FigureType::none;
  double percent = perkFor(attacker, "line_damage_", nameOf(chain.kind)) +
                   (chain.figures.size() >= longChain ? attacker.perk(megaline_damage) : 0);
  double one = attacker.damage / hitsOfFullDamage * strength(attacker, target, chain.kind, percent);
  if (chain.kind == FigureType::flask_rage) one *= 2;
  if (isHeros && isOn(BoosterType::rage)) one *= more(boosterValue(BoosterType::rage));
  if (isHeros && isOn(BoosterType::clock)) one *= more(attacker.perk(booster_clock_add_damage));

  int limit = trick(battle, BossBuffType::boss_fixed_hits), hitsLeft = limit ? limit : INT32_MAX;
  auto healthBefore = target.health;
  auto strike = [&](FigureType effect) -> BattleArr& {
    int hits = std::min(1 + global().battle_bonus_hit_count.GetByType(effect), hitsLeft);
    hitsLeft -= hits;
    Hit hit{.damage = one * hits, .effect = effect, .move = move};
    if (FigureKind::IsBonusFigure(effect)) {
      hit.type = HitAttackType::bonus;
      hit.damage *= more(target.is_champion ? attacker.perk(boss_bonus_hit) : 0);
    } else {
      rollCritical(attacker, target, hit);
    }
    return land(isHeros ? ActionType::hit_my : ActionType::hit_opp, attacker, target, hit);
  };
  helpHimself(attacker, strike(chain.kind));
  for (size_t i = 1 + hasWild; i < chain.figures.size(); ++i) strike(chain.kind);
  if (hasWild) {
    auto& action = strike(chain.wild);
    if (isHeros) action.bonus_coins = earn(coinsOfWin(battle.level) * smallCoinsShare, bonushit_coins);
  }
  if (dice.chance(attacker.perk(add_attack))) strike(chain.kind).add_attack = true;
  ++target.attacks_taken;

  if (auto colour = static_cast<size_t>(chain.kind); FigureKind::IsColor(chain.kind) && attacker.gadgets[colour] > 0)
    attacker.charges[colour] =
        std::min(attacker.charges[colour] + static_cast<int>(chain.figures.size()), attacker.needs[colour]);
  if (!isHeros) return;
  obeyOrderToWin(*answer.battle_arr.back());
  // The cook joins in.
  auto ladle = (healthBefore - target.health) * attacker.artifact(ArtifactType::ritual_knife) / 100;
  if (ladle > 0 && target.stands() && rigged() == BattleResult::none)
    act(ActionType::ritual_knife).health_opp = target.health = std::max<int64_t>(target.health - ladle, 0);
}

void Fight::fireGadget(Fighter& attacker, Fighter& target, FigureType colour, int move) {
  bool isHeros = &attacker == &hero;
  auto slot = static_cast<size_t>(colour);
  double percent = attacker.perk(gadget_damage_all) + perkFor(attacker, "gadget_damage_", nameOf(colour));
  if (isHeros && std::erase(battle.boosters_on, nameOf(BoosterType::battery)))
    percent += attacker.perk(booster_battery_gadget_damage);
  auto strike = [&]() -> BattleArr& {
    Hit hit{
        .damage = attacker.gadgets[slot] * strength(attacker, target, colour, percent), .effect = colour, .move = move};
    return land(isHeros ? ActionType::hit_my : ActionType::hit_opp_gadget, attacker, target, hit);
  };
  strike();
  if (target.stands() && dice.chance(attacker.perk(gadget_add_attack))) strike().double_attack = true;
  if (isHeros) obeyOrderToWin(*answer.battle_arr.back());
  attacker.charges[slot] = 0;
  ++target.attacks_taken;
}

BattleArr& Fight::blow(double factor) {
  auto& attacker = opponent();
  double damage = attacker.damage * factor * more(latePercent());
  if (attacker.is_champion) damage *= less(hero.perk(boss_reduction));
  damage += static_cast<double>(hero.health) * trick(battle, BossBuffType::boss_take_health) / 100;
  auto& action = land(ActionType::hit_opp, attacker, hero, {.damage = damage});
  ++attacker.blows_struck;
  battle.boosters_used = 0;
  return action;
}
