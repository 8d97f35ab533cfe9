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

  Ptr<GlovesInfo> GlovesData;  // the gloves that the slot shows; not the struct GlovesData, the player's record

  void Init(Ptr<GlovesInfo> info);
  void SetRarity(GlovesType type);
  void SetLevel(int level);    // the number of stars
  void SetNextLevel(int level);  // the same, but the last star is still to be won
  void HideStars(bool state);
  // Shows that the player doesn't own the gloves or can't use them: by a part of its own, and by a colour.
  void SetOpacity(bool isUnavailable);
  bool IsTransporent() const;  // whether this part is shown

 private:
  FIELD(_opacitySwitch, Ref<SceneObject>);
  FIELD(_unavailableColor, Color);  // of the gloves
  FIELD(_slotBg, Ref<Image>);
  FIELD(_slotFrame, Ref<Image>);
  FIELD(_levelPad, Ref<StarsLevelPad>);
  FIELD(_defaultFrameColor, Color);
  FIELD(_defaultBgColor, Color);
  FIELD(_elitFrameColor, Color);
  FIELD(_eliteBgColor, Color);
};
