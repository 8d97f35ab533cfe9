// Functions that slots call, but that belong to features. The code in this folder can't include the features, so each
// feature sets its functions here when the game starts. Until then, the pictures are missing and the taps do nothing.
#pragma once
#include <functional>

#include "engine/draw/sprite.h"
#include "engine/task/task.h"
#include "game/core/enums.h"

struct GlovesInfo;

struct SlotHooks {
  // Open a popup that shows what a chest may contain, or what a pair of gloves brings.
  std::function<void(ChestType)> ShowInfoChest;
  std::function<void(Ptr<GlovesInfo>)> ShowInfoGloves;

  // Returns the name of a resource that each event calls differently.
  std::function<Text(AwardType)> EventResourceName;

  // Return the picture of an item, or an empty sprite if there is none. The first two may have to load it.
  std::function<Task<Sprite>(Text keyword, RarityType)> GadgetIcon;
  std::function<Task<Sprite>(Text keyword, RarityType, EquipmentType)> EquipmentIcon;
  std::function<Sprite(const Text& keyword)> GlovesIcon;
  std::function<Sprite(const Text& skinName)> SkinIcon;
};
inline SlotHooks slotHooks;
