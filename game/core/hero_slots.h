// The slots in which a hero wears items, in the order in which the game goes through them.
#pragma once
#include "game/core/enums.h"

struct HeroSlots {
  static constexpr EquipmentType equipment[] = {EquipmentType::helmet, EquipmentType::boots, EquipmentType::armor};

  // There is one gadget slot for each element.
  static constexpr FigureType gadgets[] = {FigureType::fire, FigureType::ice, FigureType::poison, FigureType::electro,
                                           FigureType::beast};

  static constexpr JewelrySlotType jewelry[] = {JewelrySlotType::ring_1, JewelrySlotType::ring_2,
                                                JewelrySlotType::necklace, JewelrySlotType::bracelet_1,
                                                JewelrySlotType::bracelet_2};
};
