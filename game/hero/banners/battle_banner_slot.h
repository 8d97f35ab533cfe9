// The slot of a battle banner with its stars, and the eye that says whether the hero is seen carrying it.
#pragma once
#include "game/ui/slots/slot.h"

class Button;
class StarsLevelPad;
struct BannerData;

class BattleBannerSlot : public Slot {
 public:
  using Answered = std::function<void(bool isVisible)>;
  COMPONENT(BattleBannerSlot, Slot);
  using Slot::Init;

  // Empty without a banner, without a star, and while its look isn't loaded.
  void Init(const Ptr<BannerData>& data, bool isNextLevel);

  void ShowButtonVisibility(bool state);
  // The eye was pressed: the action decides, and answers with the new state.
  void SetClickVisibility(std::function<void(Answered)> action);
  void SetVisibility(bool state);

 private:
  REQUIRED_FIELD(_levelPad, Ref<StarsLevelPad>);
  REQUIRED_FIELD(_activeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_visibilityButton, Ref<Button>);
  REQUIRED_FIELD(_visOpenSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_visCloseSwitch, Ref<SceneObject>);
};
