// Subscribes a red dot to the signals of one slot of the hero. The dot is then shown if the player has a new item
// for this slot, or enough tokens to upgrade it. A dot may listen to several slots.
//
//   ListenToSlot(*slot->Indicator(), FigureType::fire);
#pragma once
#include "game/core/enums.h"

class IndicatorComponent;

void ListenToSlot(IndicatorComponent& dot, FigureType figure);
void ListenToSlot(IndicatorComponent& dot, EquipmentType type);
void ListenToSlot(IndicatorComponent& dot, JewelrySlotType slot);
