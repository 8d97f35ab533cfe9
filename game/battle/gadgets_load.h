// How far the player's gadgets are charged. There is one gadget for each colour. Each figure of this colour in a
// chain charges it by 1, and the player can use it when it has as many figures as it needs.
//
// The server sends how many figures each gadget has. The client calculates at the start of a battle how many
// each one needs. `Charget` in the names means "charged".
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
  // Each bonus is for the gadget of one colour, which then needs one figure less.
  void AddClanBonuses(const List<BonusesType>& bonuses);
  // For the player's buff "gadget_reload_all": if he has the buff, each gadget needs one figure less for each
  // time that he has picked it.
  void SetReloadBuff(bool hasBuff, int picks = 1);
  // For the boss's buff "gadget_slow_recovery": if the boss has it `countBuffs` times, each gadget needs
  // countBuffs * value times as many figures. Without the buff, nothing changes.
  void SetSlowRecovery(int countBuffs, int value);

  // ---- During the battle

  int GetCount(FigureType colour) const;       // the figures that the gadget has
  int GetMaxCharget(FigureType colour) const;  // the figures that the gadget needs
  bool IsCharget(FigureType colour) const { return GetCount(colour) >= GetMaxCharget(colour); }

  // Replaces the charge by that of a later answer, and adds gadgets that have become full to FigureCharget().
  void Update(const GadgetsLoad& data);
  // Returns the colours of the gadgets that have become full since the last call of ClearFigureCharget. The
  // screen still has to announce them.
  const List<FigureType>& FigureCharget() const { return _figureCharget; }
  void ClearFigureCharget() { _figureCharget.clear(); }

  static FigureType BonusToFigureType(BonusesType bonus);

 private:
  List<FigureType> _figureCharget;   // see FigureCharget()
  Map<FigureType, int> _maxCharget;  // how many figures each gadget needs
};
