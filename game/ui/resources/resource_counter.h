// A counter of the resource bar: it always shows what the player owns, less what is still on its way to it.
#pragma once
#include "game/ui/resources/charge_resource_pad.h"

class ResourceCounter : public ChargeResourcePad {
 public:
  COMPONENT(ResourceCounter, ChargeResourcePad);

  // Called in every frame. One that appears has its amount at once; one that is there runs to it.
  void Follow(bool isShown);
  void Arrive();                           // a part of a gain has landed in it

  void FlyStart(uint64_t qty) override;
  void FlyAdd(uint64_t qty) override;
  void deactivated() override;

 private:
  uint64_t Amount() const;

  uint64_t _inTheAir = 0;
};
