// The attacks that a body knows, and which of them it takes for a blow.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

struct AttackConfigItem {
  RECORD(AttackConfigItem);
  FIELD(name, Text);                             // the animator's parameter
  FIELD(distance, float) = 2;                    // the gap to the opponent from which it strikes
  FIELD(isDissable, bool) = false;  // an animator's note that it is unfinished; the game plays it all the same
};

class AttackConfig : public Component {
 public:
  using Item = AttackConfigItem;
  using Items = List<Ptr<Item>>;
  static constexpr bool joinsParent = true;
  COMPONENT(AttackConfig, Component);

  // Never the same twice running. All of these give none when the body has no attacks.
  Ptr<Item> GetRandomAttack();
  // Without a special attack: the first plain one.
  Ptr<Item> GetRandomBonusAttack(FigureType figure) const;
  Ptr<Item> GetRandomCritAttack() const { return GetRandomOrFirst(critAttacks); }
  static Ptr<Item> GetRandom(const Items& list);

  FIELD(attacks, Items);
  FIELD(bonusAttacksX3, Items);
  FIELD(bonusAttacksX5, Items);
  FIELD(bonusAttacksX9, Items);
  FIELD(critAttacks, Items);

 private:
  Ptr<Item> GetRandomOrFirst(const Items& list) const;

  Ptr<Item> _lastAttack;
};
