// The popup of the calendar. It has a box for each day. The player can open today's box and those
// of the days before.
//
//   popup->Init(main, [](int day, std::function<void()> done) { … });
//   popup->ScrollToCurrent();
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class Label;
class ListScroller;
class LocalizedText;
class TimerItem;
struct MainPack;

// Requests the awards in the box of a day and shows them. Calls `done` when the player has seen them.
using AdventBoxAction = std::function<void(int day, std::function<void()> done)>;

// The box of one day. The template of the popup sets the day, which is `_number`.
class AdventBoxItem : public Component {
 public:
  // `Close`: the day hasn't come yet. `Active`: the player can open the box. `Complete`: he has opened it.
  MEMBER_ENUM(AdventBoxState, Close, Active, Complete);
  COMPONENT(AdventBoxItem, Component);

  void Init(AdventBoxState state);
  void ShowNext(bool isNext);  // marks the box that comes next
  void SetClick(std::function<void()> action) { _buttonAction = std::move(action); }
  int Id() const { return _number; }  // the day
  AdventBoxState State() const { return _state; }

 private:
  FIELD(_number, int) = 0;
  REQUIRED_FIELD(_numberText, Ref<Label>);
  REQUIRED_FIELD(_switchActive, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_switchClose, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_switchComplete, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_nextSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_button, Ref<Button>);

  std::function<void()> _buttonAction;
  AdventBoxState _state = AdventBoxState::Close;
};

class AdventCalendarPopup : public Popup {
 public:
  COMPONENT(AdventCalendarPopup, Popup);

  void Init(const Ptr<MainPack>& main, const AdventBoxAction& clickBoxAction);
  void ScrollToCurrent();  // to the first box that the player can open

 private:
  void OpenBox(const Ref<AdventBoxItem>& box);
  void OnBoxOpened();
  Ref<AdventBoxItem> GetNextBlock() const;  // the first box that the player can open, or null

  REQUIRED_FIELD(_timer, Ref<TimerItem>);
  REQUIRED_FIELD(_nextText, Ref<LocalizedText>);  // contains the day of the next box
  REQUIRED_FIELD(_scrollRect, Ref<ListScroller>);

  List<Ref<AdventBoxItem>> _boxItems;  // sorted by day
  AdventBoxAction _clickBoxAction;
  Ptr<MainPack> _main;
};
