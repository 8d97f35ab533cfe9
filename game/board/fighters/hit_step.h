// One attack as the server has decided it, in the form that the fighters play. The clip of an attack may have several
// hits, so the damage and the coins are divided among them.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/enums.h"

class Gadget;

struct HitStep {
  // A total that is divided among the hits of a clip. Call CalculateDelta for each hit, and then Get for its share.
  // The last hit gets the rest.
  class DeltaVars {
   public:
    explicit DeltaVars(uint64_t total = 0) : _val(total), _left(total) {}

    uint64_t Value() const { return _val; }
    uint64_t Get() const { return _delta; }
    void CalculateDelta(int index, int count);  // `index` counts from 1

    int indexOverkill = 0;  // the first hit that gets a share; 0 means the first of all

   private:
    uint64_t _val = 0;    // the total
    uint64_t _left = 0;   // what is left of it
    uint64_t _delta = 0;  // the share of the present hit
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
