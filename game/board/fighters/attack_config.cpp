#include "game/board/fighters/attack_config.h"

#include <random>

DESCRIBE(AttackConfigItem);
DESCRIBE_COMPONENT(AttackConfig);

Ptr<AttackConfigItem> AttackConfig::GetRandomAttack() {
  auto candidates = attacks;
  if (candidates.size() > 1) std::erase(candidates, _lastAttack);
  return _lastAttack = GetRandom(candidates);
}

Ptr<AttackConfigItem> AttackConfig::GetRandomBonusAttack(FigureType figure) const {
  switch (figure) {
    case FigureType::X3: return GetRandomOrFirst(bonusAttacksX3);
    case FigureType::X5: return GetRandomOrFirst(bonusAttacksX5);
    case FigureType::X9: return GetRandomOrFirst(bonusAttacksX9);
    default: return GetRandomOrFirst({});
  }
}

Ptr<AttackConfigItem> AttackConfig::GetRandom(const Items& list) {
  static std::mt19937 random;
  return list.empty() ? nullptr : list[std::uniform_int_distribution<size_t>(0, list.size() - 1)(random)];
}

Ptr<AttackConfigItem> AttackConfig::GetRandomOrFirst(const Items& list) const {
  return list.empty() && !attacks.empty() ? attacks.front() : GetRandom(list);
}
