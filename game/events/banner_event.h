// The tile by which an event or the calendar announces itself in the main menu, with its phase and the time that this
// has left.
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
  void SetNotActive(bool state);

  void activated() override { OnGuide(); }

 protected:
  void ShowPhase(EventState state, int secondsLeft);       // `none` hides it
  void EnableClick();

  REQUIRED_FIELD(_huntButton, Ref<Button>);
  REQUIRED_FIELD(_timerLocalizeText, Ref<LocalizedText>);
  REQUIRED_FIELD(_expTime, Ref<TimerItem>);
  REQUIRED_FIELD(_indicator, Ref<IndicatorComponent>);
  REQUIRED_FIELD(_isActiveSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_isNotActiveSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_text, Ref<LocalizedText>);

  std::function<void()> _clickAction;
  Ptr<MainPack> _main;

 private:
  void PanelUpdate();
  void OnGuide();
};

// It can be pressed only while the calendar is in progress.
class CalendarBannerEvent : public BannerEvent {
 public:
  COMPONENT(CalendarBannerEvent, BannerEvent);

  void Init(const Ptr<MainPack>& main) override;
  void activated() override {}

 private:
  void PanelUpdate();
};
