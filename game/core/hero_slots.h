// What a hero can wear, in the order in which it is looked at.
#pragma once
#include "game/core/enums.h"

struct HeroSlots {
  static constexpr EquipmentType equipment[] = {EquipmentType::helmet, EquipmentType::boots, EquipmentType::armor};
  static constexpr FigureType gadgets[] = {FigureType::fire, FigureType::ice, FigureType::poison, FigureType::electro,
                                           FigureType::beast};
  static constexpr JewelrySlotType jewelry[] = {JewelrySlotType::ring_1, JewelrySlotType::ring_2,
                                                JewelrySlotType::necklace, JewelrySlotType::bracelet_1,
                                                JewelrySlotType::bracelet_2};
};
