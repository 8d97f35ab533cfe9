// Creates the slot for something that a box of the tower contains. Stones are those of today's amp.
#pragma once
#include "game/ui/slots/resource_slot.h"

inline Ref<ResourceSlot> CreateLootSlot(const Ref<SceneObject>& container, AwardType type, TowerType amp,
                                        uint64_t count) {
  if (type == AwardType::amp_resource) return ResourceSlot::CreateTowerStone(container, amp, count);
  return ResourceSlot::Create(container, type, count);
}
