// Shows what the boxes in the tower contain.
#pragma once
#include "engine/draw/label.h"
#include "engine/template/template.h"
#include "game/config/text/json_localization.h"
#include "game/ui/slots/resource_slot.h"

// Creates a slot that shows an award. If the award is stones, `amp` decides which stones: each amp (amplifier) needs
// its own. `namePrefab` shows the name below the slot. Without it, the slot has no name.
inline Ref<ResourceSlot> CreateLootSlot(const Ref<SceneObject>& container, AwardType type, TowerType amp,
                                        uint64_t count, const Template& namePrefab) {
  bool isStones = type == AwardType::amp_resource;
  auto slot =
      isStones ? ResourceSlot::CreateTowerStone(container, amp, count) : ResourceSlot::Create(container, type, count);
  if (!slot) return nullptr;

  if (isStones && namePrefab) {
    Text name = JsonLocalization::Localize("Resource." + nameOf(amp) + "_name");
    namePrefab.instantiate(slot->object())->get<Label>()->setText(name);
  } else {
    slot->ShowName(namePrefab);
  }
  return slot;
}
