// A counter of the resource bar. While icons fly to the counter, it doesn't include their amount yet.
#pragma once
#include "game/ui/resources/charge_resource_pad.h"

class ResourceCounter : public ChargeResourcePad {
 public:
  COMPONENT(ResourceCounter, ChargeResourcePad);

  // Shows or hides the counter, and updates its amount from the player's state. The resource bar calls
  // this in each frame.
  void Refresh(bool isShown);
  // Shows the current amount at once and plays a sound. ResourceBar does this for its own icons. Call it if you
  // let other icons fly to the counter.
  void Arrive();

  void FlyStart(uint64_t qty) override;
  void FlyAdd(uint64_t qty) override;
  void deactivated() override;

 private:
  uint64_t Amount() const;
  void CountTo(uint64_t amount);

  uint64_t _flyingAmount = 0;  // the amount of the icons that still fly to the counter
};
