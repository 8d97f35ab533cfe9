// Creates the slot for something that a box of the tower contains, with its name below it. If these are stones,
// `amp` is the amp whose level they raise.
#pragma once
#include "engine/draw/label.h"
#include "game/config/text/json_localization.h"
#include "game/ui/slots/resource_slot.h"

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
