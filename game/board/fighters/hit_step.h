// One attack in a battle: who attacks, how, and how much damage the server has calculated. The clip of an attack can
// have several hits, so the damage and the coins are divided among them.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/enums.h"

class Gadget;

struct HitStep {
  // Divides a total among the hits of a clip. Call CalculateDelta for each hit. Get then returns the part for this
  // hit. Example: 10 in 3 hits becomes 3, 3 and 4.
  class DeltaVars {
   public:
    explicit DeltaVars(uint64_t total = 0) : _val(total), _left(total) {}

    uint64_t Value() const { return _val; }
    uint64_t Get() const { return _delta; }
    void CalculateDelta(int index, int count);  // `index` counts from 1

    int indexOverkill = 0;  // the total is divided among this hit and those after it; 0: among all hits

   private:
    uint64_t _val = 0;    // the total
    uint64_t _left = 0;   // the part of the total that no hit has got yet
    uint64_t _delta = 0;  // the part for the present hit
  };

  HitStep() = default;
  HitStep(uint64_t damage, uint64_t overkill, uint64_t coins)
      : deltaDamage(damage), deltaOverkill(overkill), deltaCoins(coins) {}

  bool IsHealthMy() const { return health_my >= 0; }
  bool IsHealthOpp() const { return health_opp >= 0; }
  uint64_t HealthMy() const { return IsHealthMy() ? health_my : 0; }
  uint64_t HealthOpp() const { return IsHealthOpp() ? health_opp : 0; }

  bool isPlayer = false;  // the player attacks, not the opponent
  uint64_t fightCoins = 0;
  Decimal deltaHitpoint;
  int64_t health_opp = -1, health_my = -1;  // health after the attack; negative if the server didn't send it
  HitAttackType attackType = HitAttackType::common;
  HitSpecialType specialType = HitSpecialType::none, specialOppType = HitSpecialType::none;
  bool isLast = false, isKill = false, isFirst = false;
  FigureType effectType = FigureType::none;
  Ptr<Gadget> gadget;  // the gadget that attacks instead of the fighter; may be null
  int countHit = 0, indexHit = 1;
  int countAttack = 0, indexAttack = 0;
  bool addAttack = false, doubleAttack = false;
  DeltaVars deltaDamage, deltaOverkill, deltaCoins;
  FigureType lineType = FigureType::none;  // the colour of the chain that has caused the attack
  bool HasAnimationAttack = true;          // the target is pushed by the hits
};
