// One flying icon for those who steer it themselves, such as the battle with the coins that an enemy leaves behind.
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
  // The target is a place in its container.
  void FlyTo(Vec2 target, std::function<void()> completeAction);

 private:
  FIELD(resIcon, Ref<Image>);
};
