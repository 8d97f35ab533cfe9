// The slot of a pair of gloves, with its stars.
#pragma once
#include "engine/core/color.h"
#include "game/core/enums.h"
#include "game/ui/slots/slot.h"

class StarsLevelPad;
struct GlovesInfo;

class GlovesSlot : public Slot {
 public:
  COMPONENT(GlovesSlot, Slot);
  using Slot::Init;

  Ptr<GlovesInfo> GlovesData;                              // the pair that it shows

  void Init(Ptr<GlovesInfo> info);
  void SetRarity(GlovesType type);
  void SetLevel(int level);
  void HideStars(bool state);
  void SetOpacity(bool state);                             // half covered: not owned, not open yet, done
  bool IsTransporent() const;

 private:
  FIELD(_opacitySwitch, Ref<SceneObject>);
  FIELD(_slotBg, Ref<Image>);
  FIELD(_slotFrame, Ref<Image>);
  FIELD(_levelPad, Ref<StarsLevelPad>);
  FIELD(_defaultFrameColor, Color);
  FIELD(_defaultBgColor, Color);
  FIELD(_elitFrameColor, Color);
  FIELD(_eliteBgColor, Color);
};
