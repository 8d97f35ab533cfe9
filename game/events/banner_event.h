// BannerEvent is the banner of the current event in the main menu. It shows the state of the event (EventState)
// and the time that is left of this state. BannerEventLoader downloads and creates the banner:
//
//   banner->SetClick([] { … });      // opens the event
//   banner->Init(main);
#pragma once
#include "engine/scene/component.h"
#include "game/player/event_data.h"

class Button;
class IndicatorComponent;
class LocalizedText;
class TimerItem;
struct MainPack;

class BannerEvent : public Component {
 public:
  COMPONENT(BannerEvent, Component);

  virtual void Init(const Ptr<MainPack>& main);
  void SetClick(std::function<void()> action) { _clickAction = std::move(action); }
  // Hides the title and the countdown, for pages that already show them elsewhere.
  void HideDetails();

  void activated() override { OnGuide(); }

 protected:
  void ShowPhase(EventState state, int secondsLeft);  // `none` hides the banner
  void SetNotActive(bool state);                      // dims the banner if `state` is true
  void EnableClick();

  REQUIRED_FIELD(_huntButton, Ref<Button>);           // opens any event, in spite of its name
  REQUIRED_FIELD(_timerLocalizeText, Ref<LocalizedText>);
  REQUIRED_FIELD(_expTime, Ref<TimerItem>);
  REQUIRED_FIELD(_indicator, Ref<IndicatorComponent>);

  Ptr<MainPack> _main;

 private:
  virtual void PanelUpdate();                         // shows the present state
  void OnGuide();                                     // lets the tutorial point at the banner

  REQUIRED_FIELD(_isActiveSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_isNotActiveSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_text, Ref<LocalizedText>);          // the title, which the template sets
  FIELD(_detailSwitches, List<Ref<SceneObject>>);     // the title and the countdown
  std::function<void()> _clickAction;
};
