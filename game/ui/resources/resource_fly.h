// A single resource icon that flies across the screen. Battles use it for the coins of a beaten opponent. To let
// several icons fly to a counter of the resource bar, use ResourceBar::FlyToResource.
#pragma once
#include "game/core/enums.h"
#include "game/core/memory_pool.h"

class Image;

class ResourceFly : public PoolItem {
 public:
  using Pool = MemoryPool<ResourceFly>;
  COMPONENT(ResourceFly, PoolItem);

  void Init(ResourceType type, Vec2 worldPosition);
  void SetResIcon(ResourceType type);
  // `target` is a position relative to the icon's parent.
  void FlyTo(Vec2 target, std::function<void()> completeAction);

 private:
  FIELD(resIcon, Ref<Image>);
};
