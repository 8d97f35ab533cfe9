// The data of one fighter in one battle: his look, his health, and the elements that do more or less damage to
// him. An element is the colour of a chain, for example FigureType::fire.
#pragma once
#include <functional>

#include "engine/core/decimal.h"
#include "game/core/enums.h"

struct BattleCharacterData {
  int index = 0;  // the number of the opponent in this battle, from 1; 0 for the hero of a player
  Text name, skin;
  bool isBoss = false;
  int gloves_id = 0, banner_id = 0;
  int banner_vis = 0;                                         // 1 if the banner is shown
  int es_helmet_vis = 0, es_armor_vis = 0, es_boots_vis = 0;  // 1 if the helmet (armour, boots) is shown
  bool IsVisibility(EquipmentType type) const;                // returns whether this piece of equipment is shown

  // ---- Hit points

  uint64_t hitpointMax = 0;
  uint64_t Hitpoint() const { return _hitpoint; }
  void SetHitpoint(uint64_t value);
  void UpdateHitpoint(uint64_t current, uint64_t maximum);  // also sets hitpointMax
  std::function<void(uint64_t)> ChangeHitpointAction;       // called when the hit points have been set

  float HitpointPercent() const;  // from 0 to 1
  // Returns this part of the full hit points. In spite of its name, `percent` is a number from 0 to 1.
  Decimal GetHitpointByPercent(float percent) const { return Decimal(percent) * hitpointMax; }
  bool IsFullHitpoint() const { return _hitpoint == hitpointMax; }

  // ---- Elements

  FigureType DoubleDamage = FigureType::none;  // the element that does double damage to this fighter
  const List<FigureType>& ResistTypes() const { return _resistTypes; }
  // Adds an element that this fighter resists. `figure` is the name or the number of its FigureType.
  void AddResist(std::string_view figure);
  void RemoveResist(int position);

 private:
  uint64_t _hitpoint = 0;
  List<FigureType> _resistTypes;
};
