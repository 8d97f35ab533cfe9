// A slot whose background shows the rarity of the item: by its colours, and by a number of small marks (pips).
#pragma once
#include "engine/core/color.h"
#include "game/core/enums.h"
#include "game/ui/slots/slot.h"

class GradientSlot : public Slot {
 public:
  COMPONENT(GradientSlot, Slot);

  void SetRarity(RarityType rarity);
  // Sets only the colours. The background runs from the first colour to the last one.
  void SetGradient(const List<Color>& gradient);
  void HideRarity();

  void SetEmpty(bool state) override;
  void SetLock() override;

 protected:
  FIELD(_startGradient, Ref<Image>);
  FIELD(_endGradient, Ref<Image>);
  FIELD(_pips, List<Ref<SceneObject>>);
};
