// The hero's bonuses and what he is worth in a fight with all of them.
#pragma once
#include "engine/core/base.h"
#include "game/core/enums.h"

// The numbers that the hero's pages and the screens before a fight show; the server alone decides fights.
class BonusPlayer {
 public:
  uint64_t EqupmentHealth = 0;             // from worn equipment with its slots
  uint64_t JewelryDamage = 0;              // from worn jewelry with its slots
  uint64_t BaseHealth = 0;
  uint64_t BaseDamage = 0;

  uint64_t FullHealth() const { return _fullHealth; }
  uint64_t FullDamage() const { return _fullDamage; }
  // As raised or weakened for the coming fight.
  uint64_t ChangeHealth() const { return _changeHealth ? _changeHealth : _fullHealth; }
  uint64_t ChangeDamage() const { return _changeDamage ? _changeDamage : _fullDamage; }
  void ClearChangeHD() { _changeHealth = _changeDamage = 0; }

 private:
  uint64_t _fullHealth = 0, _fullDamage = 0;
  uint64_t _changeHealth = 0, _changeDamage = 0;           // 0: no change
};
