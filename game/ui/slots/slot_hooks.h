// What slots need of features above them. Each feature sets its own; until then a picture that only it can load is
// missing, and a tap that only it can answer does nothing.
#pragma once
#include <functional>

#include "engine/draw/sprite.h"
#include "engine/task/task.h"
#include "game/core/enums.h"

struct GlovesInfo;

struct SlotHooks {
  std::function<void(ChestType)> ShowInfoChest;                            // what a chest may hold
  std::function<void(Ptr<GlovesInfo>)> ShowInfoGloves;                     // a pair at the player's next star
  std::function<Text(AwardType)> EventResourceName;                        // the current event's own resources

  // Pictures; the first two are loaded when they are needed. None: there is no such content.
  std::function<Task<Sprite>(Text keyword, RarityType)> GadgetIcon;
  std::function<Task<Sprite>(Text keyword, RarityType, EquipmentType)> EquipmentIcon;
  std::function<Sprite(const Text& keyword)> GlovesIcon;
  std::function<Sprite(const Text& skinName)> SkinIcon;
};
inline SlotHooks slotHooks;
