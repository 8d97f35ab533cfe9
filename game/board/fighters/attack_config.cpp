#include "game/board/fighters/attack_config.h"

#include "game/core/roll_dice.h"

DESCRIBE(AttackConfigItem);
DESCRIBE_COMPONENT(AttackConfig);

Ptr<AttackConfigItem> AttackConfig::GetRandomAttack() {
  Items candidates = attacks;
  if (candidates.size() > 1) std::erase(candidates, _lastAttack);

  _lastAttack = GetRandom(candidates);
  return _lastAttack;
}

Ptr<AttackConfigItem> AttackConfig::GetRandomBonusAttack(FigureType figure) const {
  switch (figure) {
    case FigureType::X3: return GetRandomOrFirst(bonusAttacksX3);
    case FigureType::X5: return GetRandomOrFirst(bonusAttacksX5);
    case FigureType::X9: return GetRandomOrFirst(bonusAttacksX9);
    default: return GetRandomOrFirst({});  // returns the first plain attack
  }
}

Ptr<AttackConfigItem> AttackConfig::GetRandom(const Items& list) {
  if (list.empty()) return nullptr;
  return list[RollDice(static_cast<int>(list.size()))];
}

// Returns a random attack of this list. If the list is empty, returns the first plain attack.
Ptr<AttackConfigItem> AttackConfig::GetRandomOrFirst(const Items& list) const {
  if (list.empty() && !attacks.empty()) return attacks.front();
  return GetRandom(list);
}
