// The popup of the ruby mine. While the player has premium, the mine produces rubies, which he can claim here.
// Without premium, the popup explains how to open the mine. If premium has ended, the player can still claim the
// rubies that are left in the mine.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class Label;
class LocalizedText;
class MapObjectPad;
class MapStore;
class ProgressBar;
class TimerItem;
struct Globalmap;

class MapRubyMinePopup : public Popup {
 public:
  COMPONENT(MapRubyMinePopup, Popup);

  void Init(const Ptr<Globalmap>& place);
  // `action` must claim the rubies, and then call `claimed` with their number, or with 0 after a failure.
  void SetClickClaimRuby(const std::function<void(std::function<void(uint64_t rubies)> claimed)>& action);

  void OnFront() override;
  void OnBack() override;

 private:
  void UpdatePopup();
  void ShowRubies(int64_t amount);
  void ShowWayToOpen();
  void ShowClaimed(uint64_t rubies);

  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_mapObjectPad, Ref<MapObjectPad>);
  REQUIRED_FIELD(_lockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_premiumSwitch, Ref<MapStore>);        // with premium: the rubies, and a button to claim them
  REQUIRED_FIELD(_notPremiumSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_chapterBar, Ref<ProgressBar>);        // the wins that are needed to open the mine
  REQUIRED_FIELD(_openTimer, Ref<TimerItem>);           // how long the mine stays open
  REQUIRED_FIELD(_closedText, Ref<LocalizedText>);      // says what opens the mine
  REQUIRED_FIELD(_rubiesLeftSwitch, Ref<SceneObject>);  // the rubies that a locked mine still contains
  REQUIRED_FIELD(_rubiesLeftIcon, Ref<SceneObject>);
  REQUIRED_FIELD(_rubiesLeftLabel, Ref<Label>);
  REQUIRED_FIELD(_claimLeftButton, Ref<Button>);

  Ptr<Globalmap> _configData;
};
