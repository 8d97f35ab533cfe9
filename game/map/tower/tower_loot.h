// Creates the slot for something that a box of the tower contains. If these are stones, `amp` is the amp whose
// level they raise.
#pragma once
#include "game/ui/slots/resource_slot.h"

inline Ref<ResourceSlot> CreateLootSlot(const Ref<SceneObject>& container, AwardType type, TowerType amp,
                                        uint64_t count) {
  if (type == AwardType::amp_resource) return ResourceSlot::CreateTowerStone(container, amp, count);
  return ResourceSlot::Create(container, type, count);
}
