// How far the player's gadgets are charged. There is one gadget for each colour. It is charged by the figures of this
// colour in the player's chains, and he can use it when it has got enough of them.
//
// The server sends how many figures each gadget has got. The client calculates at the start of a battle how many each
// gadget needs. `Charget` in the names means "charged".
//
//   load->SetMaxCharget(10, talentBonus);             // each gadget needs 10 figures
//   load->AddClanBonuses(bonuses);                    // some need fewer
//   load->SetReloadBuff(hasPlayersBuff, picks);       // all need fewer
//   load->SetSlowRecovery(countBossBuffs, value);     // must come last, because it multiplies the result
//
//   load->Update(*answer->gadgets_load);              // after each turn
//   bool canUse = load->IsCharget(FigureType::fire);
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

  // ---- How many figures each gadget needs. Call these functions in this order.

  // Each gadget needs `max` figures, but the gadget of the colour `talentBonus` needs one figure less.
  void SetMaxCharget(int max, FigureType talentBonus);
  // Adds the bonuses of the player's clan. With each of them, the gadget of one colour needs one figure less.
  void AddClanBonuses(const List<BonusesType>& bonuses);
  // Call this for the player's buff "gadget_reload_all". If he has chosen the buff twice, `picks` is 2, and each
  // gadget needs two figures less.
  void SetReloadBuff(bool hasBuff, int picks = 1);
  // Call this for the boss's buff "gadget_slow_recovery". Multiplies the number of figures that each gadget needs
  // by countBuffs * value. If `countBuffs` is 0, nothing changes.
  void SetSlowRecovery(int countBuffs, int value);

  // ---- During the battle

  int GetCount(FigureType colour) const;       // the figures that the gadget has
  int GetMaxCharget(FigureType colour) const;  // the figures that the gadget needs
  bool IsCharget(FigureType colour) const { return GetCount(colour) >= GetMaxCharget(colour); }

  // Takes the charge from a later answer. The gadgets that have become full are added to FigureCharget().
  void Update(const GadgetsLoad& data);
  // Returns the colours of the gadgets that have become full. When the screen has announced them, it calls
  // ClearFigureCharget().
  const List<FigureType>& FigureCharget() const { return _figureCharget; }
  void ClearFigureCharget() { _figureCharget.clear(); }

  static FigureType BonusToFigureType(BonusesType bonus);

 private:
  List<FigureType> _figureCharget;   // see FigureCharget()
  Map<FigureType, int> _maxCharget;  // how many figures each gadget needs
};
