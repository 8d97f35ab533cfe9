// One hit as the fighters play it: who strikes, how, and the totals that the blows of its animation share.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/enums.h"

class Gadget;

struct HitStep {
  // A total that is split over the blows. The last one takes what is left, and any after it nothing.
  class DeltaVars {
   public:
    explicit DeltaVars(uint64_t total = 0) : _val(total), _left(total) {}

    uint64_t Value() const { return _val; }
    uint64_t Get() const { return _delta; }        // the share of the present blow
    void CalculateDelta(int index, int count);     // `index` counts from 1

    int indexOverkill = 0;                         // the blow from which the total is shared; 0: from the first

   private:
    uint64_t _val = 0, _left = 0, _delta = 0;
  };

  HitStep() = default;
  HitStep(uint64_t damage, uint64_t overkill, uint64_t coins)
      : deltaDamage(damage), deltaOverkill(overkill), deltaCoins(coins) {}

  bool IsHealthMy() const { return health_my >= 0; }
  bool IsHealthOpp() const { return health_opp >= 0; }
  uint64_t HealthMy() const { return IsHealthMy() ? health_my : 0; }
  uint64_t HealthOpp() const { return IsHealthOpp() ? health_opp : 0; }

  bool isPlayer = false;                           // the player attacks
  uint64_t fightCoins = 0;
  Decimal deltaHitpoint;
  int64_t health_opp = -1, health_my = -1;         // after the hit; negative: not given
  HitAttackType attackType = HitAttackType::common;
  HitSpecialType specialType = HitSpecialType::none, specialOppType = HitSpecialType::none;
  bool isLast = false, isKill = false, isFirst = false;
  FigureType effectType = FigureType::none;
  Ptr<Gadget> gadget;                              // what attacks in place of the fighter
  int countHit = 0, indexHit = 1;
  int countAttack = 0, indexAttack = 0;
  bool addAttack = false, doubleAttack = false;
  DeltaVars deltaDamage, deltaOverkill, deltaCoins;
  FigureType lineType = FigureType::none;          // the colour of the chain that the hit belongs to
  bool HasAnimationAttack = true;
};
