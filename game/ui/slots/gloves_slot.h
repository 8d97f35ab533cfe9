// A slot that shows a pair of gloves with its stars.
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

  Ptr<GlovesInfo> GlovesData;  // the gloves that the slot shows; there is also a struct GlovesData

  void Init(Ptr<GlovesInfo> info);
  void SetRarity(GlovesType type);
  void SetLevel(int level);    // the number of stars
  void SetNextLevel(int level);  // the same, but the last star is hollow: the player doesn't have it yet
  void HideStars(bool state);
  // Marks the gloves as unavailable, because the player doesn't own them or can't use them.
  void SetOpacity(bool isUnavailable);
  bool IsTransporent() const;  // whether SetOpacity has marked the gloves as unavailable

 private:
  FIELD(_opacitySwitch, Ref<SceneObject>);
  FIELD(_unavailableColor, Color);  // the colour of unavailable gloves
  FIELD(_slotBg, Ref<Image>);
  FIELD(_slotFrame, Ref<Image>);
  FIELD(_levelPad, Ref<StarsLevelPad>);
  FIELD(_defaultFrameColor, Color);
  FIELD(_defaultBgColor, Color);
  FIELD(_elitFrameColor, Color);
  FIELD(_eliteBgColor, Color);
};
