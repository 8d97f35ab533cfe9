// A counter of the resource bar. It shows what the player owns, without the icons that are still flying to it.
#pragma once
#include "game/ui/resources/charge_resource_pad.h"

class ResourceCounter : public ChargeResourcePad {
 public:
  COMPONENT(ResourceCounter, ChargeResourcePad);

  // Shows or hides the counter, and brings its amount up to date. The resource bar calls this in each frame.
  void Follow(bool isShown);
  // Shows the new amount at once, with a sound. Call it when icons have landed that this counter doesn't know of.
  void Arrive();

  void FlyStart(uint64_t qty) override;
  void FlyAdd(uint64_t qty) override;
  void deactivated() override;

 private:
  uint64_t Amount() const;

  uint64_t _inTheAir = 0;  // the amount that is still flying
};
