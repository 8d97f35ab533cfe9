#include "game/battle/gadgets_load.h"

#include "game/core/field_named.h"

DESCRIBE(GadgetsLoad);

int GadgetsLoad::GetCount(FigureType colour) const { return ValueOf<int>(*this, colour); }

int GadgetsLoad::GetMaxCharget(FigureType colour) const {
  auto found = _maxCharget.find(colour);
  return found == _maxCharget.end() ? 0 : found->second;
}

// Takes the new charge from `data`, and remembers which gadgets have become full by it.
void GadgetsLoad::Update(const GadgetsLoad& data) {
  auto& newlyFull = _figureCharget;
  for (auto [colour, figuresNeeded] : _maxCharget) {
    bool wasFull = GetCount(colour) >= figuresNeeded;
    bool isFull = data.GetCount(colour) >= figuresNeeded;
    if (!isFull) std::erase(newlyFull, colour);
    else if (!wasFull && !newlyFull.has(colour)) newlyFull.push_back(colour);
  }

  fire = data.fire;
  ice = data.ice;
  poison = data.poison;
  electro = data.electro;
  beast = data.beast;
}

void GadgetsLoad::SetMaxCharget(int max, FigureType talentBonus) {
  for (auto figure : valuesOf<FigureType>()) _maxCharget[figure] = max;
  --_maxCharget[talentBonus];
}

void GadgetsLoad::AddClanBonuses(const List<BonusesType>& bonuses) {
  for (auto bonus : bonuses) --_maxCharget[BonusToFigureType(bonus)];
}

void GadgetsLoad::SetReloadBuff(bool state, int picks) {
  if (!state) return;
  for (auto& [colour, figuresNeeded] : _maxCharget) figuresNeeded -= picks;
}

void GadgetsLoad::SetSlowRecovery(int countBuffs, int value) {
  if (countBuffs < 1) return;
  for (auto& [colour, figuresNeeded] : _maxCharget) figuresNeeded *= countBuffs * value;
}

FigureType GadgetsLoad::BonusToFigureType(BonusesType bonus) {
  switch (bonus) {
    case BonusesType::gadget_reload_fire: return FigureType::fire;
    case BonusesType::gadget_reload_ice: return FigureType::ice;
    case BonusesType::gadget_reload_poison: return FigureType::poison;
    case BonusesType::gadget_reload_electro: return FigureType::electro;
    case BonusesType::gadget_reload_beast: return FigureType::beast;
    default: return FigureType::none;
  }
}
