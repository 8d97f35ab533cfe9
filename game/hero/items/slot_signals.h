// Lets a red dot stand for one slot of the hero: it shows for new items that fit there, and for an upgrade that can be
// paid.
#pragma once
#include "game/core/enums.h"

class IndicatorComponent;

void ListenToSlot(IndicatorComponent& dot, FigureType figure);
void ListenToSlot(IndicatorComponent& dot, EquipmentType type);
void ListenToSlot(IndicatorComponent& dot, JewelrySlotType slot);
