#include "game/battle/gadgets_load.h"

#include "game/core/field_named.h"

DESCRIBE(GadgetsLoad);

int GadgetsLoad::GetCount(FigureType colour) const { return ValueOf<int>(*this, colour); }

int GadgetsLoad::GetMaxCharget(FigureType colour) const {
  auto found = _maxCharget.find(colour);
  return found == _maxCharget.end() ? 0 : found->second;
}

// Takes the new charge from `data`. Also adds the gadgets that have become full to the list of those that the screen
// will announce.
void GadgetsLoad::Update(const GadgetsLoad& data) {
  auto& toAnnounce = _figureCharget;
  for (auto [colour, figuresNeeded] : _maxCharget) {
    bool wasFull = GetCount(colour) >= figuresNeeded;
    bool isFull = data.GetCount(colour) >= figuresNeeded;
    bool hasBecomeFull = isFull && !wasFull;

    if (hasBecomeFull && !toAnnounce.has(colour)) toAnnounce.push_back(colour);
    if (!isFull) std::erase(toAnnounce, colour);
  }

  fire = data.fire;
  ice = data.ice;
  poison = data.poison;
  electro = data.electro;
  beast = data.beast;
}

// Sets how many figures a gadget needs until the player can use it. For one colour, a talent makes it one figure
// less.
void GadgetsLoad::SetMaxCharget(int max, FigureType talentBonus) {
  for (auto figure : valuesOf<FigureType>()) _maxCharget[figure] = max;
  --_maxCharget[talentBonus];
}

void GadgetsLoad::AddClanBonuses(const List<BonusesType>& bonuses) {
  for (auto bonus : bonuses) --_maxCharget[BonusToFigureType(bonus)];
}

// If the player has the buff for faster gadgets, each gadget needs `picks` figures less.
void GadgetsLoad::SetReloadBuff(bool hasBuff, int picks) {
  if (!hasBuff) return;
  for (auto& [colour, figuresNeeded] : _maxCharget) figuresNeeded -= picks;
}

// If the boss has the buff for slower gadgets, each gadget needs several times as many figures.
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
