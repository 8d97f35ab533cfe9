// BattleBannerSlot shows a battle banner with its stars. On the hero's page it also has a button that shows or
// hides the banner on the hero:
//
//   slot->Init(banner, /*isNextLevel=*/false);
//   slot->SetVisibility(isVisible);
//   slot->ShowButtonVisibility(true);
//   slot->SetClickVisibility([](auto answered) { … });      // asks the server, and then calls answered(isVisible)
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

  // Shows the banner with its stars. If `isNextLevel` is true, it shows one star more than the player has. The
  // slot stays empty if `data` is null, if the banner has no stars, or if the BannerInfo hasn't been loaded.
  void Init(const Ptr<BannerData>& data, bool isNextLevel);

  // Shows (true) or hides (false) the button with which the player can hide the banner on his hero. Init() hides the
  // button, so call this afterwards.
  void ShowButtonVisibility(bool state);
  void SetVisibility(bool state);      // sets the picture of the button; true: the banner is visible
  // `action` runs when the player presses this button. It must ask the server to show or hide the banner. After the
  // answer, it must call `answered`, which updates the button.
  void SetClickVisibility(std::function<void(Answered answered)> action);

 private:
  REQUIRED_FIELD(_levelPad, Ref<StarsLevelPad>);
  REQUIRED_FIELD(_activeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_visibilityButton, Ref<Button>);
  REQUIRED_FIELD(_visOpenSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_visCloseSwitch, List<Ref<SceneObject>>);
};
