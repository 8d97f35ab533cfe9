// One attack in a battle: who attacks, how, and how much damage the server has calculated. The clip of an attack
// can have several hits, so the damage and the coins are divided among them.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/enums.h"

class Gadget;

struct HitStep {
  // Divides a total among the hits of a clip. Call CalculateDelta for each hit. Get then returns the part for
  // this hit. Example: 10 in 3 hits becomes 3, 3 and 4.
  class DeltaVars {
   public:
    explicit DeltaVars(uint64_t total = 0) : _val(total), _left(total) {}

    uint64_t Value() const { return _val; }  // the total
    uint64_t Get() const { return _delta; }  // the part for the present hit
    void CalculateDelta(int index, int count);  // `index` counts from 1

    int indexOverkill = 0;  // the total is divided among this hit and those after it; 0: among all hits

   private:
    uint64_t _val = 0;
    uint64_t _left = 0;   // the part of the total that no hit has got yet
    uint64_t _delta = 0;
  };

  HitStep() = default;
  HitStep(uint64_t damage, uint64_t overkill, uint64_t coins)
      : deltaDamage(damage), deltaOverkill(overkill), deltaCoins(coins) {}

  bool IsHealthMy() const { return health_my >= 0; }
  bool IsHealthOpp() const { return health_opp >= 0; }
  uint64_t HealthMy() const { return IsHealthMy() ? health_my : 0; }
  uint64_t HealthOpp() const { return IsHealthOpp() ? health_opp : 0; }

  bool isPlayer = false;  // the player attacks, not the opponent
  uint64_t fightCoins = 0;  // sent by the server, but not shown
  Decimal deltaHitpoint;    // not used
  int64_t health_opp = -1, health_my = -1;  // health after the attack; negative if the server didn't send it
  HitAttackType attackType = HitAttackType::common;
  HitSpecialType specialType = HitSpecialType::none, specialOppType = HitSpecialType::none;
  bool isFirst = false;  // the first attack of the turn
  bool isLast = false;   // the last attack of this fighter in the turn
  bool isKill = false;   // a fighter falls by this attack
  FigureType effectType = FigureType::none;
  Ptr<Gadget> gadget;  // the gadget that attacks instead of the fighter; may be null
  int countHit = 0, indexHit = 1;                // the hits of the gadget, and the number of the next one
  int countAttack = 0, indexAttack = 0;          // the shots of the gadget, and how many it has fired
  bool addAttack = false, doubleAttack = false;  // the banner "additional attack" or "double attack" is shown
  DeltaVars deltaDamage;
  DeltaVars deltaOverkill;  // additional coins, which are paid if the damage is larger than the remaining hit points
  DeltaVars deltaCoins;     // the usual coins
  FigureType lineType = FigureType::none;  // the colour of the chain that has caused the attack
  bool HasAnimationAttack = true;          // the target is pushed by the hits
};
