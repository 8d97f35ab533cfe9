// The number that flies up over the hero after an upgrade or when the hero regains health: "+120".
#pragma once
#include "game/ui/anims/floating_number.h"

class Image;
class Sprite;

class HeroUpgradeText_Anim : public FloatingNumber {
 public:
  using Pool = MemoryPool<HeroUpgradeText_Anim>;
  COMPONENT(HeroUpgradeText_Anim, FloatingNumber);

  // Starts the animation. `complete` runs at its end and must return this object to its pool.
  void Init(Vec2 worldPosition, uint64_t amount, std::function<void()> complete);
  void SetIcon(const Sprite& icon);  // stands beside the number, for example a heart for health

 private:
  FIELD(_iconImage, Ref<Image>);
};
