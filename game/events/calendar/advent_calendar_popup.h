// The calendar's street at dusk: one more window may be opened every day, and those that were missed stay waiting.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class Label;
class ListGlide;
class TimerItem;
struct MainPack;

// Collects the day of that number, and runs its second argument when that is done.
using AdventBoxAction = std::function<void(int, std::function<void()>)>;

class AdventBoxItem : public Component {
 public:
  MEMBER_ENUM(AdventBoxState, Close, Active, Complete);
  COMPONENT(AdventBoxItem, Component);

  void Init(AdventBoxState state);
  void SetClick(AdventBoxAction action) { _buttonAction = std::move(action); }
  int Id() const { return _number; }
  AdventBoxState State() const { return _state; }

 private:
  FIELD(_number, int) = 0;
  REQUIRED_FIELD(_numberText, Ref<Label>);
  REQUIRED_FIELD(_switchActive, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_switchClose, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_switchComplete, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_button, Ref<Button>);

  AdventBoxAction _buttonAction;
  AdventBoxState _state = AdventBoxState::Close;
};

class AdventCalendarPopup : public Popup {
 public:
  COMPONENT(AdventCalendarPopup, Popup);

  void Init(const Ptr<MainPack>& main, const AdventBoxAction& clickBoxAction);
  void ScrollToCurrent();                  // to the next window that he can open

 private:
  Ref<AdventBoxItem> GetNextBlock() const;       // the first that waits

  REQUIRED_FIELD(_timer, Ref<TimerItem>);
  REQUIRED_FIELD(_scrollRect, Ref<ListGlide>);

  List<Ref<AdventBoxItem>> _boxItems;
  Ptr<MainPack> _main;
};
