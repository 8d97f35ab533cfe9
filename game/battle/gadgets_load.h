// How far the player's gadgets are charged. There is one gadget for each colour. It is charged by figures of its
// colour, and can be used when it has as many as it needs.
//
// The server sends the charge. The client works out at the start of a battle how much each gadget needs:
// SetMaxCharget first, then the functions below it, in this order.
#pragma once
#include "engine/core/type.h"
#include "game/core/enums.h"

struct GadgetsLoad {
  RECORD(GadgetsLoad);
  FIELD(fire, int32_t) = 0;
  FIELD(ice, int32_t) = 0;
  FIELD(poison, int32_t) = 0;
  FIELD(electro, int32_t) = 0;
  FIELD(beast, int32_t) = 0;

  int GetCount(FigureType colour) const;       // the figures that the gadget has
  int GetMaxCharget(FigureType colour) const;  // the figures that the gadget needs
  bool IsCharget(FigureType colour) const { return GetCount(colour) >= GetMaxCharget(colour); }

  // Takes over the charge from a later answer.
  void Update(const GadgetsLoad& data);
  // Returns the gadgets that have become full, and that the screen hasn't announced yet.
  const List<FigureType>& FigureCharget() const { return _figureCharget; }
  void ClearFigureCharget() { _figureCharget.clear(); }

  // Each gadget needs `max` figures. That of the colour `talentBonus` needs one less.
  void SetMaxCharget(int max, FigureType talentBonus);
  // For each bonus, one gadget needs one figure less.
  void AddClanBonuses(const List<BonusesType>& bonuses);
  // The player's buff for the hunt: each gadget needs as many figures less as the player has picked the buff.
  void SetReloadBuff(bool state, int picks = 1);
  // The boss's buff: each gadget needs `value` times as many figures for each buff.
  void SetSlowRecovery(int countBuffs, int value);

  static FigureType BonusToFigureType(BonusesType bonus);

 private:
  List<FigureType> _figureCharget;
  Map<FigureType, int> _maxCharget;
};
