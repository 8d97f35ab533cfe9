// The popup of the calendar, which has a box with awards for each day. The player can open today's box, and the
// boxes of earlier days.
//
//   popup->Init(main, [](int day, std::function<void()> done) { … });
//   popup->ScrollToCurrent();
#pragma once
#include "game/ui/popups/popup.h"

class AdventBoxItem;
class ListScroller;
class LocalizedText;
class TimerItem;
struct MainPack;

// Requests the awards in the box of a day and shows them. Calls `done` when the player has seen them.
using AdventBoxAction = std::function<void(int day, std::function<void()> done)>;

class AdventCalendarPopup : public Popup {
 public:
  COMPONENT(AdventCalendarPopup, Popup);

  void Init(const Ptr<MainPack>& main, const AdventBoxAction& clickBoxAction);
  void ScrollToCurrent();                         // scrolls to the first box that the player can open

 private:
  void OpenBox(const Ref<AdventBoxItem>& box);
  void PointAtFirstBox();
  void OnBoxOpened();
  Ref<AdventBoxItem> FirstBoxToOpen() const { return GetNextBlock(); }  // null if he can't open any
  Ref<AdventBoxItem> GetNextBlock() const;

  REQUIRED_FIELD(_timer, Ref<TimerItem>);
  REQUIRED_FIELD(_nextText, Ref<LocalizedText>);  // tells which box the player can open tomorrow
  REQUIRED_FIELD(_scrollRect, Ref<ListScroller>);

  List<Ref<AdventBoxItem>> _boxItems;             // sorted by day
  AdventBoxAction _clickBoxAction;
  Ptr<MainPack> _main;
};
