// A slot whose background shows the rarity of the item. Each rarity has its colours, and a number of small marks
// (pips): one for common, two for rare, four for legendary items.
#pragma once
#include "engine/core/color.h"
#include "game/core/enums.h"
#include "game/ui/slots/slot.h"

class GradientSlot : public Slot {
 public:
  COMPONENT(GradientSlot, Slot);

  void SetRarity(RarityType rarity);
  // Sets only the colours of the background, which is a gradient from the first colour to the last one.
  void SetGradient(const List<Color>& gradient);
  void HideRarity();

  void SetEmpty(bool state) override;
  void SetLock() override;

 protected:
  FIELD(_startGradient, Ref<Image>);
  FIELD(_endGradient, Ref<Image>);
  FIELD(_pips, List<Ref<SceneObject>>);
};
