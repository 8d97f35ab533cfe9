// The player's gadgets, equipment and jewelry: what he wears, and what lies in the bag.
#pragma once
#include "engine/core/object.h"
#include "game/core/enums.h"

struct MainPack;

class InventoryController : public Object {
 public:
  // Opens what a player has for one slot.
  void Init(EquipmentType /*type*/, const Ptr<MainPack>& /*main*/) {}
  void Init(FigureType /*type*/, const Ptr<MainPack>& /*main*/) {}
  void Init(JewelrySlotType /*slot*/, const Ptr<MainPack>& /*main*/) {}
  void OpenJewelryCollection(const Ptr<MainPack>& /*main*/) {}
};
