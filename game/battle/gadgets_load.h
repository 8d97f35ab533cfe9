// The charge collected for the gadget of each colour, and how much each one needs.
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

  int GetCount(FigureType colour) const;
  int GetMaxCharget(FigureType colour) const;
  bool IsCharget(FigureType colour) const { return GetCount(colour) >= GetMaxCharget(colour); }

  // Takes the charge of a later answer, and notes the gadgets that it has filled.
  void Update(const GadgetsLoad& data);
  const List<FigureType>& FigureCharget() const { return _figureCharget; }
  void ClearFigureCharget() { _figureCharget.clear(); }

  // The need, set once at the start and in this order.
  void SetMaxCharget(int max, FigureType talentBonus);
  void AddClanBonuses(const List<BonusesType>& bonuses);
  void SetReloadBuff(bool state, int picks = 1);
  void SetSlowRecovery(int countBuffs, int value);

  static FigureType BonusToFigureType(BonusesType bonus);

 private:
  List<FigureType> _figureCharget;
  Map<FigureType, int> _maxCharget;
};
