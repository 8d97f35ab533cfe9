// The list of attacks that a body can play. The template of the body contains it. Before each attack, the battle
// chooses one of them by Character::GetAttackConfig:
//
//   auto attack = character->GetAttackConfig(type, figure);
//   co_await fighter->MoveTarget(attack->distance);
//   co_await fighter->DoAttack(attack->name, step, opponent);
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

struct AttackConfigItem {
  RECORD(AttackConfigItem);
  FIELD(name, Text);                // the animator's parameter that starts the attack
  FIELD(distance, float) = 2;       // the distance from the opponent at which the attack starts
  FIELD(isDissable, bool) = false;  // a note that the attack is unfinished; the game ignores it
};

class AttackConfig : public Component {
 public:
  using Item = AttackConfigItem;
  using Items = List<Ptr<Item>>;
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(AttackConfig, Component);

  // The functions below choose an attack. They return null if the body has no attacks.

  // Returns a plain attack at random, but not the same one twice in a row, unless the body has only one.
  Ptr<Item> GetRandomAttack();
  // Returns an attack for a chain with this bonus figure. If there is none, returns the first plain attack.
  Ptr<Item> GetRandomBonusAttack(FigureType figure) const;
  // Returns a critical attack. If there is none, returns the first plain attack.
  Ptr<Item> GetRandomCritAttack() const { return GetRandomOrFirst(critAttacks); }
  static Ptr<Item> GetRandom(const Items& list);

  FIELD(attacks, Items);
  // The attacks for a chain with a bonus figure. X3, X5 and X9 are its types, which count as 3, 5 and 9 hits.
  FIELD(bonusAttacksX3, Items);
  FIELD(bonusAttacksX5, Items);
  FIELD(bonusAttacksX9, Items);
  FIELD(critAttacks, Items);

 private:
  Ptr<Item> GetRandomOrFirst(const Items& list) const;

  Ptr<Item> _lastAttack;
};
