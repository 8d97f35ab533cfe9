// HitStep is one attack in a battle: who attacks, how, and how much damage the server has calculated. BattleArr
// creates it from the server's answer, and CharacterController plays it.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/enums.h"

class Gadget;

// A total, such as the damage of an attack, that is divided among the attack's hits:
//
//   DeltaVars damage(10);
//   damage.CalculateDelta(/*index=*/1, /*count=*/3);     // for the first of three hits
//   uint64_t part = damage.Get();                        // 3; the other hits get 3 and 4
class DeltaVars {
 public:
  explicit DeltaVars(uint64_t total = 0) : _val(total), _left(total) {}

  uint64_t Value() const { return _val; }     // the total
  void CalculateDelta(int index, int count);  // call this once for each hit; `index` counts from 1
  uint64_t Get() const { return _delta; }     // the part for this hit

  // The number of the first hit that gets a part of the total, or 0 if all hits get one. CharacterController sets
  // it for the additional coins of HitStep::deltaOverkill. Only the hit that takes more than the remaining health,
  // and the hits after it, bring such coins.
  int indexOverkill = 0;

 private:
  uint64_t _val = 0;
  uint64_t _left = 0;  // the part of the total that no hit has got yet
  uint64_t _delta = 0;
};

struct HitStep {
  using DeltaVars = ::DeltaVars;

  HitStep() = default;
  HitStep(uint64_t damage, uint64_t overkill, uint64_t coins)
      : deltaDamage(damage), deltaOverkill(overkill), deltaCoins(coins) {}

  // ---- What the attack is. These fields are set before it begins.

  bool isPlayer = false;  // the player attacks, not the opponent
  bool isFirst = false;   // the first attack of the turn
  bool isLast = false;    // the last attack of this fighter in the turn
  bool isKill = false;    // a fighter falls by this attack
  HitAttackType attackType = HitAttackType::common;
  HitSpecialType specialType = HitSpecialType::none;     // what the player does, for example dodge the attack
  HitSpecialType specialOppType = HitSpecialType::none;  // what the opponent does
  FigureType effectType = FigureType::none;      // decides the look: a colour, or a bonus figure such as X3
  FigureType lineType = FigureType::none;        // the colour of the whole chain that has caused the attack
  Ptr<Gadget> gadget;                            // the gadget that attacks instead of the fighter; may be null
  int64_t health_opp = -1, health_my = -1;       // health after the attack; negative if the server didn't send it
  bool addAttack = false, doubleAttack = false;  // the banner "additional attack" or "double attack" is shown
  bool HasAnimationAttack = true;                // the target is pushed by the hits
  uint64_t fightCoins = 0;                       // sent by the server, but not shown
  Decimal deltaHitpoint;                         // not used

  // Returns whether the target defends itself in this way: by `dodge` or by `block`.
  bool IsDefendedBy(HitSpecialType way) const { return specialType == way || specialOppType == way; }
  bool IsHealthMy() const { return health_my >= 0; }
  bool IsHealthOpp() const { return health_opp >= 0; }
  uint64_t HealthMy() const { return IsHealthMy() ? health_my : 0; }
  uint64_t HealthOpp() const { return IsHealthOpp() ? health_opp : 0; }

  // ---- What the hits do. CharacterController calculates the part of each hit when it lands.

  DeltaVars deltaDamage;
  DeltaVars deltaOverkill;  // additional coins if the damage is larger than the remaining hit points
  DeltaVars deltaCoins;     // the usual coins

  // ---- The progress of an attack with a gadget. One shot can land several hits.

  int countAttack = 0, indexAttack = 0;  // the number of shots, and how many the gadget has fired
  int countHit = 0, indexHit = 1;        // the number of hits, and the number of the next one
};
