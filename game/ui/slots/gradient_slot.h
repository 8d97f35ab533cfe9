// A slot in the colours of its item's rarity.
#pragma once
#include "engine/core/color.h"
#include "game/core/enums.h"
#include "game/ui/slots/slot.h"

class GradientSlot : public Slot {
 public:
  COMPONENT(GradientSlot, Slot);

  // From the first colour to the last one.
  void SetGradient(const List<Color>& gradient);
  // The gradient of a rarity, and as many pips.
  void SetRarity(RarityType rarity);
  void HideRarity();

  void SetEmpty(bool state) override;
  void SetLock() override;

 protected:
  FIELD(_startGradient, Ref<Image>);
  FIELD(_endGradient, Ref<Image>);
  FIELD(_pips, List<Ref<SceneObject>>);
};
