// Functions that slots need from features such as the shop or the inventory. This folder can't include the code
// of features, so each feature stores its functions in `slotHooks`. If a function isn't set, the slot has no
// picture, or a tap does nothing.
#pragma once
#include <functional>

#include "engine/draw/sprite.h"
#include "engine/task/task.h"
#include "game/core/enums.h"

struct GlovesInfo;

struct SlotHooks {
  // Open a popup that describes the possible contents of a chest, or the bonuses of a pair of gloves.
  std::function<void(ChestType)> ShowInfoChest;
  std::function<void(Ptr<GlovesInfo>)> ShowInfoGloves;

  // Returns the name of a resource that has a different name in each event.
  std::function<Text(AwardType)> EventResourceName;

  // Return the icon of an item, or an empty sprite if there is none. The icons of gadgets and equipment may have
  // to be loaded first, so these functions return a task.
  std::function<Task<Sprite>(Text keyword, RarityType)> GadgetIcon;
  std::function<Task<Sprite>(Text keyword, RarityType, EquipmentType)> EquipmentIcon;
  std::function<Sprite(const Text& keyword)> GlovesIcon;
  std::function<Sprite(const Text& skinName)> SkinIcon;
};
inline SlotHooks slotHooks;
