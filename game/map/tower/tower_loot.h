// Shows what the boxes in the tower contain.
#pragma once
#include "game/ui/slots/resource_slot.h"

// Creates a slot that shows an award. If the award is stones, `amp` decides which stones: each amp (amplifier) needs
// its own.
inline Ref<ResourceSlot> CreateLootSlot(const Ref<SceneObject>& container, AwardType type, TowerType amp,
                                        uint64_t count) {
  bool isStones = type == AwardType::amp_resource;
  return isStones ? ResourceSlot::CreateTowerStone(container, amp, count)
                  : ResourceSlot::Create(container, type, count);
}
